// The parameter form, as far as reports reach into it: editors by parameter name, and tool buttons.
// The editor's text is the parameter's value; its other properties stand beside it in the same store.
#pragma once

#include <functional>
#include <list>
#include <string>
#include <string_view>

#include "platform/parameters/params.h"
#include "platform/rtl/object.h"

class TnFraControle {
 public:
  TnFraControle(TnpqPowerParam& params, std::string_view name) : params_(&params), name_(name) {}

  const std::string& Name() const { return name_; }
  // Whether the form holds an editor of this name.
  bool IsDeclared() const { return params_->IsDeclared(name_); }

  const std::string& GetAsString() const { return params_->GetValues(name_); }
  int GetAsInteger() const { return StrToIntDef(GetAsString(), 0); }
  TDateTime GetAsDate() const { return StrToDateDef(GetAsString(), TDateTime()); }
  void SetAsString(std::string_view text) { params_->SetValues(name_, text); }
  void SetAsInteger(int value) { SetAsString(IntToStr(value)); }
  void SetAsDate(TDateTime value) { SetAsString(DateToStr(value)); }

  bool Enabled() const { return Property("Enabled") != "0"; }
  void SetEnabled(bool enabled) { SetProperty("Enabled", enabled ? "1" : "0"); }
  bool Required() const { return Property("Required") == "1"; }
  void SetRequired(bool required) { SetProperty("Required", required ? "1" : "0"); }
  bool Visible() const { return Property("Visible") != "0"; }
  void SetVisible(bool visible) { SetProperty("Visible", visible ? "1" : "0"); }
  void SetInicialWidth(int width) { SetProperty("Width", IntToStr(width)); }
  // The condition that limits what a link editor offers.
  void SetFiltro(std::string_view condition) { SetProperty("Filter", condition); }
  // Extends that condition each time the user opens the editor.
  void SetOnFiltrar(TnpqPowerParam::TLookupFilter handler) { params_->OnFiltrar(name_) = std::move(handler); }
  // The condition with which the editor opens now.
  std::string Filtro() const {
    const auto& handler = params_->OnFiltrar(name_);
    return handler ? handler(Property("Filter")) : Property("Filter");
  }

  // The choices of a combo box or check list, each "description=code".
  TStrings Choices() const { return StrToStrArray(Property("Choices")); }
  void SetChoices(const TStrings& choices) { SetProperty("Choices", Join(choices, ";")); }
  void ClearItems() { SetProperty("Choices", ""); }
  void AddValorNomes(std::string_view description, std::string_view code);

  // The check list: its text is the ";"-separated list of the ticked choices' codes.
  int Count() const { return static_cast<int>(Choices().size()); }
  bool GetChecked(int index) const { return InStrArray(Code(index), StrToStrArray(GetAsString())); }
  void SetChecked(int index, bool ticked);
  void SetItemEnabled(int index, bool enabled);

 private:
  std::string Property(std::string_view property) const { return params_->GetValues(name_ + "." + std::string(property)); }
  void SetProperty(std::string_view property, std::string_view value) { params_->SetValues(name_ + "." + std::string(property), value); }
  std::string Code(int index) const;

  TnpqPowerParam* params_;
  std::string name_;
};

// The parent that the form events receive: the host's visual form, which takes tool buttons.
class TWinControl : public TObject {
 public:
  struct TAction {
    std::string name;
    std::string caption;
    int image;
    std::string shortcut;
    std::function<void()> on_execute;
    bool enabled = true;
  };
  // Adds a tool button. Its action belongs to the form and stays in place.
  TAction& CriarToolButton(TAction action) { return actions_.emplace_back(std::move(action)); }
  const std::list<TAction>& Actions() const { return actions_; }

 private:
  std::list<TAction> actions_;
};
