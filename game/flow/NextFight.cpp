#include "game/flow/NextFight.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/flow/LocationLoading.h"
#include "game/flow/Modes.h"
#include "game/model/account/SavedGame.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/run/Run.h"
#include "game/ui/screens/hud/NotificationsView.h"
#include "game/ui/screens/hud/RunHud.h"
#include "game/ui/screens/results/RunScreens.h"

namespace flow {

using app::App;
using app::State;

// After a fight in a dungeon

static void ChooseLatestDungeon() {
  model::Hero& hero = App::SavedGame().Hero();
  hero.SetCurrentDungeon(hero.AvailableDungeon());
}

State GoToNextDungeon() {
  ChooseLatestDungeon();
  return State::LocationLoading;
}

State GoToHall() {
  ChooseLatestDungeon();
  App::Game().CustomLocation.reset();  // only set if the game was started directly in this dungeon
  EndRun();                            // otherwise, the hero would walk on through the dungeon behind the hall
  return State::Menu;
}

// After a special fight

State GoToModeScreen() {
  const State screen = RowOf(*App::Game().Location()).screen;
  App::Game().CustomLocation.reset();
  // Nobody fights on in this room, so it can stay until the next battle loads the hero's dungeon.
  App::Game().IsInLocation = false;
  return screen;
}

State GoToNextFloor() {
  const config::TowerLocation* next = app::Session<model::Tower>().NextFloor();
  if (!next) return GoToModeScreen();
  App::Game().CustomLocation = std::make_shared<config::TowerLocation>(*next);
  return State::LocationLoading;
}

State GoToNextMazeBoss() {
  const auto& bosses = app::Session<model::Maze>().Bosses();
  const int next = App::Game().Location()->Index + 1;
  if (next == static_cast<int>(bosses.size())) return GoToModeScreen();
  App::Game().CustomLocation = std::make_shared<config::MazeLocation>(bosses[static_cast<size_t>(next)], next);
  return State::LocationLoading;
}

// `CustomLocation` is still the maze with this boss, so the same fight is loaded again.
State TryMazeBossAgain() {
  const int numberFrom1 = App::Game().Location()->Index + 1;
  App::SavedGame().Context().analytics.ReportEvent("maze_boss_try", {{"location", numberFrom1}});
  return State::LocationLoading;
}

// After any defeat

State Resurrect() {
  app::Session<run::Run>().ResurrectHero();
  // The hero comes back without buffs, so the HUD must not show any.
  app::Session<ui::RunScreens>().Hud().View<ui::NotificationsView>().RemoveAll();
  return State::Game;
}

}  // namespace flow
