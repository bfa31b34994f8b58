#include "game/app/PlayerActions.h"
#include "game/tutorial/Lessons.h"

namespace tutorial {

using namespace app::actions;
using namespace events;
using namespace ids;

// From level 3, the player fights their first boss. Scrolls open the portal that leads there, and the player gets all
// that are missing. The hero can't die in the fight.
std::vector<Step> lessons::FirstBoss() {
  return {
      {.id = waitForLevel3, .untilLevel = 3, .resumeAt = waitForLevel3, .transitions = {{LevelReached, goToBoss}}},
      {.id = goToBoss,
       .effect = Effect::GiveScrolls,
       .control = {"PortalProgress/Portal", Hand::Right},  // below it, the player is praised for quick kills
       .text = "go_boss_fight",
       .transitions = {{PortalUsed, fightBoss}}},
      {.id = fightBoss, .transitions = {{FightWon, takeLoot}}},
      // The checkpoint is saved together with the loot, which can't be won twice.
      {.id = takeLoot, .resumeAt = openGear, .transitions = {{InDungeon, openGear}}},
  };
}

}  // namespace tutorial
