#include "game/tutorial/LessonScreen.h"

#include "game/tutorial/Controls.h"
#include "game/tutorial/Course.h"

namespace tutorial {

using namespace events;

std::vector<Step> StartAtLevelOrOnScreen(const LevelStart& start, const LessonScreen& screen) {
  const ids::StartIds& ids = start.ids;
  std::vector<Step> steps = StartAtLevel(start);

  // Before the hero has reached the level, the screen is one more place where the player can be.
  for (Step& step : steps) {
    if (step.WaitsForLevel()) step.transitions.push_back({screen.name, screen.wait});
  }
  steps.push_back({.id = screen.wait,
                   .untilLevel = start.level,
                   .transitions = {{LevelReached, screen.begin},
                                   {screen.name, screen.wait},
                                   {InHall, ids.waitInHall},
                                   {InDungeon, ids.waitInRun},
                                   {OtherWindow, ids.waitElsewhere}}});

  // If the hero reaches the level in the dungeon, the hand doesn't point at the way to the hall, but at the inventory
  // button. It leads to the equipment. To recycle, the player has to go on from there to their inventory, just as they
  // would from the hall.
  const bool takesPlaceInEquipment = screen.name == "Equipment";
  Step& leaveRun = steps[IndexOf(ids.leaveRun, steps)];
  leaveRun.control = inventoryButton;
  leaveRun.transitions.push_back({"Equipment", takesPlaceInEquipment ? screen.begin : start.beginInHall});

  Step& leaveOtherScreen = steps[IndexOf(ids.leaveOtherScreen, steps)];
  leaveOtherScreen.transitions.push_back({screen.name, screen.begin});
  return steps;
}

}  // namespace tutorial
