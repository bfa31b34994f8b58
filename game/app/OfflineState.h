#pragma once
#include "game/app/StateMachine.h"

namespace app {

// The base of all states of a session: in its menus, in the dungeon, and at the end of a run. Hero and monsters send
// how a fight ended; what follows depends on where it was fought.
class OfflineState : public State {
 public:
  static constexpr const char* ON_DISCONNECT = "on_disconnect";
  static constexpr const char* ON_PLAYER_DEATH = "on_player_death";
  static constexpr const char* LOAD_LOCATION = "load_location";
  static constexpr const char* ON_BOSS_DEFEATED = "on_boss_defeated";
  static constexpr const char* ON_DEFEATED_BY_BOSS = "on_boss_won";
  static constexpr const char* ON_TOWER_FLOOR_CLEARED = "on_tower_won";

  std::string Enter(const std::string& prevState, const std::any& args) override;
  std::string Event(const std::string& name, const std::any& args) override;

 protected:
  virtual void SwitchOfflineMode();  // shows the level, or hides it
  virtual void PlayMusic();
};

}  // namespace app
