#pragma once
#include "engine/scene/Routine.h"

// Shows the player how a fight has ended. Each result is a state of the game, which calls `Show...` when it begins.
namespace flow {

// Victories
void ShowVictory();
void ShowPortalVictory();
void EndResurrectionCooldown();  // a reward for beating the boss of a dungeon

// Defeats. The player may resurrect the hero instead of leaving the result.
void ShowDefeat();                                   // by a boss, or in a special fight such as one in the tower
void ReportTowerTry();                               // in addition, after a defeat in the tower
engine::Routine ShowDeath(engine::Component& host);  // on the way to a boss; the dungeon starts over

// Fights in the tower and the maze that the player has skipped. These pay the rewards, and show them.
void ShowTowerBlitz();
void ShowMazeBlitz();

}  // namespace flow
