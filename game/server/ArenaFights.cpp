#include "game/server/ArenaFights.h"

#include <algorithm>

namespace server {

using online::ArenaFightResultEnum;

namespace {

// Ends the open fight.
void CountResult(ArenaRecord& arena, ArenaFightResultEnum result) {
  const auto opponent = static_cast<size_t>(arena.openFight);
  arena.openFight = -1;
  arena.results.at(opponent) = result;

  if (result == undecided) {
    ++arena.fightTokens.count;  // returns the token of a cancelled fight
    return;
  }
  arena.hasFought = true;
  if (result == heroWon) {
    ++arena.stars;
  } else {
    const int lostStars = std::min(1, arena.stars);  // a hero without stars can't lose any
    arena.stars -= lostStars;
    arena.lostStars.at(opponent) = lostStars;
  }
}

// Opens a fight whose end has been reported, although no fight is open.
void ReopenFight(ArenaRecord& arena, int opponent) {
  const ArenaFightResultEnum lastResult = arena.results.at(static_cast<size_t>(opponent));
  if (lastResult == heroWon) return;  // nobody fights an opponent again after beating them

  if (lastResult == heroLost) {
    // The hero has lost because the fight was given up, and this report is late. So the defeat is undone.
    //
    // It could also be a new fight after a real defeat, whose beginning was never reported. This looks the same here,
    // so the hero is lucky: that defeat is undone as well, and the new fight costs no token.
    arena.stars += arena.lostStars.at(static_cast<size_t>(opponent));
    arena.openFight = opponent;
  } else {
    BeginFight(arena, opponent);  // its report got lost
  }
}

}  // namespace

void BeginFight(ArenaRecord& arena, int opponent) {
  arena.openFight = opponent;
  // The game has already started the fight. So it counts even if another device has spent the last token.
  arena.fightTokens.count = std::max(0, arena.fightTokens.count - 1);
}

void GiveUpFight(ArenaRecord& arena) {
  const bool isFighting = arena.openFight >= 0;
  if (isFighting) CountResult(arena, heroLost);
}

bool EndFight(ArenaRecord& arena, int opponent, ArenaFightResultEnum result) {
  const bool isFighting = arena.openFight >= 0;
  if (!isFighting) ReopenFight(arena, opponent);
  if (arena.openFight != opponent) return false;
  CountResult(arena, result);
  return true;
}

}  // namespace server
