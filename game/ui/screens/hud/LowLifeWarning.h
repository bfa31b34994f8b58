#pragma once
#include <vector>

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"

namespace ui {

class CooldownButton;

// Tells the player what to do when the hero's life is low, or when a heavy blow could take the rest of it. Players look
// at the fight, not at the HUD. So a speech bubble above the hero shows what to press. This button and the life bar
// pulse, too. The first of these that is ready counts:
// 1. If a heavy blow is about to hit the hero, a skill that saves them from it. After the potion, they would still have
//    to take the blow.
// 2. The potion
// 3. A skill that heals
//
// All of it ends as soon as the player has pressed the button. There is no warning while nothing can help, or while a
// lesson points at something else.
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
  const CooldownButton* FindButton(bool (CooldownButton::*canHelp)() const) const;  // the first for which this is true
  bool IsHeroInDanger() const;
  void Show() const;
  void MoveBubbleAboveHero() const;

  std::vector<engine::Ref<CooldownButton>> buttons;  // those that may help; for healing, the best one comes first
  engine::Ref<engine::Object> barPulse;
  engine::Ref<engine::Object> praise;  // hidden during the warning, because the bubble would cover it
  engine::Ref<engine::Element> bubble;
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Label> key;

  engine::Ref<const CooldownButton> remedy;  // the button to press; null if there is no warning
  double healingEnd = 0;  // game time; until then, what the player has pressed is still healing the hero
};

}  // namespace ui
