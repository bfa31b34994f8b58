#pragma once
#include <string>

#include "game/config/PlayerClass.h"

namespace runs {

// What a dungeon of the hero's level asks of the player, on average from its entrance to the portal. Each row is for
// another player: one who waits for the right moment, one who uses each skill as soon as it is ready, and one who never
// presses anything.
std::string MeasureRhythm(config::PlayerClass hero, int level, double minutes);

}  // namespace runs
