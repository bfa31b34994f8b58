/*
 * Both ways on end in LOAD_LOCATION, but OnNext first moves the game to the next dungeon.
 */
#include "game/app/BossVictoryState.h"

#include "game/app/App.h"
#include "game/app/Game.h"

namespace app {

void BossVictoryState::OnNext() {
  App::Game().GoToNextDungeon();
  OnClose();
}

void BossVictoryState::OnClose() {
  Parent().Event(LOAD_LOCATION);
}

}  // namespace app
