#pragma once
#include "game/tutorial/StepIds.h"

namespace tutorial {

// Two lessons are about gear: sharpening takes place in the equipment, recycling in the inventory. They begin as soon
// as the hero has reached a certain level. Until then, the player plays freely. If they are in the dungeon when the
// hero reaches the level, a hand points at the button that leads to their gear.
struct GearScreenStart {
  int level;
  ids::StartIds ids;        // of the steps before the lesson
  std::string_view screen;  // where the lesson takes place: "Equipment" or "Inventory"
  StepId waitOnScreen;      // also before the lesson: the player is on that screen, but the hero lacks the level
  StepId openScreen;        // the first step of the lesson: the player goes to the screen
  StepId chooseGear;        // the second step; the lesson begins with it if the player is already on the screen
};
std::vector<Step> StartOnGearScreen(const GearScreenStart& start);  // returns the steps before the lesson

}  // namespace tutorial
