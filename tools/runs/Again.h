#pragma once
#include <string>

namespace runs {

// Many runs of the first dungeon in one game, each after the end of the last. Tells what there is at the start of each;
// an error if it grows.
std::string PlayAgain(int runs);

// The same with fights of the tower, the maze and the portals in turn.
std::string PlayModesAgain(int fights);

// The road of a new player, who goes on after a victory and tries again after a defeat. Tells of each run.
std::string PlayRoad(int runs);

}  // namespace runs
