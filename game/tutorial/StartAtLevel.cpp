#include "game/tutorial/StartAtLevel.h"

#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"

namespace tutorial {

using namespace events;

static void AddTransitions(std::vector<Step>& steps, const std::vector<Transition>& added) {
  for (Step& step : steps) step.transitions.insert(step.transitions.end(), added.begin(), added.end());
}

// The steps until the hero has reached the level
static std::vector<Step> StepsBefore(const LevelStart& start) {
  const ids::StartIds& ids = start.ids;
  std::vector<Step> steps = {
      {.id = ids.waitInHall,
       .kind = Kind::Waiting,
       .untilLevel = start.level,
       .transitions = {{LevelReached, start.beginInHall}}},
      {.id = ids.waitInRun,
       .kind = Kind::Waiting,
       .untilLevel = start.level,
       // The previous lesson has led here, so it is over. If the player quits from now on, they needn't repeat it.
       .resumeAt = ids.resume,
       .transitions = {{LevelReached, ids.leaveRun},
                       {app::actions::PortalUsed, ids.bossFight},
                       {"BossDefeated", ids.bossFight}}},  // if the fight had begun before this step
      {.id = ids.waitElsewhere, .kind = Kind::Waiting},
  };
  // When the player goes to another place, its step begins.
  std::vector<Transition> places = {
      {InHall, ids.waitInHall}, {InDungeon, ids.waitInRun}, {OtherWindow, ids.waitElsewhere}};

  if (start.gearScreen) {
    steps.push_back({.id = start.gearScreen->wait,
                     .kind = Kind::Waiting,
                     .untilLevel = start.level,
                     .transitions = {{LevelReached, start.gearScreen->begin}}});
    places.push_back({start.gearScreen->name, start.gearScreen->wait});
  }
  AddTransitions(steps, places);
  return steps;
}

// The steps after that. They last until the player comes to a place where the lesson can begin.
static std::vector<Step> StepsAfter(const LevelStart& start) {
  const ids::StartIds& ids = start.ids;
  Step leaveRun = {.id = ids.leaveRun,
                   .control = exitButton,
                   .text = start.text,
                   .transitions = {{app::actions::PortalUsed, ids.bossFight}}};
  Step leaveOtherScreen = {.id = ids.leaveOtherScreen};

  if (start.gearScreen) {
    leaveRun.control = inventoryButton;
    leaveRun.transitions.push_back({"Equipment", start.gearScreen->beginInEquipment});
    leaveOtherScreen.transitions.push_back({start.gearScreen->name, start.gearScreen->begin});
  }
  std::vector<Step> steps = {leaveRun, leaveOtherScreen};
  AddTransitions(steps, {{InHall, start.beginInHall}, {InDungeon, ids.leaveRun}, {OtherWindow, ids.leaveOtherScreen}});
  return steps;
}

std::vector<Step> StartAtLevel(const LevelStart& start) {
  const ids::StartIds& ids = start.ids;
  return Join({
      {ReadOfflineReport(ids.resume, ids.waitInHall)},
      StepsBefore(start),
      StepsAfter(start),
      // The player is back in the dungeon. If the hero has reached the level by then, `waitInRun` is over immediately.
      {FightBoss(ids.bossFight, ids.waitInRun)},
  });
}

}  // namespace tutorial
