#pragma once
#include "game/app/States.h"

// Where the player goes after a fight. The buttons of the result screens call these functions. Each of them prepares
// what comes next, and returns its state.
//
// The next fight takes place in the hero's dungeon, unless `Game::nextLocation` is set. That is a special fight, such
// as a floor of the tower.
namespace flow {

app::State LeaveResult();    // ends the run, and leads to where the player has chosen this fight, such as the tower
app::State GoToNextFloor();  // of the tower
app::State TryMazeBossAgain();
app::State Resurrect();  // the fight goes on

}  // namespace flow
