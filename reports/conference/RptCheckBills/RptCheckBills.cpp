// Check of the trade bills that fiscal postings created: by instalment, by bill or by party, with what was paid up to
// the final date and what is open.
#include "reports/conference/RptCheckBills/instalments.h"
#include "reports/shared/bills.h"

namespace RptCheckBills {

// The values of the pModelo parameter, which LerParametros stores unchanged.
enum { Analitico = 1, Sintetico = 2, SuperSintetico = 3 };  // FModelo
// The values of the oStep_1 parameter.
enum { PorPessoa = 0, PorDuplicata = 1, PorNome = 2 };      // FOrdenar

// Section numbers of the report layout. The lines of all three models share the parameters R1 to
// R8, so a section may show only what was set just before it is printed.
constexpr int kEstab = 3, kFecho = 11, kRegra = 13, kEmpresa = 16, kTitulosEmpresa = 17, kTotalPeriodo = 19;
constexpr int kTitulosAnalitico = 12, kDuplicata = 8, kTitulosParcelas = 9, kParcela = 10, kTotalAnalitico = 18;
constexpr int kTitulosSintetico = 14, kLinhaDuplicata = 15;
constexpr int kTitulosSuperSintetico = 20, kLinhaPessoa = 21;

// The selection supplies the bills and their order, TDuplicatas the amounts; Encontrar joins the
// two for the current row. ImprimirInterno reads the parameters, loads the amounts and hands over
// to one of three models, each of which closes a company with its total and the end of the page.
class TRptCheckBills : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.3.0]"; }
  void ImprimirInterno() override;
  void DepoisConfigurar(TWinControl& parent) override;
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;
  void DoParamExit(TObject* sender, TnpqParamItem& item) override;

 private:
  void LerParametros();
  void ImprimirAnalitico(TnCabecalhoRelatorio& cabecalho, const TDuplicatas& duplicatas);
  TSomas ImprimirDuplicata(const TDuplicata* duplicata);
  void ImprimirParcela(const TParcela& parcela, Currency& saldo) const;
  void IniciarEstab(bool primeiro) const;
  void ImprimirSintetico(TnCabecalhoRelatorio& cabecalho, const TDuplicatas& duplicatas);
  void ImprimirLinhaDuplicata(const TSomas& somas);
  void ImprimirSuperSintetico(TnCabecalhoRelatorio& cabecalho, const TDuplicatas& duplicatas);

  void PreencherSomas(int primeira_coluna, const TSomas& somas) const;
  void ImprimirTotalPeriodo(const TSomas& total) const;
  // The document of a bill to receive; empty for one to pay, or without a posting.
  std::string PegarDadosNota(const TnClientDataSet& selecao);
  std::string Numero() const;

  int FModelo = Analitico, FOrdenar = PorPessoa;
  // It is the suffix that picks the parameters, columns and tables for bills to pay or to receive.
  std::string FTipo;  // "Ent" or "Sai"
  // When set, settled bills are kept, and the models that go bill by bill also show bills without
  // loaded instalments.
  bool FListarSaldoZero = false;
  // Executed again for each bill to receive that has a posting.
  TConsulta curNota{"select ESPECIENF, NUMERONF, SERIENF from LCTOFISSAI where CODIGOEMPRESA = :pCodigoEmpresa and CHAVELCTOFISSAI = :pChaveLcto"};
};

// --- Parameter form ---

void TRptCheckBills::DepoisConfigurar(TWinControl& parent) {
  // Read here already, because DoParamExit needs the type while the form is open, before
  // LerParametros runs.
  TnrwBaseDll::DepoisConfigurar(parent);
  FTipo = RepParam("pTipo");
}

void TRptCheckBills::DoParamChange(TObject*, TnpqParamItem& item) {
  // Either parameter can complete the forbidden pair of super-synthetic model and order by bill,
  // so a change of either is checked.
  const bool ordem = SameText(item.Name(), "oStep_1");
  if (!ordem && !SameText(item.Name(), "pModelo")) return;
  if (RepParamInteger("pModelo") != SuperSintetico || RepParamInteger("oStep_1") != PorDuplicata) return;
  // The order gives way whichever parameter was changed, but the user is told only after choosing
  // the order. Should this assignment raise the event again, the test above ends it, since the
  // order is no longer by bill.
  Relatorio().GetParams().EdFindFieldControl("oStep_1").SetAsInteger(PorPessoa);
  if (ordem) ShowMessage("O modelo super sintético não pode ser ordenado por Duplicatas!");
}

