// Interstate entries and exits by state of the GIA of Pernambuco, as its file generation computes them.
#include "reports/icmsstatements/interstate.h"
#include "reports/shared/companywalk.h"

namespace RptScheduleGIAPE {

// Lists the interstate movement of an establishment by state, first the entries and then the
// exits, from datasets that one run of a data module fills. Both blocks go through Listar, which
// takes a TBloco saying which sections, datasets and columns to use. For each state it joins the
// movement amounts with the substitution tax looked up by the state's abbreviation and prints one
// line.
struct TMapLcto {
  MAP_FIELDS(VALORCONTABIL, BASECALCULO, OUTRAS, ValorContabilNContrib, BaseCalculoNContribuinte)
};

constexpr int kTituloEntradas = 9, kEntrada = 10, kTituloSaidas = 11, kSaida = 12, kFimBloco = 13;

constexpr TColunaEstado kColunasEntrada[] = {{"pValorContabil", &TRecTotalInterestadual::VALORCONTABIL},
                                             {"pBaseCalculo", &TRecTotalInterestadual::BASECALCULO},
                                             {"pOutras", &TRecTotalInterestadual::OUTRAS},
                                             {"pPetroleoEnergia", &TRecTotalInterestadual::PETROLEOENERG},
                                             {"pOutrosProdutos", &TRecTotalInterestadual::OUTROSPRODUTOS}};

class TRptScheduleGIAPE : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.2.0]"; }

 private:
  void LerParametros() override;
  TPaginas Paginas() const override { return TPaginas::PorEstab; }
  // Its values alone, which section 1 shows.
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {}; }
  void ImprimirEmpresa() override;
  // Filled by position, so the order of the members matters: Movimento and SubstTribut have the
  // same type, and swapping them would still compile.
  struct TBloco {
    int Titulo, Linha;
    TnClientDataSet &Movimento, &SubstTribut;
    TColunasEstado Colunas;
  };
  void Listar(const TBloco& bloco);

  bool FListarEstado = false;  // also those without movement
  TListaEstados FEstados;
  // Has to stand before the four references below, since members are initialised in declaration
  // order and these are bound to its components.
  TnDMPowerParam FDM{"TkExpDPGerarArqICMSGIAPE"};
  TnClientDataSet &curLctoEnt = FDM.FindComponent("cdsTotaisEntradas"), &curLctoEntST = FDM.FindComponent("cdsTotaisSTEntradas"),
                  &curLctoSai = FDM.FindComponent("cdsTotaisSaidas"), &curLctoSaiST = FDM.FindComponent("cdsTotaisSTSaidas");
};

void TRptScheduleGIAPE::LerParametros() {
  LerDatas();
  FListarEstado = RepParamBoolean("pListarEstado");
  FEstados.Carregar();
  // The substitution datasets get no index here, as Listar reaches them through ValorSTDoEstado
  // with the state's abbreviation.
  for (TnClientDataSet* movimento : {&curLctoEnt, &curLctoSai}) movimento->SetIndexFieldNames("SIGLAESTADO");
}

void TRptScheduleGIAPE::ImprimirEmpresa() {
  // Must precede both calls of Listar, which read the results of this single run through the
  // references bound at construction.
  FDM.Executar(FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal);
  Listar({kTituloEntradas, kEntrada, curLctoEnt, curLctoEntST, kColunasEntrada});
  RepEndOfPage(true);
  Listar({kTituloSaidas, kSaida, curLctoSai, curLctoSaiST, kColunasSaida});
}

void TRptScheduleGIAPE::Listar(const TBloco& bloco) {
  // Emptiness is judged on the source that FListarEstado selects, not simply on the movement.
  // Leaving here skips the title and the closing section too.
  if (FEstados.Origem(bloco.Movimento, FListarEstado).IsEmpty()) return;
  ImprimirComSeguinte(bloco.Titulo);
  const auto lcto = MapearFields<TMapLcto>(bloco.Movimento);
  FEstados.Percorrer(bloco.Movimento, FListarEstado, [&](const std::string& sigla, const std::string& nome) {
    const TValorST st = ValorSTDoEstado(bloco.SubstTribut, sigla);
    // Exits put the whole st.Total() into OUTROSPRODUTOS. Entries put only st.Outros there,
    // because kColunasEntrada shows PETROLEOENERG in a column of its own. The non-contributor
    // amounts are filled for entries as well, though that table has no column for them.
    const TRecTotalInterestadual linha{.VALORCONTABIL = lcto.VALORCONTABIL.AsCurrency(),
                                       .BASECALCULO = lcto.BASECALCULO.AsCurrency(),
                                       .OUTRAS = lcto.OUTRAS.AsCurrency(),
                                       .VALORCONTABILNCONT = lcto.ValorContabilNContrib.AsCurrency(),
                                       .BASECALCULONCONT = lcto.BaseCalculoNContribuinte.AsCurrency(),
                                       .PETROLEOENERG = st.PetroleoEnergia,
                                       .OUTROSPRODUTOS = bloco.Linha == kSaida ? st.Total() : st.Outros};
    ImprimirLinhaEstado(*this, bloco.Linha, nome, linha, bloco.Colunas);
  });
  ImprimirSeCouber(kFimBloco);
}

ReportClass<TRptScheduleGIAPE> FClassDll;

}  // namespace RptScheduleGIAPE
