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
          .transitions = {{NoOfflineProgress, next}, {"OfflineProgress closed", next}, {"OfflineProgress", id}}};
}

std::vector<Step> StartAtLevel(const LevelStart& start) {
  const ids::StartIds& ids = start.ids;

  // Each session starts in the hall.
  Step resume = ReadOfflineReport(ids.resume, ids.waitInHall);
  resume.isForAllHeroes = true;

  // Until the hero has reached the level, there is a step for each place where the player can be. When they go to
  // another place, its step begins. A transition from a step to itself means that the step goes on.
  const std::vector<Step> beforeLevel = {
      {.id = ids.waitInHall,
       .untilLevel = start.level,
       .transitions = {{LevelReached, start.beginInHall},
                       {InHall, ids.waitInHall},
                       {InDungeon, ids.waitInRun},
                       {OtherWindow, ids.waitElsewhere}}},
      // The previous lesson ends in the dungeon, and leads to this step. So this is the moment to save that it is over.
      {.id = ids.waitInRun,
       .untilLevel = start.level,
       .resumeAt = ids.resume,
       .transitions = {{LevelReached, ids.leaveRun},
                       {InHall, ids.waitInHall},
                       {InDungeon, ids.waitInRun},
                       {PortalUsed, ids.bossFight},
                       {"BossDefeated", ids.bossFight},  // a fight that began before this step is over
                       {OtherWindow, ids.waitElsewhere}}},
      // On any other screen, nothing happens when the hero reaches the level. The player has to leave the screen first.
      {.id = ids.waitElsewhere,
       .untilLevel = start.level,
       .transitions = {{InHall, ids.waitInHall}, {InDungeon, ids.waitInRun}, {OtherWindow, ids.waitElsewhere}}},
  };

  // The hero has reached the level in the dungeon. The hand points at the way to the hall.
  const std::vector<Step> afterLevel = {
      {.id = ids.leaveRun,
       .control = exitButton,
       .text = start.text,
       .transitions = {{InHall, start.beginInHall},
                       {InDungeon, ids.leaveRun},
                       {PortalUsed, ids.bossFight},
                       {OtherWindow, ids.leaveOtherScreen}}},
      // The player has gone to another screen instead. Wait until they come back.
      {.id = ids.leaveOtherScreen,
       .transitions = {{InHall, start.beginInHall}, {InDungeon, ids.leaveRun}, {OtherWindow, ids.leaveOtherScreen}}},
  };

  // The player fights a boss, before or after the hero has reached the level. When they have closed the result,
  // `waitInRun` begins. It leads to `leaveRun` immediately if the hero has the level by then.
  const Step bossFight = {.id = ids.bossFight,
                          .canDie = true,
                          .transitions = {{"BossDefeated closed", ids.waitInRun},
                                          {"DefeatedInterface closed", ids.waitInRun},
                                          {OtherWindow, ids.bossFight}}};

  return Join({{resume}, beforeLevel, afterLevel, {bossFight}});
}

}  // namespace tutorial
