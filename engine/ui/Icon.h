#pragma once
#include "engine/ui/Element.h"
#include "engine/ui/IconName.h"

namespace engine {

// A picture of content/icons, kept in its proportions inside the element. Without a name it shows nothing.
class Icon : public Element {
 public:
  Icon() { takesPresses = true; }
  static void Describe(Description<Icon>& d);

  const std::string& Name() const { return icon; }
  void SetIcon(std::string_view name) { icon = name; }
  void SetGrey(bool value) { isGrey = value; }  // as it also is while it is off

  void Paint(Painter& painter) const override;

 private:
  IconName icon;
  bool isGrey = false;
  float margin = 0;  // kept free on all sides

  mutable std::string known;  // the name to which the number belongs
  mutable std::optional<int> number;
};

// Darkens what lies below it, clockwise from the top: a share of 1 covers all of it.
class Cover : public Element {
 public:
  Cover() { colour = Colour::FromHex("#0B0F1ACC"); }
  static void Describe(Description<Cover>& d);

  void SetShare(float value) { share = value; }
  void Paint(Painter& painter) const override;

 private:
  float cut = 14, share = 0;
};

}  // namespace engine
