#pragma once
#include <string>

namespace runs {

// Plays with an account and kills the program at a random moment, again and again on the same data. With an even seed,
// it starts as a new player in the tutorial. The save found afterwards must be at most a few seconds old, and
// include whatever a result screen has shown. Returns the longest time that was lost. Uses the built-in game server
// unless an address is given.
std::string TestCrashRecovery(int seed, int kills, const std::string& server = {});

}  // namespace runs
