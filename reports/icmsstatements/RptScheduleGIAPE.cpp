// Interstate entries and exits by state of the GIA of Pernambuco, as its file generation computes them.
#include "reports/icmsstatements/interstate.h"

namespace RptScheduleGIAPE {

struct TMapLcto {
  MAP_FIELDS(VALORCONTABIL, BASECALCULO, OUTRAS, ValorContabilNContrib, BaseCalculoNContribuinte)
};

constexpr int kTituloEntradas = 9, kEntrada = 10, kTituloSaidas = 11, kSaida = 12, kFimBloco = 13;

constexpr TColunaEstado kColunasEntrada[] = {{"pValorContabil", &TRecTotalInterestadual::VALORCONTABIL},
                                             {"pBaseCalculo", &TRecTotalInterestadual::BASECALCULO},
                                             {"pOutras", &TRecTotalInterestadual::OUTRAS},
                                             {"pPetroleoEnergia", &TRecTotalInterestadual::PETROLEOENERG},
                                             {"pOutrosProdutos", &TRecTotalInterestadual::OUTROSPRODUTOS}};

class TRptScheduleGIAPE : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.2.0]"; }
  void ImprimirInterno() override;

 private:
  struct TBloco {
    int Titulo, Linha;
    TnClientDataSet &Movimento, &SubstTribut;
    TColunasEstado Colunas;
  };
  void Listar(const TBloco& bloco);

  bool FListarEstado = false;  // also those without movement
  TListaEstados FEstados;
  TnDMPowerParam FDM{"TkExpDPGerarArqICMSGIAPE"};
  TnClientDataSet &curLctoEnt = FDM.FindComponent("cdsTotaisEntradas"), &curLctoEntST = FDM.FindComponent("cdsTotaisSTEntradas"),
                  &curLctoSai = FDM.FindComponent("cdsTotaisSaidas"), &curLctoSaiST = FDM.FindComponent("cdsTotaisSTSaidas");
};

void TRptScheduleGIAPE::ImprimirInterno() {
  const TDateTime inicio = RepParamDate("pDataInicial"), fim = RepParamDate("pDataFinal");
  FListarEstado = RepParamBoolean("pListarEstado");
  FEstados.Carregar();
  for (TnClientDataSet* movimento : {&curLctoEnt, &curLctoSai}) movimento->SetIndexFieldNames("SIGLAESTADO");
  TnClientDataSet& selecao = DataSetSelecao();
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    FDM.Executar(selecao["CODIGOEMPRESA"].AsInteger(), selecao["CODIGOESTAB"].AsInteger(), inicio, fim);
    Listar({kTituloEntradas, kEntrada, curLctoEnt, curLctoEntST, kColunasEntrada});
    RepEndOfPage(true);
    Listar({kTituloSaidas, kSaida, curLctoSai, curLctoSaiST, kColunasSaida});
    RepEndOfPage(true);
  }
}

void TRptScheduleGIAPE::Listar(const TBloco& bloco) {
  if (FEstados.Origem(bloco.Movimento, FListarEstado).IsEmpty()) return;
  RepPrintSection(bloco.Titulo);
  const auto lcto = MapearFields<TMapLcto>(bloco.Movimento);
  FEstados.Percorrer(bloco.Movimento, FListarEstado, [&](const std::string& sigla, const std::string& nome) {
    const TValorST st = ValorSTDoEstado(bloco.SubstTribut, sigla);
    const TRecTotalInterestadual linha{.VALORCONTABIL = lcto.VALORCONTABIL.AsCurrency(),
                                       .BASECALCULO = lcto.BASECALCULO.AsCurrency(),
                                       .OUTRAS = lcto.OUTRAS.AsCurrency(),
                                       .VALORCONTABILNCONT = lcto.ValorContabilNContrib.AsCurrency(),
                                       .BASECALCULONCONT = lcto.BaseCalculoNContribuinte.AsCurrency(),
                                       .PETROLEOENERG = st.PetroleoEnergia,
                                       .OUTROSPRODUTOS = bloco.Linha == kSaida ? st.Total() : st.Outros};
    ImprimirLinhaEstado(*this, bloco.Linha, nome, linha, bloco.Colunas);
  });
  RepPrintSection(kFimBloco);
}

ReportClass<TRptScheduleGIAPE> FClassDll;

}  // namespace RptScheduleGIAPE
