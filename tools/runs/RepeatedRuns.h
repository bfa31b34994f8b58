#pragma once
#include <string>

namespace runs {

// Plays the first dungeon many times in one game, each run after the end of the last. Returns the memory and objects in
// use at the start of each run; throws if the memory grows.
std::string PlayRepeatedly(int runs);

// The same with fights in the tower, the maze and the portals in turn.
std::string PlayModesRepeatedly(int fights);

}  // namespace runs
