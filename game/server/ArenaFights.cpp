#include "game/server/ArenaFights.h"

#include <algorithm>

namespace server {

using online::ArenaFightResultEnum;

namespace {

void CountResult(ArenaRecord& arena, int opponent, ArenaFightResultEnum result) {
  const auto index = static_cast<size_t>(opponent);
  arena.openFight = -1;
  arena.results.at(index) = result;

  const bool isCancelled = result == ArenaFightResultEnum::Unknown;
  if (isCancelled) {
    ++arena.fightTokens.count;
    return;
  }
  arena.hasFought = true;
  if (result == heroWon) {
    ++arena.stars;
  } else {
    arena.lostStars.at(index) = std::min(1, arena.stars);
    arena.stars -= arena.lostStars.at(index);
  }
}

void TakeBackDefeat(ArenaRecord& arena, int opponent) {
  arena.stars += arena.lostStars.at(static_cast<size_t>(opponent));
}

}  // namespace

// The game has already started the fight. So it counts even if another device has spent the last token in the meantime.
void OpenFight(ArenaRecord& arena, int opponent) {
  arena.openFight = opponent;
  arena.fightTokens.count = std::max(0, arena.fightTokens.count - 1);
}

void GiveUpOpenFight(ArenaRecord& arena) {
  if (arena.openFight >= 0) CountResult(arena, arena.openFight, heroLost);
}

bool CloseFight(ArenaRecord& arena, int opponent, ArenaFightResultEnum result) {
  const bool isOpen = arena.openFight == opponent;
  if (!isOpen) {
    const bool isFightingAnother = arena.openFight >= 0;
    const ArenaFightResultEnum lastResult = arena.results.at(static_cast<size_t>(opponent));
    if (isFightingAnother || lastResult == heroWon) return false;

    if (lastResult == heroLost) {
      // The fight was given up, and this report is late. It could also be a rematch of which only the end was reported.
      // These two look the same here, so the hero gets the benefit of the doubt.
      TakeBackDefeat(arena, opponent);
    } else {
      OpenFight(arena, opponent);  // the report of the beginning got lost
    }
  }
  CountResult(arena, opponent, result);
  return true;
}

}  // namespace server
