#pragma once
#include <vector>

#include "game/ui/screens/hud/CooldownButton.h"

namespace ui {

// When the hero's life is low, or when a heavy blow could take the rest of it and the player has yet to answer it, the
// life bar and the button that the player should press pulse. The first of these that is ready counts:
// 1. If a heavy blow is about to hit the hero, a skill that saves them from it. After the potion, they would still have
//    to take the blow.
// 2. The potion
// 3. A skill that heals
//
// There is no warning while nothing can help.
class LowLifeWarning : public engine::Component {
 public:
  static void Describe(engine::Description<LowLifeWarning>& d);
  void OnLateUpdate() override;
  void OnDisable() override { barPulse->SetActive(false); }  // or the heart would beat when the HUD returns

 private:
  bool IsHeroInDanger() const;
  const CooldownButton* FindRemedy() const;

  std::vector<engine::Ref<CooldownButton>> buttons;  // those that may help; for healing, the best one comes first
  engine::Ref<engine::Object> barPulse;
};

}  // namespace ui
