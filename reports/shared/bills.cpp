/*
 * Builds the names, search filters and posting keys of trade bills; each result depends only on
 * the arguments.
 */
#include "reports/shared/bills.h"

std::string NumeroDuplicata(const std::string& numero, const std::string& serie) { return Trim(numero) + (serie.empty() ? "" : "/" + serie); }

std::string DocumentoParcela(const TnClientDataSet& parcelas) {
  return NumeroDuplicata(parcelas["NUMERODUPLICATA"].AsString(), Trim(parcelas["SERIEDUPLICATA"].AsString())) + "-" +
         parcelas["NUMEROPARCELA"].AsString();
}

std::string FiltroNumeroDuplicata(const std::string& numeros) {
  constexpr int kTamanho = 25;
  TStrings filtro;
  for (const std::string& item : StrToStrArray(numeros)) {
    TStrings limites;
    for (const std::string& limite : StrToStrArray(item, "..")) {
      // Quotes and blanks go before the padding, so a list already in table form comes out
      // unchanged. An item of blanks alone drops out.
      const std::string numero = Trim(StringReplace(limite, "'", ""));
      if (!numero.empty()) limites.push_back("'" + PreencherEsquerda(numero, kTamanho) + "'");
    }
    if (!limites.empty()) filtro.push_back(Join(limites, ".."));
  }
  return Join(filtro, ";");
}

std::string PegarChaveOrigemDup(std::string_view tipo, std::int64_t chave_duplicata, int parcela, int seq, int estab, int pessoa) {
  // For tipo "E", pessoa 42, bill 1234, instalment 2, seq 1 and estab 3 the key is
  // DP00004200000012340201003.
  const std::string inicio = tipo == "E" ? Format("DP%.6d", {pessoa}) : "DR";
  return inicio + Format("%.10d%.2d%.2d%.3d", {chave_duplicata, parcela, seq, estab});
}
