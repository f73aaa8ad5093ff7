// What was paid to suppliers, or received from customers, on trade bills: by day or by party.
#include "platform/apphelpers/parties.h"
#include "reports/assets/partybills.h"

namespace RptBillMovePayment {

// Prints the payments of each company by day or by party, in one of two models: instalment by
// instalment, or the movement as the provider sums it. A TModelo holds what differs between the
// two, so ImprimirEmpresa walks both in the same way. For each row, IniciarLinha settles group and
// page before ImprimirPagamento prints and adds up. FOldQuebra and FOldPessoa remember what the
// last line showed and decide on totals and repeated names.
constexpr int kCabecalho = 8, kTitulos = 9, kSeparador = 10, kPagamento = 11, kTotal = 12;

// The paid value has to stay first, as Ordem sorts by the first column. The list below names the
// same parameters in the same order, because the totals are built on this one but also take in
// sums built on the other.
constexpr TColuna kValoresParcela[] = {{"VALOR", "RValor"}, {"VALORJUROS", "RJuros"}, {"VALORMULTA", "RMulta"}, {"VALORDESCONTO", "RDesconto"}};
constexpr TColuna kValoresMovimento[] = {
    {"MOVVALORPAGO", "RValor"}, {"MOVVALORJUROS", "RJuros"}, {"MOVVALORMULTA", "RMulta"}, {"MOVVALORDESCONTO", "RDesconto"}};

class TRptBillMovePaymentRR : public TDuplicatasPessoa {
 public:
  using TDuplicatasPessoa::TDuplicatasPessoa;
  std::string Versao() const override { return "[versao: 1.1.22.0]"; }

 private:
  enum { PorParcela = 1 };                          // FModelo; any other one shows the movement as it is summed
  enum { PorDia = 1, PorPessoa = 2 };               // FQuebra
  // OrdemValor and OrdemPessoa are 2 and 3 by position. A name put between them would shift what
  // pOrdenar is compared with.
  enum { OrdemData = 1, OrdemValor, OrdemPessoa };  // FOrdenar

  // What the models read: the result, its rows that count, and its columns.
  struct TModelo {
    const char* Dados;
    const char* Filtro;
    const char* OrdemData;
    const char* Dia;  // the date by which payments are grouped
    // Only a view of one of the arrays above, which live as long as the program.
    std::span<const TColuna> Valores;
    int Secao;
  };
  static constexpr TModelo kParcelas = {"nClientDataSetParcela", "TIPO = 2", "DATA", "DATAVENCIMENTO", kValoresParcela, kPagamento};
  // The summed lines use the same section as the totals, so ImprimirPagamento and ImprimirTotal
  // both print it.
  static constexpr TModelo kMovimento = {"nClientDataSet", "MOVVALORPAGO > 0", "DATALCTOFIS", "DATALCTOFIS", kValoresMovimento, kTotal};

  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {kCabecalho, kCabecalho}, .SecaoTitulos = kTitulos}; }
  void ImprimirEmpresa() override;
  void IniciarEmpresa();

  const TModelo& Modelo() const { return FModelo == PorParcela ? kParcelas : kMovimento; }
  std::string Ordem() const;
  // The summed movement of a party needs no total.
  bool TemQuebra() const { return FQuebra == PorDia || FModelo == PorParcela; }
  void IniciarLinha(const std::string& quebra);
  void ImprimirPagamento(const TnClientDataSet& pagamento);
  void PreencherParcela(const TnClientDataSet& parcela);
  // The reference points into FDicPessoa. Entries of a std::map stay in place when others are
  // added, so it holds until LerParametros clears the map.
  const std::string& Pessoa(int codigo);
  std::string Contabilizado(const TnClientDataSet& parcela);
  void ImprimirTotal(const std::string& texto, const TSomaColunas& total) const;
  void ImprimirSeparador() const;

  int FModelo = 0, FQuebra = 0, FOrdenar = 0, FTipoPessoa = 0;
  bool FIntegracaoContabil = false;
  std::optional<std::string> FOldQuebra;
  // Empty means that the next line must name its party, whoever it is.
  std::optional<int> FOldPessoa;
  TSomaColunas FTotalQuebra{kValoresParcela}, FTotalPeriodo{kValoresParcela};
  TnUtilPessoa FPessoas;
  std::map<int, std::string> FDicPessoa;  // the texts of the parties looked up so far
  TConsulta curLctoCtb{
      "select CHAVEORIGEM from LCTOCTB where CODIGOEMPRESA = :CodigoEmpresa and DATALCTOCTB between :DataInicial and :DataFinal"
      " and CHAVEORIGEM like :Origem",
      "CHAVEORIGEM"};
};

