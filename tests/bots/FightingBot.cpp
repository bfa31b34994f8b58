/*
 * Turns what the screen offers into at most a few key presses per frame. `Update` leaves early
 * unless a living hero is in a location, closes an open window before anything else, and then
 * tries the portal, the potion and a skill in that order. Subclasses change the choice of skill or
 * the moment for the potion, while the order stays the same.
 */
#include "tests/bots/FightingBot.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/ui/screens/hud/ActiveSkillsPanel.h"
#include "game/ui/screens/hud/BossPortalView.h"
#include "game/ui/screens/hud/NotificationsView.h"
#include "game/ui/screens/hud/PotionButton.h"
#include "game/ui/screens/hud/RunHud.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/windows/GuiManager.h"

using engine::Key;

namespace {

constexpr float near = 4;  // units

bool IsFighting(const creatures::HeroBody& hero) {
  const combat::ITargetable* enemy = hero.CurrentTarget();
  return enemy && engine::Distance(enemy->Position2D(), hero.Position2D()) < near;
}

}  // namespace

void FightingBot::Update() {
  const app::Game& game = app::App::Game();
  const auto* hero = app::FindInSession<creatures::HeroBody>();
  if (!game.isInLocation || !hero || !hero->IsAlive()) return;

  if (app::Session<ui::GuiManager>().Top()) return Press(Key::Enter);  // closes the level-up popup
  ui::RunHud& views = app::Session<ui::RunScreens>().Hud();
  for (const auto& object : views.View<ui::NotificationsView>().Objects()) object->OnClick();
  // The order matters: `Press` drops a key while earlier input is pending, so the portal goes
  // before the potion and the potion before a skill.
  if (views.View<ui::BossPortalView>().CanPress()) Press(Key::E);
  const combat::CreatureStats& stats = hero->Stats();
  // With 40 of 100 life this is 0.4, below the default limit of 0.5 for the potion.
  const float life = stats.CurrentLife() / stats.MaximumLife();
  if (IsTimeForPotion(life) && views.View<ui::PotionButton>().CanPress()) Press(Key::Q);
  constexpr Key keys[] = {Key::Digit1, Key::Digit2, Key::Digit3};
  if (const auto slot = ChooseSkill()) Press(keys[*slot]);
}

std::optional<int> FightingBot::ChooseSkill() {
  if (!IsFighting(app::Session<creatures::HeroBody>())) return {};
  return FirstReadySkill();
}

std::optional<int> FightingBot::FirstReadySkill() {
  const auto& skills = app::Session<ui::RunScreens>().Hud().View<ui::ActiveSkillsPanel>();
  // The lowest slot wins: if slots 0 and 2 are ready, the result is 0.
  for (int slot = 0; slot < ui::ActiveSkillsPanel::slots; ++slot) {
    if (skills.CanPress(slot)) return slot;
  }
  return {};
}

// Skips the press if the game hasn't processed the last one yet; otherwise they would pile up.
void FightingBot::Press(Key key) const {
  if (engine::Input::Pending()) return;
  engine::Input::AddKey(key, true);
  engine::Input::AddKey(key, false);
}
