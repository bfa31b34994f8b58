#pragma once
#include "game/Program.h"

namespace runs {

// Plays up to the moment at which the hero stands in his dungeon; an error if it does not load. A peaceful dungeon is
// one without monsters.
void Begin(Program& game, bool isPeaceful = false);

}  // namespace runs
