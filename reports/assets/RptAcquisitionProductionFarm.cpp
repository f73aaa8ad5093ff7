// Acquisitions of rural production with the social-security contributions of their suppliers: per establishment and
// supplier, or document by document.
#include "platform/apphelpers/establishments.h"
#include "reports/shared/breakprinter.h"
#include "reports/shared/columns.h"
#include "reports/shared/companywalk.h"

namespace RptAcquisitionProductionFarm {

// The keys of a totals row, bound to cdsTotal: they read whichever row it stands on, so they
// change with each Next.
struct TMapTotal {
  MAP_FIELDS(CODIGOESTAB, CODIGOPESSOA, OPCAOTRIBPRODUTORRURAL)
};

constexpr TColuna kValores[] = {
    {"VALORCONTABIL", "RValorContabil"}, {"VALORBRUTO", "RBaseFunRural"}, {"CONTRIBPREVID", "RContribPrevid"}, {"RAT", "RRat"}, {"SENAR", "RSenar"}};
constexpr TColuna kDocumento[] = {{"DATALCTOFIS", "RDataLctoFis", TForma::Texto},
                                  {"NUMERONF", "RNumeroNF", TForma::Texto},
                                  {"ESPECIENF", "REspecieNF", TForma::Texto},
                                  {"SERIENF", "RSerieNF", TForma::Texto},
                                  {"CHAVELCTOFISENT", "RChaveLctoFis", TForma::Texto}};

// By INDAQUISICAO, from 1 on.
constexpr const char* kIndicativos[] = {
    "1 Aquisição de produtor rural pessoa física ou segurado especial em geral",
    "2 Aquisição de produtor rural pessoa física ou segurado especial em geral por entidade executora do Programa de Aquisição de Alimentos - PAA",
    "3 Aquisição de produtor rural pessoa jurídica por entidade executora do PAA",
    "4 Aquisição de produtor rural pessoa física ou segurado especial em geral - Produção isenta (Lei 13.606/2018)",
    "5 Aquisição de produtor rural pessoa física ou segurado especial em geral por entidade executora do PAA - Produção isenta (Lei 13.606/2018)",
    "6 Aquisição de produtor rural pessoa jurídica por entidade executora do PAA - Produção isenta (Lei 13.606/2018)",
    "7 Aquisição de produtor rural pessoa física ou segurado especial para fins de exportação"};

constexpr int kLinhaDocumento = 9;

// LerParametros settles model, break and SQL; ImprimirEmpresa then loads a company and prints its
// two options one after the other. Within an option, ImprimirOpcao walks cdsTotal in the order of
// the break, and each row prints a line or its documents through ranges on the other two queries.
class TRptAcquisitionProductionFarm : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 21.4.0.0]"; }
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  using TNivel = TImpressoraQuebras::TNivel;
  // Detalhado lists documents, Sintetico a line for each totals row. With another value
  // ImprimirEmpresa prints nothing.
  enum { Detalhado = 1, Sintetico = 2 };             // FModelo
  // Decides both the index of cdsTotal and ValorQuebra, which must agree: a break is found by
  // comparing neighbouring rows.
  enum { PorFornecedor = 1, PorFilial = 2 };         // FQuebra
  enum { Comercializacao = 1, FolhaPagamento = 2 };  // OPCAOTRIBPRODUTORRURAL

  void LerParametros() override;
  void AjustarColunas() const;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {11, 11}, .SecaoTitulos = 12}; }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  bool UmaVezPorEmpresa() const override { return true; }
  void PrepararConsultas();
  void CarregarEmpresa();

  void ImprimirEmpresa() override;
  void ImprimirOpcao(int opcao);
  void ImprimirQuebra();
  void ImprimirFornecedor();
  void ImprimirIndicativos();
  void ImprimirDocumentos(const TKeyValues& chave);
  void ImprimirTotalQuebra();

  std::string ValorQuebra() const { return (FQuebra == PorFilial ? FTotal.CODIGOESTAB : FTotal.CODIGOPESSOA).AsString(); }
  // What the current totals row stands for.
  TKeyValues Chave() const { return {FTotal.CODIGOPESSOA.Value(), FTotal.CODIGOESTAB.Value(), FTotal.OPCAOTRIBPRODUTORRURAL.Value()}; }
  const std::string& NomePessoa(int codigo);

  void ImprimirTotal(const TSomaColunas& valores, TNivel nivel, std::string_view texto) const;

  TImpressoraQuebras FImpressora{*this};
  int FModelo = 0, FQuebra = PorFornecedor;
  bool FDetalharValoresIndicativo = false, FListarInfAdicional = false;
  TConsulta cdsFilial = EstabsDaEmpresa();
  TConsulta cdsTotal, cdsTotalIndAquisicao, cdsDocFiscal;
  // Stays below cdsTotal, which its initializer uses: members are initialized in the order of
  // their declaration.
  TMapTotal FTotal = MapearFields<TMapTotal>(cdsTotal);
  std::map<int, std::string> FDicPessoa;
  std::optional<std::string> FOldValor;  // the break at work
  // Set by ImprimirQuebra from the current row and kept as text, because FDescrTotal is printed
  // when cdsTotal has already moved to the next row.
  std::string FDescrTotal, FDescrSubQuebra, FDescrSubTotal;
  TSomaColunas FTotalQuebra{kValores}, FTotalGrupo{kValores};
};

