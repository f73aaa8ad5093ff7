// How the ICMS added value comes about over months of one year: in full for each establishment, or a line for each.
#include "reports/shared/addedvalue.h"
#include "reports/shared/titles.h"

namespace RptStmtCalcValueAdded {

constexpr int kTitulo = 10, kCalculo = 11;                // the calculation
constexpr int kEmpresa = 8, kFilial = 9, kEmBranco = 10;  // the summary

// LerParametros rejects a 0 alone, and ImprimirInterno tests for these two, so any other pModelo
// runs without printing.
enum { Calculo = 1, Resumo = 2 };  // FModelo

// One side of the calculation. Origem picks its rows by their ORIGEM. Sinal is text for the net
// line and takes no part in the arithmetic, as ImprimirCalculo does the subtraction.
struct TLado {
  std::string_view Origem;
  const char *Maiusculo, *Nome, *Sinal;
};
constexpr TLado kSaidas{"B", "SAÍDAS", "Saídas", "(+)"}, kEntradas{"A", "ENTRADAS", "Entradas", "(-)"};

class TRptStmtCalcValueAdded : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.5.0]"; }
  void ImprimirInterno() override;

 private:
  void LerParametros();
  void PrepararProvedor();
  void ImprimirCalculos();
  void ImprimirCalculo();
  Currency ImprimirLado(const TLado& lado);
  Currency ImprimirBloco(const std::string& titulo, const TLado& lado, const char* campo, int entra_base = 0);
  void ImprimirTitulo(const std::string& texto) const;
  void ImprimirLinha(int posicao, const std::string& natureza, const std::string& regra, Currency valor) const;
  void ImprimirResumo();
  void ImprimirFilial(const std::string& nome, const TValorAdicionado& total) const;
  bool Carregar();

  TDateTime FDataInicial, FDataFinal;
  int FModelo = 0;
  TnDMPowerParam FDM{"TkTaxDPListarDemoCalcValorAdicionado"};
  // Refers into FDM, so it has to stay declared after it: members are initialized in the order of
  // their declaration.
  TnClientDataSet& cdsTotal = FDM.FindComponent("nClientDataSet");
};

// --- Parameters ---

void TRptStmtCalcValueAdded::LerParametros() {
  // Both ends widen to whole months: a range from March to May runs from 1 March to 31 May,
  // whatever days the parameters hold.
  FDataInicial = StartOfTheMonth(StrToDate(RepParam("pCompetInicial")));
  FDataFinal = EndOfTheMonth(StrToDate(RepParam("pCompetFinal")));
  if (FDataFinal < FDataInicial) throw Exception("Período inicial superior ao final.");
  if (YearOf(FDataFinal) != YearOf(FDataInicial)) throw Exception("O ano do período final deve ser o mesmo do inicial.");
  FModelo = RepParamInteger("pModelo");
  if (FModelo == 0) throw Exception("pModelo não informado no relatório.");
  // The widened dates go back to the report, and only once the checks above have passed.
  RepParam("pDataInicial", DateToStr(FDataInicial));
  RepParam("pDataFinal", DateToStr(FDataFinal));
}

void TRptStmtCalcValueAdded::PrepararProvedor() {
  FDM.SetParam("pDataInicial", FDataInicial);
  FDM.SetParam("pDataFinal", FDataFinal);
  FDM.SetParam("pListarPorEmpresa", FModelo == Resumo);
  FDM.SetParam("pCalcularVlrAdicional", RepParamInteger("pCalcularVlrAdicional", 1));
}

void TRptStmtCalcValueAdded::ImprimirInterno() {
  // An empty selection ends here, before the parameters are read, so it raises none of their
  // exceptions.
  if (DataSetSelecao().IsEmpty()) return;
  LerParametros();
  // Set once for the whole run. Carregar then changes just the establishment from row to row.
  PrepararProvedor();
  if (FModelo == Calculo) ImprimirCalculos();
  if (FModelo == Resumo) ImprimirResumo();
}

// Runs the provider for the selection's current row. False when it has no lines.
bool TRptStmtCalcValueAdded::Carregar() {
  FDM.SetEstab(DataSetSelecao()["CODIGOEMPRESA"].AsInteger(), DataSetSelecao()["CODIGOESTAB"].AsInteger());
  // ImprimirBloco leaves its last filter on the result. If it stayed, an establishment without
  // other exclusions among its entries would look empty below, although it has lines.
  cdsTotal.SetFilter("");
  FDM.Executar();
  return !cdsTotal.IsEmpty();
}

