#pragma once
#include "game/app/StateMachine.h"

// The states that leave everything behind and start the game anew.
namespace app {

// The player is told, and decides when.
class ConnectionLostState : public State {
 public:
  static constexpr const char* SEND_REQUEST_SUCCESS = "send_request_success";

  ConnectionLostState() { BindEvents({SEND_REQUEST_SUCCESS}); }
  std::string Enter(const std::string& prevState, const std::any& args) override;
  std::string Event(const std::string& name, const std::any& args) override;  // nothing else counts any more
};

class ReloadingState : public State {
 public:
  std::string Enter(const std::string& prevState, const std::any& args) override;
};

}  // namespace app
