// The employer contribution on gross revenue item by item: by document, or grouped by movement, CFOP and fiscal
// classification, with totals of each company by both.
#include "reports/federal/RptTotalContributionPensionProduct/contribution.h"
#include "reports/shared/columns.h"

namespace RptTotalContributionPensionProduct {

constexpr int kQuebra = 8, kItem = 9, kTotal = 10, kSeparador = 11, kTitulosTabela = 12, kLinhaTabela = 13, kTitulo = 14;
enum { PorDocumento = 1, PorMovimento = 2 };  // FModelo

// R1 to R4 are used again by the total and table sections with other contents, so each section has
// to set its values right before it prints.
constexpr TColuna kColunasItem[] = {{"ChaveLctoFis", "R1", TForma::Texto},
                                    {"CodigoPessoa", "R2", TForma::Texto},
                                    {"DataLctoFis", "R3", TForma::Texto},
                                    {"NumeroNF", "R4", TForma::Texto},
                                    {"Seq", "R5", TForma::Texto},
                                    {"CodigoProduto", "R6", TForma::Texto},
                                    {"CodigoNCM", "R7", TForma::Texto},
                                    {"CodigoAtividade", "R8", TForma::Texto},
                                    {"ValorReceita", "R9"},
                                    {"BaseCalculo", "R10"},
                                    {"Aliquota", "R11"},
                                    {"ValorImposto", "R12"}};
// The summed columns on a total line, and on the lines of a table.
constexpr TColuna kSomas[] = {{"ValorReceita", "R1"}, {"BaseCalculo", "R2"}, {"ValorImposto", "R3"}};
// One place further right than on a total line, because R1 holds the description of the code here.
// The columns and their order have to match kSomas, as the table lines are added up into sums of
// that kind.
constexpr TColuna kSomasTabela[] = {{"ValorReceita", "R2"}, {"BaseCalculo", "R3"}, {"ValorImposto", "R4"}};

// The totals of a company by a code, in the order of the codes.
struct TTotal {
  std::string Descricao;
  TSomaColunas Somas{kSomasTabela};
};
using TTabela = std::map<std::int64_t, TTotal>;

// All selected establishments are computed first, into one data set. Only then is it sorted and
// walked once, with TnQuebra calling back for the headings and totals of the groups. The tables by
// code are filled along the way and printed after the total of their company.
class TRptTotalContributionPensionProduct : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void ImprimirInterno() override;
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  TFiltros LerParametros();
  void ConfigurarQuebras(TnQuebra& quebra, TnClientDataSet& dados) const;
  void ImprimirDado(const TnClientDataSet& dados);
  void ImprimirCabecalhoQuebra(const std::string& texto, int nivel) const;
  void ImprimirTotalQuebra(const TQuebraTotal& total);
  void ImprimirTotalizadores();
  void ImprimirTabela(std::string_view titulo, const TTabela& tabela) const;
  void ImprimirTituloTotais(std::string_view titulo) const;
  void ImprimirTotal(std::string_view descricao) const;
  void ImprimirSeparador() const { ImprimirSeCouber(kSeparador); }
  // Ends the page with a rule unless the sections still fit on it.
  void VerificarQuebra(std::initializer_list<TVezes> secoes) const { QuebrarSeNaoCouber(secoes, kSeparador); }

  int FModelo = PorDocumento;
  bool FTotalizarCFOP = false, FTotalizarNCM = false;
  TTabela FTotaisCFOP, FTotaisNCM;  // of the company in progress
};

void TRptTotalContributionPensionProduct::DoParamChange(TObject*, TnpqParamItem& item) {
  TnpqPowerParam& form = Relatorio().GetParams();
  if (SameText(item.Name(), "pModelo")) {
    const bool por_movimento = RepParamInteger("pModelo") == PorMovimento;
    // Grouping is read only in the model by movement, so a choice left from it is removed before
    // the field is disabled.
    if (!por_movimento) form.EdFindFieldControl("pAgrupar").SetAsString("");
    form.EdEnabledField("pAgrupar", por_movimento);
  } else if (SameText(item.Name(), "pCodigoEmpresa")) {
    for (const auto nome : {"pCodigoProduto", "pClassifFiscal"}) form.EdEnabledField(nome, true);
  }
}

