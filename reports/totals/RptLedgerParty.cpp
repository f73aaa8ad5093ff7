// Ledger of customers or of suppliers, a numbered legal book: person by person the previous balance of the trade bills,
// what was billed, paid and discounted in the period, and the balance after each entry.
#include <tuple>

#include "platform/datalayer/sqlitefile.h"
#include "reports/shared/bills.h"
#include "reports/shared/legalbook.h"

namespace RptLedgerParty {

constexpr int kTitulos = 8, kTitulosColunas = 9, kPessoa = 10, kLinha = 11, kTotal = 12, kSeparador = 13, kMedidaTotais = 14, kRiscada = 15,
              kRegua = 16;

// Sums over the persons printed in a period. The first three are reached through kTipos,
// SaldoAnterior grows with each person, and SaldoDevedor is worked out at the end.
struct TRecTotal {
  Currency Duplicata, Parcial, Desconto, SaldoDevedor, SaldoAnterior;
};

// The kinds of entries: how they read, and what they do to the balance.
enum TTipo { Emissao = 1, Pagamento = 2, Desconto = 3 };
struct TTextosLancamento {
  const char *Historico, *Total;
};
// Total points to the member of TRecTotal that sums this kind. Printing an entry and printing the
// totals thus need no case for each kind: a new one is a value of TTipo and a row of kTipos.
struct TTipoLancamento {
  TTextosLancamento Cliente, Fornecedor;
  bool Aumenta;
  Currency TRecTotal::*Total;
};
// Indexed by the kind less Emissao, so the rows must keep the order of TTipo. The totals of the
// period are printed in this order too.
constexpr TTipoLancamento kTipos[] = {
    {{"Duplicata a Receber ", "(+) Duplicatas a Receber"}, {"Duplicata a Pagar ", "(+) Duplicatas a Pagar"}, true, &TRecTotal::Duplicata},
    {{"Recebimento Duplicata ", "(-) Recebimentos"}, {"Pagamento Duplicata ", "(-) Pagamentos "}, false, &TRecTotal::Parcial},
    {{"Desconto Concedido Duplicata ", "(-) Descontos Concedidos"},
     {"Desconto Obtido Duplicata ", "(-) Descontos Obtidos"},
     false,
     &TRecTotal::Desconto}};

struct TMapPessoa {
  MAP_FIELDS(CODIGOPESSOA, NOMEPESSOA, INSCRFEDERALPESSOA, SANSALDO)
};
struct TMapParcela {
  MAP_FIELDS(CODIGOPESSOA, CODIGOESTAB, NUMERODUPLICATA, SERIEDUPLICATA, TIPO, DATALCTOFIS, DATAPGTO, VALOR)
};

// An entry of a person.
struct TMovimento {
  int Tipo;
  int CodigoPessoa;
  int Estab;
  TDateTime Data;
  Currency Valor;
  std::string NumeroDuplicata;
};

// For a period, CarregarPeriodo runs the provider, which leaves the persons with their previous
// balances in cdsDuplicata and their parcels in files, and MontarMovimento turns the parcels into
// FMovimento. Both are in order of person, and the printing relies on it. First come the persons
// who only have a balance, if the option asks for them, then those with entries, and at last the
// totals.
class TRptLedgerPartyRR : public TLivroFiscal {
 public:
  explicit TRptLedgerPartyRR(TnrwReport& report)
      : TLivroFiscal(report, {.TipoLivro = 18,
                              .PaginaRiscada = {.Secao = kRiscada,
                                                .Rotulo = "EtiSemMovimento",
                                                .Valor = "pDescricao",
                                                .Fim = kRiscada,
                                                .Verso = kReservado,
                                                .DestacarVerso = false},
                              .PerguntarNaNuvem = false,
                              .DatasAntesDaPergunta = true,
                              .ErroDatas = "Data inicial deve ser inferior a data final.",
                              .NovoLivro = TNovoLivro::Nunca,
                              .TermoDaAtividade = false,
                              .ModoTexto = 0,
                              .LimparPassagens = true}) {}
  std::string Versao() const override { return "[versao: 1.1.4.0]"; }

