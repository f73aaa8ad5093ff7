/*
 * Rewrites the lists that a control keeps as single texts in the parameter store: its choices, its
 * ticked codes and its disabled ones.
 */
#include "platform/parameters/form.h"

namespace {

// The list with the item added at its end, or taken out.
std::string WithItem(const std::string& list, const std::string& item, bool present) {
  TStrings items = StrToStrArray(list);
  // Taken out first even when adding, so the item never stands twice.
  std::erase(items, item);
  if (present) items.push_back(item);
  return Join(items, ";");
}

}  // namespace

void TnFraControle::AddValorNomes(std::string_view description, std::string_view code) {
  TStrings choices = Choices();
  choices.push_back(std::string(description) + "=" + std::string(code));
  SetChoices(choices);
}

std::string TnFraControle::Code(int index) const {
  const std::string choice = Choices().at(static_cast<std::size_t>(index));
  // Without a "=", npos + 1 wraps to 0 and the whole choice is the code.
  return choice.substr(choice.find('=') + 1);
}

void TnFraControle::SetChecked(int index, bool ticked) { SetAsString(WithItem(GetAsString(), Code(index), ticked)); }

void TnFraControle::SetItemEnabled(int index, bool enabled) {
  SetProperty("DisabledItems", WithItem(Property("DisabledItems"), Code(index), !enabled));
}
