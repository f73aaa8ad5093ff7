/*
 * Adds each row to the sums of all its groups at once, then looks one row ahead to see which
 * groups end. The report must call IniciarBloco and FinalizarBloco once per row, in this order,
 * before it moves on.
 */
#include "platform/taxrules/quebra.h"

#include <algorithm>

constexpr int kQuantityDecimals = 6;  // as postings have them; so sums stay exact

void TnQuebra::AddQuebra(std::string caption, const TField& field, std::function<std::string()> description) {
  groups_.push_back({std::move(caption), field, std::move(description), {}, {}});
}

void TnQuebra::IniciarBloco() {
  for (std::size_t i = 0; i < groups_.size(); ++i) {
    TGroup& group = groups_[i];
    if (!group.open) {
      group.open = true;
      // Sized when the group opens, so fields to be summed must be added before the first row.
      group.sums.assign(summed_.size(), Currency());
      group.quantities.assign(quantities_.size(), 0);
      if (OnCabecalho) OnCabecalho(group.description ? group.description() : group.caption, static_cast<int>(i));
    }
    for (std::size_t sum = 0; sum < summed_.size(); ++sum) group.sums[sum] += summed_[sum].AsCurrency();
    for (std::size_t sum = 0; sum < quantities_.size(); ++sum)
      group.quantities[sum] = RoundValor(group.quantities[sum] + quantities_[sum].AsFloat(), kQuantityDecimals);
  }
}

std::size_t TnQuebra::FirstEnding() {
  TStrings values;
  for (const TGroup& group : groups_) values.push_back(group.field.AsString());
  const int row = rows_.GetBookmark();
  std::size_t ending = 0;
  rows_.Next();
  if (!rows_.Eof())
    while (ending < groups_.size() && groups_[ending].field.AsString() == values[ending]) ++ending;
  // Back to the last row of the group, which the handlers of OnTotal still need to read.
  rows_.GotoBookmark(row);
  return ending;
}

void TnQuebra::FinalizarBloco() {
  const std::size_t first = FirstEnding();
  // A change in an outer group ends the inner ones too, even if their values stay the same. After
  // the last row, first is 0 and all groups end.
  for (std::size_t i = groups_.size(); i-- > first;) {
    TGroup& group = groups_[i];
    group.open = false;
    const bool ends_page = std::find(page_breaks_.begin(), page_breaks_.end(), group.field.Index()) != page_breaks_.end();
    if (OnTotal) OnTotal({group.caption, static_cast<int>(i), ends_page, group.sums, group.quantities});
  }
}
