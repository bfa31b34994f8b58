#pragma once
#include "game/app/Game.h"

// Starts a session as the game flow does, with all services that creatures need to fight.
void StartTestSession(app::Game& game);
