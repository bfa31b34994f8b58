#pragma once
#include "game/ui/screens/ingame/CooldownButton.h"

namespace ui {

// The potion button.
class ActiveItemView : public engine::Component {
 public:
  static constexpr float cooldown = 10;  // seconds

  static void Describe(engine::Description<ActiveItemView>& d);
  void OnCreate() override;
  void OnLateUpdate() override;

  float TimeLeft() const;  // seconds until the next potion; below 0 if it is ready
  bool CanPress() const;
  void Press();

 private:
  engine::Ref<CooldownButton> button;
};

}  // namespace ui
