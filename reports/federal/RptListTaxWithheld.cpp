// List of withheld taxes: those on entries from suppliers and those that customers have withheld on exits, by tax or by
// fiscal document, or summed by tax.
#include "platform/apphelpers/establishments.h"
#include "reports/shared/breakprinter.h"
#include "reports/shared/companywalk.h"

namespace RptListTaxWithheld {

// Section numbers of the report's layout, which the printing calls below take as arguments.
// kTitulosPorImposto and kTitulosPorDocumento are alternatives: Cabecalho picks one of them by
// FQuebra.
constexpr int kLancamento = 9, kCabecalho = 11, kTitulosPorImposto = 12, kPessoa = 13, kTitulosPorDocumento = 14, kImpostoDoDocumento = 15,
              kTotalDocumento = 16, kTitulosTotais = 17;
enum { Detalhado = 1, Sintetico = 2 };  // FModelo
enum { PorImposto = 1 };                // FQuebra; any other value groups by fiscal document

// The withheld taxes and their numbers in pImposto. Their columns end with the name. A document shows IRPJ before IRRF.
struct TImposto {
  // Keep this to a single digit. ImpostoSelecionado looks for it as text anywhere in pImposto, so
  // choosing a tax numbered 12 would also select tax 2. It is also the key of FTotaisImposto.
  int Opcao;
  const char* Nome;
  // When false, MontarSQL leaves the tax's columns out of the query on entries, so a loop over the
  // taxes must skip it there before it builds a TRetencao, which looks those columns up.
  bool NasEntradas = true;
};
constexpr TImposto kImpINSS = {2, "INSS"}, kImpIRRF = {3, "IRRF"}, kImpIRPJ = {4, "IRPJ", false}, kImpISSQN = {5, "ISSQN"}, kImpPIS = {6, "PIS"},
                   kImpCOFINS = {7, "COFINS"}, kImpCSLL = {8, "CSLL"};
// The order of the lines in the list by tax and of the totals that close the period.
constexpr TImposto kImpostos[] = {kImpINSS, kImpIRRF, kImpIRPJ, kImpISSQN, kImpPIS, kImpCOFINS, kImpCSLL};
constexpr TImposto kNoDocumento[] = {kImpINSS, kImpIRPJ, kImpIRRF, kImpISSQN, kImpPIS, kImpCOFINS, kImpCSLL};
// Those whose tax code the postings keep.
constexpr const char* kComCodigo[] = {"IRRF", "CSLL", "PIS", "COFINS"};

// Where a movement has its withheld taxes (R) and their documents.
struct TMovimento {
  const char *Tipo, *Pessoa;
  // Documento is the alias, within Tabelas, of the table that holds the document's own columns.
  // Chave and Data are columns of that table, which MontarSQL renames to CHAVELCTOFIS and DATALCTO
  // so that the printing code needs no case for the movement.
  const char *Tabelas, *Documento, *Chave, *Data;
  bool Entradas;
};
// The table of entries holds the document's columns beside the taxes, so R serves for both. The
// date printed is DATAEMISSAO while the period is tested on DATALCTOFIS, so a listed entry can
// show a date outside the period.
constexpr TMovimento kEntradas = {"Entrada", "Fornecedor", "LCTOFISENTRETIDO R", "R", "CHAVELCTOFISENTRETIDO", "DATAEMISSAO", true};
// Nothing is withheld on a cancelled exit.
constexpr const char* kTabelasSaida =
    "LCTOFISSAIRETIDO R join LCTOFISSAI D on D.CODIGOEMPRESA = R.CODIGOEMPRESA and D.CHAVELCTOFISSAI = R.CHAVELCTOFISSAI"
    " and D.CANCELADA is distinct from '1'";
// On exits the taxes come from R and the document from D. The join tests CANCELADA with "is
// distinct from", which keeps rows where it is null; a plain <> would drop them.
constexpr TMovimento kSaidas = {"Saída", "Cliente", kTabelasSaida, "D", "CHAVELCTOFISSAI", "DATALCTOFIS", false};

// Sums of one tax or of several. Where several taxes of one document are added, ValorContabil
// counts that document once for each of them.
struct TRecTotal {
  Currency ValorContabil, BaseCalculo, ValorImposto;
  TRecTotal& operator+=(const TRecTotal& outro) {
    ValorContabil += outro.ValorContabil;
    BaseCalculo += outro.BaseCalculo;
    ValorImposto += outro.ValorImposto;
    return *this;
  }
};

struct TMapLcto {
  // These names must be those of the columns in MontarSQL's select, aliases included.
  MAP_FIELDS(CHAVELCTOFIS, CODIGOPESSOA, NOMEPESSOA, INSCRFEDERAL, INSCRESTAD, TIPOINSCR, NUMERONF, ESPECIENF, SERIENF, DATALCTO, VALORCONTABIL)
  std::string Pessoa(std::string_view separador) const { return CODIGOPESSOA.AsString() + std::string(separador) + NOMEPESSOA.AsString(); }
  std::string InscrFederal() const { return FormatarInscrFederal(TIPOINSCR, INSCRFEDERAL); }
  std::string InscrEstadual() const { return FormatarInscricaoEstadual(INSCRESTAD.AsString()); }
};

// A code of the table of taxes.
struct TCodigoImposto {
  int Codigo, Variacao;
};

// A tax of the movement's current row, or of the rows alone that hold it under the given code.
class TRetencao {
 public:
  // Holds the fields, not their values: after a move of the dataset's cursor the same object
  // speaks of the new row. The code columns are sought with FindField because the query has them
  // for the taxes of kComCodigo alone.
  TRetencao(const TnClientDataSet& lancamentos, const TImposto& imposto, std::optional<TCodigoImposto> codigo = {})
      : procurado_(codigo),
        codigo_(lancamentos.FindField("CODIGOIMPOSTO" + std::string(imposto.Nome))),
        variacao_(lancamentos.FindField("VARIACAOIMPOSTO" + std::string(imposto.Nome))),
        contabil_(lancamentos["VALORCONTABIL"]),
        base_(lancamentos["BASECALCULO" + std::string(imposto.Nome)]),
        aliquota_(lancamentos["ALIQ" + std::string(imposto.Nome)]),
        valor_(lancamentos["VALOR" + std::string(imposto.Nome)]) {}

