#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace events;
using namespace ids;

// From level 6, there are objects in the dungeon that the player can use. The first one is the entrance of a bonus
// room. A button for it appears as long as the hero is near.
std::vector<Step> lessons::FirstObject() {
  return {
      ResumeInDungeon(resumeBeforeObject, waitForLevel6),
      {.id = waitForLevel6,
       .kind = Kind::Waiting,
       .untilLevel = 6,
       .transitions = {{LevelReached, waitForObject},
                       {InDungeon, waitForLevel6},  // still there
                       {OtherWindow, waitForLevel6Elsewhere}}},
      {.id = waitForObject, .transitions = {{ObjectNear, useObject}, {ObjectUsed, questsStart.waitInRun}}},
      {.id = useObject,
       .control = {"Notices/BonusEntrance", Hand::LowerLeft},  // leaves the notice below visible
       .transitions = {{ObjectUsed, questsStart.waitInRun}, {ObjectGone, waitForObject}}},

      // Before the lesson, the player looks at another screen.
      {.id = waitForLevel6Elsewhere,
       .kind = Kind::Waiting,
       .resumeAt = resumeBeforeObject,
       .transitions = {{InDungeon, waitForLevel6}}},
  };
}

}  // namespace tutorial
