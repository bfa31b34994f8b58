#pragma once
#include "game/app/OfflineState.h"

// The states that bring the hero into a location and let him fight there.
namespace app {

class LocationLoadingState : public State {
 public:
  static constexpr const char* ON_LOCATION_LOADING_COMPLETE = "on_location_loading_complete";

  std::string Enter(const std::string& prevState, const std::any& args) override;
  std::string Event(const std::string& name, const std::any& args) override;
};

class GameState : public OfflineState {
 public:
  std::string Enter(const std::string& prevState, const std::any& args) override;
  std::string Exit(const std::string& nextState, const std::any& args) override;

 protected:
  void PlayMusic() override;
};

// A state of the level that can end the session.
class GameExitState : public OfflineState {
 public:
  static constexpr const char* RETURN_TO_LOGIN = "return_to_login";
  static constexpr const char* RETURN_TO_LOGIN_BUTTON = "return_to_login_button";

  GameExitState();
  std::string Event(const std::string& name, const std::any& args) override;

 private:
  void OnReturnToLogin(foundation::UIView&) { Parent().Event(RETURN_TO_LOGIN); }
};

}  // namespace app