 private:
  // The report's parameter goes before the configured type, which serves as the default.
  int TipoLivro() const override { return RepParamInteger("pTipoLivro", FConfig.TipoLivro); }
  void LerParametros() override;
  void PrepararSelecao() override;
  int EstabDoLivro() const override;
  void IniciarEstab() override;
  bool ImprimeInativo() override;
  void ImprimirPeriodo() override;
  void ImprimirTitulos() override;
  void AvisarNumeracao() override {}

  void PrepararProvedor();
  void CarregarPeriodo();
  // Whether anyone owes anything: the provider lists others too.
  bool TemSaldo();
  void MontarMovimento();
  void JuntarParcelas(TnClientDataSet& cdsParcela);

  bool ImprimirPessoasSemMovimento();
  void ImprimirMovimento();
  void ImprimirPessoa();
  void ImprimirSaldoAnterior();
  void ImprimirLancamento(const TMovimento& movimento, Currency& saldo);
  void ImprimirLinha(const std::string& data, const std::string& historico, const std::string& filial, Currency saldo) const;
  void ImprimirTotalPeriodo();
  void ImprimirLinhaTotal(const std::string& texto, const std::string& valor) const;

  const TTextosLancamento& Textos(const TTipoLancamento& tipo) const { return FClientes ? tipo.Cliente : tipo.Fornecedor; }
  // What a customer owes is a debit, what is owed to a supplier a credit.
  const char* Coluna(bool aumenta) const { return aumenta == FClientes ? "RDebito" : "RCredito"; }
  std::string FormatarValor(const char* parentese, Currency valor) const;

  bool FClientes = false, FImpRelatorioFilial = false, FImprimirSemMovimento = false;
  int FModelo = 0;
  TRecTotal FTotal;
  // What PrepararSelecao gathers for a company before its ledger is printed.
  struct TEmpresa {
    int PrimeiroEstab;
    std::vector<TDatasPeriodo> Atividades;  // of its selected establishments
  };
  std::map<int, TEmpresa> FEmpresas;
  TnDMPowerParam ADM{"TkTaxDPGerarSaldoPessoaDuplicata"};
  // A reference into ADM, and FPessoa is bound to it in turn, so these three members must keep the
  // order in which they are declared.
  TnClientDataSet& cdsDuplicata = ADM.FindComponent("nClientDataSetDuplicata");
  TMapPessoa FPessoa = MapearFields<TMapPessoa>(cdsDuplicata);
  std::vector<TMovimento> FMovimento;  // of the period, by person and date
};

// --- Parameters ---

void TRptLedgerPartyRR::LerParametros() {
  FModelo = RepParamInteger("pModelo");
  // Type 2 is customers; any other value gives the ledger of suppliers.
  FClientes = RepParamInteger("pTipoPessoa") == 2;
  FImpRelatorioFilial = RepParamBoolean("pImpRelCadaFilial");
  FImprimirSemMovimento = RepParamBoolean("pImprimirSemMovimento");
  Relatorio().LabelByName("etiFilial").SetVisible(VariosEstabs());
  PrepararProvedor();
}

// Sets what holds for the whole run. Company and establishment follow in IniciarEstab and the
// dates in CarregarPeriodo, both after this reset, which would otherwise drop them.
void TRptLedgerPartyRR::PrepararProvedor() {
  ADM.ReiniciarParametros();
  ADM.SetParam("pCodigoPessoa", RepParam("pCodigoPessoa"));
  ADM.SetParam("pTituloCredito", RepParam("pTituloCredito"));
  ADM.SetParam("pTotalizarEstab", RepParam("pImpRelCadaFilial"));
  ADM.SetParam("pTipoMovimento", RepParamInteger("pTipoPessoa"));
  ADM.SetParam("pTipoAgruparData", 2);
  for (const auto opcao : {"pDetalharParcela", "pListarMovimento", "pListarSaldoAnterior", "pListarParcelaPorTipo", "pLevarTotalParcela",
                           "pListarAcrescimosDescontoParcela"})
    ADM.SetParam(opcao, 1);
  for (const auto opcao : {"pRelacionarEstab", "pListarProvisao", "pListarSomenteParcelasPendente"}) ADM.SetParam(opcao, 0);
}

// --- One ledger ---

void TRptLedgerPartyRR::PrepararSelecao() {
  FEmpresas.clear();
  TnClientDataSet& selecao = DataSetSelecao();
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    // try_emplace leaves an existing entry alone: the first row of a company gives PrimeiroEstab,
    // and the later ones just add their dates of activity.
    TEmpresa& empresa = FEmpresas.try_emplace(FEstab.CodigoEmpresa.AsInteger(), TEmpresa{FEstab.CodigoEstab.AsInteger(), {}}).first->second;
    // The period handed over is as wide as can be, so what remains after the cut is the activity
    // of the establishment itself.
    empresa.Atividades.push_back(CortarNaAtividade({TDateTime(), EncodeDate(9999, 12, 31)}));
  }
}

