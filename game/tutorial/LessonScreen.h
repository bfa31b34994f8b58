#pragma once
#include "game/tutorial/CommonSteps.h"

namespace tutorial {

// Two lessons take place on a screen of their own: the player sharpens gear in their equipment, and recycles gear in
// their inventory. Like other lessons, they begin in the hall, and first show the player the way to that screen. But if
// the player is already there when the hero reaches the level, the lesson begins right there.
//
// `StartAtLevel` has steps for each place where the player can be, before and after the hero has reached the level. The
// screen is one more place:
//
//   Place            Before              After
//   hall             waitInHall     ->   the lesson begins, and shows the way to the screen
//   the screen       screen.wait    ->   screen.begin: the lesson begins right there
//   dungeon          waitInRun      ->   leaveRun: a hand points at the button that opens the equipment
//   other screen     waitElsewhere       leaveOtherScreen
struct LessonScreen {
  std::string_view name;  // of its window
  StepId wait;
  StepId begin;
  StepId beginInEquipment;  // the step with which the lesson begins if the player comes from the dungeon by that button
};

// Returns the same steps as `StartAtLevel`, extended by those for the screen.
std::vector<Step> StartAtLevelOrOnScreen(const LevelStart& start, const LessonScreen& screen);

}  // namespace tutorial
