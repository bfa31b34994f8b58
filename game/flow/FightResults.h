#pragma once
#include "engine/scene/Routine.h"

// What happens when a fight has ended. These functions belong to rows of the table in `States.cpp`.
//
// If the hero loses against a boss, or in any special fight such as one in the tower, that is a defeat: the player sees
// a result screen, and may resurrect the hero. A hero who is killed on the way to a boss just dies, and the dungeon
// starts over.
namespace flow {

// These return the state that follows the fight. It depends on the game mode.
const char* AfterVictory();
const char* AfterDefeat();
const char* AfterDeath();

// Victories
void ShowVictory();
void ShowPortalVictory();
void HideResult();
void AllowResurrection();

// Where the player goes after a victory. These return the next state.
const char* GoToNextDungeon();
const char* GoToHall();
const char* GoToNextFloor();  // of the tower
const char* GoToNextMazeBoss();
const char* ReturnHome();  // to the screen of the game mode, such as that of the tower

// Fights that the player has skipped. Their rewards are shown like those of any victory.
void ShowTowerBlitz();
void ShowMazeBlitz();

// Defeats
void ShowDefeat();
void EndDefeat();
void ReportTowerTry();
const char* TryMazeBossAgain();
const char* Resurrect();
engine::Routine RestartAfterDeath(engine::Component& host);

}  // namespace flow
