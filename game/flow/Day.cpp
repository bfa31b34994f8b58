#include "game/flow/Day.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/tasks/DailyQuests.h"
#include "game/model/tasks/Task.h"

namespace flow {

void LookAtTasks() {
  app::App::Data().Hero().ServiceDailyEntryCounter();
  app::Session<model::DailyQuests>().TryToUpdateDailyQuests();
}

void LookAtDay() {
  LookAtTasks();
  app::Session<model::InvasionPortals>().LookAtDay();
  app::App::Data().Hero().Did(model::Deed::EnterHall);
}

engine::Routine LookEachHour(engine::Component&) {
  constexpr double hour = 3600;
  for (;;) {
    co_await engine::RealSeconds(hour);
    if (app::App::FSM().StateName() == app::states::Menu)
      LookAtDay();
    else
      LookAtTasks();
  }
}

}  // namespace flow
