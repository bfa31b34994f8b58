/*
 * Needs a CooldownButton on the same object, which OnCreate looks up before the first update can
 * use it.
 */
#pragma once
#include "game/ui/screens/hud/CooldownButton.h"

namespace ui {

// The potion button.
class PotionButton : public engine::Component {
 public:
  static void Describe(engine::Description<PotionButton>& d);
  void OnCreate() override;
  void OnLateUpdate() override;

  bool CanPress() const;
  void Press();

 private:
  engine::Ref<CooldownButton> button;
};

}  // namespace ui
