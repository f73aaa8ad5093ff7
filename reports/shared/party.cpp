/*
 * Joins a party's registrations and state into one text, labelled in the graphic layout and bare
 * in the other.
 */
#include "reports/shared/party.h"

std::string TextoInscricoes(const TField& tipo, const TField& federal, const TField& estadual, const TField& estado, bool grafico) {
  constexpr const char* kNomes[] = {"CPF: ", "CNPJ: ", "CEI: "};
  constexpr int kSoEstadual = 4;
  const int codigo = tipo.AsInteger();
  const std::string da_uniao = federal.AsString(), do_estado = estadual.AsString(), uf = estado.AsString();
  if (codigo == kSoEstadual) return grafico ? "Ins.Estadual: " + do_estado + "    " + uf : do_estado + "  " + uf;
  if (!grafico) return da_uniao + "  " + do_estado + " " + uf;
  // Kinds 1 to 3 take the label at codigo - 1, so 2 gives "CNPJ: "; 4 has returned above.
  return codigo >= 1 && codigo < kSoEstadual ? kNomes[codigo - 1] + da_uniao + "    " + do_estado + "   " + uf : "";
}