void TRptBillMovePaymentRR::LerParametros() {
  LerPeriodo();
  FDicPessoa.clear();
  FModelo = RepParamInteger("pModelo");
  FQuebra = RepParamInteger("pQuebra");
  FOrdenar = RepParamInteger("pOrdenar");
  FTipoPessoa = RepParamInteger("pTipoPessoa");
  FIntegracaoContabil = RepParamBoolean("pIntegracaoContabil");
  // These choices would sort by the group's own key again. By party and then by party, Ordem would
  // give CODIGOPESSOA;CODIGOPESSOA;CODIGOESTAB.
  if ((FQuebra == PorDia && FOrdenar == OrdemData) || (FQuebra == PorPessoa && FOrdenar == OrdemPessoa))
    throw Exception("Opção de ordem inválida para a quebra em vigor.");

  RepParam("RPessoa", FTipoPessoa == Clientes ? "Cliente" : "Fornecedor");
  Relatorio().LabelByName("etiContabilidade").SetVisible(FIntegracaoContabil);
  // These captions belong to columns that PreencherParcela fills, which runs only in the
  // instalment model.
  MostrarObjetos({"etiDocumento", "etiData", "etiDataVcto", "etiCtb", "etiTituloCred"}, FModelo == PorParcela);
  PrepararProvedor(
      {{"pTipoMovimento", FTipoPessoa}, {"pTipoAgruparData", FQuebra == PorDia ? 1 : 0}, {"pListarMovimento", 1}, {"pListarParcelaPorTipo", 0}});
}

// The group's key leads, then the chosen order, then the branch. By party in order of value, the
// movement gives CODIGOPESSOA;MOVVALORPAGO;CODIGOESTAB.
std::string TRptBillMovePaymentRR::Ordem() const {
  const std::string data = Modelo().OrdemData, valor = Modelo().Valores[0].Coluna;
  return (FQuebra == PorDia ? data : "CODIGOPESSOA") +
         (FOrdenar == OrdemData     ? ";" + data
          : FOrdenar == OrdemValor  ? ";" + valor
          : FOrdenar == OrdemPessoa ? ";CODIGOPESSOA"
                                    : "") +
         ";CODIGOESTAB";
}

// --- A company ---

void TRptBillMovePaymentRR::ImprimirEmpresa() {
  ExecutarProvedor();
  TnClientDataSet& pagamentos = FDM.FindComponent(Modelo().Dados);
  pagamentos.SetFilter(Modelo().Filtro);
  // Leaves before IniciarEmpresa, so a company without payments gets neither a header nor a period
  // total.
  if (pagamentos.IsEmpty()) return;
  pagamentos.SetIndexFieldNames(Ordem());
  // Loads the company's accounting keys once; Contabilizado then searches them for each
  // instalment. Its caller tests the same two conditions, so it never searches a query that hasn't
  // run.
  if (FModelo == PorParcela && FIntegracaoContabil)
    curLctoCtb.Executar({FCodigoEmpresa, FDataInicial, FDataFinal, FTipoPessoa == Clientes ? "DR%" : "DP%"});

  FOldQuebra.reset();
  FOldPessoa.reset();
  FTotalPeriodo.Zerar();
  IniciarEmpresa();
  const TField chave = pagamentos[FQuebra == PorDia ? Modelo().Dia : "CODIGOPESSOA"];
  const auto quebra = [&] { return TextoDaColuna(chave, TForma::Texto); };
  for (pagamentos.First(); !pagamentos.Eof();) {
    IniciarLinha(quebra());
    ImprimirPagamento(pagamentos);
    pagamentos.Next();
    // Next has already moved on, so quebra() tells of the following row while FOldQuebra still
    // holds the printed one. Eof is asked first, as no row is left to read then.
    if (!TemQuebra() || (!pagamentos.Eof() && quebra() == FOldQuebra)) continue;
    ImprimirTotal(FQuebra == PorDia ? "*** Total do Dia " + *FOldQuebra : "*** Total", FTotalQuebra);
    // After the last group the separator below the loop follows anyway; a second one would leave a
    // double gap.
    if (!pagamentos.Eof()) ImprimirSeparador();
  }
  ImprimirSeparador();
  ImprimirTotal(TextoPeriodo("Total do Período  de "), FTotalPeriodo);
}

