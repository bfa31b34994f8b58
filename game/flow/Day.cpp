#include "game/flow/Day.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/foundation/StateMachine.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/model/tasks/DailyQuests.h"
#include "game/model/tasks/Task.h"

namespace flow {

void CheckForNewDay() {
  model::Hero& hero = app::App::SavedGame().Hero();
  hero.ServiceDailyEntryCounter();
  app::Session<model::DailyQuests>().TryToUpdateDailyQuests();

  // Counting the tokens also adds those of today. The player may look for them in the bag before going to the maze or
  // the tower.
  app::Session<model::Maze>().MazeTokens();
  app::Session<model::Tower>().TowerTokens();

  if (app::App::FSM().CurrentState() != app::State::Menu) return;
  app::Session<model::InvasionPortals>().CheckForNewDay();
  hero.ReportDeed(model::Deed::EnterHall);
}

engine::Routine CheckForNewDays(engine::Component&) {
  const model::Context& context = app::App::SavedGame().Context();
  const auto& quests = app::Session<model::DailyQuests>();
  int today = context.Today();
  for (;;) {
    co_await engine::NextFrame();
    if (context.Today() == today && !quests.HaveExpired()) continue;
    today = context.Today();
    CheckForNewDay();
  }
}

}  // namespace flow