// --- The calculation of an establishment ---

void TRptStmtCalcValueAdded::ImprimirCalculos() {
  TnClientDataSet& selecao = DataSetSelecao();
  TnCabecalhoRelatorio cabecalho(Relatorio(), {.Secoes = {8, 8}, .SecaoTitulos = 9});
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    // The header gets its establishment before it runs for the company. This comes before
    // Carregar, so an establishment without lines goes through it too.
    cabecalho.SetCodigoEstab(selecao["CODIGOESTAB"].AsString());
    cabecalho.Executar(selecao["CODIGOEMPRESA"].AsInteger());
    if (Carregar()) ImprimirCalculo();
    Relatorio().CSLShowProgress(selecao);
  }
}

void TRptStmtCalcValueAdded::ImprimirCalculo() {
  if (VariosEstabs()) {
    ImprimirTitulo(DataSetSelecao()["CODIGOESTAB"].AsString() + "  " + DataSetSelecao()["APELIDOESTAB"].AsString());
    ImprimirTitulo("");
  }
  // The two sides print while they are computed. Separate declarators run from left to right, so
  // the exits come first; as operands of one subtraction their order would be open.
  const Currency saidas = ImprimirLado(kSaidas), entradas = ImprimirLado(kEntradas);
  // Net exits of 900 and net entries of 600 give 300. Where the entries are higher, the result is
  // below 0 and prints as such.
  ImprimirLinha(30, "(=) TOTAL DO VALOR ADICIONADO NO PERÍODO", "", saidas - entradas);
  RepEndOfPage(true);
}

// Gives the side's net value.
Currency TRptStmtCalcValueAdded::ImprimirLado(const TLado& lado) {
  const std::string nome = lado.Nome, maiusculo = lado.Maiusculo;
  // For information: it lists the side's amounts whether they enter the base or not, and its sum
  // is dropped. Adding it in would count the base twice.
  ImprimirBloco(maiusculo + " - TOTAIS", lado, "VALORCONTABIL");
  const Currency base = ImprimirBloco(nome + " - (+) Base Valor Adicionado", lado, "VALORCONTABIL", kEntraNaBase);
  const Currency exclusoes = ImprimirBloco(nome + " - (-) Exclusões", lado, "VALORCONTABIL", kExcluidoDaBase);
  // This block prints in the middle of the sum, after the two whose results are already held. It
  // adds up another field and gives no entra_base, so rows of both kinds count. A base of 1000
  // with exclusions of 200 and 50 leaves 750.
  const Currency liquido = base - exclusoes - ImprimirBloco(nome + " - (-) Outras Exclusões", lado, "OUTRASEXCLUSOES");
  // The brackets make a string of the blank and the name first, as two plain character pointers
  // can't be added. The line prints even if the blocks above it were empty.
  ImprimirLinha(30, lado.Sinal + (" " + maiusculo) + " - TOTAL LÍQUIDO", "", liquido);
  ImprimirEmBranco(kTitulo, {"RTotal"});
  return liquido;
}

Currency TRptStmtCalcValueAdded::ImprimirBloco(const std::string& titulo, const TLado& lado, const char* campo, int entra_base) {
  // Amounts of 0 or less don't pass, so they neither print nor reduce the sum. An entra_base of 0
  // drops the last condition.
  cdsTotal.SetFilter("(ORIGEM = " + ValorParaFiltro(std::string(lado.Origem)) + ") and (" + campo + " > 0)" +
                     (entra_base > 0 ? " and (ENTRABASEVALORADICIONAL = " + IntToStr(entra_base) + ")" : ""));
  cdsTotal.SetIndexFieldNames("DESCRCFOP");
  // This looks at the filtered rows and comes before the title, so an empty block leaves no
  // heading or total and counts as 0 for ImprimirLado.
  if (cdsTotal.IsEmpty()) return {};
  ImprimirTitulo(titulo);
  Currency soma;
  for (cdsTotal.First(); !cdsTotal.Eof(); cdsTotal.Next()) {
    const Currency valor = cdsTotal[campo].AsCurrency();
    ImprimirLinha(48, FormatarCFOP(cdsTotal["CODIGOCFOP"].AsString()) + "  " + cdsTotal["DESCRCFOP"].AsString(),
                  cdsTotal["REGRABASEEXVALORADICIONADO"].AsString(), valor);
    soma += valor;
  }
  ImprimirLinha(30, "*** Total", "", soma);
  ImprimirEmBranco(kTitulo, {"RTotal"});
  return soma;
}

