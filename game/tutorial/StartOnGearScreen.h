#pragma once
#include "game/tutorial/StepIds.h"

namespace tutorial {

// Two lessons are about gear: sharpening, and recycling. In the first step, the player opens the screen with their
// equipment or their inventory. In the second one, they choose a piece there.
//
// These lessons begin as soon as the hero has reached a certain level. Until then, the player plays freely. If they are
// already on the right screen, the lesson begins with its second step. If they are in the dungeon, a hand first points
// at the button that opens their gear.
struct GearScreenStart {
  int level;
  ids::StartIds ids;        // of the steps before the lesson
  std::string_view screen;  // "Equipment" or "Inventory"
  StepId waitOnScreen;      // the step before the lesson for players who are already there
  StepId openScreen;        // the first step of the lesson
  StepId chooseGear;        // the second one
};
std::vector<Step> StartOnGearScreen(const GearScreenStart& start);  // returns the steps before the lesson

}  // namespace tutorial
