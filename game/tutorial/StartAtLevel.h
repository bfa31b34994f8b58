#pragma once
#include "game/tutorial/StepIds.h"

namespace tutorial {

// Six lessons begin in the hall, as soon as the hero has reached a certain level. Before such a lesson, there are a few
// steps. Which of them is current depends on where the player is:
//
//   Place          Until the hero has reached the level   Afterwards
//   hall           waitInHall                             the lesson begins
//   dungeon        waitInRun                              leaveRun: a hand shows the player the way to the hall
//   other screen   waitElsewhere                          leaveOtherScreen: wait until the player leaves it
//   boss fight     bossFight                              bossFight: wait until the fight is over
//
// Sessions start with another step, `resume`, which leads to `waitInHall`.
struct LevelStart {
  int level;
  ids::StartIds ids;        // of the steps above
  StepId beginInHall;       // the first step of the lesson
  std::string_view text{};  // what the moth says while the hand shows the way

  // Two of the lessons are about gear. They take place on one of the screens that show it: the equipment or the
  // inventory. If the player is already there when the hero reaches the level, the lesson begins right there. And in
  // the dungeon, the hand doesn't point at the way to the hall, but at the button that opens the equipment.
  struct GearScreen {
    std::string_view name;    // of its window
    StepId wait;              // until the hero has reached the level, if the player is there
    StepId begin;             // the first step of the lesson, if the player is there
    StepId beginInEquipment;  // the first step of the lesson, if the player comes from the dungeon
  };
  std::optional<GearScreen> gearScreen{};
};
std::vector<Step> StartAtLevel(const LevelStart& start);  // returns all steps before the lesson

}  // namespace tutorial