  // Any one of the three numbers is enough: a row with a base of 1,000.00 but a rate and value of
  // zero still counts as having the tax.
  bool Existe() const { return TemCodigo() && (base_.AsFloat() != 0 || aliquota_.AsFloat() != 0 || valor_.AsFloat() != 0); }
  double Aliquota() const { return aliquota_.AsFloat(); }
  TRecTotal Valores() const { return {contabil_.AsCurrency(), base_.AsCurrency(), valor_.AsCurrency()}; }

 private:
  bool TemCodigo() const {
    // With no code asked for, every row passes. With one, code and variation must both agree: a
    // search for 1708/1 skips 1708/2. The null test comes first, so a row without a code never
    // matches, whatever number its field would read as.
    return !procurado_ || (!codigo_.IsNull() && codigo_.AsInteger() == procurado_->Codigo && variacao_.AsInteger() == procurado_->Variacao);
  }

  std::optional<TCodigoImposto> procurado_;
  TField codigo_, variacao_;
  TField contabil_, base_, aliquota_, valor_;
};

// A tax in the list by document, with its total of the establishment once it has occurred.
struct TRetido {
  // Refers to an element of kNoDocumento, which lives as long as the program does.
  const TImposto& Imposto;
  TRetencao Retencao;
  // Empty and zero differ here: an empty total leaves the tax out of the establishment's closing
  // lines.
  std::optional<TRecTotal> Total = {};
};

// LerParametros fills the fields that the rest read. ImprimirEmpresa then prints up to two
// movements. ImprimirMovimento loads the rows of one for the whole company, cuts them by
// establishment with a range on cdsLancamentos, and hands each range to ImprimirPorImposto or
// ImprimirPorDocumento. These move the cursor, and the methods that print lines read the current
// row through FLcto and TRetencao, so a line must be printed before the cursor moves on.
class TRptListTaxWithheld : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.35.0]"; }
  void DepoisConfigurar(TWinControl& parent) override;
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  using TNivel = TImpressoraQuebras::TNivel;
  int QuebraEscolhida() const;
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override;
  // One call serves the company, because ImprimirMovimento goes through the establishments itself
  // with curEstab.
  bool UmaVezPorEmpresa() const override { return true; }
  void ConfigurarEtiquetas() const;
  void ImprimirEmpresa() override;

  bool ImpostoSelecionado(const TImposto& imposto) const { return Pos(IntToStr(imposto.Opcao), RepParam("pImposto")) > 0; }
  std::string MontarSQL() const;
  std::string OrdemDosLancamentos() const;

  void ImprimirMovimento(const TMovimento& movimento);
  void ImprimirPorImposto();
  void ImprimirLancamentosImposto(const TImposto& imposto, const TRetencao& retencao);
  void ImprimirLancamento(const TRetencao& retencao) const;
  void ImprimirCabecalhoPessoa() const;
  void ImprimirPorDocumento();
  std::optional<TRecTotal> ImprimirImpostosDoDocumento(std::vector<TRetido>& retidos);
  void ImprimirCabecalhoDocumento() const;
  void ImprimirTotalDocumento(const TRecTotal& total) const;
  void ImprimirTotaisPorImposto(const std::vector<TRetido>& retidos) const;
  // Names the establishment above the first of its lines.
  void ImprimirQuebraEstab();
  void ImprimirTotalPeriodo();

  void MostrarQuebra(const std::string& texto, TNivel nivel, const std::string& valor = "") const;
  // A heading, which belongs to what prints next.
  void ImprimirTitulo(const std::string& texto, TNivel nivel) const;
  void ImprimirLinhaEmBranco() const;
  void MostrarRetido(const TRecTotal& valores, const std::string& aliquota = "") const;
  void ImprimirLinhaTotal(const TRecTotal& valores, const std::string& texto, TNivel nivel) const;

  TImpressoraQuebras FImpressora{*this};
  TnControleImposto FControleImposto{{"1.02", "1.11", "1.12"}};
  int FModelo = Detalhado, FQuebra = PorImposto, FOrdem = 1;
  bool FIncluirDadosPessoa = false, FTotalizarPessoa = false;
  std::optional<TCodigoImposto> FCodigoImposto;  // when the user asks for the taxes of one code

  TConsulta curEstab;
  // Points at kEntradas or kSaidas. MontarSQL and the printing methods read it, so
  // ImprimirMovimento sets it before anything else.
  const TMovimento* FMovimento = &kEntradas;
  TnClientDataSet cdsLancamentos;  // of the movement, in the range of the establishment in progress
  TMapLcto FLcto = MapearFields<TMapLcto>(cdsLancamentos);
  bool FImprimiuEstab = false;  // the establishment in progress has its heading
  TRecTotal FTotalPeriodo;
  // Filled by the detailed list alone; in the summary it stays empty.
  std::map<int, TRecTotal> FTotaisImposto;  // of the period, by the number of the tax
};

