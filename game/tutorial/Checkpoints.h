#pragma once
#include "game/tutorial/Step.h"

namespace tutorial {

// If the player quits, the next session goes on from the last checkpoint. Most checkpoints are between two lessons.
// Others are in the middle of one, because the player can't do the first part twice.
//
// For example, when the player has won the first boss fight, the step `takeLoot` begins. It is a checkpoint. If the
// player quits now, the next session doesn't start with the fight, but with `resumeEquippingGear`. That step waits
// until the game has loaded, and then leads to the lesson on equipping the loot.
struct Checkpoint {
  StepId step;      // the game saves as soon as this step begins
  StepId resumeAt;  // the next session then starts with this one
};

const Checkpoint* FindCheckpoint(StepId step);  // null if the step isn't one

}  // namespace tutorial