void TRptTotalContributionPensionProduct::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  // LerParametros also sets FModelo and the table options, on which the order and the printing
  // below depend. It throws on a wrong period before anything is computed.
  TContribuicao contribuicao(LerParametros());
  for (selecao.First(); !selecao.Eof(); selecao.Next())
    contribuicao.Calcular(selecao["CODIGOEMPRESA"].AsInteger(), selecao["CODIGOESTAB"].AsInteger());

  TnClientDataSet& dados = contribuicao.cdsDados;
  TnQuebra quebra(dados);
  // Sets the order of the rows as well, so it has to come before the walk through them.
  ConfigurarQuebras(quebra, dados);
  quebra.OnCabecalho = [this](const std::string& texto, int nivel) { ImprimirCabecalhoQuebra(texto, nivel); };
  quebra.OnTotal = [this](const TQuebraTotal& total) { ImprimirTotalQuebra(total); };
  TnCabecalhoRelatorio cabecalho(Relatorio(), {.Secoes = {16, 16}});
  int empresa = 0;
  for (dados.First(); !dados.Eof(); dados.Next()) {
    // Starting from 0, the first row counts as a change of company too and gets its header. The
    // header is printed before IniciarBloco so that group headings come below it.
    if (const int anterior = std::exchange(empresa, dados["CodigoEmpresa"].AsInteger()); empresa != anterior) {
      RepEndOfPage(true);
      cabecalho.Executar(empresa);
    }
    quebra.IniciarBloco();
    ImprimirDado(dados);
    quebra.FinalizarBloco();
    Relatorio().CSLShowProgress(dados);
  }
}

// Of two options the user chooses one, or both: "1;2", or "3".
bool Escolhida(std::string_view opcao, const std::string& escolha) {
  const TStrings escolhidas = StrToStrArray(escolha);
  return InStrArray(opcao, escolhidas) || InStrArray("3", escolhidas);
}

TFiltros TRptTotalContributionPensionProduct::LerParametros() {
  FModelo = RepParamInteger("pModelo");
  FTotalizarCFOP = Escolhida("1", RepParam("pTotalizador"));
  FTotalizarNCM = Escolhida("2", RepParam("pTotalizador"));
  // The tables are emptied as they are printed, but a print that stopped halfway can have left
  // sums in them.
  FTotaisCFOP.clear();
  FTotaisNCM.clear();

  // With no movement chosen, only the entries are taken.
  const std::string movimentos = RepParam("pTipoMovimento").empty() ? "1" : RepParam("pTipoMovimento");
  const TFiltros filtros = {.DataInicial = RepParamDate("pDataInicial"),
                            .DataFinal = RepParamDate("pDataFinal"),
                            .Entradas = Escolhida("1", movimentos),
                            .Saidas = Escolhida("2", movimentos),
                            .TipoReceita = RepParamInteger("pTipoReceita"),
                            .CodigoProduto = RepParam("pCodigoProduto"),
                            .ClassifFiscal = RepParam("pClassifFiscal"),
                            .Cfop = RepParam("pCfop")};
  // An empty final date is caught here when the initial one is given. If both are empty this test
  // passes, and the next one refuses them.
  if (filtros.DataFinal < filtros.DataInicial) throw Exception("A data inicial deve ser inferior a data final.");
  if (!filtros.DataInicial) throw Exception("Data inicial inválida.");
  return filtros;
}

// --- Order and groups ---

void TRptTotalContributionPensionProduct::ConfigurarQuebras(TnQuebra& quebra, TnClientDataSet& dados) const {
  // The sums of a group come back in the order in which the columns are added here;
  // ImprimirTotalQuebra relies on that to find their places in kSomas.
  for (const TColuna& coluna : kSomas) quebra.AddTotalizador(dados[coluna.Coluna]);
  // Added first, the company is level 0, the level after which ImprimirTotalQuebra prints the
  // tables by code.
  quebra.AddQuebra("Total Geral da Empresa Neste Período", dados["CodigoEmpresa"]);
  std::string ordem;  // any other model prints the items as they were computed
  if (FModelo == PorDocumento) {
    ordem = "CodigoEmpresa;ChaveLctoFis;NumeroNF;Seq;";
  } else if (FModelo == PorMovimento) {
    // Each group is added together with its column in the order, in the same sequence. If they
    // went apart, the rows of a group would be scattered and it would be totalled in pieces.
    ordem = "CodigoEmpresa;Movimento;";
    quebra.AddQuebra("Total do Movimento", dados["Movimento"],
                     [&dados] { return dados["Movimento"].AsInteger() == 1 ? "Movimento Entrada" : "Movimento Saida"; });
    const TStrings agrupar = StrToStrArray(RepParam("pAgrupar"));
    if (InStrArray("1", agrupar)) {
      ordem += "CodigoCFOP;";
      quebra.AddQuebra("Total da Natureza", dados["CodigoCFOP"],
                       [&dados] { return "Natureza: " + dados["CodigoCFOP"].AsString() + " " + dados["DescrCFOP"].AsString(); });
    }
    if (InStrArray("2", agrupar)) {
      ordem += "CodigoNCM;";
      quebra.AddQuebra("Total da Classificação", dados["CodigoNCM"], [&dados] { return "Classificação Fiscal: " + dados["CodigoNCM"].AsString(); });
    }
    // In this model alone a group ends its page: the movement if the user wants it, otherwise the
    // company.
    quebra.SetFieldQuebraPagina(dados[RepParamBoolean("pQuebraPorMovimento") ? "Movimento" : "CodigoEmpresa"]);
  }
  const int ordenar = RepParamInteger("pOrdenar", 1);
  // By movement, grouped by CFOP and sorted by product, this gives
  // "CodigoEmpresa;Movimento;CodigoCFOP;CodigoProduto;". The order of computing always comes last
  // and settles what is still equal.
  if (!ordem.empty()) ordem += ordenar == 1 ? "CodigoProduto;" : ordenar == 3 ? "CodigoNCM;" : "";
  dados.SetIndexFieldNames(ordem + kOrdemDoCalculo);
}

