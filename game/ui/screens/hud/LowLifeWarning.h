#pragma once
#include <vector>

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"

namespace ui {

class CooldownButton;

// Asks the player to heal the hero when their life is low. Players look at the fight, not at the HUD. So a speech
// bubble above the hero shows what to press: the potion or, while that is cooling down, a skill that heals. This button
// and the life bar pulse, too.
//
// All of it ends as soon as the player has pressed the button. There is no warning while nothing can heal the hero, or
// while a lesson points at something else.
class LowLifeWarning : public engine::Component {
 public:
  // `life` is a fraction of the maximum. Once the player has been warned, it takes a little more to be enough again.
  // Otherwise, the warning would flicker whenever a hit follows a bit of healing.
  static bool IsLow(float life, bool isWarned = false);

  static void Describe(engine::Description<LowLifeWarning>& d);
  void OnCreate() override;
  void OnEnable() override;
  void OnLateUpdate() override;

 private:
  const CooldownButton* FindRemedy() const;
  bool IsHeroInDanger() const;
  void Show() const;
  void MoveBubbleAboveHero() const;

  std::vector<engine::Ref<CooldownButton>> buttons;  // those that may heal, the best one first
  engine::Ref<engine::Object> barPulse;
  engine::Ref<engine::Object> praise;  // hidden during the warning, because the bubble would cover it
  engine::Ref<engine::Element> bubble;
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Label> key;

  engine::Ref<const CooldownButton> remedy;  // the button to press; null if there is no warning
  double pauseEnd = 0;                       // game time; no warning until then
};

}  // namespace ui
