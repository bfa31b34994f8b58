#pragma once
#include <any>
#include <memory>

#include "engine/scene/Component.h"

namespace foundation {
class UIView;
}

namespace app {

class Game;
class StateMachine;

// The root object of the running game. It outlives every load of scenes; a restart makes a new one, which replaces the
// old. Components and flow states reach the services of the game here; every other class is given what it needs.
class App : public engine::Component {
 public:
  static engine::Ref<App> Instance();
  static StateMachine& FSM();  // the game flow
  static bool HasFSM();
  static app::Game& Game();  // the session; an error before it has begun
  static bool HasGame();
  static void SetGame(app::Game& game);

  static engine::Event<>& OnQuit();
  static engine::Event<>& OnResume();
  static engine::Event<>& OnSuspend();
  static engine::Event<float>& OnUpdated();  // each frame, with its length in seconds

  static void SendUIEvent(foundation::UIView& sender, const std::any& args = {});
  static void Logout();  // shows the connection as lost
  static void Reload();  // starts the game anew

  void OnCreate() override;
  void OnUpdate() override;
};

}  // namespace app
