#include "game/flow/Day.h"

#include <algorithm>

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/foundation/StateMachine.h"
#include "game/model/Context.h"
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
  constexpr double hour = 3600, afterMidnight = 1;
  for (;;) {
    const double leftOfDay = engine::TotalSeconds(app::App::Data().Context().LeftOfDay());
    co_await engine::RealSeconds(std::min(hour, leftOfDay + afterMidnight));
    if (app::App::FSM().StateName() == app::states::Menu)
      LookAtDay();
    else
      LookAtTasks();
  }
}

}  // namespace flow