// --- Parameters ---

void TRptListTaxWithheld::DepoisConfigurar(TWinControl&) {
  TnpqPowerParam& form = Relatorio().GetParams();
  FControleImposto.CriarControleImposto(form.EdFindFieldControl("pCodigoImposto"), form.EdFindFieldControl("pVariacaoImposto"));
}

// The summary always groups by tax, whatever the disabled pQuebra holds. The list by document doesn't ask which taxes.
int TRptListTaxWithheld::QuebraEscolhida() const {
  return RepParamInteger("pModelo") == Detalhado ? RepParamInteger("pQuebra", PorImposto) : PorImposto;
}

// pTotalizarPessoa and pImposto apply to the grouping by tax. QuebraEscolhida depends on both
// pModelo and pQuebra, so a change of either one sets the two fields again, while other parameters
// return at once.
void TRptListTaxWithheld::DoParamChange(TObject*, TnpqParamItem& item) {
  TnpqPowerParam& form = Relatorio().GetParams();
  const bool modelo = SameText(item.Name(), "pModelo");
  if (!modelo && !SameText(item.Name(), "pQuebra")) return;
  if (modelo) form.EdEnabledRequiredField("pQuebra", RepParamInteger("pModelo") == Detalhado);
  for (const auto nome : {"pTotalizarPessoa", "pImposto"}) form.EdEnabledRequiredField(nome, QuebraEscolhida() == PorImposto);
}

