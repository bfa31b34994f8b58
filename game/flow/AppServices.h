#pragma once
#include "game/flow/AppContext.h"

namespace flow {

// Creates the services of the game, which exist until it is restarted. `Session.cpp` adds those that need a hero.
void MakeAppServices(AppContext& context);

}  // namespace flow
