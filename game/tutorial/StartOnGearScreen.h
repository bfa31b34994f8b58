#pragma once
#include "game/tutorial/StepIds.h"

namespace tutorial {

// Two lessons are about gear: sharpening and recycling. Both begin with two steps:
//
//   openScreen   the player opens the screen with their equipment or their inventory
//   chooseGear   they choose a piece there
//
// The lesson begins as soon as the hero has reached a certain level. Until then, the player plays freely. If they are
// already on the right screen, they skip `openScreen`. If they are in the dungeon, a hand first points at the button
// that opens their equipment.
struct GearScreenStart {
  int level;
  ids::StartIds ids;        // of the steps before the lesson
  std::string_view screen;  // "Equipment" or "Inventory"
  StepId waitOnScreen;      // another step before the lesson: the player is on that screen, but lacks the level
  StepId openScreen;
  StepId chooseGear;
};
std::vector<Step> StartOnGearScreen(const GearScreenStart& start);  // returns the steps before the lesson

}  // namespace tutorial
