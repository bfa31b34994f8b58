#pragma once
#include "game/tutorial/StepIds.h"

namespace tutorial {

// Four lessons begin in the hall, as soon as the hero has reached a certain level. For example, the lesson on the shop
// begins at level 8. Until then, the player plays freely. If they are in the dungeon when the hero reaches the level, a
// hand points at the way to the hall.
struct HallStart {
  int level;
  ids::StartIds ids;        // of the steps before the lesson
  StepId firstStep;         // of the lesson
  std::string_view text{};  // what the moth says while the hand points at the way
};
std::vector<Step> StartInHall(const HallStart& start);  // returns the steps before the lesson

}  // namespace tutorial
