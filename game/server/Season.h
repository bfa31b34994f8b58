#pragma once
#include "engine/core/DateTime.h"
#include "game/online/ArenaRecords.h"

namespace server {

// An arena season lasts from Monday to Monday (UTC). It is identified by the Unix second in which it begins.
int64_t SeasonOf(engine::DateTime now);
online::SeasonConfigDto MakeSeasonConfig(int64_t season);

// Each league spans five stars, from Tin Lantern III up to Gold Lantern I. The King's league is above all others.
int LeagueAt(int stars);  // 0 is the lowest league
online::LeagueEnterRewardDto PrizeOfLeague(int league);

// Prizes in crystals for stars and place at the end of a season.
online::SeasonRewardResponse MakePrizeList();
int PrizeOfStars(int stars);
int PrizeOfPlace(int place);

// There are no other players here, so the rankings are filled with 200 invented heroes. They gain stars steadily over
// the course of the season.
std::vector<online::LeaderboardEntryDto> MakeLeaderboard(int64_t season, engine::DateTime now,
                                                         online::CharacterType hero, std::string_view language);
int PlaceWith(int stars, int64_t season, engine::DateTime now);  // ranked ahead of ties

}  // namespace server
