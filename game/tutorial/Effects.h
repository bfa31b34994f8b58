#pragma once
#include "game/tutorial/Step.h"

namespace tutorial {

void Apply(Effect effect);  // for the current hero

}  // namespace tutorial
