#pragma once
#include "game/app/Game.h"

// Begins a session as the game's flow does, with all that creatures use when they fight.
void Begin(app::Game& game);
