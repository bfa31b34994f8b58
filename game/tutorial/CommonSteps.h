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

// Most lessons take place in the hall. These steps lead a player who is in the dungeon there:
//
//   leaveRun --(comes to the hall)---------> firstStep
//   leaveRun --(goes to another screen)----> wrongScreen --(comes to the hall)----> firstStep
//                                            wrongScreen --(back in the dungeon)--> leaveRun
//   leaveRun --(fights the boss instead)---> bossFight ----(closes its result)----> afterBossFight
//
// `firstStep` is the name of the step with which the lesson begins.
struct WayToHall {
  Step leaveRun;     // points at the way out of the dungeon
  Step wrongScreen;  // waits until the player is back
  Step bossFight;    // waits until the fight is over
};
std::vector<Step> LeadToHall(const WayToHall& way, std::string_view firstStep, std::string_view afterBossFight);

// Six lessons start once the hero has reached a certain level. Until then, the player can be anywhere. So there is a
// waiting step for each place, and the tutorial changes from one to the other whenever the player does:
//
//   waitInHall     --(level reached)--> firstStep
//   waitInRun      --(level reached)--> leaveRun, which leads to the hall as described above
//   waitElsewhere  (the lesson can't start here, only after the player has gone to one of the other places)
//
// A session that ended during one of these steps is continued with `resume`, which leads to `waitInHall`.
struct LevelStart {
  int level;
  Step resume;
  Step waitInHall;
  Step waitInRun;
  Step waitElsewhere;
  WayToHall wayToHall;
  std::string_view firstStep;  // name of the step with which the lesson begins in the hall

  // Two lessons take place on another screen than the hall. A player who is already there needn't go to the hall.
  struct OwnScreen {
    std::string_view window;
    Step wait;
    std::string_view firstStep;  // name of the step with which the lesson begins on this screen
  };
  std::optional<OwnScreen> ownScreen{};
};
std::vector<Step> StartAtLevel(const LevelStart& start);

}  // namespace tutorial
