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
  if (result == online::heroWon) {
    ++arena.stars;
  } else {
    int& lostStars = arena.lostStars.at(static_cast<size_t>(opponent));  // stored for `UndoDefeat`
    lostStars = std::min(1, arena.stars);                                // a hero without stars can't lose any
    arena.stars -= lostStars;
  }
}

static void UndoDefeat(ArenaRecord& arena, int opponent) {
  arena.stars += arena.lostStars.at(static_cast<size_t>(opponent));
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

  // No fight is open, so a report is late or got lost.
  const ArenaFightResultEnum lastResult = arena.results.at(static_cast<size_t>(opponent));
  if (lastResult == online::heroWon) return false;  // nobody fights an opponent again after beating them
  if (lastResult == online::heroLost)
    UndoDefeat(arena, opponent);  // this report is probably late, so `GiveUpFight` has already counted a defeat
  else
    BeginFight(arena, opponent);  // the report of the beginning got lost
  CountResult(arena, opponent, result);
  return true;
}

}  // namespace server
