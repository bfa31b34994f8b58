#pragma once
#include <array>
#include <initializer_list>

#include "game/tutorial/StepIds.h"

// Several lessons begin in the same way. These functions return the steps for that.
namespace tutorial {

std::vector<Step> Join(std::initializer_list<std::vector<Step>> lists);  // one after another

// If the hero has made progress while the game was closed, the player reads the report first. Then `next` begins.
Step ReadOfflineReport(StepId id, StepId next);

// Leads a player who is in the dungeon to the hall, where the lesson begins with `firstStep`.
struct WayToHall {
  StepId leaveRun;        // points at the way out
  StepId otherScreen;     // the player has gone to another screen instead: waits until they come back
  StepId bossFight;       // the player has gone to the boss instead: waits until the fight is over
  StepId afterBossFight;  // and then goes on with this step
  StepId firstStep;
};
std::array<Step, 3> LeadToHall(const WayToHall& way);  // the first three of these steps

// Six lessons begin as soon as the hero has reached a certain level. Until then, the player plays freely. What happens
// next depends on where they are at that moment, so there is a waiting step for each place:
//
//   place            waiting step    once the level is reached
//   the hall         waitInHall      the lesson begins with `firstStep`
//   the dungeon      waitInRun       `LeadToHall` shows the player the way to the hall
//   anywhere else    waitElsewhere   nothing, until the player has gone to the hall or the dungeon
//
// Whenever the player goes to another place, the waiting step of that place begins. If the session ends meanwhile, the
// next one starts with `resume`, which leads to `waitInHall`.
struct LevelStart {
  int level;
  ids::StartIds ids;  // of the steps above, and of those that lead to the hall
  StepId firstStep;
  std::string_view text{};  // what the moth says while it shows the way to the hall

  // Two lessons take place on the screen `window` instead of the hall. For them, this screen is a fourth place.
  struct OwnScreen {
    std::string_view window;
    StepId wait;       // its waiting step
    StepId firstStep;  // with which the lesson begins there
    // From the dungeon, the inventory button is the shortest way to this screen. It opens the equipment, where the
    // lesson begins with this step.
    StepId firstStepInEquipment;
  };
  std::optional<OwnScreen> ownScreen{};
};
std::vector<Step> StartAtLevel(const LevelStart& start);

}  // namespace tutorial
