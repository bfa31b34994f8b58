#pragma once
#include "game/app/OfflineState.h"

namespace app {

// A fight was won: its result is shown, and the player chooses the way on.
class BaseVictoryState : public OfflineState {
 public:
  static constexpr const char* SELECT = "victory_select";
  static constexpr const char* NEXT = "victory_next";
  static constexpr const char* CLOSE = "victory_close";

  BaseVictoryState();
  std::string Enter(const std::string& prevState, const std::any& args) override;
  std::string Exit(const std::string& nextState, const std::any& args) override;
  std::string Event(const std::string& name, const std::any& args) override;

 protected:
  void PlayMusic() override {}  // that of the fight goes on
  virtual void OnNext() = 0;
  virtual void OnClose() = 0;
  virtual void OnSelect() = 0;
};

}  // namespace app
