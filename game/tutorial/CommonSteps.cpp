#include "game/tutorial/CommonSteps.h"

#include "game/app/PlayerActions.h"
#include "game/tutorial/Controls.h"

namespace tutorial {

using namespace app::actions;
using namespace events;

std::vector<Step> Join(std::initializer_list<std::vector<Step>> lists) {
  std::vector<Step> all;
  for (const std::vector<Step>& list : lists) all.insert(all.end(), list.begin(), list.end());
  return all;
}

Step ReadOfflineReport(StepId id, StepId next) {
  return {.id = id,
          .kind = Kind::OfflineReport,
          .transitions = {{NoOfflineProgress, next},  // there is no report
                          {"OfflineProgress", id},    // the report opens; wait until the player closes it
                          {"OfflineProgress closed", next}}};
}

// Each place where the player can be has its own steps, one before and one after the hero has reached the level:
//
//   Place            Before              After
//   hall             waitInHall     ->   the lesson begins
//   dungeon          waitInRun      ->   leaveRun: a hand points at the way to the hall
//   other screen     waitElsewhere       leaveOtherScreen
//   boss fight       bossFight           bossFight
//
// When the player goes to another place, its step in the same column begins. When the hero reaches the level, the
// arrows lead to the next column. On other screens, nothing happens until the player has left them.
//
// There is only one step for boss fights. It always leads back to `waitInRun`, and if the hero has reached the level by
// then, on to `leaveRun` immediately.
std::vector<Step> StartAtLevel(const LevelStart& start) {
  const ids::StartIds& ids = start.ids;

  // Sessions start in the hall.
  Step resume = ReadOfflineReport(ids.resume, ids.waitInHall);
  resume.isForAllHeroes = true;

  // A transition from a step to itself means that the event is expected, and the step goes on.
  const std::vector<Step> before = {
      {.id = ids.waitInHall,
       .untilLevel = start.level,
       .transitions = {{LevelReached, start.beginInHall},
                       {InHall, ids.waitInHall},
                       {InDungeon, ids.waitInRun},
                       {OtherWindow, ids.waitElsewhere}}},
      {.id = ids.waitInRun,
       .untilLevel = start.level,
       // The previous lesson ends in the dungeon, and leads to this step. From now on, sessions start with `resume`, so
       // that the player needn't repeat that lesson.
       .resumeAt = ids.resume,
       .transitions = {{LevelReached, ids.leaveRun},
                       {InHall, ids.waitInHall},
                       {InDungeon, ids.waitInRun},
                       {PortalUsed, ids.bossFight},
                       // If the fight was already going on when this step began, its result is the first sign of it.
                       {"BossDefeated", ids.bossFight},
                       {OtherWindow, ids.waitElsewhere}}},
      {.id = ids.waitElsewhere,
       .untilLevel = start.level,
       .transitions = {{InHall, ids.waitInHall}, {InDungeon, ids.waitInRun}, {OtherWindow, ids.waitElsewhere}}},
  };

  const std::vector<Step> after = {
      {.id = ids.leaveRun,
       .control = exitButton,
       .text = start.text,
       .transitions = {{InHall, start.beginInHall},
                       {InDungeon, ids.leaveRun},
                       {PortalUsed, ids.bossFight},
                       {OtherWindow, ids.leaveOtherScreen}}},
      {.id = ids.leaveOtherScreen,
       .transitions = {{InHall, start.beginInHall}, {InDungeon, ids.leaveRun}, {OtherWindow, ids.leaveOtherScreen}}},
  };

  // Ends when the player closes the window with the result.
  const Step bossFight = {.id = ids.bossFight,
                          .canDie = true,
                          .transitions = {{"BossDefeated closed", ids.waitInRun},
                                          {"DefeatedInterface closed", ids.waitInRun},
                                          {OtherWindow, ids.bossFight}}};

  return Join({{resume}, before, after, {bossFight}});
}

}  // namespace tutorial
