#include "game/tutorial/Lessons.h"

namespace tutorial {

using namespace events;
using namespace ids;

// From level 6, there are objects in the dungeon that the player can use. The first one is the entrance of a bonus
// room. While the hero is near, there is a button for it, and a hand points at that.
std::vector<Step> lessons::FirstObject() {
  return {
      {.id = waitForLevel6, .untilLevel = 6, .resumeAt = waitForLevel6, .transitions = {{LevelReached, useObject}}},
      {.id = useObject,
       .control = {"Notices/BonusEntrance", Hand::LowerLeft},  // leaves the notice below visible
       .transitions = {{ObjectUsed, questsStart.wait}}},
  };
}

}  // namespace tutorial
