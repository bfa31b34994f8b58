#pragma once
#include "game/app/StateMachine.h"

// The states that lead from the start of the game to its main menu. Each adds what it loads to the queue that is
// running.
namespace app {

class InitState : public State {
 public:
  std::string Enter(const std::string& prevState, const std::any& args) override;
};

}  // namespace app
