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

constexpr int leagues = 13, starsPerLeague = 5;  // four lanterns with three leagues each, and the King's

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

constexpr int inventedHeroes = 200;

int StarsOf(int rank, double seasonProgress) {
  constexpr double maxStars = 80, exponent = 1.6;
  const double starsAtEnd = maxStars * std::pow(1 - static_cast<double>(rank) / inventedHeroes, exponent);
  return static_cast<int>(std::lround(starsAtEnd * (1 + seasonProgress) / 2));
}

double SeasonProgress(int64_t season, engine::DateTime now) {
  return std::clamp(static_cast<double>(now.UnixSeconds() - season) / week, 0.0, 1.0);
}

}  // namespace

int64_t SeasonOf(engine::DateTime now) {
  const int sinceMonday = (static_cast<int>(now.DayOfWeek()) + 6) % 7;
  return (now.Date() - std::chrono::days(sinceMonday)).UnixSeconds();
}

int LeagueAt(int stars) {
  return std::clamp(stars / starsPerLeague, 0, leagues - 1);
}

online::LeagueEnterRewardDto PrizeOfLeague(int league) {
  online::LeagueEnterRewardDto prize{.LeagueNr = leagues - 1 - league};     // messages count from the highest league
  if (league > 0) prize.FirstEnterReward = Crystals(2 + (league - 1) / 3);  // one more after every three leagues
  return prize;
}

online::SeasonConfigDto MakeSeasonConfig(int64_t season) {
  online::SeasonConfigDto result{
      .LastModified = season, .StartUnixTimeSeconds = season, .EndUnixTimeSeconds = season + week};
  for (int league = 0; league < leagues; ++league) {
    const int lowest = league * starsPerLeague;
    const auto prize = PrizeOfLeague(league);
    result.Leagues.push_back({.Id = prize.LeagueNr,
                              .ResourceId = league,
                              .LowerRating = lowest,
                              .UpperRating = league == leagues - 1 ? noEnd : lowest + starsPerLeague - 1,
                              .FirstEnterReward = prize.FirstEnterReward});
    if (prize.FirstEnterReward) result.LeagueEnterRewards.push_back(prize);
  }
  int first = 1;
  for (const auto& [last, crystals] : byPlace) {
    result.SeasonEndTopPlacesRewards.push_back({first, last, Crystals(crystals)});
    if (last != noEnd) first = last + 1;
  }
  return result;
}

online::SeasonRewardResponse MakePrizeList() {
  online::SeasonRewardResponse result;
  for (size_t i = 0; i < std::size(byStars); ++i) {
    const bool isLast = i + 1 == std::size(byStars);
    const int lastStars = isLast ? noEnd : byStars[i + 1].number - 1;
    result.SeasonRewards.push_back({byStars[i].number, lastStars, byStars[i].crystals});
  }
  constexpr int singlePlaces = 5;  // with a prize of their own
  for (int place = 1; place <= singlePlaces; ++place) result.TopRewards.push_back({place, PrizeOfPlace(place)});
  return result;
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

std::vector<online::LeaderboardEntryDto> MakeLeaderboard(int64_t season, engine::DateTime now,
                                                         online::CharacterType hero, std::string_view language) {
  constexpr int nameStep = 7;  // shares no factor with the number of names, so no two heroes have the same
  std::vector<online::LeaderboardEntryDto> entries;
  for (int i = 0; i < inventedHeroes; ++i) {
    const int stars = StarsOf(i, SeasonProgress(season, now));
    entries.push_back(
        {.CharacterId = std::to_string(i),
         .CharacterName = InventedName(hero, static_cast<int>(season / week % 1000) + nameStep * i, language),
         .Rating = stars,
         .RatingAchieved = stars,
         .Stars = stars,
         .Place = i + 1});
  }
  return entries;
}

int PlaceWith(int stars, int64_t season, engine::DateTime now) {
  int place = 1;
  while (place <= inventedHeroes && StarsOf(place - 1, SeasonProgress(season, now)) > stars) ++place;
  return place;
}

}  // namespace server
