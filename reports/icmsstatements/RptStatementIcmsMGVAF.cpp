// Yearly figures of Minas Gerais: stock and operating result, entries and exits by group of operations (DAMEF), the added
// value (VAF), and interstate operations by state (GI). The head of a page names the part of the return.
#include "reports/icmsstatements/icmsstatement.h"

namespace RptStatementIcmsMGVAF {

// Prints the yearly return of one establishment after another, in five parts: stock and operating
// result, entries, exits, added value and operations by state. ImprimirEmpresa first finds the
// period and prepares the provider for it, then the base class leads to ImprimirBlocos, which
// walks the provider's data sets. ImprimirGrupo prints the rows of a group and passes them to
// AcumularVAF, which gathers them by operation code in FTotalVAF. ImprimirVAF prints that map, so
// entries and exits have to be printed before it. The print helpers share the parameters pTexto
// and pValor1 onward, which keep their last value until they are set again.
constexpr int kTitulo = 10, kTotal = 11, kLinha = 12, kSeparador = 13, kTitulosDAMEF = 14, kDAMEF = 15, kTitulosEntUF = 16, kEntUF = 17,
              kTitulosSaiUF = 18, kSaiUF = 19, kEspaco = 20;

// A list of two amounts, with their sums under it.
constexpr TColuna kColunasEstoque[] = {{"Descricao", "pTexto", TForma::Texto}, {"Inicial", "pValor1"}, {"Final", "pValor2"}};
constexpr TColuna kColunasExclusoes[] = {{"DescrOpe", "pTexto", TForma::Texto}, {"ValorOpeEnt", "pValor1"}, {"ValorOpeSai", "pValor2"}};
// The one amount goes to pValor2, under the second amount of the other lists. Whoever prints these
// columns in a section that also shows pValor1 has to blank pValor1 first.
constexpr TColuna kColunasOperacao[] = {{"Descricao", "pTexto", TForma::Texto}, {"ValorTotal", "pValor2"}};
constexpr TColuna kColunasEntUF[] = {{"UF", "pTexto", TForma::Texto}, {"ValorContabil", "pValor1"}, {"BaseCalculo", "pValor2"},
                                     {"Outras", "pValor3"},           {"STPetroleo", "pValor4"},    {"STOutros", "pValor5"}};
constexpr TColuna kColunasSaiUF[] = {{"UF", "pTexto", TForma::Texto},   {"ValorContabilContrib", "pValor1"}, {"ValorContabilNaoCont", "pValor2"},
                                     {"BaseCalculoContrib", "pValor3"}, {"BaseCalculoNaoCont", "pValor4"},   {"Outras", "pValor5"},
                                     {"SubTribut", "pValor6"}};
// The text column has to stay first, here and in the list for exits: ImprimirTotalDAMEF puts the
// wording of a total over the first value.
constexpr TColuna kColunasDAMEFEnt[] = {{"DescrOperacaoFis", "pTexto", TForma::Texto},
                                        {"ValorContabil", "pValor1"},
                                        {"BaseCalculo", "pValor2"},
                                        {"ValorImposto", "pValor3"},
                                        {"OperSemCred", "pValor4"}};
constexpr TColuna kColunasDAMEFSai[] = {{"DescrOperacaoFis", "pTexto", TForma::Texto},
                                        {"ValorContabil", "pValor1"},
                                        {"BaseCalculo", "pValor2"},
                                        {"ValorImposto", "pValor3"},
                                        {"OperSemDeb", "pValor4"}};

// The operations of a direction stand in groups; a group's subtotal is the provider's row of its code.
struct TGrupo {
  // Looked up in two columns: CodigoOperacaoFisTotal marks the operations of the group,
  // CodigoOperacaoFis the row that holds its subtotal.
  int Codigo;
  const char* Titulo;
};
struct TLado {
  const char* Dados;
  const char* Imposto;
  std::span<const TColuna> Colunas;
  // Code of the row with the grand total of the direction. AcumularVAF also tells entries from
  // exits by it, so the two directions need different codes.
  int Total;
};
constexpr TLado kEntradas{"cdsEntradaDAMEF", "Crédito", kColunasDAMEFEnt, 23031}, kSaidas{"cdsSaidaDAMEF", "Débito", kColunasDAMEFSai, 23051};
// Kept apart from the other entry groups because the rows of cdsEntOutraOpe are printed between
// them.
constexpr TGrupo kEntradasDoEstado{23016, "Entradas do Estado"};
constexpr TGrupo kOutrasEntradas[] = {{23021, "Entradas de Outros Estados"}, {23026, "Entradas do Exterior"}};
constexpr TGrupo kGruposSaida[] = {{23036, "Saídas Para o Estado"}, {23041, "Saídas Para Outros Estados"}, {23046, "Saídas Para o Exterior"}};

// Operations that count together in the added value.
struct TReuniao {
  // Codigo is the key under which both are summed; Outro is folded into it.
  int Codigo, Outro;
  const char* Descricao;
};
constexpr TReuniao kReunioes[] = {{23055, 23095, "Compras/Vendas"}, {23070, 23075, "Energia Elétrica + Comunicação"}};

class TRptStatementIcmsMGVAF : public TDemonstrativoICMS {
 public:
  explicit TRptStatementIcmsMGVAF(TnrwReport& report)
      : TDemonstrativoICMS(report, {.Provedor = "TkTaxDPGerarICMSMG", .ProvedorOmiteZerados = true, .Paginas = TPaginas::PorEstab}) {}
  std::string Versao() const override { return "[versao: 1.1.96.0]"; }
  void ImprimirInterno() override;

