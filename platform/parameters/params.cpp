/*
 * Keeps named texts in the order of their first use and tracks what was written to them. A write
 * lists its item in written_ once; TakeChanges empties that list and compares each text with the
 * one it last saw, while TakeMoment leaves the list and takes only the given marks. Restore moves
 * texts between two moments by item position.
 */
#include "platform/parameters/params.h"

#include <algorithm>

#include "platform/parameters/form.h"

TnpqParamItem& TnpqPowerParam::Param(std::string_view name) {
  if (const auto found = by_name_.find(name); found != by_name_.end()) return *found->second;
  TnpqParamItem& item = *items_.emplace_back(std::make_unique<TnpqParamItem>(name, written_));
  // The key views the item's own name, not the argument, which may be gone after the call; the
  // item stays put, being held by pointer.
  by_name_.emplace(item.Name(), &item);
  return item;
}

const std::string& TnpqPowerParam::GetValues(std::string_view name) const {
  static const std::string unset;
  const auto found = by_name_.find(name);
  return found == by_name_.end() ? unset : found->second->GetAsString();
}

void TnpqPowerParam::SetValues(std::string_view name, std::string_view value) { Param(name).SetValue(value); }

void TnpqPowerParam::Give(std::string_view name, std::string_view value, std::shared_ptr<bool> noticed) {
  TnpqParamItem& item = Param(name);
  // The old flag goes before the write, which would set it; the new one comes after, for the same
  // reason.
  item.noticed_ = nullptr;
  item.SetValue(value);
  item.noticed_ = std::move(noticed);
}

void TnpqPowerParam::AssignValues(const TnpqPowerParam& source) {
  for (const auto& item : source.items_) SetValues(item->Name(), item->GetAsString());
}

void TnpqPowerParam::Clear() {
  for (const auto& item : items_) {
    item->noticed_ = nullptr;  // nobody asked for it by name
    item->SetValue("");
  }
}

void TnpqPowerParam::Declare(std::string_view name) {
  if (!IsDeclared(name)) declared_.emplace_back(name);
}

bool TnpqPowerParam::IsDeclared(std::string_view name) const { return InStrArray(name, declared_); }

TnFraControle TnpqPowerParam::EdFindFieldControl(std::string_view name) { return {*this, name}; }
void TnpqPowerParam::EdEnabledField(std::string_view name, bool enabled) { EdFindFieldControl(name).SetEnabled(enabled); }
void TnpqPowerParam::EdEnabledRequiredField(std::string_view name, bool enabled) {
  EdEnabledField(name, enabled);
  EdFindFieldControl(name).SetRequired(enabled);
}

const std::vector<TnpqPowerParam::TChange>& TnpqPowerParam::TakeChanges() {
  changes_.clear();
  for (TnpqParamItem* item : written_) {
    // A text set from A to B and back to A is still listed, with changed false and given true.
    const bool changed = item->value_ != item->seen_;
    if (changed) item->seen_ = item->value_;
    item->listed_ = false;
    changes_.push_back({item, changed, std::exchange(item->given_, false)});
  }
  written_.clear();
  return changes_;
}

TnpqPowerParam::TMoment TnpqPowerParam::TakeMoment() {
  TMoment moment;
  moment.texts.reserve(items_.size());
  for (const auto& item : items_) moment.texts.push_back(item->value_);
  for (TnpqParamItem* item : written_)
    if (std::exchange(item->given_, false)) moment.written.push_back(item);
  return moment;
}

void TnpqPowerParam::Restore(const TMoment& from, const TMoment& to) {
  static const std::string unset;
  // Items are only ever added, so position i is the same item in both moments; one made after a
  // moment reads as empty there.
  const auto text = [](const TMoment& moment, std::size_t i) -> const std::string& { return i < moment.texts.size() ? moment.texts[i] : unset; };
  for (std::size_t i = 0; i < std::max(from.texts.size(), to.texts.size()); ++i) {
    if (text(from, i) == text(to, i)) continue;
    items_[i]->value_ = text(to, i);
    items_[i]->given_ = false;
    items_[i]->List();  // a section printed in between may have shown the other text
  }
  // Must follow the loop, which clears given_ on the items whose texts it changes.
  for (TnpqParamItem* item : to.written) item->Given();
}
