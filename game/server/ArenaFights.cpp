#include "game/server/ArenaFights.h"

#include <algorithm>

namespace server {

using online::ArenaFightResultEnum;

namespace {

// Ends the fight.
void CountResult(ArenaRecord& arena, int opponent, ArenaFightResultEnum result) {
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

}  // namespace

void BeginFight(ArenaRecord& arena, int opponent) {
  arena.openFight = opponent;
  // The game has already started the fight. So it counts even if another device has spent the last token.
  arena.fightTokens.count = std::max(0, arena.fightTokens.count - 1);
}

void GiveUpFight(ArenaRecord& arena) {
  if (arena.openFight != ArenaRecord::noFight) CountResult(arena, arena.openFight, heroLost);
}

bool EndFight(ArenaRecord& arena, int opponent, ArenaFightResultEnum result) {
  if (arena.openFight == ArenaRecord::noFight) {
    // A report is late or got lost. The last result against this opponent shows which one.
    switch (arena.results.at(static_cast<size_t>(opponent))) {
      case noResult:  // The beginning was never reported.
        BeginFight(arena, opponent);
        break;
      case heroLost:
        // The fight was given up before this report arrived. So that defeat is undone. The token is already paid.
        //
        // If the hero has really lost, and this is a second fight whose beginning was never reported, it looks the
        // same here. Then the hero is lucky.
        arena.stars += arena.lostStars.at(static_cast<size_t>(opponent));
        break;
      case heroWon:  // Nobody fights an opponent again after beating them.
        return false;
    }
  } else if (arena.openFight != opponent) {
    return false;  // the hero is fighting another one by now
  }
  CountResult(arena, opponent, result);
  return true;
}

}  // namespace server
