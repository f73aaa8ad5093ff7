// Summary check of fiscal postings: the documents of entries or of exits with their taxes, PIS and COFINS, and
// on request party, products, natures of operation and further values; then totals by tax, CFOP or day.
#include "reports/conference/RptSummaryCheckEntryTax/listing.h"
#include "reports/shared/progress.h"
#include "reports/shared/totalsprovider.h"

namespace RptSummaryCheckEntryTax {

constexpr int kCabecalho = 8, kTitulosDocumentos = 9;

class TRptSummaryCheckEntryTax : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }
  std::vector<int> CriarListaSectionsParaZebrar() override;
  std::vector<int> CriarListaSectionsTrocaCor() override { return {10, 11, 12, 13, 14, 16, 17, 18, 19}; }
  void ImprimirInterno() override;

 private:
  void ConfigurarProvedor(TnDMPowerParam& ADM, const TParametros& parametros) const;
  void ExecutarProvedor(TnDMPowerParam& ADM, int empresa, int estab) const;
  void ImprimirTotalizacao(const TParametros& parametros, TResultados& resultados, TResumo resumo);

  // The column titles that a page header shows.
  int FTipoCabecalho = kTitulosDocumentos;
};

std::vector<int> TRptSummaryCheckEntryTax::CriarListaSectionsParaZebrar() {
  return ModoGrafico() ? CriarListaSectionsTrocaCor() : std::vector<int>();
}

void TRptSummaryCheckEntryTax::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  const TProgresso progresso(Relatorio(), "Iniciar Parametros");
  const TParametros parametros(*this);
  Relatorio().ExibirProgresso("Preparar TkTaxDPListarLctoFisTotal");
  TnDMPowerParam ADM("TkTaxDPListarLctoFisTotal");
  ConfigurarProvedor(ADM, parametros);
  Relatorio().ExibirProgresso("Preparado TkTaxDPListarLctoFisTotal");
  TResultados resultados(ADM, parametros);
  TDadosDocumento dados(parametros);
  TnCabecalhoRelatorio cabecalho(Relatorio(), {.Secoes = {kCabecalho, kCabecalho}, .Abaixo = [this] {
                                                 RepPrintSection(FTipoCabecalho);
                                                 RepPrintSection(kRegra);
                                               }});
  const TField empresa = selecao["CODIGOEMPRESA"], estab = selecao["CODIGOESTAB"];
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    cabecalho.SetCodigoEstab(estab.AsString());
    cabecalho.Executar(empresa.AsInteger());
    ExecutarProvedor(ADM, empresa.AsInteger(), estab.AsInteger());
    resultados.Preparar();
    if (!resultados.cdsImposto.IsEmpty() && !resultados.cdsDocFiscal.IsEmpty()) {
      dados.Carregar(empresa.AsInteger(), estab.AsInteger());
      FTipoCabecalho = kTitulosDocumentos;
      Relatorio().ExibirProgresso("Imprimir Conferencia");
      TConferencia conferencia(*this, parametros, resultados, dados);
      conferencia.ImprimirDocumentos();
      FTipoCabecalho = kTitulosTotais;
      conferencia.ImprimirTotais();
      if (parametros.ListarResumo()) ImprimirTotalizacao(parametros, resultados, conferencia.Resumo());
    }
    RepEndOfPage(true);
    Relatorio().CSLShowProgress(selecao);
  }
  Relatorio().ExibirProgresso("Concluido");
}

void TRptSummaryCheckEntryTax::ConfigurarProvedor(TnDMPowerParam& ADM, const TParametros& parametros) const {
  const int ordem = parametros.FOrdenacao, movimento = parametros.FTipoMovimento;
  std::vector<int> impostos;
  for (const int tipo : {kICMS, kISSQN, kIPI, kPisCofins, kFunRural, kComplementar, kSubTribut})
    if (parametros.Listar(tipo)) impostos.push_back(tipo);
  PedirTotais(ADM, {.DataInicial = parametros.FDataInicial,
                    .DataFinal = parametros.FDataFinal,
                    .TipoTotal = RepParam("pTotalizar"),
                    .Impostos = impostos,
                    .Entradas = movimento == Entradas,
                    .Saidas = movimento == Saidas});
  ADM.SetParam("pListarHistorico", "1");
  ADM.SetParam("pListarDadosPessoa", RepParam("pExibirDadosPessoa"));
  ADM.SetParam("pNaoUsaFinalidadeNormal", RepParamInteger("pArquivoMagOrdemProd"));
  ADM.SetParam("pEspecie", parametros.FEspecie);
  ADM.SetParam("pTipoPeriodo", parametros.FTipoPeriodo);
  for (const auto nome : {"pCodigoPessoa", "pCodigoCFOP", "pHoraInicial", "pHoraFinal", "pCodigoUsuario"}) ADM.SetParam(nome, RepParam(nome));
  // The column that the order needs: document number or party name.
  ADM.SetParam("pCampoAdicional", ordem == 3 || ordem == 4 ? "1" : ordem == 5 ? "2" : "0");
}

void TRptSummaryCheckEntryTax::ExecutarProvedor(TnDMPowerParam& ADM, int empresa, int estab) const {
  ADM.SetEstab(empresa, estab);
  Relatorio().ExibirProgresso(Format("Executar TkTaxDPListarLctoFisTotal Empresa: %d Filial: %d", {empresa, estab}));
  ADM.Executar();
  Relatorio().ExibirProgresso("Processar dados");
}

// A line for each tax of a CFOP or day. The provider tells which it totals; the amounts are the listing's, since the
// provider's cover keys that the user left out.
void TRptSummaryCheckEntryTax::ImprimirTotalizacao(const TParametros& parametros, TResultados& resultados, TResumo resumo) {
  TnClientDataSet &total = resultados.cdsTotal, &cfops = resultados.cdsNatureza;
  if (total.IsEmpty()) return;
  const bool por_dia = parametros.FListarResumoDia;
  Relatorio().ExibirProgresso("Imprimir Totalizacao");
  FTipoCabecalho = kTitulosTotais;
  AbrirTotais(*this, por_dia ? "Total Diário" : "Total Natureza", true);
  total.SetIndexFieldNames(por_dia ? "DATALCTOFIS;TIPOIMPOSTO" : "CODIGOCFOP;TIPOIMPOSTO");
  const TField chave = total[por_dia ? "DATALCTOFIS" : "CODIGOCFOP"], tipo = total["TIPOIMPOSTO"];
  for (total.First(); !total.Eof(); total.Next()) {
    const auto soma = resumo.extract({chave.AsString(), tipo.AsInteger()});
    if (soma.empty()) continue;
    std::string texto = chave.AsString();
    if (!por_dia) texto = FormatarCFOP(texto) + (cfops.FindKey({chave.Value()}) ? "  " + cfops["DESCRCFOP"].AsString() : "");
    ImprimirTotal(*this, texto, tipo.AsInteger(), soma.mapped());
  }
}

ReportClass<TRptSummaryCheckEntryTax> FClassDll;

}  // namespace RptSummaryCheckEntryTax
