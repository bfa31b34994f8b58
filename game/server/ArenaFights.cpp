#include "game/server/ArenaFights.h"

#include <algorithm>

namespace server {

using online::ArenaFightResultEnum;

void BeginFight(ArenaRecord& arena, int opponent) {
  arena.openFight = opponent;
  // The game has already started the fight. So it counts even if another device has spent the last token.
  arena.fightTokens.count = std::max(0, arena.fightTokens.count - 1);
}

// Ends the open fight.
static void CountResult(ArenaRecord& arena, int opponent, ArenaFightResultEnum result) {
  arena.openFight = ArenaRecord::noFight;
  arena.results.at(static_cast<size_t>(opponent)) = result;

  const bool isCancelled = result == noResult;
  if (isCancelled) {
    ++arena.fightTokens.count;  // returns the token
    return;
  }
  arena.hasFought = true;
  if (result == heroWon) {
    ++arena.stars;
  } else {
    const int lostStars = std::min(1, arena.stars);  // a hero without stars can't lose any
    arena.stars -= lostStars;
    arena.lostStars.at(static_cast<size_t>(opponent)) = lostStars;
  }
}

void GiveUpFight(ArenaRecord& arena) {
  if (arena.openFight != ArenaRecord::noFight) CountResult(arena, arena.openFight, heroLost);
}

bool EndFight(ArenaRecord& arena, int opponent, ArenaFightResultEnum result) {
  if (arena.openFight == opponent) {
    CountResult(arena, opponent, result);
    return true;
  }
  const bool isFightingAnother = arena.openFight != ArenaRecord::noFight;
  if (isFightingAnother) return false;

  // No fight is open, so a report got lost or is late. The last result against this opponent shows which one.
  const ArenaFightResultEnum lastResult = arena.results.at(static_cast<size_t>(opponent));
  if (lastResult == heroWon) return false;  // nobody fights an opponent again after beating them

  if (lastResult == heroLost) {
    // This report is late, and the fight has been given up in the meantime. The real result replaces that defeat.
    //
    // After a real defeat, a new fight looks the same if its beginning was never reported. Then the hero is lucky,
    // because that defeat is replaced, too.
    arena.stars += arena.lostStars.at(static_cast<size_t>(opponent));
  } else {
    // The beginning was never reported, so the token still has to be paid.
    BeginFight(arena, opponent);
  }
  CountResult(arena, opponent, result);
  return true;
}

}  // namespace server