// The order counts: FModelo and FQuebra must be known before FTotalizarPessoa and RModelo, and
// ConfigurarEtiquetas comes last because it reads FModelo, FTotalizarPessoa and
// FIncluirDadosPessoa.
void TRptListTaxWithheld::LerParametros() {
  LerPeriodoCompleto();
  FModelo = RepParamInteger("pModelo");
  if (FModelo == 0) throw Exception("Nenhum modelo foi selecionado.");
  FQuebra = QuebraEscolhida();
  FOrdem = RepParamInteger("pOrdenar", 1);
  // The list by document has no party totals, even if the disabled field still holds a yes.
  FTotalizarPessoa = FQuebra == PorImposto && RepParamBoolean("pTotalizarPessoa");
  FIncluirDadosPessoa = RepParamBoolean("pIncluirDadosPessoa");
  RepParam("pImpressaoIndividual");  // the form has it, but a company begins a page whatever it says
  FCodigoImposto.reset();
  // Filling one of the two fields is enough to turn the filter on. If both are blank, the reset
  // above leaves taxes of any code in the list.
  if (!Trim(RepParam("pCodigoImposto") + RepParam("pVariacaoImposto")).empty())
    FCodigoImposto = {RepParamInteger("pCodigoImposto"), RepParamInteger("pVariacaoImposto")};
  curEstab = EstabsDaEmpresa(RepParam("pCodigoEstab"));
  RepParam("RModelo", FQuebra == PorImposto ? "Imposto" : "Documento Fiscal");
  ConfigurarEtiquetas();
}

TnCabecalhoRelatorio::TOpcoes TRptListTaxWithheld::Cabecalho() const {
  return {.Secoes = {kCabecalho, kCabecalho}, .SecaoTitulos = FQuebra == PorImposto ? kTitulosPorImposto : kTitulosPorDocumento};
}

// The summary has no documents: its first column names parties or taxes.
void TRptListTaxWithheld::ConfigurarEtiquetas() const {
  // Three cases share these labels. The detailed list shows the number column, aligned right. The
  // summary with party totals hides it, as its lines begin with the party. The summary without
  // them turns it into an "Imposto" heading aligned left, since each of its lines is a tax.
  const bool sintetico = FModelo == Sintetico, por_imposto = sintetico && !FTotalizarPessoa;
  TnpqLabel numero = Relatorio().LabelByName("etiNrLcto");
  numero.SetVisible(!sintetico || por_imposto);
  numero.SetLeft(FImpressora.Posicao(por_imposto ? TNivel::SubQuebra : TNivel::Quebra));
  numero.SetAlignment(por_imposto ? TAlignment::Left : TAlignment::Right);
  numero.SetCaption(por_imposto ? "Imposto" : "Nr Lcto");
  // With FIncluirDadosPessoa the detailed list names the party in a line of its own above the
  // documents, so the column needs no heading.
  Relatorio().LabelByName("etiPessoa").SetVisible(!por_imposto && !FIncluirDadosPessoa);
  MostrarObjetos({"etiDataLctoFis", "etiNumeroNF", "etiEspecieNF", "etiSerieNF", "etiAliquota"}, FModelo == Detalhado);
}

// --- Queries ---

std::string TRptListTaxWithheld::MontarSQL() const {
  // The names bind by position, so they must follow the order of TMovimento's members. Most of
  // those are const char*, so a swap there would still compile and build a wrong query.
  const auto& [tipo, pessoa, tabelas, documento, chave, data, entradas] = *FMovimento;
  std::string impostos;
  // For INSS this adds ", R.BASECALCULOINSS, R.ALIQINSS, R.VALORINSS".
  for (const TImposto& imposto : kNoDocumento)
    if (imposto.NasEntradas || !entradas) impostos += Format(", R.BASECALCULO%0:s, R.ALIQ%0:s, R.VALOR%0:s", {imposto.Nome});
  for (const auto nome : kComCodigo) impostos += Format(", R.CODIGOIMPOSTO%0:s, R.VARIACAOIMPOSTO%0:s", {nome});
  // The establishment is selected but not filtered, since one query serves the whole company. The
  // left join keeps documents whose party has no row in PESSOA. FilterInterval's text goes
  // straight after the last condition, so the where clause must stay at the end.
  return Format(
             "select R.CODIGOESTAB, %0:s.%1:s CHAVELCTOFIS, %0:s.CODIGOPESSOA, P.NOMEPESSOA, P.INSCRFEDERAL, P.INSCRESTAD, P.TIPOINSCR,"
             " %0:s.NUMERONF, %0:s.ESPECIENF, %0:s.SERIENF, %0:s.%2:s DATALCTO, %0:s.VALORCONTABIL%3:s"
             " from %4:s left join PESSOA P on P.CODIGOPESSOA = %0:s.CODIGOPESSOA"
             " where R.DATALCTOFIS between :pDataInicial and :pDataFinal and R.CODIGOEMPRESA = :pCodigoEmpresa",
             {documento, chave, data, impostos, tabelas}) +
         FilterInterval(std::string(documento) + ".CODIGOPESSOA", RepParam("pCodigoPessoa"), TInclusion::Codes);
}

