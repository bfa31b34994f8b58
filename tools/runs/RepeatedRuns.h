#pragma once
#include <string>

#include "game/config/PlayerClass.h"

namespace runs {

// Plays the first dungeon many times in one game, each run after the end of the last. Returns the memory and objects in
// use at the start of each run; throws if the memory grows.
std::string PlayRepeatedly(int runs);

// The same with fights in the tower, the maze and the portals in turn.
std::string PlayModesRepeatedly(int fights);

// Plays as a new player, who continues after a victory, tries again after a defeat and spends their gold in between.
// Does so once for each seed, because luck makes a difference of up to half an hour. Returns a report on each run until
// `dungeons` are won; throws if that takes longer than `hours` on average.
std::string PlayCampaigns(int seeds, config::PlayerClass playerClass, int dungeons, double hours);

}  // namespace runs
