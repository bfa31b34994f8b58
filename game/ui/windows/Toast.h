#pragma once
#include <string_view>

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"

namespace ui {

// A toast: a single line that fades on its own and ignores presses. A new text replaces the old one. It appears in the
// header, or above the skills during a run, when the header may show the boss's health.
class Toast : public engine::Component {
 public:
  static void Describe(engine::Description<Toast>& d);
  void Show(std::string_view message, std::string_view iconName, bool isOverSkills);
  void Hide();
  void OnUpdate() override;

 private:
  engine::Ref<engine::Element> content;
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Label> text;
  float timeLeft = 0;  // seconds
};

}  // namespace ui
