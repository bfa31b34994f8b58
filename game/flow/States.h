#pragma once
#include "game/flow/StateRow.h"

namespace flow {

// The states of the game, and which events lead from one to another. In the usual order:
//
//   Start-up     Init, Login, LoadBundles, Loading, CharacterSelection, MenuLoading
//   The hall     Menu, and the screens around it, such as Equipment or Tower
//   A fight      LocationLoading, Game
//   Its result   BossVictory, DefeatedByTower, Death and so on. From there, players go to the next fight or back
extern const std::vector<StateRow> stateRows;

}  // namespace flow
