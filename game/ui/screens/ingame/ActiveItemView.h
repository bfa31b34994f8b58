/*
 * Declares the potion button's component, which draws through a CooldownButton that OnCreate must
 * find before the first OnLateUpdate.
 */
#pragma once
#include "game/ui/screens/ingame/CooldownButton.h"

namespace ui {

// The potion button.
class ActiveItemView : public engine::Component {
 public:
  static void Describe(engine::Description<ActiveItemView>& d);
  void OnCreate() override;
  void OnLateUpdate() override;

  bool CanPress() const;
  void Press();

 private:
  engine::Ref<CooldownButton> button;
};

}  // namespace ui
