#pragma once
#include <optional>

#include "engine/scene/Routine.h"
#include "game/app/GameStates.h"

namespace app {

// The hero has died on his way. After a while he begins the dungeon anew, sooner if the player wants it.
class DeathState : public GameExitState {
 public:
  static constexpr const char* END_GAME = "end_game";
  static constexpr const char* END_GAME_BUTTON = "end_game_button";

  DeathState();
  std::string Enter(const std::string& prevState, const std::any& args) override;
  std::string Exit(const std::string& nextState, const std::any& args) override;
  std::string Event(const std::string& name, const std::any& args) override;

 private:
  static engine::Routine ShowAndGoOn(engine::Component& host, DeathState* self);
  void OnEndGame(foundation::UIView&) { Parent().Event(LOAD_LOCATION); }

  std::optional<engine::Routine> showing;
};

}  // namespace app
