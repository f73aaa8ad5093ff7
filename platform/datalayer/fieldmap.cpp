/*
 * Splits the names at commas, trims them and looks up one for each field; there must be no fewer
 * names than fields.
 */
#include "platform/datalayer/fieldmap.h"

void BindFieldsByName(const TnClientDataSet& dataset, std::string_view names, std::initializer_list<TField*> fields) {
  const TStrings list = StrToStrArray(names, ",");
  std::size_t i = 0;
  for (TField* field : fields) *field = dataset.FindField(Trim(list[i++]));
}