void TRptCheckBills::DoParamExit(TObject*, TnpqParamItem& item) {
  // Puts the typed bill numbers in the form that the filter uses; the parameter's name depends on
  // the type, as in pNumeroDuplicataEnt.
  if (SameText(item.Name(), "pNumeroDuplicata" + FTipo)) item.SetAsString(FiltroNumeroDuplicata(item.GetAsString()));
}

// --- Print ---

void TRptCheckBills::ImprimirInterno() {
  if (DataSetSelecao().IsEmpty()) return;
  // Has to come before TDuplicatas, which takes the type and the zero-balance choice from these
  // fields.
  LerParametros();
  const auto mostrar_estabelecimentos = [this](bool mostrar) {
    for (const int secao : {2, kEstab}) Relatorio().GetSections(secao).visible = mostrar;
  };
  // Sections 2 and kEstab show only when there are several establishments; the last line of this
  // method makes them visible again.
  mostrar_estabelecimentos(VariosEstabs());
  // Loads every amount up front. The models work with pointers into this object, so it has to live
  // until printing ends.
  const TDuplicatas duplicatas(*this, FTipo, FListarSaldoZero);
  const int titulos = FModelo == Analitico ? kTitulosAnalitico : FModelo == SuperSintetico ? kTitulosSuperSintetico : kTitulosSintetico;
  // The function given as Abaixo holds `titulos` by reference, so the heading must not outlive
  // this method. It prints the column titles of the chosen model and then the rule.
  TnCabecalhoRelatorio cabecalho(Relatorio(), {.Secoes = {kEmpresa, kEmpresa}, .SecaoTitulos = kTitulosEmpresa, .Abaixo = [&] {
                                                 RepPrintSection(titulos);
                                                 RepPrintSection(kRegra);
                                               }});
  if (FModelo == Analitico) ImprimirAnalitico(cabecalho, duplicatas);
  if (FModelo == Sintetico) ImprimirSintetico(cabecalho, duplicatas);
  if (FModelo == SuperSintetico) ImprimirSuperSintetico(cabecalho, duplicatas);
  mostrar_estabelecimentos(true);
}

void TRptCheckBills::LerParametros() {
  FModelo = RepParamInteger("pModelo", Analitico);
  FOrdenar = RepParamInteger("oStep_1", PorPessoa);
  FListarSaldoZero = RepParamBoolean("pListarSaldoZero");
  // It becomes part of the names of tables.
  FTipo = RepParam("pTipo");
  // Throws before any SQL is built from the type.
  if (FTipo != "Ent" && FTipo != "Sai") throw Exception("Tipo de duplicata inválido: " + FTipo);
}

std::string TRptCheckBills::Numero() const {
  // Taken from the current row of the selection, so it has to be called before the cursor moves
  // on.
  return NumeroDuplicata(DataSetSelecao()["NUMERODUPLICATA" + FTipo].AsString(), DataSetSelecao()["SERIEDUPLICATA" + FTipo].AsString());
}

std::string TRptCheckBills::PegarDadosNota(const TnClientDataSet& selecao) {
  const TField lcto = selecao.FindField("CHAVELCTOFISSAI");
  // The type is tested first, so for bills to pay the field's value isn't looked at.
  if (FTipo != "Sai" || lcto.IsNull()) return "";
  curNota.Executar({selecao["CODIGOEMPRESA"].AsInteger(), lcto.AsLargeInt()});
  return curNota["ESPECIENF"].AsString() + " " + curNota["NUMERONF"].AsString() + " " + curNota["SERIENF"].AsString();
}

// Four columns from this one on.
void TRptCheckBills::PreencherSomas(int primeira_coluna, const TSomas& somas) const {
  // Value, paid, discount and balance, in this order: starting at 3 they fill R3 to R6, starting
  // at 4 they fill R4 to R7.
  for (const Currency valor : {somas.Valor, somas.Pago, somas.Desconto, somas.Saldo()}) RepParam("R" + IntToStr(primeira_coluna++), Dinheiro(valor));
}

void TRptCheckBills::ImprimirTotalPeriodo(const TSomas& total) const {
  const std::string titulo = "Total Período: " + RepParam("pDataInicial") + " a " + RepParam("pDataFinal");
  ImprimirSeCouber(kFecho);
  // Comes before the total is filled in, because R1 in the analytic model and R7 in the others are
  // set again below.
  RepParams({"R1", "R2", "R7", "R8"});
  if (FModelo == Analitico) {
    RepParam("R1", titulo);
    PreencherSomas(3, total);
    return RepPrintSection(kTotalAnalitico);
  }
  TnpqLabel etiqueta = Relatorio().LabelByName("etiPessoa");
  RepParam("R3", titulo);
  PreencherSomas(4, total);
  // The label is turned only while the total prints, and put back so that later pages find it as
  // before.
  etiqueta.SetAlignment(TAlignment::Right);
  RepPrintSection(kTotalPeriodo);
  etiqueta.SetAlignment(TAlignment::Left);
}