void TRptTotalContributionPensionProduct::ImprimirCabecalhoQuebra(const std::string& texto, int nivel) const {
  // Each level is indented by one more space; the company, at level 0, by none.
  RepParam("RQuebra", StringOfChar(" ", nivel) + texto);
  VerificarQuebra({{kQuebra, 2}});
  ImprimirComSeguinte(kQuebra);
}

void TRptTotalContributionPensionProduct::ImprimirDado(const TnClientDataSet& dados) {
  const auto somar = [&](TTabela& tabela, const std::string& codigo, const std::string& descricao) {
    // The numeric key puts the codes in the order of their values and not of their text. A code
    // met for the first time gets a new total that starts at zero.
    TTotal& total = tabela[StrToInt64(LimparStrToInteger(codigo))];
    total.Descricao = descricao;
    total.Somas.Somar(dados);
  };
  const std::string cfop = dados["CodigoCFOP"].AsString(), ncm = dados["CodigoNCM"].AsString();
  // Summed row by row while the items print, so the tables are complete when the company's total
  // is reached.
  if (FTotalizarCFOP) somar(FTotaisCFOP, cfop, cfop + " - " + dados["DescrCFOP"].AsString());
  if (FTotalizarNCM) somar(FTotaisNCM, ncm, ncm);
  PreencherValores(*this, dados, kColunasItem);
  VerificarQuebra({{kItem, 2}});
  RepPrintSection(kItem);
}

// --- Totals ---

void TRptTotalContributionPensionProduct::ImprimirTotalQuebra(const TQuebraTotal& total) {
  for (std::size_t i = 0; i < total.Somas.size(); ++i) RepParam(kSomas[i].Valor, Dinheiro(total.Somas[i]));
  VerificarQuebra({{kTotal, 2}});
  ImprimirTotal(total.Titulo);
  // The page ends before the tables are printed, so a company total that ends its page leaves its
  // tables to the next one.
  if (total.QuebraPagina) {
    ImprimirSeparador();
    RepEndOfPage(true);
  }
  if (total.Nivel == 0) ImprimirTotalizadores();
}

void TRptTotalContributionPensionProduct::ImprimirTotalizadores() {
  ImprimirSeparador();
  // The table is taken out and an empty one left in its place, so the next company starts from
  // zero.
  if (FTotalizarCFOP) ImprimirTabela("Totais Por Natureza(CFOP)", std::exchange(FTotaisCFOP, {}));
  if (FTotalizarCFOP && FTotalizarNCM) ImprimirSeparador();
  if (FTotalizarNCM) ImprimirTabela("Totais Por Classificação Fiscal", std::exchange(FTotaisNCM, {}));
  if ((FTotalizarCFOP || FTotalizarNCM) && Relatorio().CanPrintSection(kQuebra)) ImprimirSeparador();
}

void TRptTotalContributionPensionProduct::ImprimirTabela(std::string_view titulo, const TTabela& tabela) const {
  ImprimirTituloTotais(titulo);
  // Sums up the lines for the closing total. It is laid out by kSomas because that total prints in
  // the total section, where the amounts begin at R1.
  TSomaColunas somas(kSomas);
  for (const auto& [codigo, total] : tabela) {
    RepParam("R1", total.Descricao);
    MostrarValores(*this, total.Somas.Valores());
    VerificarQuebra({{kLinhaTabela, 2}});
    RepPrintSection(kLinhaTabela);
    somas += total.Somas;
  }
  MostrarValores(*this, somas.Valores());
  ImprimirTotal("TOTAL");
}

void TRptTotalContributionPensionProduct::ImprimirTituloTotais(std::string_view titulo) const {
  ImprimirEmBranco(kTitulo, {"R1"});
  // Asks for room for three such sections, so that the title does not stand alone at the foot of a
  // page.
  VerificarQuebra({{kTitulo, 3}});
  RepParam("R1", titulo);
  ImprimirComSeguinte(kTitulo);
  ImprimirEmBranco(kTitulo, {"R1"});
  ImprimirComSeguinte(kTitulosTabela);
}

// Prints whatever amounts R1 to R3 hold, so the caller has to fill them first.
void TRptTotalContributionPensionProduct::ImprimirTotal(std::string_view descricao) const {
  RepParam("RDescrTotalQuebra", descricao);
  RepPrintSection(kTotal);
}

ReportClass<TRptTotalContributionPensionProduct> FClassDll;

}  // namespace RptTotalContributionPensionProduct