// --- Parameters ---

void TRptAcquisitionProductionFarm::DoParamChange(TObject*, TnpqParamItem& item) {
  // Only the synthetic model uses this choice, in ImprimirFornecedor.
  if (SameText(item.Name(), "pModelo")) Relatorio().GetParams().EdEnabledField("pListarInfAdicional", RepParamInteger("pModelo") == Sintetico);
}

void TRptAcquisitionProductionFarm::LerParametros() {
  LerPeriodo();
  FModelo = RepParamInteger("pModelo");
  FQuebra = RepParamInteger("pQuebra") == PorFilial ? PorFilial : PorFornecedor;
  FDetalharValoresIndicativo = RepParamBoolean("pDetalharValoresIndicativo");
  FListarInfAdicional = RepParamBoolean("pListarInfAdicional");
  // With a single establishment the model overrides the user's break: synthetic lists suppliers
  // under the establishment, detailed lists documents under each supplier.
  if (!VariosEstabs() && FModelo == Sintetico) FQuebra = PorFilial;
  if (!VariosEstabs() && FModelo == Detalhado) FQuebra = PorFornecedor;
  FDicPessoa.clear();
  AjustarColunas();
  PrepararConsultas();
}

void TRptAcquisitionProductionFarm::AjustarColunas() const {
  TnpqLabel numero = Relatorio().LabelByName("etiNrLcto");
  // One label serves two headings: the supplier in the synthetic model by establishment, "Nr Lcto"
  // in the detailed one. The synthetic model by supplier hides it.
  const bool fornecedor = FModelo == Sintetico && FQuebra == PorFilial;
  numero.SetVisible(fornecedor || FModelo == Detalhado);
  if (numero.Visible()) {
    numero.SetLeft(FImpressora.Posicao(fornecedor ? TNivel::SubQuebra : TNivel::Quebra));
    numero.SetWidth(fornecedor ? 60 : 45);
    numero.SetAlignment(fornecedor ? TAlignment::Left : TAlignment::Right);
    numero.SetCaption(fornecedor ? "Fornecedor" : "Nr Lcto");
  }
  Relatorio().LabelByName("etiPessoa").SetVisible(false);
  MostrarObjetos({"etiDataLctoFis", "etiNumeroNF", "etiEspecieNF", "etiSerieNF"}, FModelo == Detalhado);
}

// --- Data ---

