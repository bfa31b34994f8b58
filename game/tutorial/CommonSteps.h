#pragma once
#include <optional>

#include "game/tutorial/Step.h"

// Steps that are nearly the same in several lessons. The lesson passes an id, a name and whatever is special about the
// step; these functions add the rest.
namespace tutorial {

// Waits while the player plays freely, until the hero has reached the level.
Step WaitForLevel(int level, Step step);

// Waits until the player has read the report of their offline progress. If there is none, goes on immediately.
Step WaitForOfflineReport(Step step, std::string_view next);

// The player has started a boss fight without being told to. Waits until they have closed its result.
Step WaitForBossFight(Step step, std::string_view next);

Step AskForRating(Step step, std::string_view next);

// Six lessons start in the hall, once the hero has reached a certain level. The player may be anywhere at that time, so
// these steps come first:
// - Some steps wait for the level, one for each place. When the player goes to another place, so does the tutorial.
// - If the level is reached in the dungeon, `leaveRun` leads the player to the hall.
struct LevelStart {
  int level;
  Step waitInHall;
  Step waitInRun;      // in the dungeon
  Step waitElsewhere;  // on any other screen
  Step bossFight;      // the player has started one; then back to `waitInRun`

  Step leaveRun;                 // points at the way out of the dungeon
  Step returnFromElsewhere;      // the player has gone to a wrong screen; until they are back
  std::string_view firstInHall;  // the step with which the lesson itself begins

  // Two lessons take place on another screen than the hall, where the player may already be.
  struct OwnScreen {
    std::string_view window;
    Step wait;               // for the level, on this screen
    std::string_view first;  // the step with which the lesson begins for players who are already there
  };
  std::optional<OwnScreen> ownScreen{};
};
std::vector<Step> StartAtLevel(const LevelStart& start);

}  // namespace tutorial
