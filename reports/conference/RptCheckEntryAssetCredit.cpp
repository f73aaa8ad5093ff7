// Check of the fixed assets in the CIAP register: for each asset the credit taken before the span, and the instalments
// that are stored for it with a running balance.
#include "reports/shared/ciapoption.h"
#include "reports/shared/companywalk.h"
#include "reports/shared/titles.h"

namespace RptCheckEntryAssetCredit {

// Prints, for each establishment, its assets with the credit taken before a start date and the
// stored instalments from that date on. LerBens reads the assets together with the sum of their
// earlier instalments, ImprimirBem prints one asset, and ImprimirCreditos carries that sum on as a
// running balance. What it returns goes into the two totals that ImprimirEmpresa prints at the
// end. The titles, the rules between assets and the page breaks depend on each other through
// FImprimirD2 and the two repeated titles, which LerParametros resets before a run.
constexpr int kCredito = 8, kBem = 9, kLinha = 10, kTitulosColunas = 13, kTotal = 14, kTitulo = 17;
constexpr const char* kFormulas[] = {"1/60", "1/48", "1/12", "1/36", "1/42", "1/24", "1/30"};  // by REGRACALCULO, from 1
enum { Todos = 1, Mantidos = 2, Vendidos = 3 };

struct TMapBem {
  MAP_FIELDS(CHAVELCTOBEM, DESCRBEM, DATALCTOFIS, DATAVENDA, VALORCREDITOICMS, REGRACALCULO, CREDITOANTERIOR)
};
struct TMapCredito {
  MAP_FIELDS(SEQ, DATAAPURACAO, VALORTOTALVENDAS, VALORTOTALISENTAS, FATORCALCULO, VALORCREDITO)
};

class TRptCheckEntryAssetCredit : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.93.0]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {11, 11}, .SecaoTitulos = 12}; }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  void IniciarPagina() override;
  void ImprimirEmpresa() override;
  void LerBens();
  void ImprimirTitulo();
  void ImprimirBem();
  Currency ImprimirCreditos(Currency saldo);
  void Linha() const;

  TDateTime FInicioCreditos;  // instalments before it are summed up, the others listed
  int FSituacao = Todos;
  bool FMultiplaSelecaoFilial = false;
  std::string FChaveEstab;                                   // the establishment whose title printed last
  bool FImprimirD2 = false;                                  // not the first page: its titles end with a line
  TTitulosRepetidos FTituloEstab{*this}, FTituloBem{*this};  // an asset's returns above its further instalments
  TConsulta curDados;
  // Ordered by SEQ and then by date, the order in which the running balance adds up. The span
  // includes FInicioCreditos itself, while LerBens sums only what lies before it, so no instalment
  // counts twice.
  TConsulta curCreditos{
      "select C.SEQ, C.DATAAPURACAO, C.VALORTOTALVENDAS, C.VALORTOTALISENTAS, C.FATORCALCULO, C.VALORCREDITO from LCTOBEMCREDITO C"
      " where C.CODIGOEMPRESA = :pCodigoEmpresa and C.CODIGOESTAB = :pCodigoEstab and C.CHAVELCTOBEM = :pChaveLctoBem"
      " and C.DATAAPURACAO between :pDataInicial and :pDataFinal order by 1, 2"};
  // Both maps are built from the queries above. Members are initialised in the order of their
  // declaration, so the queries have to stay declared first.
  TMapBem FBem = MapearFields<TMapBem>(curDados);
  TMapCredito FCredito = MapearFields<TMapCredito>(curCreditos);
  Currency FTotalCredito, FTotalValor;  // all credits of the establishment, and those of the listed instalments
};

void TRptCheckEntryAssetCredit::LerParametros() {
  if (!RepParamDate("pDataFinal")) throw Exception("Data final inválida.");
  LerPeriodoCompleto("Data inicial não pode ser maior que data final.");
  FSituacao = RepParamInteger("pTipoSituacao", Todos);
  // Assets that have been sold show all that was credited for them.
  FInicioCreditos = FSituacao == Vendidos ? TDateTime() : FDataInicial;
  // A missing pCodigoEstab reads as -1 and so counts as several establishments; only then do their
  // titles print.
  FMultiplaSelecaoFilial = RepParamInteger("pCodigoEstab", -1) == -1;
  // ImprimirTitulo skips an establishment whose key is still stored here. Without the reset, a run
  // that begins with the establishment where the last one ended would print no title for it.
  FChaveEstab.clear();
  FImprimirD2 = false;
  FTituloEstab.Encerrar();
  FTituloBem.Encerrar();
}

