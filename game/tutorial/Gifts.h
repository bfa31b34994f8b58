#pragma once
#include "game/tutorial/Step.h"

namespace tutorial {

void Give(Gift gift);  // to the current hero

}  // namespace tutorial
