/*
 * Sorts a document's named values and prints them in pairs, filling the left half of a line first
 * and printing once the right half is filled or the entries end.
 */
#include "reports/conference/RptSummaryCheckEntryTax/otherinfo.h"

namespace RptSummaryCheckEntryTax {

std::string TOutrasInfo::TEntrada::Descricao() const {
  const double taxa = StrToFloatDef(aliquota, 0);
  // Only a text with a rate is cut to 40 characters, to make room for it: "18" adds " (18%)". Zero
  // or an unreadable rate leaves the text whole.
  return taxa == 0 ? texto : Copy(texto, 1, 40) + " (" + FormatFloat("#0.##", taxa) + "%)";
}

void TOutrasInfo::Imprimir(const TnrwBaseDll& report, const std::string& chave) {
  constexpr int kOutrasInfo = 16;
  std::stable_sort(FEntradas.begin(), FEntradas.end(), [](const TEntrada& a, const TEntrada& b) { return a.Chave() < b.Chave(); });
  bool a_direita = false;
  for (const TEntrada& entrada : FEntradas) {
    report.RepParams({"RTexto2", "RValor2"});
    // On a full page the continuation note takes the left half, so the entry at hand moves to the
    // right half of the same line.
    if (!a_direita && !report.Relatorio().CanPrintSection(kOutrasInfo)) {
      report.RepParam("RTexto", chave + "  Continuação...");
      report.RepParam("RValor", "");
      a_direita = true;
    }
    report.RepParam(a_direita ? "RTexto2" : "RTexto", entrada.Descricao());
    report.RepParam(a_direita ? "RValor2" : "RValor", FormatValor(StrToFloatDef(entrada.valor, 0)));
    if (a_direita || &entrada == &FEntradas.back()) report.RepPrintSection(kOutrasInfo);
    a_direita = !a_direita;
  }
}

}  // namespace RptSummaryCheckEntryTax