// CODIGOESTAB has to lead the index in every case, because SetRange in ImprimirMovimento matches
// the establishment against its first field.
std::string TRptListTaxWithheld::OrdemDosLancamentos() const {
  if (FModelo == Sintetico) return "CODIGOESTAB;CODIGOPESSOA";
  const std::string documento = FOrdem == 1   ? ";CHAVELCTOFIS"
                                : FOrdem == 2 ? ";DATALCTO;ESPECIENF;SERIENF;NUMERONF"
                                : FOrdem == 3 ? ";ESPECIENF;SERIENF;NUMERONF"
                                              : "";
  // The party goes before the document so that its rows are adjacent. Otherwise
  // ImprimirLancamentosImposto would print a total at every change of party, several for the same
  // one.
  if (FTotalizarPessoa) return "CODIGOESTAB;CODIGOPESSOA" + documento;
  // By tax and with FOrdem 2 this gives
  // CODIGOESTAB;DATALCTO;ESPECIENF;SERIENF;NUMERONF;CODIGOPESSOA, where the party merely settles
  // ties. An FOrdem outside 1 to 3 leaves just CODIGOESTAB.
  return "CODIGOESTAB" + documento + (FQuebra == PorImposto && !documento.empty() ? ";CODIGOPESSOA" : "");
}

// --- Movements ---

void TRptListTaxWithheld::ImprimirEmpresa() {
  curEstab.Executar({FCodigoEmpresa});
  // pTipoMovimento may hold both digits. Entries then print first, and each movement has its own
  // query and totals.
  for (const TMovimento* movimento : {&kEntradas, &kSaidas})
    if (Pos(movimento->Entradas ? "1" : "2", RepParam("pTipoMovimento")) > 0) ImprimirMovimento(*movimento);
}

void TRptListTaxWithheld::ImprimirMovimento(const TMovimento& movimento) {
  FMovimento = &movimento;
  FTotalPeriodo = {};
  FTotaisImposto.clear();
  // The values follow the order in which the query names its parameters: the two dates, then the
  // company.
  cdsLancamentos = ExecutarSQL(MontarSQL(), {FDataInicial, FDataFinal, FCodigoEmpresa});
  cdsLancamentos.SetIndexFieldNames(OrdemDosLancamentos());
  RepParam("RTipo", movimento.Tipo);
  if (FQuebra == PorImposto) RepObjCaption("etiPessoa", movimento.Pessoa);

  bool imprimiu = false;
  for (curEstab.First(); !curEstab.Eof(); curEstab.Next()) {
    FImprimiuEstab = false;
    // From here on First and Eof see the rows of this establishment alone. The range works on the
    // index set above, so that has to come first.
    cdsLancamentos.SetRange({curEstab["CODIGOESTAB"].Value()});
    if (FQuebra == PorImposto) ImprimirPorImposto();
    else ImprimirPorDocumento();
    // FImprimiuEstab starts over with each establishment, so the answer for the whole movement is
    // gathered here.
    imprimiu = imprimiu || FImprimiuEstab;
  }
  // A movement with nothing to show gets neither a total nor a page end.
  if (!imprimiu) return;
  ImprimirTotalPeriodo();
  RepEndOfPage(true);
}

void TRptListTaxWithheld::ImprimirQuebraEstab() {
  // std::exchange must stay on the left of the test: it marks the establishment as printed even
  // when the company has a single one and no heading follows. Blank lines and totals elsewhere
  // rely on that mark.
  if (std::exchange(FImprimiuEstab, true) || !VariosEstabs()) return;
  ImprimirTitulo("Filial: " + CriarTextoItemEstab(curEstab), TNivel::Quebra);
  ImprimirTitulo("", TNivel::Movimento);
}

