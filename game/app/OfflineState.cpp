/*
 * Turns the events of a session into the names of the states that follow. Event answers directly
 * where the event alone decides, and otherwise looks at the type of the game's current location.
 * The state machine then changes to the returned state. Entering any state that keeps this Enter
 * starts its music and shows the level, both of which subclasses can override.
 */
#include "game/app/OfflineState.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"
#include "game/foundation/Log.h"
#include "game/presentation/MusicManager.h"

namespace app {

namespace {

// False if there is no location, as a dynamic_cast of null gives null.
template <class T>
bool IsIn() {
  return dynamic_cast<const T*>(App::Game().Location()) != nullptr;
}

// This only logs. The callers go on, and without a location they end at the state for an ordinary
// boss.
void ReportWithoutLocation(const char* event) {
  if (App::Game().Location()) return;
  LOG_ERROR("OfflineState - {} has been called but App.Game.Location isn't MazeLocation nor DungeonLocation", event);
}

std::string VictoryState() {
  ReportWithoutLocation("BossDefeated");
  if (IsIn<config::ArenaLocation>()) return "ArenaVictoryState";
  if (IsIn<config::MazeLocation>()) return "MazeVictoryState";
  if (IsIn<config::InvasionPortalsLocation>()) return "InvasionPortalsVictoryState";
  // Whatever is none of the special locations above counts as a dungeon with a boss.
  return "BossVictoryState";
}

std::string DefeatState() {
  ReportWithoutLocation("BossWon");
  if (IsIn<config::ArenaLocation>()) return "DefeatedByArenaState";
  if (IsIn<config::MazeLocation>()) return "DefeatedByMazeState";
  if (IsIn<config::InvasionPortalsLocation>()) return "DefeatedByInvasionPortalsState";
  return "DefeatedByBossState";
}

}  // namespace

std::string OfflineState::Enter(const std::string& prevState, const std::any& args) {
  PlayMusic();
  SwitchOfflineMode();
  return State::Enter(prevState, args);
}

void OfflineState::PlayMusic() {
  presentation::MusicManager::PlayMusicMenu();
}

void OfflineState::SwitchOfflineMode() {
  // States can be entered while no game exists, and then there is no level to show.
  if (App::HasGame()) App::Game().HidenIngame = false;
}

std::string OfflineState::Event(const std::string& name, const std::any& args) {
  if (name == ON_DISCONNECT) return "LoginState";
  if (name == ON_PLAYER_DEATH) return IsIn<config::TowerLocation>() ? "DefeatedByTowerState" : "DeathState";
  if (name == LOAD_LOCATION) return "LocationLoadingState";
  if (name == ON_BOSS_DEFEATED) return VictoryState();
  if (name == ON_DEFEATED_BY_BOSS) return DefeatState();
  if (name == ON_TOWER_FLOOR_CLEARED) return "TowerVictoryState";
  // Leaves lost connections and reconnecting to the base class.
  return State::Event(name, args);
}

}  // namespace app
