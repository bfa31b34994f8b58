#pragma once
#include <string>

class PlayedGame;

namespace runs {

// Takes the player's hero to a level. He has what a player has who got there by himself, and comes back the next day:
// what waited was meant for a beginner.
void Reach(PlayedGame& game, int level);

// A new player, or one whose hero has reached a level, spends so many hours with the game. Each window that he sees,
// and now and then the game, is drawn into build/gallery. Tells how far he has come, and how fast.
std::string PlayEvening(int seed, double hours, int level = 1);

}  // namespace runs
