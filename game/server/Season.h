#pragma once
#include "engine/core/DateTime.h"
#include "game/online/ArenaRecords.h"

namespace server {

// An arena season lasts from Monday to Monday (UTC). It is identified by the Unix second in which it begins.
int64_t SeasonOf(engine::DateTime now);
constexpr int64_t seasonLength = 7 * 24 * 3600;  // in seconds

// Each league spans five stars, from Tin Lantern III up to Gold Lantern I. The King's league is above all others.
int LeagueAt(int stars);                                 // 0 is the lowest league
online::LeagueEnterRewardDto PrizeOfLeague(int league);  // for entering it for the first time in a season

// At the end of a season, a hero gets crystals for their stars, and more for their place in the ranking.
int PrizeOfStars(int stars);
int PrizeOfPlace(int place);

// Messages that describe all leagues and prizes to the game
online::SeasonConfigDto MakeSeasonConfig(int64_t season);
online::SeasonRewardResponse MakePrizeList();

}  // namespace server