// --- Every instalment ---

void TRptCheckBills::ImprimirAnalitico(TnCabecalhoRelatorio& cabecalho, const TDuplicatas& duplicatas) {
  TnClientDataSet& selecao = DataSetSelecao();
  const TField codigo_empresa = selecao["CODIGOEMPRESA"], codigo_estab = selecao["CODIGOESTAB"];
  TSomas total;
  for (selecao.First(); !selecao.Eof();) {
    // Copied before Next, as both fields follow the cursor and are compared with the next row's
    // below.
    const int empresa = codigo_empresa.AsInteger(), estab = codigo_estab.AsInteger();
    cabecalho.Executar(empresa);
    total += ImprimirDuplicata(duplicatas.Encontrar(selecao));
    Relatorio().CSLShowProgress(selecao);
    selecao.Next();
    // Looks at the row after the bill just printed. The same company goes on, with a closing rule
    // if the establishment changed; another company or the end of the selection prints the total,
    // resets it and ends the page.
    if (!selecao.Eof() && codigo_empresa.AsInteger() == empresa) {
      if (VariosEstabs() && codigo_estab.AsInteger() != estab) ImprimirSeCouber(kFecho);
      continue;
    }
    ImprimirTotalPeriodo(total);
    total = {};
    RepEndOfPage(true);
  }
}

// The bill's heading, instalments and total. A bill of which nothing is listed can be asked for all the same.
TSomas TRptCheckBills::ImprimirDuplicata(const TDuplicata* duplicata) {
  // Null means that no instalment was loaded for the bill or that all were dropped as settled. If
  // zero balances are wanted, it gets its heading and a total of zeros.
  if (!duplicata && !FListarSaldoZero) return {};
  RepParam("pNF", PegarDadosNota(DataSetSelecao()));
  RepParam("pDuplicata", Numero());
  ImprimirComSeguinte(kDuplicata);
  TSomas somas;
  if (duplicata) {
    ImprimirComSeguinte(kTitulosParcelas);
    Currency saldo;
    for (const TParcela& parcela : duplicata->Parcelas) {
      // Releases the lines held for the previous instalment. Not done before the first, so that
      // the bill's heading and column titles stay with it. The addresses are compared because two
      // instalments could hold equal values.
      if (&parcela != &duplicata->Parcelas.front()) Relatorio().ImprimirPendentes();
      ImprimirParcela(parcela, saldo);
    }
    somas = duplicata->Somas();
  }
  // The total borrows the section of an instalment line, so the number's place takes the word and
  // the due date and situation don't apply.
  RepParam("R1", "Total");
  RepParams({"R2", "R7"});
  PreencherSomas(3, somas);
  RepPrintSection(kParcela);
  return somas;
}

// A line for each payment, or one for an instalment without any. They wait for the next instalment or the bill's total, so
// that they stay together. `saldo` is the bill's, line by line.
void TRptCheckBills::ImprimirParcela(const TParcela& parcela, Currency& saldo) const {
  constexpr const char* kSituacoes[] = {"", "Aberto", "Pagamento Parcial", "Quitado"};
  // Guards the index into kSituacoes: a situation from the database outside the known range prints
  // blank.
  const bool conhecida = parcela.Situacao >= Aberto && parcela.Situacao <= Quitado;
  RepParam("R1", parcela.Numero);
  RepParam("R2", parcela.Vencimento);
  RepParam("R3", Dinheiro(parcela.Valor));
  RepParam("R7", conhecida ? kSituacoes[parcela.Situacao] : "");
  // The value is added once, then each payment is taken off. Instalments of 100 and 50, the first
  // paid with 60 and 40, show balances of 40, 0 and 50.
  saldo += parcela.Valor;
  // One payment of zeros, so that an instalment without payments still gets its line.
  const std::vector<TPagamento> nenhum(1);
  for (const auto& [pago, desconto] : parcela.Pagamentos.empty() ? nenhum : parcela.Pagamentos) {
    saldo -= pago + desconto;
    RepParam("R4", Dinheiro(pago));
    RepParam("R5", Dinheiro(desconto));
    RepParam("R6", Dinheiro(saldo));
    ImprimirComSeguinte(kParcela);
  }
}

// --- A line for each bill ---

void TRptCheckBills::IniciarEstab(bool primeiro) const {
  // The rule closes the lines of the establishment before, which the first of a company doesn't
  // have.
  if (!primeiro) ImprimirSeCouber(kFecho);
  ImprimirComSeguinte(kEstab);
}

