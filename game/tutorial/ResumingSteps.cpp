#include "game/tutorial/ResumingSteps.h"

#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace ids;

static Step WaitForDungeon(StepId id, StepId next) {
  return {.id = id, .transitions = {{events::InDungeon, next}}};
}

std::vector<Step> ResumingSteps() {
  Step beforeRestocking = ReadOfflineReport(resumeRestocking, reopenShop);
  beforeRestocking.resumeAt = resumeRestocking;  // already saved; only for analytics

  return {
      // At first, the hall is locked, and sessions start in the dungeon.
      WaitForDungeon(resumeLearning, waitForLevel2),
      WaitForDungeon(resumeEquippingSkill, openSkillsToEquip),
      WaitForDungeon(resumeBeforeBoss, waitForLevel3),
      WaitForDungeon(resumeEquippingGear, openGearToEquip),
      WaitForDungeon(resumeSelling, openGearToSell),
      WaitForDungeon(resumeUpgrading, waitForLevel5),
      WaitForDungeon(resumeBeforeObject, waitForLevel6),

      // Later, they start in the hall. There, the player may first have to read the report about offline progress.
      beforeRestocking,
      ReadOfflineReport(resumeCrafting, openCrafting),
      ReadOfflineReport(resumeUnlocking, openGearToUnlock),
      ReadOfflineReport(resumeWithOpenSocket, openGearWithOpenSocket),
      ReadOfflineReport(resumeAfterEnd, tutorialEnded),
  };
}

}  // namespace tutorial
