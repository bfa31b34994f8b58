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

std::array<Step, 3> LeadToHall(const WayToHall& way) {
  const Step leaveRun = {.id = way.leaveRun,
                         .control = exitButton,
                         .transitions = {{inHall, way.firstStep},
                                         {PortalUsed, way.bossFight},
                                         {inDungeon, way.leaveRun},
                                         {otherWindow, way.otherScreen}}};
  const Step otherScreen = {
      .id = way.otherScreen,
      .transitions = {{inHall, way.firstStep}, {inDungeon, way.leaveRun}, {otherWindow, way.otherScreen}}};
  // The result of the fight is shown in one of two windows, depending on who has won.
  const Step bossFight = {.id = way.bossFight,
                          .canDie = true,
                          .transitions = {{"BossDefeated closed", way.afterBossFight},
                                          {"DefeatedInterface closed", way.afterBossFight},
                                          {otherWindow, way.bossFight}}};
  return {leaveRun, otherScreen, bossFight};
}

static Step WaitForLevel(const LevelStart& start, StepId id, StepId whenReached) {
  return {.id = id,
          .kind = Kind::Waits,
          .level = start.level,
          .canDie = true,
          .transitions = {{levelReached, whenReached},
                          {inHall, start.ids.waitInHall},
                          {inDungeon, start.ids.waitInRun},
                          {otherWindow, start.ids.waitElsewhere}}};
}

std::vector<Step> StartAtLevel(const LevelStart& start) {
  const ids::StartIds& ids = start.ids;
  Step waitInHall = WaitForLevel(start, ids.waitInHall, start.firstStep);
  Step waitInRun = WaitForLevel(start, ids.waitInRun, ids.leaveRun);
  Step waitElsewhere = WaitForLevel(start, ids.waitElsewhere, ids.waitElsewhere);  // goes on waiting

  // Usually the first of the waiting steps, because the previous lesson has sent the hero into battle.
  waitInRun.resumeAt = ids.resume;
  waitInRun.countsForAllHeroes = true;
  // A boss fight begins when the player uses the portal. If it had already begun before this step, the window with its
  // result is the first sign of it.
  waitInRun.transitions.push_back({PortalUsed, ids.bossFight});
  waitInRun.transitions.push_back({"BossDefeated", ids.bossFight});

  auto [leaveRun, otherScreen, bossFight] = LeadToHall({.leaveRun = ids.leaveRun,
                                                        .otherScreen = ids.otherScreen,
                                                        .bossFight = ids.bossFight,
                                                        .afterBossFight = ids.waitInRun,
                                                        .firstStep = start.firstStep});
  leaveRun.text = start.text;

  std::vector<Step> ownScreenSteps;
  if (const auto& own = start.ownScreen) {
    Step waitOnOwnScreen = WaitForLevel(start, own->wait, own->firstStep);
    for (Step* step : {&waitInHall, &waitInRun, &waitElsewhere, &waitOnOwnScreen})
      step->transitions.push_back({own->window, own->wait});
    ownScreenSteps = {waitOnOwnScreen};

    leaveRun.control = inventoryButton;
    leaveRun.transitions.push_back({"Equipment", own->firstStepInEquipment});
    otherScreen.transitions.push_back({own->window, own->firstStep});
  }

  return Join({{ReadOfflineReport(ids.resume, ids.waitInHall), waitInHall, waitInRun, waitElsewhere},
               ownScreenSteps,
               {leaveRun, otherScreen, bossFight}});
}

}  // namespace tutorial
