#pragma once
#include "game/app/StateMachine.h"

// The states that lead from the start of the game to a session. Each adds what it loads to the queue that is running.
namespace app {

class InitState : public State {
 public:
  std::string Enter(const std::string& prevState, const std::any& args) override;
};

// The account on the game server. Nobody has to log in yet.
class LoginState : public State {
 public:
  std::string Enter(const std::string& prevState, const std::any& args) override;
};

// Brings the tables, and the hero.
class LoadingState : public State {
 public:
  static constexpr const char* ON_LOADING_COMPLETE = "on_loading_complete";

  std::string Enter(const std::string& prevState, const std::any& args) override;
  std::string Event(const std::string& name, const std::any& args) override;

 private:
  engine::Connection complete;
};

// Makes the session: its scenes, then its services one by one.
class MenuLoadingState : public State {
 public:
  static constexpr const char* ON_LOADING_COMPLETE = "on_menu_loading_complete";

  std::string Enter(const std::string& prevState, const std::any& args) override;
  std::string Event(const std::string& name, const std::any& args) override;

 private:
  engine::Connection complete;
};

}  // namespace app
