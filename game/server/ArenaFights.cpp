#include "game/server/ArenaFights.h"

#include <algorithm>

#include "game/foundation/Numbers.h"

namespace server {

using online::ArenaFightResultEnum;

void BeginFight(ArenaRecord& arena, int opponent) {
  arena.openFight = opponent;
  // The game has already started the fight. So it counts even if there seem to be no tokens left.
  arena.fightTokens.count = std::max(0, arena.fightTokens.count - 1);
}

// Ends the open fight.
static void CountResult(ArenaRecord& arena, int opponent, ArenaFightResultEnum result) {
  arena.openFight = ArenaRecord::noFight;
  arena.results.at(static_cast<size_t>(opponent)) = result;

  const bool isCancelled = result == online::noResult;
  if (isCancelled) {
    arena.fightTokens.count = foundation::Sum(arena.fightTokens.count, 1);  // returns the token
    return;
  }
  arena.hasFought = true;
  arena.stars = std::max(0, arena.stars + (result == online::heroWon ? 1 : -1));
}

void GiveUpFight(ArenaRecord& arena) {
  if (arena.openFight != ArenaRecord::noFight) CountResult(arena, arena.openFight, online::heroLost);
}

bool EndFight(ArenaRecord& arena, int opponent, ArenaFightResultEnum result) {
  if (arena.openFight == opponent) {
    CountResult(arena, opponent, result);
    return true;
  }
  const bool isFightingAnother = arena.openFight != ArenaRecord::noFight;
  if (isFightingAnother) return false;

  const bool isBeaten = arena.results.at(static_cast<size_t>(opponent)) == online::heroWon;
  if (isBeaten) return false;   // nobody fights an opponent again after beating them
  BeginFight(arena, opponent);  // the report of the beginning got lost, or a new session has begun since
  CountResult(arena, opponent, result);
  return true;
}

}  // namespace server
