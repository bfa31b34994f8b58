#pragma once
#include <string>

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"

namespace ui {

// A value by its name, and how much more or less it is than another.
class StatLine : public engine::Component {
 public:
  static void Describe(engine::Description<StatLine>& d);
  void Show(const std::string& text, float shown, float compared);
  void Show(const std::string& text, float shown) { Show(text, shown, shown); }
  void ShowGain(const std::string& text, float shown, float gain);  // and what comes on top of it

 private:
  engine::Ref<engine::Label> name, value, difference;
  engine::Ref<engine::Icon> arrow;
};

}  // namespace ui
