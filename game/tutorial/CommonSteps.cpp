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

// Returns the waiting steps of all places. Each leads to the others, depending on where the player goes.
static std::vector<Step> WaitForLevel(const LevelStart& start) {
  const ids::StartIds& ids = start.ids;
  std::vector<WaitingPlace> places = {
      {.event = InHall, .wait = ids.waitInHall, .next = start.firstStep},
      {.event = InDungeon, .wait = ids.waitInRun, .next = ids.leaveRun},
  };
  if (start.ownScreen) places.push_back(*start.ownScreen);
  // `OtherWindow` stands for all windows that have no transition of their own. The level changes nothing there.
  places.push_back({.event = OtherWindow, .wait = ids.waitElsewhere, .next = ids.waitElsewhere});

  std::vector<Step> steps;
  for (const WaitingPlace& here : places) {
    Step wait = {.id = here.wait, .untilLevel = start.level, .transitions = {{LevelReached, here.next}}};
    for (const WaitingPlace& place : places) wait.transitions.push_back({place.event, place.wait});

    if (here.event == InDungeon) {
      // The player comes here from the previous lesson, so this is the moment to save that it is over.
      wait.resumeAt = ids.resume;
      // The player may fight the boss. If the fight began before this step, the window with its result is the first
      // sign of it.
      wait.transitions.push_back({PortalUsed, ids.bossFight});
      wait.transitions.push_back({"BossDefeated", ids.bossFight});
    }
    steps.push_back(wait);
  }
  return steps;
}

// Returns the steps for players who are in the dungeon when they reach the level.
static std::vector<Step> LeadToHall(const LevelStart& start) {
  const ids::StartIds& ids = start.ids;
  Step leaveRun = {.id = ids.leaveRun,
                   .control = exitButton,
                   .text = start.text,
                   .transitions = {{InHall, start.firstStep},
                                   {InDungeon, ids.leaveRun},
                                   {PortalUsed, ids.bossFight},
                                   {OtherWindow, ids.otherScreen}}};
  // The player has gone to another screen instead. Wait until they come back.
  Step otherScreen = {
      .id = ids.otherScreen,
      .transitions = {{InHall, start.firstStep}, {InDungeon, ids.leaveRun}, {OtherWindow, ids.otherScreen}}};
  // The player fights the boss first. Wait until they have closed the result, which is in one of two windows.
  const Step bossFight = {.id = ids.bossFight,
                          .canDie = true,
                          .transitions = {{"BossDefeated closed", ids.waitInRun},
                                          {"DefeatedInterface closed", ids.waitInRun},
                                          {OtherWindow, ids.bossFight}}};

  if (const auto& own = start.ownScreen) {
    // The inventory button leads to the equipment. If that isn't the lesson's own screen, `firstStep` points at the tab
    // that leads there, just as in the hall.
    leaveRun.control = inventoryButton;
    leaveRun.transitions.push_back({"Equipment", own->event == "Equipment" ? own->next : start.firstStep});
    otherScreen.transitions.push_back({own->event, own->next});
  }
  return {leaveRun, otherScreen, bossFight};
}

std::vector<Step> StartAtLevel(const LevelStart& start) {
  Step resume = ReadOfflineReport(start.ids.resume, start.ids.waitInHall);
  resume.isForAllHeroes = true;
  return Join({{resume}, WaitForLevel(start), LeadToHall(start)});
}

}  // namespace tutorial
