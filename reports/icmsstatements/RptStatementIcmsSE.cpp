// Monthly ICMS statement of Sergipe.
#include "reports/icmsstatements/icmsstatement.h"

namespace RptStatementIcmsSE {

constexpr TColuna kColunasEntrada[] = {
    {"VALORCONTABIL", "pValorContabil"},     {"BASECALCULO", "pBaseCalculo"}, {"IMPOSTOCREDITADO", "pImpostoDebCred"},
    {"ISENTASNTRIBUTADAS", "pIsentas"},      {"OUTRAS", "pOutras"},           {"BASECALCULORETIDOS", "pBaseCalculoRetidos"},
    {"IMPOSTOSRETIDOS", "pImpostosRetidos"}, {"VALORCOMPL", "pDifAliquota"}};
// Lacks pDifAliquota, which the entries fill from VALORCOMPL. Both blocks share the other
// parameters, so ImprimirOperacoes has to set that one itself.
constexpr TColuna kColunasSaida[] = {
    {"VALORCONTABIL", "pValorContabil"},    {"BASECALCULO", "pBaseCalculo"}, {"IMPOSTODEBITADO", "pImpostoDebCred"},
    {"ISENTASNTRIBUTADAS", "pIsentas"},     {"OUTRAS", "pOutras"},           {"BASECALCULORETIDOS", "pBaseCalculoRetidos"},
    {"IMPOSTOSRETIDOS", "pImpostosRetidos"}};
constexpr TColuna kColunasApuracao[] = {{"SEQ", "pSequencia", TForma::Texto}, {"DESCROPERACAOFIS", "pDescricao", TForma::Texto}, {"VALOR", "pValor"}};

constexpr TBloco kEntradas{"cdsEntradas", "Entradas", 14, 15, kColunasEntrada};
constexpr TBloco kSaidas{"cdsSaidas", "Saídas", 12, 13, kColunasSaida};

// Numbered lines, each followed by those that detail it.
struct TApuracao {
  // Its columns serve the detail lines too, so both results need SEQ, DESCROPERACAOFIS and VALOR.
  TBloco Lista;
  const char* Detalhe;
};
constexpr TApuracao kApuracao[] = {{{"cdsDebitosImposto", "Débitos do Imposto", 16, 17, kColunasApuracao}, "cdsDebitosImpostoDet"},
                                   {{"cdsCreditosImposto", "Créditos do Imposto", 16, 17, kColunasApuracao}, "cdsCreditosImpostoDet"},
                                   {{"cdsSaldo", "Saldo", 16, 17, kColunasApuracao}, "cdsSaldoDet"}};

// Two kinds of block follow each other: entries and exits by CFOP, each with a total, then the
// three lists of kApuracao, whose lines bring their details with them. Each block opens, prints
// and closes through Blocos, and one without rows is skipped before it opens.
class TRptStatementIcmsSE : public TDemonstrativoICMS {
 public:
  explicit TRptStatementIcmsSE(TnrwReport& report)
      : TDemonstrativoICMS(report, {.Provedor = "TkTaxDPGerarICMSSE", .Secoes = {.Titulo = 10, .Espaco = 11}, .ProvedorOmiteZerados = true}) {}
  std::string Versao() const override { return "[versao: 1.1.141.0]"; }

 private:
  void ImprimirBlocos() override;
  void ImprimirOperacoes(const TBloco& bloco);
  void ImprimirApuracao(const TApuracao& apuracao);
};

void TRptStatementIcmsSE::ImprimirBlocos() {
  ImprimirOperacoes(kEntradas);
  ImprimirOperacoes(kSaidas);
  for (const TApuracao& apuracao : kApuracao) ImprimirApuracao(apuracao);
}

// The rows, and their total in bold. Exits have no rate difference.
void TRptStatementIcmsSE::ImprimirOperacoes(const TBloco& bloco) {
  TnClientDataSet& linhas = Dados(bloco.Dados);
  if (linhas.IsEmpty()) return;
  Blocos.Abrir(bloco);
  // Keeps the column empty in the rows of the exits, which don't write it. The rows of the entries
  // replace it with their own value.
  RepParam("pDifAliquota", "");
  TSomaColunas totais(bloco.Colunas);
  // Called for each row while the result stands on it: it adds the joined code and description to
  // the row's values and counts the row in the total.
  Blocos.ImprimirLinhas(linhas, bloco, [&](auto& linha) {
    linha.Valores.emplace_back("pCFOP", linhas["CFOP"].AsString() + " - " + linhas["DESCRCFOP"].AsString());
    totais.Somar(linhas);
  });
  RepParam("pCFOP", "Total");
  // A zero to start with, which the sums then replace if the block has this column. Entries that
  // add up to 12.50 show 12.50, while exits keep the zero. After MostrarValores it would wipe out
  // the sum of the entries.
  RepParam("pDifAliquota", Dinheiro(0));
  MostrarValores(*this, totais.Valores());
  ImprimirEmNegrito(bloco.SecaoLinha);
  Blocos.Fechar(bloco);
  Blocos.ImprimirLinhaEmBranco();
}

// Master and detail: each line of the list prints, then the detail is narrowed to the lines with
// the same CODIGOOPERACAOFIS. Those lines print in the same section as the list.
void TRptStatementIcmsSE::ImprimirApuracao(const TApuracao& apuracao) {
  enum TTipoReg { Destaque = 1 };
  const TBloco& bloco = apuracao.Lista;
  TnClientDataSet &lista = Dados(bloco.Dados), &detalhe = Dados(apuracao.Detalhe);
  if (lista.IsEmpty()) return;
  Blocos.Abrir(bloco);
  // SetRange compares against the fields of the current index, so the index must be on the code
  // before the loop begins.
  detalhe.SetIndexFieldNames("CODIGOOPERACAOFIS");
  for (; !lista.Eof(); lista.Next()) {
    PreencherValores(*this, lista, bloco.Colunas);
    if (lista["TIPOREG"].AsInteger() == Destaque) ImprimirEmNegrito(bloco.SecaoLinha);
    else RepPrintSection(bloco.SecaoLinha);
    const TField codigo = lista["CODIGOOPERACAOFIS"];
    if (codigo.AsInteger() == 0) continue;  // a line of its own
    // A line with code 7 leaves visible only the detail rows of code 7.
    detalhe.SetRange({codigo.Value()});
    Blocos.ImprimirLinhas(detalhe, bloco);
  }
  // Lifts the last range, so that the detail isn't left showing the rows of a single code.
  detalhe.CancelRange();
  Blocos.Fechar(bloco);
  Blocos.ImprimirLinhaEmBranco();
}

ReportClass<TRptStatementIcmsSE> FClassDll;

}  // namespace RptStatementIcmsSE