void TRptListTaxWithheld::ImprimirTotalPeriodo() {
  const std::string texto = "Total do Período de " + TextoDatas(FDataInicial, FDataFinal);
  // By document the line carries the tax value alone, which MostrarQuebra puts in pValorTotal.
  if (FQuebra != PorImposto) {
    ImprimirLinhaEmBranco();
    MostrarQuebra(texto, TNivel::Quebra, Dinheiro(FTotalPeriodo.ValorImposto));
    return RepPrintSection(FImpressora.kTitulo);
  }
  // In the summary FTotaisImposto is empty, so this loop prints nothing and the overall total
  // follows directly.
  for (const TImposto& imposto : kImpostos)
    if (const auto total = FTotaisImposto.find(imposto.Opcao); total != FTotaisImposto.end())
      ImprimirLinhaTotal(total->second, std::string("Total do Imposto: ") + imposto.Nome, TNivel::SubQuebra);
  ImprimirLinhaTotal(FTotalPeriodo, texto, TNivel::Quebra);
}

// --- By tax ---

void TRptListTaxWithheld::ImprimirPorImposto() {
  for (const TImposto& imposto : kImpostos) {
    if (!ImpostoSelecionado(imposto) || (FMovimento->Entradas && !imposto.NasEntradas)) continue;
    const TRetencao retencao(cdsLancamentos, imposto, FCodigoImposto);
    // Each tax reads the range again from the top and stops at its first row. If there is none,
    // nothing prints, not even the establishment's heading, which is why ImprimirQuebraEstab waits
    // until after this search.
    cdsLancamentos.First();
    while (!cdsLancamentos.Eof() && !retencao.Existe()) cdsLancamentos.Next();
    if (cdsLancamentos.Eof()) continue;
    ImprimirQuebraEstab();
    ImprimirLancamentosImposto(imposto, retencao);
  }
  // In this form the taxes are consecutive lines without titles, and ImprimirLancamentosImposto
  // adds no blank line after them, so one closes the establishment's block here.
  if (FImprimiuEstab && FModelo == Sintetico && !FTotalizarPessoa) ImprimirLinhaEmBranco();
}

// From the current row on, which is the first one with this tax.
void TRptListTaxWithheld::ImprimirLancamentosImposto(const TImposto& imposto, const TRetencao& retencao) {
  // com_titulo is false just for the summary without party totals, where the total is the tax's
  // one line and bears its bare name.
  const bool detalhado = FModelo == Detalhado, com_titulo = detalhado || FTotalizarPessoa;
  const std::string titulo = std::string("Imposto: ") + imposto.Nome;
  if (com_titulo) ImprimirTitulo(titulo, TNivel::SubQuebra);

  TRecTotal total, total_pessoa;
  // Empty until the first row, so the first party finds no earlier total to print.
  std::optional<int> pessoa;
  std::string descr_pessoa;
  // Prints the party's total: below its documents in the detailed list, or as the party's one line
  // in the summary, hence the two texts. RepParams clears the document columns, which would
  // otherwise repeat the last document printed.
  const auto totalizar_pessoa = [&] {
    if (!FTotalizarPessoa || !pessoa) return;
    RepParam("RCodigoPessoa", detalhado ? std::string("Total ") + FMovimento->Pessoa : descr_pessoa);
    RepParams({"RChaveLctoFis", "RDataLctoFis", "RNumeroNF", "REspecieNF", "RSerieNF"});
    // std::exchange hands over the sum and zeroes it for the next party in one step.
    MostrarRetido(std::exchange(total_pessoa, {}));
    RepPrintSection(kLancamento);
  };
  // Rows of 15.00 and 30.00 for party 7, then 10.00 for party 9, give party totals of 45.00 and
  // 10.00 and a tax total of 55.00. Rows without the tax are passed over before the party is
  // compared, so they never cause a break.
  for (; !cdsLancamentos.Eof(); cdsLancamentos.Next()) {
    if (!retencao.Existe()) continue;
    if (pessoa != FLcto.CODIGOPESSOA.AsInteger()) {
      // Must precede the assignments below, since the total still belongs to the previous party.
      totalizar_pessoa();
      pessoa = FLcto.CODIGOPESSOA.AsInteger();
      // A copy, because by the time the total prints the cursor is on another party's row or past
      // the end.
      descr_pessoa = FLcto.Pessoa("  ");
      if (detalhado && FIncluirDadosPessoa) ImprimirCabecalhoPessoa();
    }
    if (detalhado) ImprimirLancamento(retencao);
    total += retencao.Valores();
    total_pessoa += retencao.Valores();
  }
  // The last party has no change of party after it to print its total.
  totalizar_pessoa();
  FTotalPeriodo += total;
  if (detalhado) FTotaisImposto[imposto.Opcao] += total;
  ImprimirLinhaTotal(total, com_titulo ? "*** Total " + titulo : imposto.Nome, TNivel::SubQuebra);
  if (com_titulo) ImprimirLinhaEmBranco();
}