void TRptCheckEntryAssetCredit::IniciarPagina() {
  RepPrintSection(kTitulosColunas);
  if (FImprimirD2) RepPrintSection(kLinha);
  FImprimirD2 = true;
  // The establishment comes before the asset, so that a page that begins in the middle of an asset
  // shows both titles in their usual order.
  FTituloEstab.IniciarPagina();
  FTituloBem.IniciarPagina();
  Relatorio().SetValorModoTexto(176);
}

void TRptCheckEntryAssetCredit::ImprimirEmpresa() {
  LerBens();
  // Leaves before the title, so an establishment without assets prints neither a title nor totals
  // of zero.
  if (curDados.IsEmpty()) return;
  if (FMultiplaSelecaoFilial) ImprimirTitulo();
  FTotalCredito = FTotalValor = Currency();
  for (; !curDados.Eof(); curDados.Next()) ImprimirBem();
  // The break has to come before Linha, which checks whether the end of a page is pending.
  QuebrarSeNaoCouber({{kLinha}, {kTotal}});
  Linha();
  RepParam("pTotalValor", Dinheiro(FTotalValor));
  RepParam("pTotalCredito", Dinheiro(FTotalCredito));
  RepPrintSection(kTotal);
}

void TRptCheckEntryAssetCredit::LerBens() {
  std::string condicao = " and B.DATALCTOFIS <= :pDataFinal";
  // An asset sold after the final date was still held on it: with a span that ends on 31/03, one
  // sold on 10/04 is listed here.
  if (FSituacao == Mantidos) condicao += " and (B.DATAVENDA is null or B.DATAVENDA > :pDataFinal)";
  // This assigns the condition anew instead of adding to it, so the entry date no longer matters.
  // The conditions for components and for chosen assets have to be added below, or they would be
  // lost.
  if (FSituacao == Vendidos) condicao = " and B.DATAVENDA between " + ValorParaSQL(FDataInicial) + " and :pDataFinal";
  if (LerOpcaoCIAP(FCodigoEmpresa, FCodigoEstab, FDataInicial).OmiteComponentes()) condicao += std::string(" and ") + kSemComponentes;
  condicao += FilterInterval("B.CHAVELCTOBEM", RepParam("pChaveLctoBem"), TInclusion::Codes);
  curDados.SetSQL(
      "select B.CHAVELCTOBEM, B.DESCRBEM, B.DATALCTOFIS, B.DATAVENDA, B.VALORCREDITOICMS, B.REGRACALCULO,"
      " (select sum(C.VALORCREDITO) from LCTOBEMCREDITO C where C.CODIGOEMPRESA = B.CODIGOEMPRESA and C.CODIGOESTAB = B.CODIGOESTAB"
      " and C.CHAVELCTOBEM = B.CHAVELCTOBEM and C.DATAAPURACAO < :pInicioCreditos) CREDITOANTERIOR "
      "from LCTOBEM B where B.CODIGOEMPRESA = :pCodigoEmpresa and B.CODIGOESTAB = :pCodigoEstab" +
      condicao + " order by B.CHAVELCTOBEM, B.DATALCTOFIS");
  // The values follow the order in which the names first appear in the text. :pDataFinal takes one
  // value even where it appears twice, and the initial date of a sale is written into the text
  // itself, so these four fit every situation.
  curDados.Executar({FInicioCreditos, FCodigoEmpresa, FCodigoEstab, FDataFinal});
}

