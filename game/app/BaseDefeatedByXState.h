#pragma once
#include "game/app/OfflineState.h"

namespace app {

// A fight was lost: its result is shown, and the player chooses the way on.
class BaseDefeatedByXState : public OfflineState {
 public:
  static constexpr const char* SELECT = "defeat_select";
  static constexpr const char* RESUME = "defeat_resume";
  static constexpr const char* RETRY = "defeat_retry";
  static constexpr const char* CLOSE = "defeat_close";
  static constexpr const char* RESURRECT = "defeat_resurect";

  BaseDefeatedByXState();
  std::string Enter(const std::string& prevState, const std::any& args) override;
  std::string Exit(const std::string& nextState, const std::any& args) override;
  std::string Event(const std::string& name, const std::any& args) override;

 protected:
  void PlayMusic() override {}  // that of the fight goes on
  virtual void OnSelect() = 0;
  virtual void OnResume() = 0;
  virtual void OnRetry() = 0;
};

}  // namespace app