// Unless each establishment has a ledger of its own, the first row of a company stands for all of them.
int TRptLedgerPartyRR::EstabDoLivro() const {
  // `at` throws for a company that isn't in the map, so PrepararSelecao must have gone through the
  // selection before.
  return FImpRelatorioFilial ? FEstab.CodigoEstab.AsInteger() : FEmpresas.at(FEstab.CodigoEmpresa.AsInteger()).PrimeiroEstab;
}

void TRptLedgerPartyRR::IniciarEstab() {
  AtribuirDadosEstab();
  RepParam("pNomeEstab", FEstab.NomeEmpresa.AsString());
  ADM.SetParam("pCodigoEmpresa", FCodigoEmpresa);
  // Without this parameter the provider is asked for the company as a whole.
  if (FImpRelatorioFilial) ADM.SetParam("pCodigoEstab", FCodigoEstab);
}

// The ledger of a company has the months of all its establishments, not of the first one alone.
bool TRptLedgerPartyRR::ImprimeInativo() {
  // Two periods overlap when each begins no later than the other ends. An activity that ends on 10
  // March counts for March, one that begins on 1 April doesn't.
  const auto ativo = [&](const TDatasPeriodo& dias) { return dias.Inicial <= FPeriodo.Apurado.Final && dias.Final >= FPeriodo.Apurado.Inicial; };
  if (!FImpRelatorioFilial && std::ranges::any_of(FEmpresas.at(FCodigoEmpresa).Atividades, ativo)) return true;
  // The provider runs when no activity has settled the answer, as an inactive period is still
  // printed if it has entries or, where the option asks for them, balances. ImprimirPeriodo loads
  // the period again.
  CarregarPeriodo();
  return !FMovimento.empty() || (FImprimirSemMovimento && TemSaldo());
}

// Leaves cdsDuplicata on the person found or at its end, so whoever reads it next must begin with
// First().
bool TRptLedgerPartyRR::TemSaldo() {
  cdsDuplicata.First();
  while (!cdsDuplicata.Eof() && FPessoa.SANSALDO.AsCurrency() == Currency()) cdsDuplicata.Next();
  return !cdsDuplicata.Eof();
}

void TRptLedgerPartyRR::CarregarPeriodo() {
  ADM.SetParam("pDataInicial", FPeriodo.Apurado.Inicial);
  ADM.SetParam("pDataFinal", FPeriodo.Apurado.Final);
  ADM.Executar();
  // Must come before MontarMovimento, which searches persons by this key, and it gives
  // ImprimirMovimento the order that it needs.
  cdsDuplicata.SetIndexFieldNames("CODIGOPESSOA");
  MontarMovimento();
}

