#include "game/flow/NextFight.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/flow/LocationLoading.h"
#include "game/flow/Modes.h"
#include "game/model/account/SavedGame.h"
#include "game/model/modes/Tower.h"
#include "game/run/Run.h"
#include "game/ui/screens/hud/NotificationsView.h"
#include "game/ui/screens/hud/RunHud.h"
#include "game/ui/screens/results/RunScreens.h"

namespace flow {

using app::App;
using app::State;

State LeaveResult() {
  const State screen = RowOf(*App::Game().Location()).screen;
  App::Game().nextLocation.reset();
  EndRun();  // otherwise, the hero would walk on through a dungeon behind the hall
  return screen;
}

State GoToNextFloor() {
  const config::TowerLocation* next = app::Session<model::Tower>().NextFloor();
  if (!next) return LeaveResult();
  App::Game().nextLocation = std::make_shared<config::TowerLocation>(*next);
  return State::LocationLoading;
}

// `nextLocation` is still the maze with this boss, so the same fight is loaded again.
State TryMazeBossAgain() {
  const int numberFrom1 = App::Game().Location()->index + 1;
  App::SavedGame().Context().analytics.ReportEvent("maze_boss_try", {{"location", numberFrom1}});
  return State::LocationLoading;
}

State Resurrect() {
  app::Session<run::Run>().ResurrectHero();
  // The hero comes back without buffs, so the HUD must not show any.
  app::Session<ui::RunScreens>().Hud().View<ui::NotificationsView>().RemoveAll();
  return State::Game;
}

}  // namespace flow
