#pragma once
#include "engine/ui/Element.h"
#include "engine/ui/IconName.h"

namespace engine {

// An image from content/icons, scaled to fit the element without distortion. An empty name shows nothing.
class Icon : public Element {
 public:
  Icon() { takesPresses = true; }
  static void Describe(Description<Icon>& d);

  const std::string& Name() const { return icon; }
  void SetIcon(std::string_view name) { icon = name; }
  void SetGrey(bool value) { isGrey = value; }  // it is always grey while disabled

  void Paint(Painter& painter) const override;

 private:
  IconName icon;
  bool isGrey = false;
  float margin = 0;  // empty space on all sides

  mutable std::string lastIcon;       // the icon that was last looked up in the atlas
  mutable std::optional<int> number;  // its number there; empty if there is no such icon
};

// Darkens what is behind it, clockwise from the top, for example during a cooldown. A fraction of 1 covers everything.
class RadialOverlay : public Element {
 public:
  RadialOverlay() { colour = Colour::FromHex("#0B0F1ACC"); }
  static void Describe(Description<RadialOverlay>& d);

  void SetFraction(float value) { fraction = value; }
  void Paint(Painter& painter) const override;

 private:
  float cut = 14;  // of the corners, like that of a Panel
  float fraction = 0;
};

}  // namespace engine
