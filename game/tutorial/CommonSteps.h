#pragma once
#include <initializer_list>

#include "game/tutorial/StepIds.h"

// Steps that several lessons have in common
namespace tutorial {

std::vector<Step> Join(std::initializer_list<std::vector<Step>> lists);  // one after another

// If the hero has made progress while the game was closed, the player reads the report first. Then `next` begins.
Step ReadOfflineReport(StepId id, StepId next);

// Six lessons begin in the hall, as soon as the hero has reached a certain level. Until then, the player plays freely.
// If they are in the dungeon when the hero reaches the level, a hand shows them the way to the hall.
struct LevelStart {
  int level;
  ids::StartIds ids;        // of the steps that `StartAtLevel` returns
  StepId beginInHall;       // the first step of the lesson
  std::string_view text{};  // what the moth says while the hand shows the way to the hall
};
std::vector<Step> StartAtLevel(const LevelStart& start);  // returns all steps before the lesson

}  // namespace tutorial
