#pragma once

// The states of the game flow, for code that needs to know where the player is. Only the flow changes its state; other
// code sends it events.
namespace app::states {

// Startup and loading
constexpr const char* Init = "InitState";
constexpr const char* Login = "LoginState";
constexpr const char* LoadBundles = "LoadBundlesState";
constexpr const char* Loading = "LoadingState";
constexpr const char* CharacterSelection = "CharacterSelectionState";
constexpr const char* MenuLoading = "MenuLoadingState";
constexpr const char* LocationLoading = "LocationLoadingState";
constexpr const char* ConnectionLost = "ConnectionLostState";
constexpr const char* Reloading = "ReloadingState";

constexpr const char* Game = "GameState";  // in a dungeon

// Between runs
constexpr const char* Menu = "MenuState";  // the hall
constexpr const char* Equipment = "EquipmentState";
constexpr const char* Inventory = "InventoryState";
constexpr const char* Skills = "SkillsState";
constexpr const char* Craft = "CraftState";
constexpr const char* Shop = "ShopState";
constexpr const char* Tower = "TowerState";
constexpr const char* Maze = "MazeState";
constexpr const char* InvasionPortals = "InvasionPortalsState";
constexpr const char* Arena = "ArenaState";
constexpr const char* Wheel = "WheelState";

// Results of a fight
constexpr const char* TowerBlitz = "TowerBlitzState";
constexpr const char* MazeBlitz = "MazeBlitzState";
constexpr const char* BossVictory = "BossVictoryState";
constexpr const char* TowerVictory = "TowerVictoryState";
constexpr const char* MazeVictory = "MazeVictoryState";
constexpr const char* InvasionPortalsVictory = "InvasionPortalsVictoryState";
constexpr const char* ArenaVictory = "ArenaVictoryState";
constexpr const char* DefeatedByBoss = "DefeatedByBossState";
constexpr const char* DefeatedByTower = "DefeatedByTowerState";
constexpr const char* DefeatedByMaze = "DefeatedByMazeState";
constexpr const char* DefeatedByInvasionPortals = "DefeatedByInvasionPortalsState";
constexpr const char* DefeatedByArena = "DefeatedByArenaState";
constexpr const char* Death = "DeathState";

}  // namespace app::states
