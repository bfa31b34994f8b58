#pragma once
#include <string>

namespace runs {

// Many runs of the first dungeon in one game, each after the end of the last. Tells what there is at the start of each;
// an error if it grows.
std::string PlayAgain(int runs);

}  // namespace runs
