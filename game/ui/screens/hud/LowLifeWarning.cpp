/*
 * Decides in every late update whether the hero is in danger and which button would help, and
 * makes that button and the life bar pulse. Without danger or without a remedy, both are off. The
 * state of the life bar's pulse also feeds back into the next decision, as the only memory of a
 * running warning.
 */
#include "game/ui/screens/hud/LowLifeWarning.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/hero/HeavyAttackers.h"
#include "game/creatures/hero/HeavyBlows.h"
#include "game/creatures/hero/HeroBody.h"

namespace ui {

void LowLifeWarning::Describe(engine::Description<LowLifeWarning>& d) {
  FIELDS(buttons, barPulse);
}

void LowLifeWarning::OnLateUpdate() {
  const CooldownButton* remedy = IsHeroInDanger() ? FindRemedy() : nullptr;
  // Every button is told, so that the one from the previous frame stops when another takes over. A
  // null remedy matches none.
  for (const auto& button : buttons) button->ShowUrgent(button.Get() == remedy);
  barPulse->SetActive(remedy != nullptr);
}

bool LowLifeWarning::IsHeroInDanger() const {
  auto* hero = app::FindInSession<creatures::HeroBody>();
  if (!hero) return false;
  const float life = hero->Stats().CurrentLife() / hero->Stats().MaximumLife();
  const float heavyBlow = 0.75f;                           // it can take this much
  // At 55% life no warning starts, but one that is already running goes on until 60%.
  const float low = barPulse->ActiveSelf() ? 0.6f : 0.5f;  // two values, so that the warning doesn't flicker
  const bool isBlowComing = creatures::FindMarkUnder(*hero) && !creatures::IsAnsweringHeavyBlow(*hero);
  return life < low || (life < heavyBlow && isBlowComing);
}

// Nothing can help a dead hero, or one who has won.
const CooldownButton* LowLifeWarning::FindRemedy() const {
  // One pass over all buttons for each ability, so any skill that saves from the blow beats any
  // healer, wherever it is in the list. Within a pass, the first button wins.
  for (const auto canHelp : {&CooldownButton::CanSaveFromBlow, &CooldownButton::CanHeal}) {
    const auto found = std::ranges::find_if(buttons, [&](const auto& button) { return (*button.*canHelp)(); });
    if (found != buttons.end()) return found->Get();
  }
  return nullptr;
}

}  // namespace ui
