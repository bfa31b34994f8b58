#pragma once
#include "engine/core/DateTime.h"
#include "game/online/ArenaRecords.h"

namespace server {

// A season of the arena lasts from Monday to Monday (UTC). It is known by the Unix second of its beginning.
int64_t SeasonOf(engine::DateTime now);
online::SeasonConfigDto TellSeason(int64_t season);

// A league has five stars, from Tin Lantern III up to Gold Lantern I. Above them all is the King's.
int LeagueAt(int stars);  // counted from 0, the lowest
online::LeagueEnterRewardDto PrizeOfLeague(int league);

// What the stars and the place at the end of the season bring, in crystals.
online::SeasonRewardResponse TellPrizes();
int PrizeOfStars(int stars);
int PrizeOfPlace(int place);

// Nobody else is here: 200 heroes are invented, who come to their stars evenly in the course of the season.
std::vector<online::LeaderboardEntryDto> TellRanks(int64_t season, engine::DateTime now, online::CharacterType hero,
                                                   std::string_view language);
int PlaceWith(int stars, int64_t season, engine::DateTime now);  // before all who have as many

}  // namespace server
