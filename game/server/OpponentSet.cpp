#include "game/server/OpponentSet.h"

#include "engine/data/Signer.h"
#include "game/config/Tables.h"
#include "game/server/Names.h"
#include "game/server/Opponents.h"

namespace server {

namespace {

std::string OpponentIdOf(const ArenaRecord& arena, int index) {
  return fmt::format("{}-{}", arena.opponentSet, index);
}

// Each hero meets different opponents, because each has entered the arena for the first time at another moment
// (`founded`). The player's id would differ as well. But it is random, and automatic runs of the game must always meet
// the same opponents.
int SeedOf(const ArenaRecord& arena, online::CharacterType hero) {
  const std::string digest =
      engine::DigestOf(fmt::format("{} {} {}", online::ToId(hero), arena.founded, arena.opponentSet));
  return std::stoi(digest.substr(0, 7), nullptr, 16);  // 7 hexadecimal digits fit into an int
}

// How far an opponent's level is below the hero's. Heroes with few stars also meet weaker opponents. Otherwise, many
// would only lose: while the game is closed, a hero's level rises faster than their gear improves.
int LevelsBelow(int index, int stars) {
  constexpr int fewStars = 20;
  return stars < fewStars ? opponentCount - 1 - index : 0;  // 2, 1 and 0 levels
}

}  // namespace

std::vector<online::ArenaBotDto> MakeOpponentSet(const ArenaRecord& arena, online::CharacterType hero,
                                                 const config::Tables& tables, const std::string& language) {
  const int heroLevel = tables.levels.Clamp(arena.level);
  const int firstSeed = SeedOf(arena, hero);
  std::vector<online::ArenaBotDto> opponents;
  for (int index = 0; index < opponentCount; ++index) {
    const int seed = firstSeed + index;
    const auto type = static_cast<online::CharacterType>(seed % 2);  // both classes in every set
    const Matchup matchup{
        .hero = hero, .opponent = type, .level = heroLevel - LevelsBelow(index, arena.stars), .stars = arena.stars};
    online::ArenaBotDto opponent = MakeOpponent(tables, matchup, seed);
    opponent.Id = OpponentIdOf(arena, index);
    // Every other seed is for this class, so half of it counts through all names. Those of a set still differ.
    opponent.Name = InventedName(type, seed / 2, language);
    opponent.Result = arena.results.at(static_cast<size_t>(index));
    opponents.push_back(std::move(opponent));
  }
  return opponents;
}

std::optional<int> FindOpponent(const ArenaRecord& arena, const std::string& opponentId) {
  for (int index = 0; index < opponentCount; ++index)
    if (OpponentIdOf(arena, index) == opponentId) return index;
  return {};
}

}  // namespace server
