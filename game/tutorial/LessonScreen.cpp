#include "game/tutorial/LessonScreen.h"

#include "game/tutorial/Controls.h"
#include "game/tutorial/Course.h"

namespace tutorial {

using namespace events;

std::vector<Step> StartAtLevelOrOnScreen(const LevelStart& start, const LessonScreen& screen) {
  const ids::StartIds& ids = start.ids;
  std::vector<Step> steps = StartAtLevel(start);

  // Before the hero has reached the level: from all places, the player can go to the screen, and back.
  for (Step& step : steps) {
    if (step.WaitsForLevel()) step.transitions.push_back({screen.name, screen.wait});
  }
  steps.push_back({.id = screen.wait,
                   .untilLevel = start.level,
                   .transitions = {{LevelReached, screen.begin},
                                   {screen.name, screen.wait},  // goes on; otherwise, it would count as `OtherWindow`
                                   {InHall, ids.waitInHall},
                                   {InDungeon, ids.waitInRun},
                                   {OtherWindow, ids.waitElsewhere}}});

  // After the hero has reached the level: the player needn't go to the hall first.
  Step& leaveRun = steps[IndexOf(ids.leaveRun, steps)];
  leaveRun.control = inventoryButton;  // opens the equipment
  leaveRun.transitions.push_back({"Equipment", screen.beginInEquipment});

  Step& leaveOtherScreen = steps[IndexOf(ids.leaveOtherScreen, steps)];
  leaveOtherScreen.transitions.push_back({screen.name, screen.begin});
  return steps;
}

}  // namespace tutorial
