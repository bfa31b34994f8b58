#pragma once
#include <string>

namespace runs {

// Presses, drags and types at random for this many hours, while the window changes its size, the clock jumps and the
// save gets damaged. Nothing may fall below zero, no unexpected error may be logged, and there must always be a way
// back to the game. Returns a report.
std::string RunMonkeyTest(int seed, double hours);

}  // namespace runs
