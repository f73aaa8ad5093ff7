// The named texts of a print: parameters, report values and the captions of the labels that show them
// are one store. Names ignore case; a value is empty when unset and kept until it is set again.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "platform/rtl/text.h"
#include "platform/rtl/variant.h"

// One named value, with typed access. Dates are texts in the form dd/mm/yyyy.
class TnpqParamItem {
 public:
  using TList = std::vector<TnpqParamItem*>;
  TnpqParamItem(std::string_view name, TList& written) : name_(name), written_(&written) {}

  const std::string& Name() const { return name_; }

  void SetValue(std::string_view text) {
    Notice();
    value_ = text;
    Given();
  }
  void SetAsString(std::string_view text) { SetValue(text); }
  void SetAsInteger(std::int64_t value) { SetValue(IntToStr(value)); }
  void SetAsFloat(double value) { SetValue(FloatToStr(value)); }
  void SetAsDate(TDateTime value) { SetValue(DateToStr(value)); }
  void SetAsBoolean(bool value) { SetValue(value ? "1" : "0"); }

  const std::string& GetAsString() const {
    Notice();
    return value_;
  }
  // Empty texts read as 0 or date zero; others that are no number or date raise EConvertError.
  int GetAsInteger() const { return Variant(GetAsString()).AsInteger(); }
  double GetAsFloat() const { return Variant(GetAsString()).AsFloat(); }
  TDateTime GetAsDate() const { return Variant(GetAsString()).AsDateTime(); }

 private:
  friend class TnpqPowerParam;
  void Notice() const {
    if (noticed_) *std::exchange(noticed_, nullptr) = true;
  }
  // Tells that its text may have changed since changes were last taken.
  void List() {
    if (!listed_) written_->push_back(this);
    listed_ = true;
  }
  void Given() {
    List();
    given_ = true;
  }

  std::string name_, value_;
  std::string seen_;  // the value when changes were last taken
  mutable std::shared_ptr<bool> noticed_;
  TList* written_;
  bool listed_ = false;
  bool given_ = false;  // written for what comes next: not for a moment taken since, nor put back with one
};

class TnFraControle;

class TnpqPowerParam {
 public:
  TnpqPowerParam() = default;
  TnpqPowerParam(const TnpqPowerParam&) = delete;
  TnpqPowerParam& operator=(const TnpqPowerParam&) = delete;

  // The item of that name, made on first use. The reference stays valid.
  TnpqParamItem& Param(std::string_view name);
  const std::string& GetValues(std::string_view name) const;
  void SetValues(std::string_view name, std::string_view value);
  // For the host: sets a value and learns whether anybody reads it or sets another one in its place.
  void Give(std::string_view name, std::string_view value, std::shared_ptr<bool> noticed);
  // Copies every value of another set.
  void AssignValues(const TnpqPowerParam& source);
  // Empties every value.
  void Clear();
  // In the order in which the names came.
  const std::vector<std::unique_ptr<TnpqParamItem>>& Items() const { return items_; }

  // What the layout or the parameter form declares, whatever a report has set.
  void Declare(std::string_view name);
  bool IsDeclared(std::string_view name) const;

  // The parameter form: the editor of a parameter (platform/parameters/form.h).
  TnFraControle EdFindFieldControl(std::string_view name);
  void EdEnabledField(std::string_view name, bool enabled);
  // Enables an editor that the user must fill then.
  void EdEnabledRequiredField(std::string_view name, bool enabled);
  // What extends the condition of a link editor each time the user opens it, by parameter name.
  using TLookupFilter = std::function<std::string(const std::string& condition)>;
  TLookupFilter& OnFiltrar(std::string_view name) { return lookup_filters_[LowerCase(name)]; }

  // The items written since the last call, or put back with a moment, in that order.
  struct TChange {
    const TnpqParamItem* item;
    bool changed;  // its text differs from then
    bool given;    // it was written for what comes now, not put back or left from another moment
  };
  const std::vector<TChange>& TakeChanges();

  // All values as they stand, with the items written since changes were last taken: these are given to the moment.
  struct TMoment {
    TStrings texts;
    TnpqParamItem::TList written;
  };
  TMoment TakeMoment();
  // Takes back, or makes again, what was written between two moments. Values that neither side changed stay. From a moment
  // to itself no text changes: what was written by then counts as written for what comes next once more.
  void Restore(const TMoment& from, const TMoment& to);

 private:
  std::vector<std::unique_ptr<TnpqParamItem>> items_;
  std::unordered_map<std::string_view, TnpqParamItem*, TNameHash, TNameEqual> by_name_;
  std::vector<std::string> declared_;
  std::unordered_map<std::string, TLookupFilter> lookup_filters_;
  TnpqParamItem::TList written_;
  std::vector<TChange> changes_;
};
