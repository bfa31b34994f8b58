#pragma once
#include "engine/scene/Component.h"
#include "game/app/Events.h"
#include "game/app/Services.h"
#include "game/app/States.h"

namespace foundation {
template <class StateId, class EventId>
class StateMachine;
}
namespace model {
class SavedGame;
}

namespace app {

class Game;
struct StartOptions;

// Knows what the player is doing: starting the game, fighting, looking at a screen. Its states are in flow/States.cpp.
using Flow = foundation::StateMachine<State, Event>;

// The root component of the running game. It survives scene loads; a restart creates a new one that replaces it.
// Components, their parts and the flow get the game's services from here. Rules and saved data receive what they need
// from their creator. The game flow creates the services.
class App : public engine::Component {
 public:
  static engine::Ref<App> Instance();
  template <class T>
  static T& Service() {
    return Services().Get<T>();
  }
  static app::Services& Services();
  static model::SavedGame& SavedGame();

  static Flow& FSM();
  static bool HasFSM();
  static app::Game& Game();  // the session
  static bool HasGame();
  static void SetGame(engine::Ref<app::Game> game);
  static app::Services& SessionServices();  // use app::Session<T>() to get one

  static engine::Event<>& OnQuit();
  static engine::Event<>& OnResume();
  static engine::Event<>& OnSuspend();
  static engine::Event<float>& OnUpdated();  // every frame, with the frame time in seconds

  static const app::StartOptions& StartOptions() { return Service<app::StartOptions>(); }

  void OnCreate() override;
  void OnStart() override { started = true; }
  void OnUpdate() override;

 private:
  void OnApplicationPause(bool paused);
  void OnApplicationQuit();

  bool started = false;
};

}  // namespace app
