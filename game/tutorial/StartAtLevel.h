#pragma once
#include "game/tutorial/StepIds.h"

namespace tutorial {

// Six lessons begin in the hall, as soon as the hero has reached a certain level. For example, the lesson on the shop
// begins at level 8. Until then, the player plays freely. Each place has a waiting step of its own:
//
//   Place          Until level 8   At level 8
//   hall           waitInHall      The lesson begins.
//   dungeon        waitInRun       `leaveRun` begins: a hand points at the way to the hall.
//   other screen   waitElsewhere   Nothing happens until the player goes to one of the other places.
//
// Players don't have to follow the hand:
//
//   leaveOtherScreen   They have gone to another screen. Waits until they go to the hall or back to the dungeon.
//   bossFight          They have gone to a boss. Waits until the fight is over.
struct LevelStart {
  int level;
  ids::StartIds ids;        // of the steps above
  StepId begin;             // the first step of the lesson
  std::string_view text{};  // what the moth says while the hand points at the way

  // Two lessons are about gear. If the player is already on the right screen, the lesson begins there, with a later
  // step. And in the dungeon, the hand doesn't point at the way to the hall, but at the button that opens the
  // equipment.
  struct GearScreen {
    std::string_view name;  // of its window: "Equipment" or "Inventory"
    StepId wait;            // the waiting step for this place
    StepId begin;           // the first step of the lesson there
  };
  std::optional<GearScreen> gearScreen{};
};
std::vector<Step> StartAtLevel(const LevelStart& start);  // returns all steps before the lesson

}  // namespace tutorial
