#include "game/server/Ranking.h"

#include <algorithm>
#include <cmath>

#include "game/server/Names.h"
#include "game/server/Season.h"

namespace server {

namespace {

constexpr int inventedHeroes = 200;

// From 0 at the start of the season to 1 at its end.
double SeasonProgress(int64_t season, engine::DateTime now) {
  return std::clamp(static_cast<double>(now.UnixSeconds() - season) / seasonLength, 0.0, 1.0);
}

// The stars of the invented hero who has `ahead` others ahead of them. The first one ends the season with 80 stars. Due
// to the exponent, only few heroes have many stars.
int StarsOf(int ahead, double seasonProgress) {
  constexpr double mostStars = 80, exponent = 1.6;
  const double starsAtEnd = mostStars * std::pow(1 - static_cast<double>(ahead) / inventedHeroes, exponent);
  return static_cast<int>(std::lround(starsAtEnd * (1 + seasonProgress) / 2));
}

std::vector<online::LeaderboardEntryDto> MakeInventedHeroes(int64_t season, engine::DateTime now,
                                                            online::CharacterType hero, std::string_view language) {
  const int firstName = static_cast<int>(season / seasonLength % 1000);  // other names in each season
  constexpr int nameStep = 7;  // shares no factor with the number of names, so no two heroes have the same
  std::vector<online::LeaderboardEntryDto> entries;
  for (int i = 0; i < inventedHeroes; ++i) {
    const int stars = StarsOf(i, SeasonProgress(season, now));
    entries.push_back({.CharacterId = std::to_string(i),
                       .CharacterName = InventedName(hero, firstName + nameStep * i, language),
                       .Rating = stars,
                       .RatingAchieved = stars,
                       .Stars = stars,
                       .Place = i + 1});
  }
  return entries;
}

}  // namespace

int PlaceWith(int stars, int64_t season, engine::DateTime now) {
  int ahead = 0;
  while (ahead < inventedHeroes && StarsOf(ahead, SeasonProgress(season, now)) > stars) ++ahead;
  return ahead + 1;
}

online::SeasonDto MakeRanking(const ArenaRecord& arena, online::CharacterType hero, engine::DateTime now,
                              std::string_view language) {
  const int place = PlaceWith(arena.stars, arena.season, now);
  const online::LeaderboardEntryDto player{
      .CharacterId = online::ToId(hero),  // needs no name, because the game knows it
      .Rating = arena.stars,
      .RatingAchieved = arena.mostStars,
      .Stars = arena.stars,
      .Place = place};

  // All invented heroes from the player's place on move down.
  std::vector<online::LeaderboardEntryDto> entries = MakeInventedHeroes(arena.season, now, hero, language);
  const auto next = entries.begin() + place - 1;
  for (auto entry = next; entry != entries.end(); ++entry) ++entry->Place;
  entries.insert(next, player);

  return {.Id = std::to_string(arena.season),
          .StartUnixTimeSeconds = arena.season,
          .EndUnixTimeSeconds = arena.season + seasonLength,
          .Leaderboard = std::move(entries),
          .OwnPosition = player};
}

}  // namespace server
