// The open instalments of customers or suppliers, by party or by due date.
#include "platform/apphelpers/establishments.h"
#include "reports/assets/partybills.h"
#include "reports/shared/titles.h"

namespace RptBill {

// Prints the open instalments of each company, grouped by party or by due date, with totals for
// the group, the branch and the period. LerParametros has to come first, since its choices and the
// party register that it loads steer the rest. ImprimirEmpresa then runs the provider, has
// MontarDetalhe copy, filter and sort the rows, and walks them once. A group or branch ends when
// the row after the printed one differs from the remembered values, so the sort order and the
// break keys must agree.
struct TMapParcela {
  MAP_FIELDS(CODIGOESTAB, APELIDOESTAB, CODIGOPESSOA, DATA, INDTITULO)
};

constexpr int kQuebra = 8, kParcela = 11, kTotal = 12, kPessoa = 13;
// Pairs a data column with the report parameter that shows it. The lines and the three totals
// share this list, so a total stands under the values that it adds up.
constexpr TColuna kValores[] = {{"VALOR", "RValorParcela"}, {"VALORPGTO", "RValorPgto"}, {"VALORDESCONTO", "RValorDesconto"}, {"SALDO", "RSaldo"}};
constexpr const char* kDesconhecido = "Desconhecido";

class TRptBill : public TDuplicatasPessoa {
 public:
  using TDuplicatasPessoa::TDuplicatasPessoa;
  std::string Versao() const override { return "[versao: 1.1.6.0]"; }
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  enum { PorPessoa = 1, PorVencimento = 2 };  // FQuebra
  enum { Vencidas = 2 };                      // FTipoPendencia

  void LerParametros() override;
  void CarregarPessoas();
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {9, 9}, .SecaoTitulos = 10}; }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  void IniciarPagina() override { FTitulos.IniciarPagina(); }
  void ImprimirEmpresa() override;
  void MontarDetalhe();

  void IniciarFilial();
  void ImprimirParcela();
  void ImprimirPessoa();
  void ImprimirTotal(const std::string& texto, TSomaColunas& total) const;
  // A line of text, or a blank one. It never begins a page.
  void ImprimirLinha(const std::string& texto) const;

  // The group's key at the current row. It changes as soon as cdsDetalhe moves, which is why
  // ImprimirParcela keeps a copy in FOldValorQuebra.
  std::string ValorQuebra() const { return (FQuebra == PorVencimento ? FParcela.DATA : FParcela.CODIGOPESSOA).AsString(); }
  std::string Pessoa();
  std::string Cidade() const;
  std::string Telefone() const;

  TDateTime FDataBase;
  int FQuebra = PorPessoa, FOrdem = 0, FTipoPendencia = 0;
  bool FDetalharParcela = false;
  std::string FDescrPessoa, FDescrFilial;
  // Empty before a company's first row. An empty optional differs from every number, so that row
  // opens a branch without a special case.
  std::optional<int> FOldCodigoEstab;
  std::optional<std::string> FOldValorQuebra;
  TTitulosRepetidos FTitulos{*this};
  TSomaColunas FTotalQuebra{kValores}, FTotalFilial{kValores}, FTotalPeriodo{kValores};
  TConsulta curFilial = EstabsDaEmpresa();
  TnClientDataSet curPessoa;
  TnClientDataSet cdsDetalhe;  // the provider's instalments with the names of their parties
  // Has to stay below cdsDetalhe: members are initialised in the order of their declaration, and
  // the mapping needs the data set.
  TMapParcela FParcela = MapearFields<TMapParcela>(cdsDetalhe);
};

// --- Parameters ---

void TRptBill::DoParamChange(TObject*, TnpqParamItem& item) {
  TnpqPowerParam& form = Relatorio().GetParams();
  if (SameText(item.Name(), "pTipoPendencia")) form.EdEnabledField("pDataBaseNow", item.GetAsString() == "2");
  if (!SameText(item.Name(), "pQuebra")) return;
  form.EdEnabledField("pDetalharParcela", item.GetAsString() == "1");
  form.EdFindFieldControl("pDetalharParcela").SetAsString("0");
}

void TRptBill::LerParametros() {
  LerPeriodo();
  FQuebra = RepParamInteger("pQuebra");
  FOrdem = RepParamInteger("pOrdem");
  FDetalharParcela = RepParamBoolean("pDetalharParcela");
  FTipoPendencia = RepParamInteger("pTipoPendencia");
  FDataBase = RepParamDate("pDataBaseNow");
  // The filter for overdue instalments compares with this date, so it can't be left out for that
  // type.
  if (FTipoPendencia == Vencidas && !FDataBase) throw Exception("Informe a data base.");

  const int tipo = RepParamInteger("pTipoMovimento");
  FDescrPessoa = tipo == Fornecedores ? "Fornecedor" : "Cliente";
  // The detail prints a heading for each party and needs the rows grouped that way. With pQuebra =
  // 2 and the detail on, the report still runs by party.
  if (FDetalharParcela) FQuebra = PorPessoa;
  RepObjCaption("etiPessoa", FDetalharParcela ? "Observação" : FDescrPessoa);
  for (const auto etiqueta : {"etiQuebra", "etiTotal"}) Relatorio().LabelByName(etiqueta).SetLeft(30);
  PrepararProvedor({{"pTipoMovimento", tipo},
                    {"pTipoAgruparData", 0},
                    {"pListarMovimento", 0},
                    {"pListarParcelaPorTipo", 1},
                    {"pListarSomentePagamentosNoPeriodo", 1}});
  CarregarPessoas();
  FTitulos.Encerrar();
}

