/*
 * Runs the potion button. Each frame OnLateUpdate hands the potion's remaining cooldown and the
 * result of CanPress to the CooldownButton on the same object, and Press asks CanPress again
 * before the hero drinks.
 */
#include "game/ui/screens/ingame/ActiveItemView.h"

#include "engine/scene/Description.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/creatures/hero/Player.h"

namespace ui {

void ActiveItemView::Describe(engine::Description<ActiveItemView>& d) {
  OPERATIONS(Press);
}

void ActiveItemView::OnCreate() {
  button = Owner().Need<CooldownButton>();
}

// After a victory, the hero's life no longer changes, so a potion couldn't heal them.
bool ActiveItemView::CanPress() const {
  auto* hero = app::FindInSession<creatures::Player>();
  return hero && hero->IsAlive() && hero->Potion().IsReady() && !hero->Game().Fight.IsWon();
}

void ActiveItemView::Press() {
  if (CanPress()) app::Session<creatures::Player>().Potion().Drink();
}

void ActiveItemView::OnLateUpdate() {
  auto* hero = app::FindInSession<creatures::Player>();
  // Without a hero in the session the button keeps its last look.
  if (hero) button->Show(hero->Potion().TimeLeft(), creatures::Potion::cooldown, CanPress());
}

}  // namespace ui