void TRptCheckEntryAssetCredit::ImprimirTitulo() {
  const TnClientDataSet& selecao = DataSetSelecao();
  const std::string chave = selecao["CODIGOEMPRESA"].AsString() + ";" + selecao["CODIGOESTAB"].AsString();
  if (chave == FChaveEstab) return;
  FChaveEstab = chave;
  ImprimirEmBranco(kTitulo, {"R1", "pTotalValor"});
  // pTotalValor also shows a sum in the totals. It is emptied here so that the title does not
  // carry the total of the establishment before.
  FTituloEstab.Imprimir({{kTitulo, {{"R1", "Filial: " + selecao["APELIDOESTAB"].AsString()}, {"pTotalValor", ""}}}});
}

// A rule above an asset or the totals. On a page that begins with them the column titles end with one already, unless the
// establishment's title stands between.
void TRptCheckEntryAssetCredit::Linha() const {
  // FImprimirD2 is true once a first page has begun, so the titles of a page that is still pending
  // will bring a line of their own.
  const bool sob_titulos = FImprimirD2 && !FMultiplaSelecaoFilial && Relatorio().FimPaginaPendente();
  // Where the line does not fit it is left out, rather than opening a page by itself.
  if (!sob_titulos && Relatorio().CanPrintSection(kLinha)) RepPrintSection(kLinha);
}

void TRptCheckEntryAssetCredit::ImprimirBem() {
  const Currency anterior = FBem.CREDITOANTERIOR.AsCurrency();
  RepParam("pFormula", TextoPorNumero(kFormulas, FBem.REGRACALCULO.AsInteger()));
  RepParam("pSaldoAnterior", Dinheiro(anterior));
  RepParam("RDataLctoFis", FBem.DATALCTOFIS.AsString());
  RepParam("RValorCreditoICMS", Dinheiro(FBem.VALORCREDITOICMS.AsCurrency()));
  RepParam("RChaveLctoBem", FBem.CHAVELCTOBEM.AsString());
  RepParam("RDescrBem", FBem.DESCRBEM.AsString());
  RepParam("RDataVenda", FBem.DATAVENDA.AsString());
  Relatorio().LabelByName("etiDataVenda").SetVisible(!FBem.DATAVENDA.IsNull());
  // Keeps the asset together with the room for its first instalment, so its heading does not stand
  // alone at the foot of a page.
  QuebrarSeNaoCouber({{kLinha}, {kBem}, {kCredito}});
  Linha();
  RepPrintSection(kBem);
  // From here until Encerrar a new page repeats the asset's section. Left open, it would return
  // above the next asset.
  FTituloBem.Repetir({{kBem}});
  const Currency creditos = ImprimirCreditos(anterior);
  FTituloBem.Encerrar();
  FTotalValor += creditos;
  // With 100.00 taken before and two instalments of 10.00, the balance shows 110.00 and 120.00;
  // FTotalValor grows by 20.00 and FTotalCredito by 120.00.
  FTotalCredito += anterior + creditos;
}

// The instalments of the asset, on top of what was credited before. Returns their sum.
Currency TRptCheckEntryAssetCredit::ImprimirCreditos(Currency saldo) {
  const Currency anterior = saldo;
  curCreditos.Executar({FCodigoEmpresa, FCodigoEstab, FBem.CHAVELCTOBEM.Value(), FInicioCreditos, FDataFinal});
  for (; !curCreditos.Eof(); curCreditos.Next()) {
    saldo += FCredito.VALORCREDITO.AsCurrency();
    RepParam("pCredito", Dinheiro(saldo));
    RepParam("RSeq", FormatFloat("00000", FCredito.SEQ.AsFloat()));
    RepParam("RDataApuracao", FCredito.DATAAPURACAO.AsString());
    RepParam("RValorTotalIsentas", Dinheiro(FCredito.VALORTOTALISENTAS.AsCurrency()));
    RepParam("RValorTotalVendas", Dinheiro(FCredito.VALORTOTALVENDAS.AsCurrency()));
    RepParam("RFatorCalculo", FormatFloat("#,##0.00000000", FCredito.FATORCALCULO.AsFloat()));
    RepParam("RValorCredito", Dinheiro(FCredito.VALORCREDITO.AsCurrency()));
    RepPrintSection(kCredito);
  }
  return saldo - anterior;
}

ReportClass<TRptCheckEntryAssetCredit> FClassDll;

}  // namespace RptCheckEntryAssetCredit