void TRptListTaxWithheld::ImprimirCabecalhoPessoa() const {
  RepParam("RInfoPessoa", FLcto.Pessoa("  "));
  RepParam("RInscrFederal", FLcto.InscrFederal());
  RepParam("RInscrEstadual", FLcto.InscrEstadual());
  ImprimirComSeguinte(kPessoa);
}

void TRptListTaxWithheld::ImprimirLancamento(const TRetencao& retencao) const {
  RepParam("RChaveLctoFis", FLcto.CHAVELCTOFIS.AsString());
  // Left blank when ImprimirCabecalhoPessoa has already named the party above.
  RepParam("RCodigoPessoa", FIncluirDadosPessoa ? "" : FLcto.Pessoa("  "));
  RepParam("RDataLctoFis", FLcto.DATALCTO.AsString());
  RepParam("RNumeroNF", FLcto.NUMERONF.AsString());
  RepParam("REspecieNF", FLcto.ESPECIENF.AsString());
  RepParam("RSerieNF", FLcto.SERIENF.AsString());
  MostrarRetido(retencao.Valores(), Dinheiro(retencao.Aliquota()));
  RepPrintSection(kLancamento);
}

// --- By fiscal document ---

void TRptListTaxWithheld::ImprimirPorDocumento() {
  // Built anew for each establishment, so its totals begin empty. pImposto has no say here, but
  // FCodigoImposto does, through TRetencao.
  std::vector<TRetido> retidos;
  for (const TImposto& imposto : kNoDocumento)
    if (imposto.NasEntradas || !FMovimento->Entradas) retidos.push_back({imposto, {cdsLancamentos, imposto, FCodigoImposto}});
  for (cdsLancamentos.First(); !cdsLancamentos.Eof(); cdsLancamentos.Next()) {
    const auto total = ImprimirImpostosDoDocumento(retidos);
    if (!total) continue;
    FTotalPeriodo += *total;
    ImprimirTotalDocumento(*total);
  }
  // FImprimiuEstab is set by the first document that prints, so an establishment without one gets
  // no titles of totals.
  if (FImprimiuEstab) ImprimirTotaisPorImposto(retidos);
}

// Nothing prints of a document without withheld taxes.
std::optional<TRecTotal> TRptListTaxWithheld::ImprimirImpostosDoDocumento(std::vector<TRetido>& retidos) {
  std::optional<TRecTotal> total;
  // The names refer to the members of the element, so what is added to total_imposto stays in
  // retidos for ImprimirTotaisPorImposto.
  for (auto& [imposto, retencao, total_imposto] : retidos) {
    if (!retencao.Existe()) continue;
    // The first tax found opens the document: total is still empty then, so the heading prints
    // once, above that tax.
    if (!total) {
      // Separates documents. Before the establishment's first one it prints only if the
      // establishment's heading is to follow.
      if (FImprimiuEstab || VariosEstabs()) ImprimirLinhaEmBranco();
      ImprimirQuebraEstab();
      QuebrarSeNaoCouber({{kTitulosPorDocumento}});
      ImprimirCabecalhoDocumento();
      total.emplace();
    }
    const TRecTotal valores = retencao.Valores();
    if (!total_imposto) total_imposto.emplace();
    *total_imposto += valores;
    *total += valores;
    RepParam("RCodigoPessoa", imposto.Nome);
    MostrarRetido(valores, Dinheiro(retencao.Aliquota()));
    // Has to come after MostrarRetido, which has just filled it. The document's heading already
    // shows this value.
    RepParam("RValorContabil", "");
    // Ties the tax line to what prints next, so the last one stays with the document's total.
    ImprimirComSeguinte(kImpostoDoDocumento);
  }
  return total;
}

