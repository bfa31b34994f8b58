#pragma once
#include <any>

#include "engine/core/Random.h"
#include "engine/scene/Component.h"
#include "game/app/AppContext.h"

namespace assets {
class ResourceManager;
}
namespace config {
class StuffStorage;
}
namespace foundation {
class UIView;
}
namespace model {
class Data2;
}
namespace online {
class TimeManager;
}
namespace presentation {
class SoundHandler;
class SoundHandlerLoader;
}
namespace tutorial {
class Tutorial;
}
namespace ui {
class MessageWindowView;
}

namespace app {

class CommonUI;
class ExitScreen;
class Game;
class ILoadableGameModule;
class StateMachine;
class SystemTools;

// The root object of the running game. It outlives every load of scenes; a restart makes a new one, which replaces the
// old. Components and flow states reach the services of the game here; every other class is given what it needs. To ask
// for a service that does not exist yet is an error.
class App : public engine::Component, public NeedsAppContext {
 public:
  static engine::Ref<App> Instance();
  static app::SystemTools& SystemTools();
  static model::Data2& Data();
  static tutorial::Tutorial& Tutorial();
  static engine::Random& AppRnd();
  static config::StuffStorage& StuffStorage();
  static assets::ResourceManager& ResourceManager();
  static online::TimeManager& TimeManager();
  static app::CommonUI& CommonUI();
  static presentation::SoundHandler& Sound();
  static presentation::SoundHandlerLoader& SoundLoader();
  static online::ProfileManager& ProfileManager();

  static StateMachine& FSM();  // the game flow
  static bool HasFSM();
  static app::Game& Game();  // the session
  static bool HasGame();
  static void SetGame(app::Game& game);

  static engine::Event<>& OnQuit();
  static engine::Event<>& OnResume();
  static engine::Event<>& OnSuspend();
  static engine::Event<float>& OnUpdated();  // each frame, with its length in seconds

  // The loading screen follows the load. One that fails ends a game that was started right into a dungeon, with the
  // reason; to other players it is a lost connection.
  static void ShowLoading(const std::shared_ptr<ILoadableGameModule>& load);
  static void FailLoading(const std::string& error);
  static const StartOptions& Start();

  static void SendUIEvent(foundation::UIView& sender, const std::any& args = {});
  static void Logout();  // shows the connection as lost
  static void Reload();  // starts the game anew

  static void Describe(engine::Description<App>& d);
  void Init(AppContext& value) override { context = &value; }
  void AppInit();  // makes the services and enters the first state

  void OnCreate() override;
  void OnStart() override { started = true; }
  void OnUpdate() override;

 private:
  void OnApplicationPause(bool paused);
  void OnApplicationQuit();

  AppContext* context = nullptr;
  engine::Ref<ExitScreen> exitScreen;
  engine::Ref<ui::MessageWindowView> message;
  engine::Connection loadingFailed;
  bool started = false;
};

}  // namespace app
