#pragma once
#include <string>

namespace runs {

// A new player goes through all lessons, and presses whatever he likes in between. Tells how long it took him.
std::string TakeLessons(int seed);

}  // namespace runs