 private:
  struct TTotalVAF {
    std::string Descricao;
    Currency Entradas, Saidas;
  };

  void ImprimirEmpresa() override;
  void BuscarPeriodo();
  void ImprimirBlocos() override;
  void ImprimirCompleta();
  void ImprimirGrupo(const TLado& lado, const TGrupo& grupo);
  void ImprimirTotalDAMEF(const TLado& lado, const char* texto, int codigo);
  void AcumularVAF(const TLado& lado, const TnClientDataSet& linha);
  void ImprimirVAF();
  void ImprimirGI();

  void ImprimirTitulo(const char* texto) const;
  void ImprimirTitulos(int secao, const TValores& valores) const;
  void ImprimirSeparador() const;
  void ImprimirLinha(int secao, const TValores& valores) const;
  void ImprimirLista(int secao, TnClientDataSet& linhas, std::span<const TColuna> colunas) const;
  void ImprimirListaTotal(TnClientDataSet& linhas, std::span<const TColuna> colunas) const;

  // Keyed by operation code, or by the first code of a TReuniao for joined operations. The map is
  // ordered, so the lines of the added value come out by ascending code.
  std::map<int, TTotalVAF> FTotalVAF;
};

// The page shows the period found in place of the user's.
void TRptStatementIcmsMGVAF::ImprimirInterno() {
  // BuscarPeriodo overwrites pDataInicial for each establishment, so the guard has to span the
  // whole run of the base class.
  const TScopedValores escolhida(*this, {"pDataInicial"});
  TDemonstrativoICMS::ImprimirInterno();
}

void TRptStatementIcmsMGVAF::ImprimirEmpresa() {
  // The period has to be known before the provider is prepared, and both before the base class
  // prints.
  BuscarPeriodo();
  if (FDM) PrepararProvedor();  // each establishment has a period of its own
  TDemonstrativoICMS::ImprimirEmpresa();
}

// The month of the year in which the operations of the return were totalled; without any, the period at work stays.
void TRptStatementIcmsMGVAF::BuscarPeriodo() {
  // Both ends of the search come from the year of FDataInicial; the end date of the user plays no
  // part. An aggregate without a group returns one row even when nothing matches, hence the test
  // for null and not for an empty result. A first total dated 1 March gives a period from 1 to 31
  // March.
  const auto total = ExecutarSQL(
      "select min(DATATOTAL) DATATOTAL from TOTALICMSMG where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab"
      " and DATATOTAL between :pDataInicial and :pDataFinal and CODIGOOPERACAOFIS between 25000 and 25149",
      {FCodigoEmpresa, FCodigoEstab, StartOfTheYear(FDataInicial), EndOfTheYear(FDataInicial)});
  if (!total["DATATOTAL"].IsNull()) {
    FDataInicial = total["DATATOTAL"].AsDateTime();
    FDataFinal = EndOfTheMonth(FDataInicial);
  }
  // Written also when no total was found, so that the page shows the period at work.
  RepParam("pDataInicial", DateToStr(FDataInicial));
  RepParam("pDataFinal", DateToStr(FDataFinal));
}

// --- The parts ---

void TRptStatementIcmsMGVAF::ImprimirBlocos() {
  // The operating result decides for the whole establishment: without its rows none of the five
  // parts is printed, whatever the other data sets hold.
  if (Dados("cdsDRO").IsEmpty()) return;
  // The map outlives an establishment; without this the sums of the one before would be added to
  // the next.
  FTotalVAF.clear();
  // The title is set before the first line of a part, and the page is ended before the next title
  // is set, so that no page carries two parts.
  RepParam("pTitulo", "DAMEF COMPLETA");
  ImprimirCompleta();
  RepEndOfPage(true);

  RepParam("pTitulo", "DAMEF - ENTRADA");
  ImprimirGrupo(kEntradas, kEntradasDoEstado);
  ImprimirSeCouber(kEspaco);
  // The rows that follow fill only pTexto and pValor2. Without this they would repeat in pValor1
  // the book value last printed by the group above.
  RepParam("pValor1", "");
  // These rows are listed without a total and do not pass through AcumularVAF, so they do not
  // count in the added value.
  ImprimirLista(kLinha, Dados("cdsEntOutraOpe"), kColunasOperacao);
  for (const TGrupo& grupo : kOutrasEntradas) ImprimirGrupo(kEntradas, grupo);
  ImprimirTotalDAMEF(kEntradas, "Total:", kEntradas.Total);
  RepEndOfPage(true);

  RepParam("pTitulo", "DAMEF - SAÍDA");
  for (const TGrupo& grupo : kGruposSaida) ImprimirGrupo(kSaidas, grupo);
  ImprimirTotalDAMEF(kSaidas, "Total:", kSaidas.Total);
  RepEndOfPage(true);

  RepParam("pTitulo", "VALOR ADICIONAL FISCAL - VAF");
  ImprimirVAF();
  RepEndOfPage(true);

  RepParam("pTitulo", "GI");
  ImprimirGI();
}

void TRptStatementIcmsMGVAF::ImprimirCompleta() {
  ImprimirTitulo("Estoque de Mercadorias e Produtos");
  ImprimirTitulos(kTotal, {{"pTexto", ""}, {"pValor1", "INICIAL(R$)"}, {"pValor2", "FINAL(R$)"}});
  ImprimirListaTotal(Dados("cdsEstoque"), kColunasEstoque);
  ImprimirSeparador();
  ImprimirTitulo("Demonstração do Resultado Operacional - DRO");
  // The total of the stock list has left its first sum in pValor1, and the rows below do not set
  // it.
  RepParam("pValor1", "");
  TnClientDataSet& dro = Dados("cdsDRO");
  // Rows with TipoReg 1 are printed in the section of the totals, the others as plain lines.
  for (; !dro.Eof(); dro.Next()) ImprimirLinha(dro["TipoReg"].AsInteger() == 1 ? kTotal : kLinha, ValoresDaLinha(dro, kColunasOperacao));
}

void TRptStatementIcmsMGVAF::ImprimirGrupo(const TLado& lado, const TGrupo& grupo) {
  ImprimirSeparador();
  ImprimirTitulo(grupo.Titulo);
  ImprimirTitulos(kTitulosDAMEF, {{"pTexto", ""},
                                  {"pValor1", "Valor Contábil"},
                                  {"pValor2", "Base de Cálculo"},
                                  {"pValor3", "ICMS"},
                                  {"pValor4", std::string("Op.Prest.S/") + lado.Imposto}});
  // The same data set is walked again for each group and once more for its subtotal, so the loops
  // count on Dados handing it over at its first row.
  TnClientDataSet& linhas = Dados(lado.Dados);
  for (; !linhas.Eof(); linhas.Next()) {
    // Rows of other groups and the total rows are passed over here. For the entries of the state,
    // a row counts when its CodigoOperacaoFisTotal is 23016.
    if (linhas["CodigoOperacaoFisTotal"].AsInteger() != grupo.Codigo) continue;
    ImprimirLinha(kDAMEF, ValoresDaLinha(linhas, lado.Colunas));
    AcumularVAF(lado, linhas);
  }
  ImprimirTotalDAMEF(lado, "Subtotal:", grupo.Codigo);
}

void TRptStatementIcmsMGVAF::ImprimirTotalDAMEF(const TLado& lado, const char* texto, int codigo) {
  // Searches by the code of the row itself, not by that of its group. If the provider sent no such
  // row, no total line is printed, and nothing is summed up in its place.
  TnClientDataSet& linhas = Dados(lado.Dados);
  while (!linhas.Eof() && linhas["CodigoOperacaoFis"].AsInteger() != codigo) linhas.Next();
  if (linhas.Eof()) return;
  TValores valores = ValoresDaLinha(linhas, lado.Colunas);
  // The first value is the description from the provider, which gives way to the wording of the
  // total.
  valores.front().second = texto;
  ImprimirLinha(kTitulosDAMEF, valores);
}

void TRptStatementIcmsMGVAF::AcumularVAF(const TLado& lado, const TnClientDataSet& linha) {
  int codigo = linha["CodigoOperacaoFis"].AsInteger();
  std::string descricao = linha["DescrOperacaoFis"].AsString();
  // If 23055 comes with 1,000 among the entries and 23095 with 1,500 among the exits, both land
  // under 23055, as one line "Compras/Vendas" with 1,000 and 1,500.
  for (const TReuniao& reuniao : kReunioes)
    if (codigo == reuniao.Codigo || codigo == reuniao.Outro) {
      codigo = reuniao.Codigo;
      descricao = reuniao.Descricao;
    }
  // The first row of a code creates the entry and gives it its description; later rows of that
  // code only add their book value, to the side that the total code of the direction selects.
  TTotalVAF& total = FTotalVAF.try_emplace(codigo, TTotalVAF{descricao, {}, {}}).first->second;
  (lado.Total == kEntradas.Total ? total.Entradas : total.Saidas) += linha["ValorContabil"].AsCurrency();
}

void TRptStatementIcmsMGVAF::ImprimirVAF() {
  ImprimirTitulo("Exclusões");
  ImprimirTitulos(kTotal, {{"pTexto", ""}, {"pValor1", "Entradas"}, {"pValor2", "Saídas"}});
  ImprimirListaTotal(Dados("cdsExclVAF"), kColunasExclusoes);
  ImprimirSeparador();
  ImprimirTitulo("VAF");
  ImprimirTitulos(kTotal, {{"pTexto", "Total Operações"}, {"pValor1", "Entradas"}, {"pValor2", "Saídas"}});
  // Sums just the lines of the added value; the exclusions above have a total of their own.
  TTotalVAF soma;
  for (const auto& [codigo, total] : FTotalVAF) {
    ImprimirLinha(kLinha, {{"pTexto", total.Descricao}, {"pValor1", Dinheiro(total.Entradas)}, {"pValor2", Dinheiro(total.Saidas)}});
    soma.Entradas += total.Entradas;
    soma.Saidas += total.Saidas;
  }
  ImprimirLinha(kTotal, {{"pTexto", "Total:"}, {"pValor1", Dinheiro(soma.Entradas)}, {"pValor2", Dinheiro(soma.Saidas)}});
}

void TRptStatementIcmsMGVAF::ImprimirGI() {
  ImprimirTitulo("Entradas");
  // No titles are set from the code, unlike in the other parts: this section and the one for exits
  // are printed as they stand.
  ImprimirComSeguinte(kTitulosEntUF);
  ImprimirLista(kEntUF, Dados("cdsTotalUFEnt"), kColunasEntUF);
  ImprimirSeparador();
  ImprimirTitulo("Saídas");
  ImprimirComSeguinte(kTitulosSaiUF);
  ImprimirLista(kSaiUF, Dados("cdsTotalUFSai"), kColunasSaiUF);
}

// --- Lines ---

void TRptStatementIcmsMGVAF::ImprimirTitulo(const char* texto) const {
  RepParam("pTexto", texto);
  ImprimirComSeguinte(kTitulo);
  ImprimirComSeguinte(kEspaco);
}

// Column titles, in a section of the lines.
void TRptStatementIcmsMGVAF::ImprimirTitulos(int secao, const TValores& valores) const {
  MostrarValores(*this, valores);
  ImprimirComSeguinte(secao);
}

// It belongs to the title under it. Titles above that no line has followed stand alone.
void TRptStatementIcmsMGVAF::ImprimirSeparador() const {
  // Without this, the titles of a group that had neither rows nor a subtotal would still be
  // waiting and be tied to the next title.
  Relatorio().ImprimirPendentes();
  ImprimirComSeguinte(kSeparador);
}

void TRptStatementIcmsMGVAF::ImprimirLinha(int secao, const TValores& valores) const {
  MostrarValores(*this, valores);
  RepPrintSection(secao);
}

void TRptStatementIcmsMGVAF::ImprimirLista(int secao, TnClientDataSet& linhas, std::span<const TColuna> colunas) const {
  for (; !linhas.Eof(); linhas.Next()) ImprimirLinha(secao, ValoresDaLinha(linhas, colunas));
}

void TRptStatementIcmsMGVAF::ImprimirListaTotal(TnClientDataSet& linhas, std::span<const TColuna> colunas) const {
  TSomaColunas soma(colunas);
  for (; !linhas.Eof(); linhas.Next()) {
    ImprimirLinha(kLinha, ValoresDaLinha(linhas, colunas));
    soma.Somar(linhas);
  }
  // pTexto still holds the description of the last row. The total line is printed for an empty
  // list too.
  RepParam("pTexto", "Total:");
  ImprimirLinha(kTotal, soma.Valores());
}

ReportClass<TRptStatementIcmsMGVAF> FClassDll;

}  // namespace RptStatementIcmsMGVAF
