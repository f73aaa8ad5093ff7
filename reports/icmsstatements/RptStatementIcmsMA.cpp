// Monthly ICMS statement of Maranhão.
#include "reports/icmsstatements/icmsstatement.h"

namespace RptStatementIcmsMA {

// Prints the movement by CFOP, the voucher block, the assessment and the collections, all through
// ImprimirBloco. For a dataset with rows this sends a spacer, the column titles with the heading
// and a rule ahead of the lines, each held for the next. The assessment alone passes a callback,
// which drops some operations and turns rows without an operation code into headings.
constexpr int kEspaco = 17, kRegua = 16, kTitulosCFOP = 10, kCFOP = 11, kTitulosTalao = 14, kTalao = 15, kTitulosLinha = 12, kLinha = 13;

constexpr TColuna kColunasCFOP[] = {{"CodigoCFOP", "pCFOP", TForma::Texto},
                                    {"ValorContabil", "pValorContabil"},
                                    {"ValorImposto", "pImposto"},
                                    {"Isentas", "pIsentas"},
                                    {"Outras", "pOutras"},
                                    {"BaseCalculo", "pBaseCalculo"}};
constexpr TColuna kColunasTalao[] = {{"Modelo", "pModelo", TForma::Texto},
                                     {"Serie", "pSerie", TForma::Texto},
                                     {"Numero", "pNumero", TForma::Texto},
                                     {"ValorContabil", "pValorContabil"},
                                     {"Imposto", "pImposto"},
                                     {"Isentas", "pIsentas"},
                                     {"Outras", "pOutras"},
                                     {"BaseCalculo", "pBaseCalculo"}};
constexpr TColuna kColunasLinha[] = {{"Descricao", "pDescricao", TForma::Texto}, {"Valor", "pValor"}};

// Four blocks share the CFOP layout. The last has sections of its own, because its rows are told
// apart by Modelo, Serie and Numero instead of a CFOP.
constexpr TBloco kMovimento[] = {{"MemEntrada", "Entradas", kTitulosCFOP, kCFOP, kColunasCFOP},
                                 {"MemSaida", "Saídas", kTitulosCFOP, kCFOP, kColunasCFOP},
                                 {"MemConFreteEnt", "Conhecimento de Transportes(CTRC) - Entradas", kTitulosCFOP, kCFOP, kColunasCFOP},
                                 {"MemConFreteSai", "Conhecimento de Transportes(CTRC) - Saídas", kTitulosCFOP, kCFOP, kColunasCFOP},
                                 {"cdsTalao", "Saídas Talão", kTitulosTalao, kTalao, kColunasTalao}};
constexpr TBloco kApuracao{"cdsApuracao", "Apuração do Imposto", kTitulosLinha, kLinha, kColunasLinha};
constexpr TBloco kRecolhimento{"cdsRecolhimento", "Recolhimentos", kTitulosLinha, kLinha, kColunasLinha, {.OmiteZerados = true}};

class TRptStatementIcmsMA : public TDemonstrativoICMS {
 public:
  explicit TRptStatementIcmsMA(TnrwReport& report) : TDemonstrativoICMS(report, {"TkTaxDPGerarICMSMA", {}}) {}
  std::string Versao() const override { return "[versao: 1.1.96.0]"; }

 private:
  void ImprimirBlocos() override;
  void ImprimirBloco(const TBloco& bloco, const TBlocos::TAjuste& ajustar = {});
};

void TRptStatementIcmsMA::ImprimirBlocos() {
  for (const TBloco& bloco : kMovimento) ImprimirBloco(bloco);
  // Must be the dataset that ImprimirBloco walks under the same name, since the callback reads the
  // current row from it.
  const TnClientDataSet& apuracao = Dados(kApuracao.Dados);
  ImprimirBloco(kApuracao, [&](auto& linha) {
    const TField codigo = apuracao["CodigoOperacao"];
    // Section 0 leaves the line out. OmiteOperacao decides from both the code and the value.
    if (OmiteOperacao(codigo, apuracao["Valor"])) linha.Secao = 0;
    // Assigned for every row, so a row with a code is never held for the next one.
    linha.ComSeguinte = codigo.AsInteger() == 0;  // a heading
    // The empty text goes behind the amount that the columns gave and replaces it. A row of code 0
    // that isn't dropped shows its description alone, whatever Valor holds.
    if (linha.ComSeguinte) linha.Valores.emplace_back("pValor", "");
  });
  ImprimirBloco(kRecolhimento);
}

// The title shows in the section of the column titles, which new pages don't repeat.
void TRptStatementIcmsMA::ImprimirBloco(const TBloco& bloco, const TBlocos::TAjuste& ajustar) {
  TnClientDataSet& linhas = Dados(bloco.Dados);
  // Nothing has been held yet at this point, so an empty block can't leave a spacer or a rule
  // waiting for the next one.
  if (linhas.IsEmpty()) return;
  // The three sections are held in the order in which they print, and they go out with the first
  // line. None of them can stay behind at the foot of a page.
  ImprimirComSeguinte(kEspaco);
  // Set ahead of the title section, which reads it when it prints.
  RepParam("pTitulo", bloco.Titulo);
  ImprimirComSeguinte(bloco.SecaoTitulos);
  ImprimirComSeguinte(kRegua);
  Blocos.ImprimirLinhas(linhas, bloco, ajustar);
}

ReportClass<TRptStatementIcmsMA> FClassDll;

}  // namespace RptStatementIcmsMA
