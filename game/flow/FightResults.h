#pragma once
#include "engine/scene/Routine.h"

// What happens after a fight. There are three ways to end one:
// - Victory: the player sees what they have won, and chooses where to go next.
// - Defeat by a boss, or in any special fight such as one in the tower: the player sees a result screen, too, and may
//   resurrect the hero.
// - Death on the way to a boss: the dungeon starts over.
//
// The table in `States.cpp` calls these functions.
namespace flow {

// First, one of these returns the state that shows the result.
const char* AfterVictory();
const char* AfterDefeat();
const char* AfterDeath();

// When this state is entered, it shows the result; when it is left, it hides it.
void ShowVictory();
void ShowPortalVictory();
void ShowDefeat();
engine::Routine ShowDeath(engine::Component& host);
void HideResult();
void EndDefeat();  // after a defeat or death: hides the result, and then it is too late for a resurrection

// Called in addition, when the state of a certain game mode is entered
void AllowResurrection();  // after a boss of the dungeons
void ReportTowerTry();

// Finally, the player presses a button. These prepare the next fight or screen, and return its state.
const char* GoToNextDungeon();
const char* GoToHall();
const char* GoToNextFloor();  // of the tower
const char* GoToNextMazeBoss();
const char* GoToModeScreen();  // where the player has chosen the fight, such as the screen of the tower
const char* TryMazeBossAgain();
const char* Resurrect();

// The player can also skip fights in the tower and the maze. These pay the rewards and show them.
void ShowTowerBlitz();
void ShowMazeBlitz();

}  // namespace flow