void TRptAcquisitionProductionFarm::PrepararConsultas() {
  const std::string estab = RepParam("pCodigoEstab");
  // Common to the three queries, so totals and documents cover the same rows. CarregarEmpresa
  // gives the parameters in the order in which they stand here: company, first date, last date.
  const std::string origem =
      " from LCTOFISENTFUNRURAL LR"
      " join LCTOFISENTFUNRURALAQUISICAO LA on LA.CODIGOEMPRESA = LR.CODIGOEMPRESA and LA.CHAVELCTOFISENT = LR.CHAVELCTOFISENT and LA.SEQ = LR.SEQ"
      " join LCTOFISENT L on L.CODIGOEMPRESA = LR.CODIGOEMPRESA and L.CHAVELCTOFISENT = LR.CHAVELCTOFISENT"
      " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.DATALCTOFIS >= :pDataInicial and L.DATALCTOFIS <= :pDataFinal" +
      FilterInterval("LR.CODIGOESTAB", estab, TInclusion::Codes) + FilterInterval("L.CODIGOPESSOA", RepParam("pCodigoPessoa"), TInclusion::Codes);
  // By document first, whose accounting value stands on each of its contribution lines.
  const auto totalizar = [&](const std::string& colunas) {
    // The inner select has one row per document and key: for a document of 1000 with two lines of
    // 600 and 400, max gives 1000 once and the sum of VALORBRUTO 1000. Summing the joined lines
    // directly would give an accounting value of 2000.
    return "select CODIGOPESSOA, CODIGOESTAB, OPCAOTRIBPRODUTORRURAL, INDAQUISICAO, sum(VALORCONTABIL) VALORCONTABIL, sum(VALORBRUTO) VALORBRUTO,"
           " sum(CONTRIBPREVID) CONTRIBPREVID, sum(RAT) RAT, sum(SENAR) SENAR from (select " +
           colunas +
           ", max(L.VALORCONTABIL) VALORCONTABIL, sum(LA.VALORBRUTO) VALORBRUTO, sum(LA.CONTRIBPREVID) CONTRIBPREVID, sum(LA.RAT) RAT,"
           " sum(LA.SENAR) SENAR" +
           origem + " group by 1, 2, 3, 4, L.CHAVELCTOFISENT) group by 1, 2, 3, 4 order by 1, 2, 3, 4";
  };
  const std::string chave = "L.CODIGOPESSOA, LR.CODIGOESTAB, LR.OPCAOTRIBPRODUTORRURAL";
  // The constant 0 fills the fourth column, so that the positions in group by and order by fit
  // both queries.
  cdsTotal.SetSQL(totalizar(chave + ", 0 INDAQUISICAO"));
  // Here the indicator is part of the key, so a document with lines under two indicators brings
  // its whole accounting value to each; these rows may add up to more than the row of cdsTotal.
  cdsTotalIndAquisicao.SetSQL(totalizar(chave + ", LR.INDAQUISICAO"));
  // One row per contribution line, not per document: a document with two lines prints twice, each
  // time with its full accounting value.
  cdsDocFiscal.SetSQL("select " + chave +
                      ", LR.INDAQUISICAO, LR.CHAVELCTOFISENT, L.DATALCTOFIS, L.NUMERONF, L.ESPECIENF, L.SERIENF, L.VALORCONTABIL, LA.VALORBRUTO,"
                      " LA.CONTRIBPREVID, LA.RAT, LA.SENAR" +
                      origem + " order by L.DATALCTOFIS, L.CHAVELCTOFISENT, LR.SEQ");

  constexpr const char* kChave = "CODIGOPESSOA;CODIGOESTAB;OPCAOTRIBPRODUTORRURAL";
  // The option leads because ImprimirOpcao sets a range on it; the break field follows so that
  // rows of one break are adjacent.
  cdsTotal.SetIndexFieldNames(std::string("OPCAOTRIBPRODUTORRURAL;") +
                              (FQuebra == PorFilial ? "CODIGOESTAB;CODIGOPESSOA" : "CODIGOPESSOA;CODIGOESTAB"));
  cdsTotalIndAquisicao.SetIndexFieldNames(kChave);
  // A range takes the leading index fields: three values from Chave(), or four where
  // ImprimirIndicativos adds the indicator. The order here must match the order in Chave().
  cdsDocFiscal.SetIndexFieldNames(std::string(kChave) + (FDetalharValoresIndicativo ? ";INDAQUISICAO" : ""));
}

