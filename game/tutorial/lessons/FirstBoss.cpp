#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace app::actions;
using namespace events;
using namespace ids;

// From level 3, the player fights their first boss. Scrolls open the portal that leads there, and the player gets all
// that are missing. The hero can't die in the fight.
std::vector<Step> lessons::FirstBoss() {
  return {
      ResumeInDungeon(resumeBeforeBoss, waitForLevel3),
      {.id = waitForLevel3,
       .kind = Kind::Waiting,
       .untilLevel = 3,
       .transitions = {{LevelReached, goToBoss}, {Opened("Skills"), visitGear}}},
      {.id = goToBoss,
       .effect = Effect::GiveScrolls,
       .control = {"PortalProgress/Portal", Hand::Right},  // below it, the player is praised for quick kills
       .text = "go_boss_fight",
       .isDismissible = true,
       .transitions = {{PortalUsed, fightBoss}, {Opened("Skills"), visitGear}}},
      {.id = fightBoss, .transitions = {{FightWon, takeLoot}}},
      // The checkpoint is saved together with the loot, which can't be won twice.
      {.id = takeLoot, .resumeAt = resumeEquippingGear, .transitions = {{Closed("BossDefeated"), returnToDungeon}}},
      {.id = returnToDungeon, .transitions = {{InDungeon, openGearToEquip}}},

      // Before the fight, the player may look at their gear.
      {.id = visitGear, .kind = Kind::Detour, .transitions = {{InDungeon, interruptedStep}}},
  };
}

}  // namespace tutorial
