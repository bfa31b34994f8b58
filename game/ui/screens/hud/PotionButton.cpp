/*
 * Links the potion button to the hero in the session: each late update passes the remaining
 * cooldown to the button, and a press drinks the potion. CanPress decides both how the button
 * looks and whether a press counts.
 */
#include "game/ui/screens/hud/PotionButton.h"

#include "engine/scene/Description.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"

namespace ui {

void PotionButton::Describe(engine::Description<PotionButton>& d) {
  FUNCTIONS(Press);
}

void PotionButton::OnCreate() {
  button = Owner().Need<CooldownButton>();
  button->SetHeals(true);
}

// After a victory, the hero's life no longer changes, so a potion couldn't heal them.
bool PotionButton::CanPress() const {
  auto* hero = app::FindInSession<creatures::HeroBody>();
  return hero && hero->IsAlive() && hero->Potion().IsReady() && !hero->Game().fight.IsWon();
}

void PotionButton::Press() {
  // Asked again at the press. It also ensures that there is a hero in the session to drink it.
  if (CanPress()) app::Session<creatures::HeroBody>().Potion().Drink();
}

void PotionButton::OnLateUpdate() {
  auto* hero = app::FindInSession<creatures::HeroBody>();
  if (hero) button->Show(hero->Potion().TimeLeft(), creatures::Potion::cooldown, CanPress());
}

}  // namespace ui
