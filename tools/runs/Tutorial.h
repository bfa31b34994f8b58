#pragma once
#include <string>

namespace runs {

// Plays the whole tutorial as a new player who presses random things in between. Returns how long it took.
std::string PlayTutorial(int seed);

}  // namespace runs
