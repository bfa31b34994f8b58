#pragma once
#include <string>

namespace runs {

// A new player spends so many hours with the game. Each window that he sees, and the game every half minute, is drawn
// into build/gallery. Tells how far he has come; an error if he finds no way on.
std::string PlayEvening(int seed, double hours);

}  // namespace runs
