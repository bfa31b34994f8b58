#pragma once
#include <string>

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"

namespace ui {

// A named value, and how much higher or lower it is than another one.
class StatLine : public engine::Component {
 public:
  static void Describe(engine::Description<StatLine>& d);
  void Show(const std::string& text, float shown, float compared);
  void Show(const std::string& text, float shown) { Show(text, shown, shown); }
  void ShowWithBonus(const std::string& text, float base, float total);  // shows `base`, and what `total` adds to it

 private:
  void Write(const std::string& text, float shown, float gain);

  engine::Ref<engine::Label> name, value, difference;
  engine::Ref<engine::Icon> arrow;
};

}  // namespace ui
