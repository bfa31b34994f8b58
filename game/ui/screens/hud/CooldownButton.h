#pragma once
#include <string_view>

#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"

namespace ui {

// A button with a cooldown: a dark overlay shrinks as time passes, and a label shows the seconds left, to one decimal.
class CooldownButton : public engine::Component {
 public:
  static void Describe(engine::Description<CooldownButton>& d);

  void SetIcon(std::string_view name) { icon->SetIcon(name); }
  void Show(float timeLeft, float cooldown, bool canPress);
  void ShowPrepared(bool value) { prepared->SetActive(value); }  // highlights the skill that the hero uses next

 private:
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::RadialOverlay> cooldownFader;
  engine::Ref<engine::Label> label;
  engine::Ref<engine::Object> prepared;
  int tenths = 0;
};

}  // namespace ui
