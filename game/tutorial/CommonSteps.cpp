#include "game/tutorial/CommonSteps.h"

#include "game/app/PlayerActions.h"

namespace tutorial {

Step ReadOfflineReport(StepId id, StepId next) {
  return {.id = id,
          .kind = Kind::Detour,
          .transitions = {{app::actions::NoOfflineProgress, next},  // there is no report
                          {events::Opened("OfflineProgress"), id},  // the report opens; wait until the player closes it
                          {events::Closed("OfflineProgress"), next}}};
}

Step FightBoss(StepId id) {
  return {.id = id,
          .kind = Kind::Detour,
          .canDie = true,
          .transitions = {{events::Closed("BossDefeated"), interruptedStep},       // won
                          {events::Closed("DefeatedInterface"), interruptedStep},  // lost
                          {events::OtherWindow, id}}};  // until then, it doesn't matter what opens
}

std::vector<Step> Join(std::initializer_list<std::vector<Step>> lists) {
  std::vector<Step> all;
  for (const std::vector<Step>& list : lists) all.insert(all.end(), list.begin(), list.end());
  return all;
}

}  // namespace tutorial
