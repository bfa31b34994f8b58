#include "game/server/Season.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <limits>

#include "game/server/Names.h"

namespace server {

namespace {

constexpr int64_t week = 7 * 24 * 3600;
constexpr int noEnd = std::numeric_limits<int>::max();

constexpr int leagues = 13, starsOfLeague = 5;

struct Prize {
  int number, crystals;
};
// By minimum number of stars.
constexpr Prize byStars[] = {{5, 5},    {10, 6},   {15, 7},   {20, 8},   {25, 10},  {30, 12},  {35, 15},
                             {40, 20},  {45, 25},  {50, 30},  {55, 40},  {60, 50},  {65, 60},  {70, 80},
                             {75, 100}, {80, 125}, {85, 150}, {90, 175}, {95, 200}, {100, 250}};
// By lowest place that still gets the prize.
constexpr Prize byPlace[] = {{1, 500}, {2, 400}, {3, 300}, {4, 200},  {5, 100},
                             {10, 60}, {25, 40}, {50, 25}, {100, 15}, {noEnd, 5}};

online::RewardDto Crystals(int amount) {
  return {.Container = {.Hard = online::HardResourceDto{amount}}};
}

constexpr int invented = 200;

int StarsOf(int number, double shareOfSeason) {
  constexpr double most = 80, bend = 1.6;
  const double atTheEnd = most * std::pow(1 - static_cast<double>(number) / invented, bend);
  return static_cast<int>(std::lround(atTheEnd * (1 + shareOfSeason) / 2));
}

double ShareOf(int64_t season, engine::DateTime now) {
  return std::clamp(static_cast<double>(now.UnixSeconds() - season) / week, 0.0, 1.0);
}

}  // namespace

int64_t SeasonOf(engine::DateTime now) {
  const int sinceMonday = (static_cast<int>(now.DayOfWeek()) + 6) % 7;
  return (now.Date() - std::chrono::days(sinceMonday)).UnixSeconds();
}

int LeagueAt(int stars) {
  return std::clamp(stars / starsOfLeague, 0, leagues - 1);
}

online::LeagueEnterRewardDto PrizeOfLeague(int league) {
  online::LeagueEnterRewardDto prize{.LeagueNr = leagues - 1 - league};
  if (league > 0) prize.FirstEnterReward = Crystals(2 + (league - 1) / 3);
  return prize;
}

online::SeasonConfigDto TellSeason(int64_t season) {
  online::SeasonConfigDto told{
      .LastModified = season, .StartUnixTimeSeconds = season, .EndUnixTimeSeconds = season + week};
  for (int league = 0; league < leagues; ++league) {
    const int lowest = league * starsOfLeague;
    const auto prize = PrizeOfLeague(league);
    told.Leagues.push_back({.Id = prize.LeagueNr,
                            .ResourceId = league,
                            .LowerRating = lowest,
                            .UpperRating = league == leagues - 1 ? noEnd : lowest + starsOfLeague - 1,
                            .FirstEnterReward = prize.FirstEnterReward});
    if (prize.FirstEnterReward) told.LeagueEnterRewards.push_back(prize);
  }
  int first = 1;
  for (const auto& [last, crystals] : byPlace) {
    told.SeasonEndTopPlacesRewards.push_back({first, last, Crystals(crystals)});
    if (last != noEnd) first = last + 1;
  }
  return told;
}

online::SeasonRewardResponse TellPrizes() {
  online::SeasonRewardResponse told;
  for (const Prize& prize : byStars) {
    const bool isLast = &prize == std::end(byStars) - 1;
    told.SeasonRewards.push_back({prize.number, isLast ? noEnd : (&prize + 1)->number - 1, prize.crystals});
  }
  for (int place = 1; place <= 5; ++place) told.TopRewards.push_back({place, PrizeOfPlace(place)});
  return told;
}

int PrizeOfStars(int stars) {
  int crystals = 0;
  for (const Prize& prize : byStars)
    if (stars >= prize.number) crystals = prize.crystals;
  return crystals;
}

int PrizeOfPlace(int place) {
  return std::ranges::find_if(byPlace, [place](const Prize& prize) { return place <= prize.number; })->crystals;
}

std::vector<online::LeaderboardEntryDto> TellRanks(int64_t season, engine::DateTime now, online::CharacterType hero,
                                                   std::string_view language) {
  constexpr int apart = 7;
  std::vector<online::LeaderboardEntryDto> ranks;
  for (int i = 0; i < invented; ++i) {
    const int stars = StarsOf(i, ShareOf(season, now));
    ranks.push_back({.CharacterId = std::to_string(i),
                     .CharacterName = InventedName(hero, static_cast<int>(season / week % 1000) + apart * i, language),
                     .Rating = stars,
                     .RatingAchieved = stars,
                     .Stars = stars,
                     .Place = i + 1});
  }
  return ranks;
}

int PlaceWith(int stars, int64_t season, engine::DateTime now) {
  int place = 1;
  while (place <= invented && StarsOf(place - 1, ShareOf(season, now)) > stars) ++place;
  return place;
}

}  // namespace server