void TRptAcquisitionProductionFarm::CarregarEmpresa() {
  // The last ImprimirOpcao of the previous company left its range on. Kept, it would make IsEmpty
  // in ImprimirEmpresa judge a single option instead of the company.
  cdsTotal.CancelRange();
  for (TConsulta* consulta : {&cdsTotal, &cdsTotalIndAquisicao, &cdsDocFiscal}) consulta->Executar({FCodigoEmpresa, FDataInicial, FDataFinal});
  cdsFilial.Executar({FCodigoEmpresa});
}

const std::string& TRptAcquisitionProductionFarm::NomePessoa(int codigo) {
  // try_emplace tells whether the code is new, so PESSOA is asked once per code. References into a
  // std::map stay valid while others are added, so the result holds until LerParametros clears the
  // map.
  const auto [pessoa, nova] = FDicPessoa.try_emplace(codigo);
  if (nova) pessoa->second = PegarValorCampo("PESSOA", "NOMEPESSOA", "CODIGOPESSOA = " + ValorParaSQL(codigo)).AsString();
  return pessoa->second;
}

// --- A company ---

void TRptAcquisitionProductionFarm::ImprimirEmpresa() {
  if (FModelo != Detalhado && FModelo != Sintetico) return;
  CarregarEmpresa();
  if (cdsTotal.IsEmpty()) return;
  TSomaColunas periodo(kValores);
  // Both options print their total even without rows; a row with another OPCAOTRIBPRODUTORRURAL
  // falls outside both ranges and out of the total of the period.
  for (const int opcao : {Comercializacao, FolhaPagamento}) {
    ImprimirOpcao(opcao);
    periodo += FTotalGrupo;
  }
  if (FModelo == Sintetico && !VariosEstabs()) FImpressora.ImprimirLinhaEmBranco();
  ImprimirTotal(periodo, TNivel::Quebra, "Total do Período de " + TextoDatas(FDataInicial, FDataFinal));
}

void TRptAcquisitionProductionFarm::ImprimirOpcao(int opcao) {
  // An empty optional differs from every value, so the first row opens a break even if the option
  // before ended with the same supplier or establishment.
  FOldValor.reset();
  FTotalGrupo.Zerar();
  cdsTotal.SetRange({opcao});
  for (cdsTotal.First(); !cdsTotal.Eof();) {
    ImprimirQuebra();
    ImprimirFornecedor();
    // The row moves on before the break total is printed, since the following row tells whether
    // the break has ended.
    cdsTotal.Next();
    ImprimirTotalQuebra();
  }
  if (FModelo == Sintetico && !FDetalharValoresIndicativo) FImpressora.ImprimirLinhaEmBranco();
  ImprimirTotal(FTotalGrupo, TNivel::Quebra, opcao == Comercializacao ? "***Totais Comercialização da Produção " : "***Totais Folha de Pagamento ");
  FImpressora.ImprimirLinhaEmBranco();
}

// The heading of the break that the totals row begins, and the texts of the row itself.
void TRptAcquisitionProductionFarm::ImprimirQuebra() {
  const TnNomeEstab filial(cdsFilial, FTotal.CODIGOESTAB.AsInteger());
  const std::string nome_pessoa = NomePessoa(FTotal.CODIGOPESSOA.AsInteger()), pessoa = FTotal.CODIGOPESSOA.AsString() + "  " + nome_pessoa;
  const bool por_filial = FQuebra == PorFilial;
  if (ValorQuebra() != FOldValor) {
    FOldValor = ValorQuebra();
    FTotalQuebra.Zerar();
    FDescrTotal = "Total Filial: " + filial.Curto();
    if (VariosEstabs() || !por_filial)
      FImpressora.ImprimirTitulo(TNivel::Quebra, por_filial ? "Filial: " + filial.Completo() : "Fornecedor: " + pessoa);
  }
  FDescrSubQuebra = por_filial ? pessoa : FModelo == Sintetico ? nome_pessoa : filial.Curto();
  FDescrSubTotal = por_filial ? nome_pessoa : filial.Curto();
}

