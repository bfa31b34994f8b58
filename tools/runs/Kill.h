#pragma once
#include <string>

namespace runs {

// Plays with an account, every second time as a new player with his lessons, and kills the program at a random moment,
// again and again on the same data. What is found afterwards must be what was there a moment before, and whatever a
// result screen has shown. Tells of the longest time that was lost. The game server stands within the program, unless
// an address is given.
std::string KillAndGoOn(int seed, int kills, const std::string& server = {});

}  // namespace runs
