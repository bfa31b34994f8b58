#pragma once
#include <string>

namespace runs {

// Somebody without any sense presses, drags and types whatever he can for so many hours, while the window changes its
// size, the clock jumps and the save comes back damaged. Nothing may fall below zero, no error may reach the log, and
// from everywhere there must be a way back to the game. Tells what he has seen.
std::string PlayHavoc(int seed, double hours);

}  // namespace runs
