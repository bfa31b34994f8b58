#include "game/tutorial/Checkpoints.h"

#include <algorithm>

#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace ids;

namespace {

// As soon as `step` begins, the game saves that the next session starts with `resumeAt`. Most of these are called
// `resume...`: they wait until the game has loaded, and then lead to the lesson. See `ResumingSteps.h`.
struct Checkpoint {
  StepId step;
  StepId resumeAt;
};

// In the order in which players get to them. If several have the same `resumeAt`, there is more than one way to that
// part of the tutorial.
constexpr Checkpoint checkpoints[] = {
    // The first skill
    {waitForLevel2, resumeLearning},
    {chooseSkill, resumeEquippingSkill},
    {equipSkill, resumeEquippingSkill},
    {endLearning, resumeBeforeBoss},

    // The first boss, and its loot. `takeLoot` begins as soon as the hero has won. So it is saved together with the
    // loot, which can't be won twice.
    {takeLoot, resumeEquippingGear},
    {closeGearChoice, resumeSelling},
    {endSelling, giveGoldToUpgrade},

    // Upgrading a skill. The first row has no effect: sessions still start with `giveGoldToUpgrade`, which was saved
    // before. Its number is higher, so it counts as further ahead.
    {giveGoldToUpgrade, resumeUpgrading},
    {endUpgrading, resumeBeforeObject},
    {waitForLevel6Elsewhere, resumeBeforeObject},

    // The lessons in the hall
    {questsStart.waitInRun, questsStart.resume},
    {endQuests, shopStart.resume},
    {shopStart.waitInRun, shopStart.resume},
    {prepareShop, shopStart.resume},
    {restockShop, resumeRestocking},
    {resumeRestocking, resumeRestocking},  // already saved
    {endShop, sharpeningStart.resume},
    {sharpeningStart.waitInRun, sharpeningStart.resume},
    {endSharpening, recyclingStart.resume},
    {recyclingStart.waitInRun, recyclingStart.resume},
    {takeMaterials, giveMaterialsInHall},
    {giveMaterialsInRun, resumeCrafting},
    {giveMaterialsInHall, resumeCrafting},
    {otherScreenBeforeCrafting, resumeCrafting},
    {takeCraftedItem, mazeStart.resume},
    {mazeStart.waitInRun, mazeStart.resume},
    {openGearToUnlock, resumeUnlocking},
    {chooseSocket, resumeWithOpenSocket},
    {endSocketing, towerStart.resume},
    {towerStart.waitInRun, towerStart.resume},
    {takeTowerReward, resumeAfterEnd},
    {rateAfterTower, resumeAfterEnd},
    {tutorialEnded, resumeAfterEnd},
};

}  // namespace

void SetCheckpoints(std::vector<Step>& steps) {
  for (Step& step : steps) {
    const auto checkpoint = std::ranges::find(checkpoints, step.id, &Checkpoint::step);
    if (checkpoint != std::end(checkpoints)) step.resumeAt = checkpoint->resumeAt;
  }
}

}  // namespace tutorial
