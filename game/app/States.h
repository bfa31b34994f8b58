#pragma once

namespace app {

// The states of the game flow, for code that needs to know where the player is. Only the flow changes its state; other
// code sends it events.
enum class State {
  // Startup and loading
  Init,
  Login,
  LoadBundles,
  Loading,
  CharacterSelection,
  MenuLoading,
  LocationLoading,
  ConnectionLost,
  Reloading,

  Game,  // in a dungeon

  // Between runs
  Menu,  // the hall
  Equipment,
  Inventory,
  Skills,
  Craft,
  Shop,
  Tower,
  Maze,
  InvasionPortals,
  Arena,
  Wheel,

  // Results of a fight
  TowerBlitz,
  MazeBlitz,
  BossVictory,
  TowerVictory,
  MazeVictory,
  InvasionPortalsVictory,
  ArenaVictory,
  DefeatedByBoss,
  DefeatedByTower,
  DefeatedByMaze,
  DefeatedByInvasionPortals,
  DefeatedByArena,
  Death,
};

}  // namespace app
