/*
 * Filters the declared editors to the given tax groups, each written as an SQL literal; an
 * undeclared editor is skipped.
 */
#include "platform/taxrules/taxcodes.h"

#include "platform/datalayer/literals.h"

void TnControleImposto::CriarControleImposto(TnFraControle code, TnFraControle variation) const {
  TStrings groups;
  for (const std::string& group : groups_) groups.push_back(ValorParaSQL(group));
  for (TnFraControle* editor : {&code, &variation})
    if (editor->IsDeclared()) editor->SetFiltro("CODIGOGRUPOIMPOSTO in (" + Join(groups, ", ") + ")");
}
