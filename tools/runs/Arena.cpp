/*
 * Tallies simulated arena fights by pair of hero type and opponent type, then adds the pairs up
 * into one line of win chance and length. Only the overall tally is judged, and only at 20 stars;
 * the same line then serves as the error text.
 */
#include "tools/runs/Arena.h"

#include <fmt/format.h>

#include <map>

#include "tests/bots/TypicalFights.h"

namespace runs {

using online::CharacterType;

namespace {

constexpr std::pair<config::PlayerClass, CharacterType> heroes[] = {{config::PlayerClass::Dwarf, CharacterType::Dwarf},
                                                                    {config::PlayerClass::Drow, CharacterType::Drow}};

}  // namespace

std::string PlayArena(const std::vector<int>& levels, int stars, int fights) {
  // Levels must not be empty. 100 fights at 3 levels with 2 heroes give 100 / 6 = 16 for each
  // combination, so 96 are played.
  const int fightsEach = std::max(1, fights / static_cast<int>(levels.size() * std::size(heroes)));
  std::map<std::pair<CharacterType, CharacterType>, FightTally> pairs;
  for (const int level : levels) {
    for (const auto& [hero, type] : heroes) {
      TypicalFights typical(hero, level);
      for (int i = 0; i < fightsEach; ++i) {
        // Opponents alternate, beginning with a Dwarf, so a single fight never meets a Drow.
        const auto other = i % 2 ? CharacterType::Drow : CharacterType::Dwarf;
        pairs[{type, other}] += typical.InArena(other, stars, 1000 * level + i);
      }
    }
  }

  FightTally all;
  std::string report;
  for (const auto& [pair, tally] : pairs) {
    all += tally;
    report += fmt::format("  {} against {} {:3.0f} % {:4.1f} s", engine::NameOf(pair.first),
                          engine::NameOf(pair.second), 100 * tally.Chance(), tally.Length());
  }
  report = fmt::format("{:>2} stars, level {:>2} to {:>2}: {:3.0f} % {:4.1f} s{}", stars, levels.front(), levels.back(),
                       100 * all.Chance(), all.Length(), report);
  const bool isFair = all.Chance() >= 0.6 && all.Chance() <= 0.8,
             isLongEnough = all.Length() >= 13 && all.Length() <= 20;
  if (stars == 20 && !(isFair && isLongEnough)) throw std::runtime_error(report);
  return report;
}

}  // namespace runs
