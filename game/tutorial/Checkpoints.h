#pragma once
#include "game/tutorial/Step.h"

namespace tutorial {

// If the player quits, the next session goes on from the last checkpoint. Most checkpoints are between two lessons.
// Others are in the middle of one, because the player can't do the first part twice.
//
// For example, the player wins the first boss fight, and quits. `takeLoot` was a checkpoint. So the next session starts
// with the step `resumeEquippingGear`, which waits until the player is back in the dungeon. There, the lesson on
// equipping the loot begins.
std::vector<Step> ResumingSteps();              // all steps like `resumeEquippingGear`
void SetCheckpoints(std::vector<Step>& steps);  // sets `resumeAt` in all steps like `takeLoot`

}  // namespace tutorial
