#include "game/tutorial/StartAtLevel.h"

#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"

namespace tutorial {

using namespace events;

static void AddTransitions(std::vector<Step>& steps, const std::vector<Transition>& added) {
  for (Step& step : steps) step.transitions.insert(step.transitions.end(), added.begin(), added.end());
}

// Until the hero has reached the level, the player plays freely.
static std::vector<Step> StepsBefore(const LevelStart& start) {
  const ids::StartIds& ids = start.ids;
  std::vector<Step> steps = {
      {.id = ids.waitInHall,
       .kind = Kind::Waiting,
       .untilLevel = start.level,
       .transitions = {{LevelReached, start.begin}}},
      {.id = ids.waitInRun,
       .kind = Kind::Waiting,
       .untilLevel = start.level,
       .transitions = {{LevelReached, ids.leaveRun},
                       {app::actions::PortalUsed, ids.bossFight},
                       {"BossDefeated", ids.bossFight}}},  // if the fight had begun before this step
      {.id = ids.waitElsewhere, .kind = Kind::Waiting},
  };
  // When the player goes to another place, its step begins.
  std::vector<Transition> places = {
      {InHall, ids.waitInHall}, {InDungeon, ids.waitInRun}, {OtherWindow, ids.waitElsewhere}};

  if (const auto& gearScreen = start.gearScreen) {
    steps.push_back({.id = gearScreen->wait,
                     .kind = Kind::Waiting,
                     .untilLevel = start.level,
                     .transitions = {{LevelReached, gearScreen->begin}}});
    places.push_back({gearScreen->name, gearScreen->wait});
  }
  AddTransitions(steps, places);
  return steps;
}

// Then the player is led from the dungeon to the lesson.
static std::vector<Step> StepsAfter(const LevelStart& start) {
  const ids::StartIds& ids = start.ids;
  Step leaveRun = {.id = ids.leaveRun,
                   .control = exitButton,
                   .text = start.text,
                   .transitions = {{app::actions::PortalUsed, ids.bossFight}}};
  Step leaveOtherScreen = {.id = ids.leaveOtherScreen};

  if (const auto& gearScreen = start.gearScreen) {
    leaveOtherScreen.transitions.push_back({gearScreen->name, gearScreen->begin});
    // The button opens the equipment. If the lesson needs the inventory, it begins there with its first step, as in the
    // hall.
    const bool needsEquipment = gearScreen->name == "Equipment";
    leaveRun.control = inventoryButton;
    leaveRun.transitions.push_back({"Equipment", needsEquipment ? gearScreen->begin : start.begin});
  }
  std::vector<Step> steps = {leaveRun, leaveOtherScreen};
  AddTransitions(steps, {{InHall, start.begin}, {InDungeon, ids.leaveRun}, {OtherWindow, ids.leaveOtherScreen}});
  return steps;
}

std::vector<Step> StartAtLevel(const LevelStart& start) {
  const ids::StartIds& ids = start.ids;
  // After a fight, the player is back in the dungeon. If the hero has reached the level by then, `waitInRun` is over
  // immediately.
  return Join({StepsBefore(start), StepsAfter(start), {FightBoss(ids.bossFight, ids.waitInRun)}});
}

}  // namespace tutorial