void TRptLedgerPartyRR::ImprimirPeriodo() {
  CarregarPeriodo();
  // Both lists below add to the totals, so they are cleared before the first of them.
  FTotal = {};
  // Runs even when there are entries, so that persons with nothing but a balance share the period
  // with the others. The notice of a period without movement appears if neither list has printed
  // anyone.
  const bool imprimiu = FImprimirSemMovimento && ImprimirPessoasSemMovimento();
  if (!FMovimento.empty()) ImprimirMovimento();
  else if (!imprimiu) ImprimirPeriodoSemMovimentacao();
}

void TRptLedgerPartyRR::ImprimirTitulos() {
  RepPrintSection(kTitulos);
  RepPrintSection(kTitulosColunas);
}

// --- The entries of the period ---

// The provider leaves the parcels in files, each with those of a range of persons.
void TRptLedgerPartyRR::MontarMovimento() {
  FMovimento.clear();
  TnClientDataSet& cdsRangePessoa = ADM.FindComponent("cdsRangePessoa");
  cdsRangePessoa.SetIndexFieldNames("CodigoPessoaIni");
  for (cdsRangePessoa.First(); !cdsRangePessoa.Eof(); cdsRangePessoa.Next()) {
    TnFDTableSQLite cdsParcela(cdsRangePessoa["FilePath"].AsString(), "nClientDataSetParcela");
    JuntarParcelas(cdsParcela);
  }
  // Payments take the date of their last parcel and the files are read bill by bill, so the
  // entries aren't yet by date. A stable sort keeps those of one person and day in the order of
  // their bills.
  std::stable_sort(FMovimento.begin(), FMovimento.end(),
                   [](const TMovimento& a, const TMovimento& b) { return std::tie(a.CodigoPessoa, a.Data) < std::tie(b.CodigoPessoa, b.Data); });
}

// Parcels of a bill that follow one another as entries of one kind make one entry: a bill of its first date, a payment
// of its last one. Each discount stands alone.
void TRptLedgerPartyRR::JuntarParcelas(TnClientDataSet& cdsParcela) {
  const auto parcela = MapearFields<TMapParcela>(cdsParcela);
  // Payment date comes before kind. Payments of 100 on the 5th and 50 on the 20th make one entry
  // of 150 on the 20th; with a discount on the 5th between them they remain two, of 100 and of 50.
  cdsParcela.SetIndexFieldNames("CODIGOPESSOA;NUMERODUPLICATA;SERIEDUPLICATA;CODIGOESTAB;DATAPGTO;TIPO");
  // Begins with kind 0, which no entry has, so the first accepted parcel opens an entry and back()
  // isn't called on an empty list.
  std::tuple<int, std::string, std::string, int, int> anterior;
  for (cdsParcela.First(); !cdsParcela.Eof(); cdsParcela.Next()) {
    const int tipo = parcela.TIPO.AsInteger(), pessoa = parcela.CODIGOPESSOA.AsInteger(), estab = parcela.CODIGOESTAB.AsInteger();
    const std::string numero = Trim(parcela.NUMERODUPLICATA.AsString()), serie = Trim(parcela.SERIEDUPLICATA.AsString());
    std::tuple chave(pessoa, numero, serie, estab, tipo);
    const bool continua = chave == anterior && tipo != Desconto;
    // Kept before the row can be skipped. A skipped row thus ends the run too, and `continua`
    // holds for an accepted row only when the last entry is the one to add to.
    anterior = std::move(chave);
    // An entry whose person isn't in cdsDuplicata must not get in: ImprimirMovimento would stop at
    // it and leave out all the entries after it.
    if (tipo < Emissao || tipo > Desconto || !cdsDuplicata.FindKey({pessoa})) continue;

    const TDateTime data = (tipo == Emissao ? parcela.DATALCTOFIS : parcela.DATAPGTO).AsDateTime();
    if (!continua) FMovimento.push_back({tipo, pessoa, estab, data, {}, NumeroDuplicata(numero, serie)});
    // Parcels come by rising payment date, so the last one to write here gives the latest.
    if (tipo == Pagamento) FMovimento.back().Data = data;
    FMovimento.back().Valor += parcela.VALOR.AsCurrency();
  }
}

