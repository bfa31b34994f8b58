#pragma once
#include <string>

#include "game/config/PlayerClass.h"

namespace runs {

// Many runs of the first dungeon in one game, each after the end of the last. Tells what there is at the start of each;
// an error if it grows.
std::string PlayAgain(int runs);

// The same with fights of the tower, the maze and the portals in turn.
std::string PlayModesAgain(int fights);

// The road of a new player, who goes on after a victory, tries again after a defeat, and spends his gold in between.
// Tells of each run until he has won so many dungeons; an error if he needs longer than so many hours.
std::string PlayRoad(int seed, config::PlayerClass playerClass, int dungeons, double hours);

}  // namespace runs
