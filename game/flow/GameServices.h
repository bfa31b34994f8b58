#pragma once
#include "game/app/AppContext.h"

namespace flow {

// Creates the services of the game, which exist until it is restarted. `Session.cpp` adds those that need a hero.
void MakeGameServices(app::AppContext& context);

}  // namespace flow
