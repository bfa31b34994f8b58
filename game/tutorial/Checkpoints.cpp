#include "game/tutorial/Checkpoints.h"

#include <algorithm>

#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace ids;

// In the order in which players get to them, except for the last ones. If several have the same `resumeAt`, some
// players skip the first one.
constexpr Checkpoint checkpoints[] = {
    // The first lessons, in the dungeon
    {waitForLevel2, resumeLearning},
    {chooseSkill, resumeEquippingSkill},
    {equipSkill, resumeEquippingSkill},
    {endLearning, resumeBeforeBoss},
    {takeLoot, resumeEquippingGear},  // saved together with the loot, which can't be won twice
    {closeGearChoice, resumeSelling},
    {endSelling, giveGoldToUpgrade},  // the first step of the next lesson
    {endUpgrading, resumeBeforeObject},
    {waitForLevel6Elsewhere, resumeBeforeObject},

    // The lessons in the hall
    {questsStart.waitInRun, questsStart.resume},
    {endQuests, shopStart.resume},
    {restockShop, resumeRestocking},
    {endShop, sharpeningStart.resume},
    {endSharpening, recyclingStart.resume},
    {takeMaterials, giveMaterialsInHall},  // the first step of the next lesson
    {giveMaterialsInRun, resumeCrafting},
    {giveMaterialsInHall, resumeCrafting},
    {takeCraftedItem, mazeStart.resume},
    {openGearToUnlock, resumeUnlocking},
    {chooseSocket, resumeWithOpenSocket},
    {endSocketing, towerStart.resume},
    {takeTowerReward, resumeAfterEnd},
    {rateAfterTower, resumeAfterEnd},

    // Analytics gets a report at each checkpoint. These are only needed for that, because an earlier checkpoint has
    // already saved the same `resumeAt`.
    {shopStart.waitInRun, shopStart.resume},
    {prepareShop, shopStart.resume},
    {resumeRestocking, resumeRestocking},
    {sharpeningStart.waitInRun, sharpeningStart.resume},
    {recyclingStart.waitInRun, recyclingStart.resume},
    {otherScreenBeforeCrafting, resumeCrafting},
    {mazeStart.waitInRun, mazeStart.resume},
    {towerStart.waitInRun, towerStart.resume},
    {tutorialEnded, resumeAfterEnd},
    // This one is only needed for analytics, too. The next session still starts with `giveGoldToUpgrade`: `endSelling`
    // has saved that for all heroes, and it counts as further ahead than `resumeUpgrading`. See `SavedProgress.h`.
    {giveGoldToUpgrade, resumeUpgrading},
};

const Checkpoint* FindCheckpoint(StepId step) {
  const auto* found = std::ranges::find(checkpoints, step, &Checkpoint::step);
  return found == std::end(checkpoints) ? nullptr : found;
}

}  // namespace tutorial
