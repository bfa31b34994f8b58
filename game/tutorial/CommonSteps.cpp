/*
 * Builds steps and lists of steps as plain values. Each transition pairs an event with the step
 * that it leads to.
 */
#include "game/tutorial/CommonSteps.h"

#include "game/app/PlayerActions.h"

namespace tutorial {

Step ResumeInDungeon(StepId id, StepId next) {
  return {.id = id, .transitions = {{events::InDungeon, next}}};
}

Step ResumeInHall(StepId id, StepId next) {
  // Either event will do: there is no report, or the player has closed it. With only the second,
  // players without a report would be stuck.
  return {.id = id,
          .transitions = {{app::actions::NoOfflineProgress, next}, {events::Closed("OfflineProgress"), next}}};
}

Step FightBoss(StepId id) {
  return {.id = id,
          .kind = Kind::Detour,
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
