#pragma once
#include "game/tutorial/Step.h"

namespace tutorial {

void Give(Gift gift);  // to whom the player plays

}  // namespace tutorial