// Companies follow each other, each under its own header, which stands on the page of its first line.
void TRptBillMovePaymentRR::IniciarEmpresa() {
  // Asks room for the header, the titles, one line and one total, so a header can't end up alone
  // at the foot of a page.
  QuebrarSeNaoCouber({{kCabecalho, 2}, {kTitulos}, {Modelo().Secao}, {kTotal}});
  RepetirCabecalho();
}

// Begins a group, or goes on with it. The last line of a page is kept for the group's total, or for what is carried
// to the next one.
void TRptBillMovePaymentRR::IniciarLinha(const std::string& quebra) {
  // TemQuebra serves as a count here: one total section is reserved when groups have totals, none
  // otherwise.
  const bool nova = quebra != FOldQuebra, cabe = Relatorio().CanPrintSection({{Modelo().Secao}, {kTotal, TemQuebra()}});
  if (nova) {
    FOldQuebra = quebra;
    FTotalQuebra.Zerar();
  } else if (!cabe && TemQuebra()) {
    // The total is shown but not cleared. If 100 and 50 stand on this page, 150 is carried, and a
    // further 30 on the next page makes a group total of 180.
    ImprimirTotal("*** Total Transportado", FTotalQuebra);
  }
  if (nova || !cabe) FOldPessoa.reset();
  // Ends the page only after the carried total has been printed, which belongs at the foot of the
  // old one.
  if (!cabe) RepEndOfPage(true);
}

void TRptBillMovePaymentRR::ImprimirPagamento(const TnClientDataSet& pagamento) {
  const int pessoa = pagamento["CODIGOPESSOA"].AsInteger();
  RepParam("RDescricao", pessoa == FOldPessoa ? std::string() : Pessoa(pessoa));
  FOldPessoa = pessoa;
  RepParam("RFilial", pagamento["APELIDOESTAB"].AsString());
  if (FModelo == PorParcela) PreencherParcela(pagamento);
  // Read once from the row and used for the line and for both totals, so what is printed is what
  // is added.
  const TSomaColunas valores(Modelo().Valores, pagamento);
  MostrarValores(*this, valores.Valores());
  RepPrintSection(Modelo().Secao);
  FTotalQuebra += valores;
  FTotalPeriodo += valores;
}

void TRptBillMovePaymentRR::PreencherParcela(const TnClientDataSet& parcela) {
  RepParam("RDocumento", DocumentoParcela(parcela));
  RepParam("RData", TextoDaColuna(parcela["DATAPGTO"], TForma::Data));
  RepParam("RDataVcto", TextoDaColuna(parcela["DATAVENCIMENTO"], TForma::Data));
  RepParam("RTituloCredito", parcela["INDTITULO"].AsString());
  RepParam("RContabilidade", FIntegracaoContabil ? Contabilizado(parcela) : "");
}

// In the order of values the parties alternate from line to line.
const std::string& TRptBillMovePaymentRR::Pessoa(int codigo) {
  // The entry is made before the lookup. A code that isn't found keeps an empty text and isn't
  // searched for again.
  const auto [pessoa, nova] = FDicPessoa.try_emplace(codigo);
  if (nova && FPessoas.EncontrarPessoaPorCodigo(codigo)) pessoa->second = IntToStr(codigo) + "  " + FPessoas.GetValorCampo("NOMEPESSOA").AsString();
  return pessoa->second;
}

// Whether accounting holds the payment.
std::string TRptBillMovePaymentRR::Contabilizado(const TnClientDataSet& parcela) {
  // The key must be composed as CHAVEORIGEM holds it, or a booked payment would show as "Não".
  const std::string chave =
      PegarChaveOrigemDup(FTipoPessoa == Clientes ? "F" : "E", parcela["CHAVEDUPLICATA"].AsLargeInt(), parcela["NUMEROPARCELA"].AsInteger(),
                          parcela["SEQ"].AsInteger(), parcela["CODIGOESTAB"].AsInteger(), parcela["CODIGOPESSOA"].AsInteger());
  return curLctoCtb.FindKey({chave}) ? "Sim" : "Não";
}

// Leaves the total as it is, since a carried one has to go on growing; IniciarLinha clears it when
// a group begins.
void TRptBillMovePaymentRR::ImprimirTotal(const std::string& texto, const TSomaColunas& total) const {
  RepParam("RDescricao", texto);
  // Lines fill this parameter with their branch, and a total may cover several.
  RepParam("RFilial", "");
  MostrarValores(*this, total.Valores());
  RepPrintSection(kTotal);
}

void TRptBillMovePaymentRR::ImprimirSeparador() const { ImprimirEmBranco(kSeparador, {"RDescricao"}); }

ReportClass<TRptBillMovePaymentRR> FClassDll;

}  // namespace RptBillMovePayment
