/*
 * Divides time into weekly arena seasons and stars into leagues, and looks up the crystals for
 * stars and places in two fixed tables. It keeps no state, so the functions can be called in any
 * order. The messages at the end are built from the same tables and functions that determine the
 * prizes, so a changed row changes both what the game announces and what a hero gets.
 */
#include "game/server/Season.h"

#include <algorithm>
#include <limits>

namespace server {

namespace {

constexpr int leagues = 13;  // three for each of the four lanterns, and the King's
constexpr int starsPerLeague = 5;
constexpr int unlimited = std::numeric_limits<int>::max();

// Must stay sorted by stars: PrizeOfStars takes the last row that is reached, and MakePrizeList
// ends each row just before the next one.
constexpr struct {
  int minStars, crystals;
} prizesForStars[] = {{5, 5},    {10, 6},   {15, 7},   {20, 8},   {25, 10},  {30, 12},  {35, 15},
                      {40, 20},  {45, 25},  {50, 30},  {55, 40},  {60, 50},  {65, 60},  {70, 80},
                      {75, 100}, {80, 125}, {85, 150}, {90, 175}, {95, 200}, {100, 250}};

// Must stay sorted by place. A row begins right after the lastPlace of the row before it. The
// unlimited row at the end guarantees that PrizeOfPlace finds a row.
constexpr struct {
  int lastPlace, crystals;
} prizesForPlaces[] = {{1, 500}, {2, 400}, {3, 300}, {4, 200},  {5, 100},
                       {10, 60}, {25, 40}, {50, 25}, {100, 15}, {unlimited, 5}};

online::RewardDto Crystals(int amount) {
  return {.Container = {.Hard = online::HardResourceDto{amount}}};
}

}  // namespace

int64_t SeasonOf(engine::DateTime now) {
  // Monday gives 0, Wednesday (3 + 6) % 7 = 2 and Sunday (0 + 6) % 7 = 6, so a Sunday still
  // belongs to the season that began six days earlier.
  const int daysSinceMonday = (static_cast<int>(now.DayOfWeek()) + 6) % 7;  // the enum begins with Sunday
  return (now.Date() - std::chrono::days(daysSinceMonday)).UnixSeconds();
}

int LeagueAt(int stars) {
  // 7 stars give league 1. From 60 stars on it is league 12: 100 / 5 = 20 is clamped to that.
  return std::clamp(stars / starsPerLeague, 0, leagues - 1);
}

online::LeagueEnterRewardDto PrizeOfLeague(int league) {
  online::LeagueEnterRewardDto prize{.LeagueNr = leagues - 1 - league};    // in messages, 0 is the highest league
  const bool isLowest = league == 0;                                       // every hero begins there
  // Leagues 1 to 3 give 2 crystals, 4 to 6 give 3, and league 12 gives 2 + 11 / 3 = 5.
  if (!isLowest) prize.FirstEnterReward = Crystals(2 + (league - 1) / 3);  // one more after every three leagues
  return prize;
}

int PrizeOfStars(int stars) {
  int crystals = 0;
  // With 12 stars, the rows for 5 and 10 both match and the later one wins, which gives 6
  // crystals. Below 5 stars, the result stays 0.
  for (const auto& prize : prizesForStars)
    if (stars >= prize.minStars) crystals = prize.crystals;
  return crystals;
}

int PrizeOfPlace(int place) {
  // Place 7 is beyond the row that ends at 5, so it gets the 60 crystals of the row that ends at
  // 10.
  return std::ranges::find_if(prizesForPlaces, [place](const auto& prize) { return place <= prize.lastPlace; })
      ->crystals;
}

// Messages

online::SeasonConfigDto MakeSeasonConfig(int64_t season) {
  online::SeasonConfigDto config{
      .LastModified = season, .StartUnixTimeSeconds = season, .EndUnixTimeSeconds = season + seasonLength};

  for (int league = 0; league < leagues; ++league) {
    const bool isHighest = league == leagues - 1;
    const int minStars = league * starsPerLeague;
    const auto prize = PrizeOfLeague(league);
    // League 3 covers 15 to 19 stars and gets the Id 12 - 3 = 9.
    config.Leagues.push_back({.Id = prize.LeagueNr,
                              .ResourceId = league,
                              .LowerRating = minStars,
                              .UpperRating = isHighest ? unlimited : minStars + starsPerLeague - 1,
                              .FirstEnterReward = prize.FirstEnterReward});
    if (prize.FirstEnterReward) config.LeagueEnterRewards.push_back(prize);
  }

  for (size_t i = 0; i < std::size(prizesForPlaces); ++i) {
    // The row that ends at place 10 begins at 5 + 1 = 6.
    const int firstPlace = i == 0 ? 1 : prizesForPlaces[i - 1].lastPlace + 1;
    config.SeasonEndTopPlacesRewards.push_back({.LowerPlace = firstPlace,
                                                .UpperPlace = prizesForPlaces[i].lastPlace,
                                                .TopPlacesReward = Crystals(prizesForPlaces[i].crystals)});
  }
  return config;
}

online::SeasonRewardResponse MakePrizeList() {
  online::SeasonRewardResponse list;
  for (size_t i = 0; i < std::size(prizesForStars); ++i) {
    const bool isLast = i + 1 == std::size(prizesForStars);
    list.SeasonRewards.push_back({.MinRating = prizesForStars[i].minStars,
                                  .MaxRating = isLast ? unlimited : prizesForStars[i + 1].minStars - 1,
                                  .CrystalsBySeasonEnd = prizesForStars[i].crystals});
  }
  // Must match the number of rows at the start of prizesForPlaces that cover just one place.
  constexpr int singlePlaces = 5;  // with a prize of their own
  for (int place = 1; place <= singlePlaces; ++place)
    list.TopRewards.push_back({.PlaceNumber = place, .CrystalsReward = PrizeOfPlace(place)});
  return list;
}

}  // namespace server