void TRptBill::CarregarPessoas() {
  curPessoa = ExecutarSQL("select CODIGOPESSOA, NOMEPESSOA, DDDFONE, NUMEROFONE, SIGLAESTADO, CODIGOMUNIC from PESSOA where " +
                          FilterInterval("CODIGOPESSOA", RepParam("pCodigoPessoa"), TInclusion::Codes, false));
  // FindKey searches by the columns of the index. MontarDetalhe and Pessoa both look up by the
  // code alone.
  curPessoa.SetIndexFieldNames("CODIGOPESSOA");
}

// --- A company ---

void TRptBill::ImprimirEmpresa() {
  ExecutarProvedor();
  MontarDetalhe();
  if (cdsDetalhe.IsEmpty()) return;
  curFilial.Executar({FCodigoEmpresa});
  FOldCodigoEstab.reset();
  // ImprimirTotal clears what it prints, but the branch total isn't printed for a single branch.
  // Without this loop it would carry over into the next company.
  for (TSomaColunas* total : {&FTotalQuebra, &FTotalFilial, &FTotalPeriodo}) total->Zerar();
  for (cdsDetalhe.First(); !cdsDetalhe.Eof();) {
    if (FParcela.CODIGOESTAB.AsInteger() != FOldCodigoEstab) IniciarFilial();
    ImprimirParcela();
    // Taken before Next, while the fields still show the row that was printed.
    const std::string quebra = FQuebra == PorVencimento ? "Dia " + TextoDaColuna(FParcela.DATA, TForma::Data) : FDescrPessoa;
    cdsDetalhe.Next();
    // The end of the data counts as a change of branch, so the last group and the last branch get
    // their totals too. Eof is tested first, as there is no row to compare after it.
    const bool mudou_filial = cdsDetalhe.Eof() || FParcela.CODIGOESTAB.AsInteger() != FOldCodigoEstab;
    // A change of branch closes the group even if the key goes on: party 5 at the end of one
    // branch and at the start of the next gets two totals.
    if (mudou_filial || ValorQuebra() != FOldValorQuebra) {
      ImprimirTotal("*** Total do " + quebra, FTotalQuebra);
      ImprimirLinha(StringOfChar("_", 240));
    }
    if (mudou_filial && VariosEstabs()) {
      ImprimirTotal("*** Total da Filial: " + FDescrFilial, FTotalFilial);
      FTitulos.Encerrar();
      ImprimirLinha("");
    }
  }
  ImprimirTotal(TextoPeriodo("Total do Período de "), FTotalPeriodo);
}

// Copies the provider's rows into a data set of its own, because sorting by name takes a column
// that the provider doesn't deliver.
void TRptBill::MontarDetalhe() {
  TnClientDataSet& parcelas = FDM.FindComponent("nClientDataSetParcela");
  std::vector<TFieldDef> colunas = parcelas.FieldDefs();
  colunas.push_back({"NomePessoa", ftString, 300});
  cdsDetalhe = TnClientDataSet(colunas);
  const TField pessoa = parcelas.FindField("CODIGOPESSOA"), nome = cdsDetalhe["NomePessoa"];
  for (parcelas.First(); !parcelas.Eof(); parcelas.Next()) {
    cdsDetalhe.Append();
    CopiarRegistro(parcelas, cdsDetalhe);
    // A party that isn't in the register keeps its instalments in the report, sorted under this
    // substitute name.
    nome.SetValue(curPessoa.FindKey({pessoa.Value()}) ? curPessoa["NOMEPESSOA"].AsString() : kDesconhecido);
    cdsDetalhe.Post();
  }
  if (parcelas.IsEmpty()) return;

  // The comparison is strict. With a base date of 10 March, an instalment due on the 9th is
  // overdue and one due on the 10th isn't.
  const std::string vencidas = FTipoPendencia == Vencidas ? " and Data < " + ValorParaFiltro(FDataBase) : "";
  cdsDetalhe.SetFilter("Saldo > 0" + vencidas);
  // Rows of a group must be neighbours, as breaks are found by comparing one row with the next.
  // That is why the code follows the name: two parties of the same name, 7 and 12, would otherwise
  // mix by document number and split into many groups.
  const std::string pessoas = FQuebra == PorVencimento ? (FOrdem == 0 ? "Data;NomePessoa;" : "Data;CodigoPessoa;")
                                                       : (FOrdem == 0 ? "NomePessoa;CodigoPessoa;" : "CodigoPessoa;");
  cdsDetalhe.SetIndexFieldNames("CodigoEstab;" + pessoas + "NumeroDuplicata;NumeroParcela");
}