void TRptListTaxWithheld::ImprimirTotalDocumento(const TRecTotal& total) const {
  Relatorio().LabelByName("etqTotQuebra").SetLeft(FImpressora.Posicao(TNivel::SubQuebra));
  RepParam("RTotal", "*** Total Lançamento:");
  // Cleared because the sums would mislead: a document of 1,000.00 with three taxes has 3,000.00
  // in total.ValorContabil.
  RepParams({"RAliquota", "RBaseCalculo", "RValorContabil"});
  RepParam("RValorImposto", Dinheiro(total.ValorImposto));
  RepPrintSection(kTotalDocumento);
}

// Borrows the section of the documents' tax lines, with the rate left blank. ValorContabil does
// appear here, since within one tax a row counts once.
void TRptListTaxWithheld::ImprimirTotaisPorImposto(const std::vector<TRetido>& retidos) const {
  ImprimirComSeguinte(kTitulosTotais);
  for (const auto& [imposto, retencao, total_imposto] : retidos) {
    if (!total_imposto) continue;
    RepParam("RCodigoPessoa", std::string("Total do ") + imposto.Nome);
    MostrarRetido(*total_imposto);
    RepPrintSection(kImpostoDoDocumento);
  }
}

void TRptListTaxWithheld::ImprimirCabecalhoDocumento() const {
  ImprimirTitulo(Format("Nr. Lcto: %s   Data Lcto: %s   Número: %s   Espécie: %s   Série: %s   Valor Contábil: %s",
                        {FLcto.CHAVELCTOFIS.AsString(), FLcto.DATALCTO.AsString(), FLcto.NUMERONF.AsString(), FLcto.ESPECIENF.AsString(),
                         FLcto.SERIENF.AsString(), Dinheiro(FLcto.VALORCONTABIL.AsFloat())}),
                 TNivel::SubQuebra);
  ImprimirTitulo(std::string(FMovimento->Pessoa) + ": " + FLcto.Pessoa(" ") +
                     (FIncluirDadosPessoa ? "   " + FLcto.InscrFederal() + "   Inscr. Estadual: " + FLcto.InscrEstadual() : ""),
                 TNivel::SubQuebra);
}

// --- Lines ---

void TRptListTaxWithheld::MostrarQuebra(const std::string& texto, TNivel nivel, const std::string& valor) const {
  Relatorio().LabelByName("etiQuebra").SetLeft(FImpressora.Posicao(nivel));
  RepParam("RQuebra", texto);
  RepParam("pValorTotal", valor);
}

void TRptListTaxWithheld::ImprimirTitulo(const std::string& texto, TNivel nivel) const {
  MostrarQuebra(texto, nivel);
  ImprimirComSeguinte(FImpressora.kTitulo);
}

// Unlike ImprimirTitulo with an empty text, this line isn't tied to the next one: it prints if it
// fits on the page.
void TRptListTaxWithheld::ImprimirLinhaEmBranco() const {
  MostrarQuebra("", TNivel::Movimento);
  ImprimirSeCouber(FImpressora.kTitulo);
}

// An omitted aliquota blanks the rate, as totals need; otherwise they would show that of the last
// line.
void TRptListTaxWithheld::MostrarRetido(const TRecTotal& valores, const std::string& aliquota) const {
  RepParam("RValorContabil", Dinheiro(valores.ValorContabil));
  RepParam("RBaseCalculo", Dinheiro(valores.BaseCalculo));
  RepParam("RAliquota", aliquota);
  RepParam("RValorImposto", Dinheiro(valores.ValorImposto));
}

void TRptListTaxWithheld::ImprimirLinhaTotal(const TRecTotal& valores, const std::string& texto, TNivel nivel) const {
  MostrarRetido(valores);
  FImpressora.ImprimirTotal(nivel, texto);
}

ReportClass<TRptListTaxWithheld> FClassDll;

}  // namespace RptListTaxWithheld