void TRptCheckBills::ImprimirSintetico(TnCabecalhoRelatorio& cabecalho, const TDuplicatas& duplicatas) {
  TnClientDataSet& selecao = DataSetSelecao();
  const TField codigo_empresa = selecao["CODIGOEMPRESA"], codigo_estab = selecao["CODIGOESTAB"];
  TSomas total;
  // Empty until a bill of the company is printed, which also tells whether the company needs a
  // total.
  std::optional<int> estab_impresso;  // of the present company
  bool totalizou = false;
  for (selecao.First(); !selecao.Eof();) {
    const int empresa = codigo_empresa.AsInteger(), estab = codigo_estab.AsInteger();
    cabecalho.Executar(empresa);
    const TDuplicata* duplicata = duplicatas.Encontrar(selecao);
    if (duplicata || FListarSaldoZero) {
      // An empty optional differs from any number, so the first printed bill of a company always
      // starts its establishment. The test must precede the assignment below, or no change would
      // be seen.
      if (estab_impresso != estab) IniciarEstab(!estab_impresso);
      estab_impresso = estab;
      const TSomas somas = duplicata ? duplicata->Somas() : TSomas();
      ImprimirLinhaDuplicata(somas);
      total += somas;
    }
    Relatorio().CSLShowProgress(selecao);
    selecao.Next();
    // A company of which no bill was printed gets neither total nor end of page.
    if (!estab_impresso || (!selecao.Eof() && codigo_empresa.AsInteger() == empresa)) continue;
    ImprimirTotalPeriodo(total);
    RepEndOfPage(true);
    total = {};
    estab_impresso.reset();
    totalizou = true;
  }
  // If no company printed a bill, the report still ends with one total, of zeros.
  if (!totalizou) ImprimirTotalPeriodo(total);
}

void TRptCheckBills::ImprimirLinhaDuplicata(const TSomas& somas) {
  const TnClientDataSet& selecao = DataSetSelecao();
  RepParam("R1", Numero());
  RepParam("R2", selecao["DATALCTOFIS"].AsString());
  RepParam("R3", selecao["CODIGOPESSOA"].AsString() + "  " + selecao["NOMEPESSOA"].AsString());
  PreencherSomas(4, somas);
  RepParam("R8", PegarDadosNota(selecao));
  RepPrintSection(kLinhaDuplicata);
}

// --- A line for each party ---

void TRptCheckBills::ImprimirSuperSintetico(TnCabecalhoRelatorio& cabecalho, const TDuplicatas& duplicatas) {
  // A copy with its own index, so the order of the selection stays as it is.
  TnClientDataSet pessoas = CloneCDS(DataSetSelecao());
  pessoas.SetIndexFieldNames("CODIGOEMPRESA;CODIGOPESSOA");
  const TField codigo_empresa = pessoas["CODIGOEMPRESA"], codigo_pessoa = pessoas["CODIGOPESSOA"], nome = pessoas["NOMEPESSOA"];
  // By company, name where the user wants that order, and code.
  std::map<std::tuple<int, std::string, int>, TSomas> linhas;
  // The name is left blank in the key unless the user orders by it, so parties then sort by code.
  // The company comes first in either case, which keeps its lines together for the total.
  for (pessoas.First(); !pessoas.Eof(); pessoas.Next())
    if (const TDuplicata* duplicata = duplicatas.Encontrar(pessoas))
      linhas[{codigo_empresa.AsInteger(), FOrdenar == PorNome ? nome.AsString() : "", codigo_pessoa.AsInteger()}] += duplicata->Somas();

  TSomas total;
  for (auto linha = linhas.begin(); linha != linhas.end();) {
    const auto [empresa, ordem, pessoa] = linha->first;
    // Moves the cursor that `nome` and PegarDadosNota read, so it has to come before both.
    pessoas.FindKey({empresa, pessoa});  // the first of the party's bills, whose document the line shows
    cabecalho.Executar(empresa);
    RepParams({"R1", "R2"});
    RepParam("R3", IntToStr(pessoa) + "  " + nome.AsString());
    PreencherSomas(4, linha->second);
    RepParam("R8", PegarDadosNota(pessoas));
    RepPrintSection(kLinhaPessoa);
    total += linha->second;
    // Advanced before the test, which compares the next line's company with the one just printed.
    ++linha;
    if (linha != linhas.end() && std::get<0>(linha->first) == empresa) continue;
    ImprimirTotalPeriodo(total);
    RepEndOfPage(true);
    total = {};
  }
}

ReportClass<TRptCheckBills> FClassDll;

}  // namespace RptCheckBills