void TRptBill::IniciarFilial() {
  FOldCodigoEstab = FParcela.CODIGOESTAB.AsInteger();
  // Makes the branch's first line open a group, even when its key equals the last one of the
  // branch before.
  FOldValorQuebra.reset();
  if (!VariosEstabs()) return;
  TnNomeEstab filial(curFilial, *FOldCodigoEstab);
  filial.Apelido = FParcela.APELIDOESTAB.AsString();
  FDescrFilial = filial.Completo();
  FTitulos.Imprimir({{kQuebra, {{"RQuebra", "Filial: " + FDescrFilial}}}});
  ImprimirLinha("");
}

// The first line of a page names its party too.
void TRptBill::ImprimirParcela() {
  // The page break stands first because || skips its right side when the left one is true. The
  // other way round, a line that opens a group would never be checked for room.
  const bool nova_quebra = QuebrarSeNaoCouber({{kParcela}}) || ValorQuebra() != FOldValorQuebra;
  FOldValorQuebra = ValorQuebra();
  if (FDetalharParcela) {
    // Comes before the next line, since the heading and the instalment fill the same parameter
    // RPessoa.
    if (nova_quebra) ImprimirPessoa();
    RepParam("RPessoa", StringOfChar("_", 80));  // room for notes
  } else {
    // By due date, neighbouring lines may belong to different parties, so each line names its own.
    // By party, the name stands only where the group or the page begins.
    RepParam("RPessoa", nova_quebra || FQuebra == PorVencimento ? Pessoa() : "");
  }
  RepParam("RDataVcto", TextoDaColuna(FParcela.DATA, TForma::Data));
  RepParam("RTituloCredito", FParcela.INDTITULO.AsString());
  RepParam("RDocumento", DocumentoParcela(cdsDetalhe));
  PreencherValores(*this, cdsDetalhe, kValores);
  RepPrintSection(kParcela);
  for (TSomaColunas* total : {&FTotalQuebra, &FTotalFilial, &FTotalPeriodo}) total->Somar(cdsDetalhe);
}

// The party's own heading, with where to reach it.
void TRptBill::ImprimirPessoa() {
  const std::string pessoa = Pessoa();
  RepParam("RPessoa", FDescrPessoa + ": " + pessoa);
  // Cidade and Telefone read the row where Pessoa left the register. For an unknown party that row
  // isn't the party's, so both stay blank.
  RepParam("RCidade", pessoa == kDesconhecido ? "" : Cidade());
  RepParam("RTelefone", pessoa == kDesconhecido ? "" : Telefone());
  ImprimirComSeguinte(kPessoa);
}

void TRptBill::ImprimirTotal(const std::string& texto, TSomaColunas& total) const {
  RepParam("RTotal", texto);
  MostrarValores(*this, total.Valores());
  RepPrintSection(kTotal);
  // Clearing here lets the next group or branch start from zero without help from the caller.
  total.Zerar();
}

void TRptBill::ImprimirLinha(const std::string& texto) const {
  RepParam("RQuebra", texto);
  ImprimirSeCouber(kQuebra);
}

// --- The line's party ---

// Leaves the register at the party.
std::string TRptBill::Pessoa() {
  const std::string codigo = FParcela.CODIGOPESSOA.AsString();
  return curPessoa.FindKey({codigo}) ? codigo + "  " + curPessoa["NOMEPESSOA"].AsString() : kDesconhecido;
}

std::string TRptBill::Cidade() const {
  TnClientDataSet& municipios = PrepararDM("TkMgtDCMunicipio");
  if (municipios.IsEmpty()) return "";
  municipios.SetIndexFieldNames("SiglaEstado;CodigoMunic");
  const std::string estado = curPessoa["SIGLAESTADO"].AsString();
  // State and code are searched together, in the order of the index set above. If nothing is
  // found, the state is still shown after the substitute name.
  const bool achou = municipios.FindKey({estado, curPessoa["CODIGOMUNIC"].Value()});
  return (achou ? "Cidade: " + municipios["NOMEMUNIC"].AsString() : kDesconhecido) + " - " + estado;
}

std::string TRptBill::Telefone() const {
  const std::string numero = curPessoa["NUMEROFONE"].AsString();
  // An area code without a number would be of no use, so the whole text stays empty.
  return numero.empty() ? "" : "Telefone: " + FormatarDddFone(curPessoa["DDDFONE"].AsString(), numero);
}

ReportClass<TRptBill> FClassDll;

}  // namespace RptBill