void TRptStmtCalcValueAdded::ImprimirTitulo(const std::string& texto) const {
  // Callers' titles all go through RTotal, and the section is held for the line after it, so that
  // a title doesn't end a page alone.
  RepParam("RTotal", texto);
  ImprimirComSeguinte(kTitulo);
}

void TRptStmtCalcValueAdded::ImprimirLinha(int posicao, const std::string& natureza, const std::string& regra, Currency valor) const {
  // Rows and totals share this label, at 48 and 30. Each call has to set it, or a line would stand
  // where the one before it stood.
  Relatorio().LabelByName("etiDescricao").SetLeft(posicao);
  RepParam("RNatureza", natureza);
  RepParam("RRegra", regra);
  RepParam("RValorContabil", Dinheiro(valor));
  RepPrintSection(kCalculo);
}

// --- A line for each establishment ---

// Establishments without lines are left out, and count for no heading or total. The pages have no header, so the company's
// heading returns on each that it goes on to.
void TRptStmtCalcValueAdded::ImprimirResumo() {
  TnClientDataSet& selecao = DataSetSelecao();
  TValorAdicionado escritorio, da_empresa;
  // With no company open yet, -1 makes the first row with lines count as a change. The count of 0
  // keeps fechar_empresa from printing a total then.
  int empresa = -1, filiais = 0;
  TTitulosRepetidos titulos(*this);
  // Declared after titulos, which it refers to, so it is destroyed first and the handler can't
  // outlive the titles.
  const TScopedEvent depois_da_secao(Relatorio().OnAfterSection, [&titulos](int secao) {
    if (secao == 1) titulos.IniciarPagina();
  });
  const auto fechar_empresa = [&] {
    // A single establishment gets no company total, which would repeat its line. The total prints
    // before the titles end, so that it still has its heading if it falls on a new page.
    if (filiais > 1) ImprimirFilial("TOTAL EMPRESA " + FormatFloat("0000", empresa), da_empresa);
    titulos.Encerrar();
    filiais = 0;
    da_empresa = {};
  };
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    Relatorio().CSLShowProgress(selecao);
    if (!Carregar()) continue;
    // Compares with the last company printed, so the rows of a company must follow each other.
    // Companies 1, 2, 1 would give company 1 two headings and two separate totals.
    if (const int atual = selecao["CODIGOEMPRESA"].AsInteger(); atual != empresa) {
      // Has to run before empresa changes, since the total's text takes the old number from it.
      fechar_empresa();
      ImprimirEmBranco(kEmBranco, {"RTotal"});
      empresa = atual;
      titulos.Imprimir({{kEmpresa, {{"RTotal", FormatFloat("0000", empresa) + "  " + selecao["NOMEEMPRESA"].AsString()}}}});
    }
    const TValorAdicionado total = SomarValorAdicionado(cdsTotal);
    ImprimirFilial(FormatFloat("0000", selecao["CODIGOESTAB"].AsFloat()) + " - " + selecao["APELIDOESTAB"].AsString(), total);
    ++filiais;
    da_empresa += total;
    escritorio += total;
  }
  // No later row closes the last company. If no row had lines, this prints no company total, and
  // the office total below shows zeros.
  fechar_empresa();
  ImprimirEmBranco(kEmBranco, {"RTotal"});
  ImprimirFilial("TOTAL ESCRITÓRIO", escritorio);
}

void TRptStmtCalcValueAdded::ImprimirFilial(const std::string& nome, const TValorAdicionado& total) const {
  RepParam("REmpresa", nome);
  RepParam("RSaidasBase", Dinheiro(total.Saidas.Base));
  RepParam("RSaidasExclusoes", Dinheiro(total.Saidas.Exclusoes));
  RepParam("REntradasBase", Dinheiro(total.Entradas.Base));
  RepParam("REntradasExclusoes", Dinheiro(total.Entradas.Exclusoes));
  RepParam("RValorAdicionado", Dinheiro(total.Total()));
  RepPrintSection(kFilial);
}

ReportClass<TRptStmtCalcValueAdded> FClassDll;

}  // namespace RptStmtCalcValueAdded
