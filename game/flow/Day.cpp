#include "game/flow/Day.h"

#include "engine/core/Time.h"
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

void UpdateDailyTasks() {
  app::App::SavedGame().Hero().ServiceDailyEntryCounter();
  app::Session<model::DailyQuests>().TryToUpdateDailyQuests();

  // Counting the tokens also adds those of today. The player may look for them in the bag before going to the maze or
  // the tower.
  app::Session<model::Maze>().MazeTokens();
  app::Session<model::Tower>().TowerTokens();
}

void CheckForNewDay() {
  UpdateDailyTasks();
  app::Session<model::InvasionPortals>().CheckForNewDay();
  app::App::SavedGame().Hero().ReportDeed(model::Deed::EnterHall);
}

engine::Routine CheckForNewDayHourly(engine::Component&) {
  constexpr double hour = 3600;
  const model::Context& context = app::App::SavedGame().Context();
  for (;;) {
    const int today = context.Today();
    const double nextCheck = engine::Time::RealNow() + hour;
    while (context.Today() == today && engine::Time::RealNow() < nextCheck) co_await engine::NextFrame();
    if (app::App::FSM().CurrentState() == app::State::Menu)
      CheckForNewDay();
    else
      UpdateDailyTasks();
  }
}

}  // namespace flow
