#pragma once
#include <string>

namespace runs {

// A new player, or one whose hero has reached a level, spends so many hours with the game. Each window that he sees,
// and now and then the game, is drawn into build/gallery. Tells how far he has come, and how fast.
std::string PlayEvening(int seed, double hours, int level = 1);

}  // namespace runs