// What the totals row stands for: its documents under a heading of their own, or a line.
void TRptAcquisitionProductionFarm::ImprimirFornecedor() {
  const TSomaColunas valores(kValores, cdsTotal);
  FTotalQuebra += valores;
  FTotalGrupo += valores;
  if (FModelo == Sintetico) {
    if (!FListarInfAdicional) FImpressora.ImprimirTitulo(TNivel::SubQuebra, FDescrSubQuebra);
    ImprimirTotal(valores, TNivel::SubQuebra, FListarInfAdicional ? FDescrSubQuebra : "");
    if (FDetalharValoresIndicativo) ImprimirIndicativos();
    return;
  }
  // In the detailed model a lone establishment always has the break by supplier, so each break is
  // one row and its heading already names it.
  const bool tem_sub_quebra = VariosEstabs() || FQuebra == PorFilial;
  if (tem_sub_quebra) FImpressora.ImprimirTitulo(TNivel::SubQuebra, FDescrSubQuebra);
  if (FDetalharValoresIndicativo) ImprimirIndicativos();
  else ImprimirDocumentos(Chave());
  if (tem_sub_quebra) ImprimirTotal(valores, TNivel::SubQuebra, "Total " + FDescrSubTotal);
}

void TRptAcquisitionProductionFarm::ImprimirIndicativos() {
  cdsTotalIndAquisicao.SetRange(Chave());
  for (cdsTotalIndAquisicao.First(); !cdsTotalIndAquisicao.Eof(); cdsTotalIndAquisicao.Next()) {
    std::string texto = TextoPorNumero(kIndicativos, cdsTotalIndAquisicao["INDAQUISICAO"].AsInteger());
    if (FModelo == Detalhado) {
      FImpressora.ImprimirTitulo(TNivel::SubDetalhe, texto);
      TKeyValues chave = Chave();
      // Fits the fourth index field, which PrepararConsultas adds under the same choice that leads
      // here.
      chave.push_back(cdsTotalIndAquisicao["INDAQUISICAO"].Value());
      ImprimirDocumentos(chave);
      texto = "Total";
    }
    ImprimirTotal({kValores, cdsTotalIndAquisicao}, TNivel::SubDetalhe, texto);
  }
  FImpressora.ImprimirLinhaEmBranco();
}

// The total of an indicator only says "Total": the last document above it stands on its page.
void TRptAcquisitionProductionFarm::ImprimirDocumentos(const TKeyValues& chave) {
  cdsDocFiscal.SetRange(chave);
  for (cdsDocFiscal.First(); !cdsDocFiscal.Eof();) {
    PreencherValores(*this, cdsDocFiscal, kDocumento);
    PreencherValores(*this, cdsDocFiscal, kValores);
    // The values already stand in the report's parameters, so the dataset can move first and Eof
    // tell whether this was the last line.
    cdsDocFiscal.Next();
    if (FDetalharValoresIndicativo && cdsDocFiscal.Eof()) ImprimirComSeguinte(kLinhaDocumento);
    else RepPrintSection(kLinhaDocumento);
  }
}

// Only establishments have totals: a supplier has those of its lines.
void TRptAcquisitionProductionFarm::ImprimirTotalQuebra() {
  // Eof comes first: at the end of the range there is no following row to compare.
  const bool mudou = cdsTotal.Eof() || ValorQuebra() != FOldValor;
  if (mudou && VariosEstabs() && FQuebra == PorFilial) {
    ImprimirTotal(FTotalQuebra, TNivel::Quebra, FDescrTotal);
    FImpressora.ImprimirLinhaEmBranco();
  } else if (FModelo == Detalhado) {
    FImpressora.ImprimirLinhaEmBranco();
  }
}

void TRptAcquisitionProductionFarm::ImprimirTotal(const TSomaColunas& valores, TNivel nivel, std::string_view texto) const {
  MostrarValores(*this, valores.Valores());
  FImpressora.ImprimirTotal(nivel, texto);
}

ReportClass<TRptAcquisitionProductionFarm> FClassDll;

}  // namespace RptAcquisitionProductionFarm
