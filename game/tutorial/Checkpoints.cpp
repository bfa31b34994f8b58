#include "game/tutorial/Checkpoints.h"

#include <algorithm>

#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace ids;

namespace {

struct Checkpoint {
  std::vector<StepId> steps;     // as soon as one of these has begun,
  StepId resume;                 // the next session starts with this step,
  std::optional<StepId> next{};  // and then goes on with this one; empty if `resume` is already part of the lesson
};

// In the order in which players get to them. The first ones are in the dungeon.
std::vector<Checkpoint> Checkpoints() {
  return {
      {{waitForLevel2}, resumeLearning, waitForLevel2},
      {{chooseSkill, equipSkill}, resumeEquippingSkill, openSkillsToEquip},
      {{endLearning}, resumeBeforeBoss, waitForLevel3},
      // Begins as soon as the hero has won. So it is saved together with the loot, which can't be won twice.
      {{takeLoot}, resumeEquippingGear, openGearToEquip},
      {{closeGearChoice}, resumeSelling, openGearToSell},
      {{endSelling}, giveGoldToUpgrade},
      // Saved, but never used: sessions start with the saved step that has the highest number, and `giveGoldToUpgrade`
      // has a higher one.
      {{giveGoldToUpgrade}, resumeUpgrading, waitForLevel5},
      // Players who have skipped the lesson on upgrading have also skipped its end. For them, the second step counts.
      {{endUpgrading, waitForLevel6Elsewhere}, resumeBeforeObject, waitForLevel6},

      // From now on, the hall is open, and sessions go on there.
      {{questsStart.waitInRun}, questsStart.resume, questsStart.waitInHall},
      {{endQuests, shopStart.waitInRun, prepareShop}, shopStart.resume, shopStart.waitInHall},
      // The second one saves itself again. Only analytics notices that.
      {{restockShop, resumeRestocking}, resumeRestocking, reopenShop},
      {{endShop, sharpeningStart.waitInRun}, sharpeningStart.resume, sharpeningStart.waitInHall},
      {{endSharpening, recyclingStart.waitInRun}, recyclingStart.resume, recyclingStart.waitInHall},
      {{takeMaterials}, giveMaterialsInHall},
      {{giveMaterialsInRun, giveMaterialsInHall, otherScreenBeforeCrafting}, resumeCrafting, openCrafting},
      {{takeCraftedItem, mazeStart.waitInRun}, mazeStart.resume, mazeStart.waitInHall},
      {{openGearToUnlock}, resumeUnlocking, openGearToUnlock},
      {{chooseSocket}, resumeWithOpenSocket, openGearWithOpenSocket},
      {{endSocketing, towerStart.waitInRun}, towerStart.resume, towerStart.waitInHall},
      {{takeTowerReward, rateAfterTower, tutorialEnded}, resumeAfterEnd, tutorialEnded},
  };
}

}  // namespace

std::vector<Step> ResumingSteps() {
  std::vector<Step> steps;
  for (const Checkpoint& checkpoint : Checkpoints()) {
    if (!checkpoint.next) continue;
    // In the hall, the player may first have to read the report about offline progress.
    const bool isHallOpen = checkpoint.resume.number >= questsStart.resume.number;
    if (isHallOpen)
      steps.push_back(ReadOfflineReport(checkpoint.resume, *checkpoint.next));
    else
      steps.push_back({.id = checkpoint.resume, .transitions = {{events::InDungeon, *checkpoint.next}}});
  }
  return steps;
}

void SetCheckpoints(std::vector<Step>& steps) {
  const std::vector<Checkpoint> checkpoints = Checkpoints();
  for (Step& step : steps) {
    const auto isStep = [&](const Checkpoint& each) {
      return std::ranges::find(each.steps, step.id) != each.steps.end();
    };
    const auto found = std::ranges::find_if(checkpoints, isStep);
    if (found != checkpoints.end()) step.resumeAt = found->resume;
  }
}

}  // namespace tutorial