// --- Persons ---

// Those that only have a balance. Interest, fines and fees are no entries of the ledger. False when there are none.
bool TRptLedgerPartyRR::ImprimirPessoasSemMovimento() {
  bool imprimiu = false;
  for (cdsDuplicata.First(); !cdsDuplicata.Eof(); cdsDuplicata.Next()) {
    const int pessoa = FPessoa.CODIGOPESSOA.AsInteger();
    // The binary search needs FMovimento sorted by person, which the sort in MontarMovimento
    // ensures. Persons found there are left to ImprimirMovimento, or they would appear twice.
    if (FPessoa.SANSALDO.AsCurrency() == Currency() || std::ranges::binary_search(FMovimento, pessoa, {}, &TMovimento::CodigoPessoa)) continue;
    ImprimirPessoa();
    ImprimirSaldoAnterior();
    ImprimirSeCouber(kRegua);
    imprimiu = true;
  }
  return imprimiu;
}

// Merges two lists that are both sorted by person, moving through the entries once. With persons
// 3, 5, 8 and entries of 5, 5, 8, person 3 is passed over, 5 takes two entries and 8 takes one. A
// person with entries is printed even when the previous balance is zero.
void TRptLedgerPartyRR::ImprimirMovimento() {
  auto movimento = FMovimento.begin();
  for (cdsDuplicata.First(); !cdsDuplicata.Eof(); cdsDuplicata.Next()) {
    const auto da_pessoa = [&] { return movimento != FMovimento.end() && movimento->CodigoPessoa == FPessoa.CODIGOPESSOA.AsInteger(); };
    if (!da_pessoa()) continue;
    ImprimirPessoa();
    ImprimirSaldoAnterior();
    Currency saldo = FPessoa.SANSALDO.AsCurrency();
    // `da_pessoa` looks at the iterator again for each entry, and `saldo` goes by reference, so
    // each line continues the balance of the one before.
    for (; da_pessoa(); ++movimento) ImprimirLancamento(*movimento, saldo);
    ImprimirSeCouber(kRegua);
  }
  ImprimirTotalPeriodo();
  // The lines of the totals are queued, and the end of the page brings them out.
  RepEndOfPage(true);
}

void TRptLedgerPartyRR::ImprimirPessoa() {
  RepParam("RPessoa", (FClientes ? "Cliente: " : "Fornecedor: ") + FPessoa.CODIGOPESSOA.AsString() + " - " + FPessoa.NOMEPESSOA.AsString());
  RepParam("RInscrFederal", "CNPJ: " + FPessoa.INSCRFEDERALPESSOA.AsString());
  ImprimirComSeguinte(kPessoa);
}

void TRptLedgerPartyRR::ImprimirSaldoAnterior() {
  const Currency saldo = FPessoa.SANSALDO.AsCurrency();
  // The previous balance stands in the column of increases: debit for a customer, credit for a
  // supplier. It must be set before ImprimirLinha, which prints the line and then clears the
  // columns.
  RepParam(Coluna(true), FormatarValor("R1", saldo));
  // The balance is that of the eve: a period from 1 April shows 31 March.
  ImprimirLinha("", "Saldo Anterior em " + DateToStr(FPeriodo.Apurado.Inicial - 1), "", saldo);
  FTotal.SaldoAnterior += saldo;
}

