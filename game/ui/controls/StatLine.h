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
  void ShowRaised(const std::string& text, float own, float whole);  // and what comes on top of its own

 private:
  void Write(const std::string& text, float shown, float gain);

  engine::Ref<engine::Label> name, value, difference;
  engine::Ref<engine::Icon> arrow;
};

}  // namespace ui
