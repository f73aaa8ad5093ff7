// What a print's layout holds: section heights, labels and shapes with their places, named texts.
//
// The properties of a label live in the print's store of texts under "label.Property", so that a print
// shows a moved or hidden label like any other change. One layout unit is one line in height and one
// character in width.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/parameters/params.h"

enum class TAlignment { Left = 0, Right = 1, Centred = 2 };

// A label, memo or shape, asked for by name. It exists on demand.
class TnpqLabel {
 public:
  TnpqLabel(TnpqPowerParam& values, std::string_view name) : values_(&values), name_(name) {}

  const std::string& Name() const { return name_; }
  const std::string& Caption() const { return values_->GetValues(name_); }
  void SetCaption(std::string_view text) { values_->SetValues(name_, text); }

  bool Visible() const { return Property("Visible", 1) != 0; }
  void SetVisible(bool visible) { SetProperty("Visible", visible); }
  int Left() const { return Property("Left", 0); }
  void SetLeft(int left) { SetProperty("Left", left); }
  int Top() const { return Property("Top", 0); }
  void SetTop(int top) { SetProperty("Top", top); }
  int Width() const { return Property("Width", 100); }
  void SetWidth(int width) { SetProperty("Width", width); }
  TAlignment Alignment() const { return static_cast<TAlignment>(Property("Alignment", 0)); }
  void SetAlignment(TAlignment alignment) { SetProperty("Alignment", static_cast<int>(alignment)); }
  bool Bold() const { return Property("Bold", 0) != 0; }
  void SetBold(bool bold) { SetProperty("Bold", bold); }
  int FontSize() const { return Property("FontSize", 8); }
  void SetFontSize(int size) { SetProperty("FontSize", size); }

 private:
  int Property(std::string_view property, int unset) const;
  void SetProperty(std::string_view property, int value);

  TnpqPowerParam* values_;
  std::string name_;
};

enum class TObjectKind { Label, Memo, Shape };

struct TLayoutObject {
  std::string name;
  int section = 0;
  TObjectKind kind = TObjectKind::Label;
};

struct TLayoutSection {
  int height = 1;  // never less, also while it is hidden
  bool visible = true;
};

struct TnrwLayout {
  int page_height = 60;
  bool landscape = false;
  double paper_width = 8.5, paper_height = 11;  // inches
  std::map<int, TLayoutSection> sections;       // made on demand
  std::vector<TLayoutObject> objects;
  std::map<std::string, std::string> texts;
};
