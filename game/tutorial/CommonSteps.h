#pragma once
#include <initializer_list>

#include "game/tutorial/StepIds.h"

// Steps that several lessons have in common
namespace tutorial {

std::vector<Step> Join(std::initializer_list<std::vector<Step>> lists);  // one after another

// If the hero has made progress while the game was closed, the player reads the report first. Then `next` begins.
Step ReadOfflineReport(StepId id, StepId next);

// Six lessons begin as soon as the hero has reached a certain level. Until then, the player plays freely, and can be
// anywhere. So there is a waiting step for each place. Whenever the player goes to another place, its step begins.
struct WaitingPlace {
  std::string_view event;  // the player has come to this place
  StepId wait;             // its waiting step
  StepId next;             // the step that begins there when the level is reached
};

// Returns all steps before such a lesson. For example, the shop's lesson takes place in the hall, from level 8:
//
//   place            waiting step    when the hero has reached level 8
//   the hall         waitInHall      The lesson begins with `firstStep`.
//   the dungeon      waitInRun       `leaveRun` shows the player the way to the hall. There, the lesson begins.
//   anywhere else    waitElsewhere   The player has to go to one of the other places first.
struct LevelStart {
  int level;
  ids::StartIds ids;  // of the steps that this function returns
  StepId firstStep;
  std::string_view text{};  // what the moth says while it shows the way to the hall

  // Two lessons take place on a screen of their own instead of the hall. A player who is already there can begin there.
  std::optional<WaitingPlace> ownScreen{};
};
std::vector<Step> StartAtLevel(const LevelStart& start);

}  // namespace tutorial
