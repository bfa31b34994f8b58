#pragma once
#include "game/tutorial/Step.h"

namespace tutorial {

// If the player has quit in the middle of the tutorial, the next session starts with one of these steps, such as
// `resumeEquippingGear`. It waits until the game has loaded and the player can go on, and then leads to the right
// lesson. `Step::resumeAt` says which one it is.
std::vector<Step> ResumingSteps();

}  // namespace tutorial