void TRptLedgerPartyRR::ImprimirLancamento(const TMovimento& movimento, Currency& saldo) {
  // When the entry no longer fits on the page, a line first carries the balance over. This has to
  // happen before the balance changes and before the entry's column is set, as ImprimirLinha
  // clears the columns.
  if (!Relatorio().CanPrintSection(kLinha)) ImprimirLinha("", "Saldo Transportado", "", saldo);
  // Pagamento, 2, takes row 1. JuntarParcelas lets no kind outside the table through, so the index
  // needs no check here.
  const TTipoLancamento& tipo = kTipos[movimento.Tipo - Emissao];
  saldo += tipo.Aumenta ? movimento.Valor : -movimento.Valor;
  FTotal.*tipo.Total += movimento.Valor;
  // For a supplier a payment gives false == false and goes to RDebito, a bill gives true == false
  // and goes to RCredito. For a customer it is the reverse.
  RepParam(Coluna(tipo.Aumenta), FormatarValor("R1", movimento.Valor));
  ImprimirLinha(DateToStr(movimento.Data), Textos(tipo).Historico + ("ref. " + movimento.NumeroDuplicata),
                VariosEstabs() ? IntToStr(movimento.Estab) : "", saldo);
}

void TRptLedgerPartyRR::ImprimirLinha(const std::string& data, const std::string& historico, const std::string& filial, Currency saldo) const {
  RepParam("RData", data);
  RepParam("RHistorico", historico);
  RepParam("RFilial", filial);
  RepParam("RSaldo", FormatarValor("R3", saldo));
  RepPrintSection(kLinha);
  // A line sets at most one of RDebito and RCredito, so they are cleared after printing, or the
  // next line would show an amount in both. R3 isn't in the list, as each line sets it anew with
  // its balance.
  RepParams({"RDebito", "RCredito", "RSaldo", "R1"});
}

// A negative amount stands in parentheses. The closing one is a report value of its own, so that the digits stay aligned.
std::string TRptLedgerPartyRR::FormatarValor(const char* parentese, Currency valor) const {
  // For -12.50 the result is "(" and the formatted 12.50, while ")" goes to the value named by
  // `parentese`. Zero and positive amounts empty that value, so no parenthesis stays from an
  // earlier line.
  const bool negativo = valor < Currency();
  RepParam(parentese, negativo ? ")" : "");
  return negativo ? "(" + Dinheiro(-valor) : Dinheiro(valor);
}

// --- Totals of the period ---

void TRptLedgerPartyRR::ImprimirTotalPeriodo() {
  RepParam("RQuebra", "");
  if (FModelo != 1) ImprimirSeCouber(kSeparador);
  // kMedidaTotais isn't printed: it serves as the measure of whether the block of totals still
  // fits on the page.
  QuebrarSeNaoCouber({{kMedidaTotais}});
  for (const int secao : {kSeparador, kRegua}) ImprimirComSeguinte(secao);

  // The heading of the totals has no amount, and R3 may still hold the parenthesis of the last
  // negative balance.
  RepParam("R3", "");
  ImprimirLinhaTotal("Total do Período " + TextoDatas(FPeriodo.Ativo.Inicial, FPeriodo.Ativo.Final), "");
  ImprimirLinhaTotal("(+) Saldo Anterior", FormatarValor("R3", FTotal.SaldoAnterior));
  // The closing balance is worked out from the sums: 1000 before, 300 billed, 500 paid and 20
  // discounted leave 780. It covers the persons without entries only if they were printed, as
  // their balances are added on printing.
  FTotal.SaldoDevedor = FTotal.SaldoAnterior;
  for (const TTipoLancamento& tipo : kTipos) {
    const Currency total = FTotal.*tipo.Total;
    FTotal.SaldoDevedor += tipo.Aumenta ? total : -total;
    ImprimirLinhaTotal(Textos(tipo).Total, FormatarValor("R3", total));
  }
  ImprimirLinhaTotal("(=) Saldo Devedor", FormatarValor("R3", FTotal.SaldoDevedor));
}

// They all wait for the end of the page, and so stand on one.
void TRptLedgerPartyRR::ImprimirLinhaTotal(const std::string& texto, const std::string& valor) const {
  RepParam("RTotal", texto);
  RepParam("RSaldo", valor);
  ImprimirComSeguinte(kTotal);
  // Model 1 draws a rule under each total; the other models have a separator above the block
  // instead.
  if (FModelo == 1) ImprimirSeCouber(kRegua);
}

ReportClass<TRptLedgerPartyRR> FClassDll;

}  // namespace RptLedgerParty
