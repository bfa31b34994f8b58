#pragma once

// Where the player goes after a fight. The buttons of the result screens call these functions. Each of them prepares
// what comes next, and returns the name of its state.
//
// The next fight takes place in the hero's dungeon, unless `Game::CustomLocation` is set. That is a special fight, such
// as a floor of the tower.
namespace flow {

// After a fight in a dungeon
const char* GoToNextDungeon();
const char* GoToHall();

// After a special fight
const char* GoToModeScreen();  // where the player has chosen this fight, such as the screen of the tower
const char* GoToNextFloor();   // of the tower
const char* GoToNextMazeBoss();
const char* TryMazeBossAgain();

// After any defeat
const char* Resurrect();  // the fight goes on

}  // namespace flow
