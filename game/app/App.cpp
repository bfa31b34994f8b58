#include "game/app/App.h"

#include <fmt/format.h>

#include "engine/core/PerWorld.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "engine/scene/Description.h"
#include "engine/scene/World.h"
#include "game/app/BootStates.h"
#include "game/app/BossVictoryState.h"
#include "game/app/CommonUI.h"
#include "game/app/DeathState.h"
#include "game/app/DefeatedByBossState.h"
#include "game/app/ExitScreen.h"
#include "game/app/Game.h"
#include "game/app/GameStates.h"
#include "game/app/GlobalLoadingQueue.h"
#include "game/app/LogoutStates.h"
#include "game/app/SceneLoaderWithCallbacks.h"
#include "game/app/StateMachine.h"
#include "game/app/SystemTools.h"
#include "game/assets/ResourceManager.h"
#include "game/config/StuffStorage.h"
#include "game/model/Data2.h"
#include "game/online/TimeManager.h"
#include "game/presentation/AudioMixerController.h"
#include "game/presentation/SoundHandlerLoader.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/framework/MessageWindowView.h"

namespace app {

namespace {

struct Services {
  engine::Ref<App> instance;
  std::unique_ptr<SystemTools> systemTools;
  std::unique_ptr<model::Data2> data;
  std::unique_ptr<tutorial::Tutorial> tutorial;
  // These are there from the start, and stay when the game begins anew: creatures of tests fight without an app.
  engine::Random random{0};
  std::unique_ptr<presentation::SoundHandler> sound = std::make_unique<presentation::SoundHandler>();
  std::unique_ptr<presentation::SoundHandlerLoader> soundLoader =
      std::make_unique<presentation::SoundHandlerLoader>(*sound);
  std::unique_ptr<config::StuffStorage> stuffStorage;
  std::unique_ptr<assets::ResourceManager> resourceManager;
  std::unique_ptr<online::TimeManager> timeManager;
  std::unique_ptr<CommonUI> commonUI;
  std::unique_ptr<StateMachine> flow;
  engine::Ref<Game> game;
  engine::Event<> onQuit, onResume, onSuspend;
  engine::Event<float> onUpdate;
};

engine::PerWorld<Services> services;

template <class T>
T& Existing(const std::unique_ptr<T>& service) {
  if (service) return *service;
  throw std::logic_error(fmt::format("App has no {} yet", engine::TypeName<T>()));
}

online::TimeManager::Server TimeServer(const engine::ServiceSettings& settings) {
  if (engine::Time::Stepped()) return {};  // such a run must not depend on the day
  online::TimeManager::Server server{.host = settings.Get("TimeServer", "host")};
  const std::string port = settings.Get("TimeServer", "port");
  if (!port.empty()) server.port = engine::ReadText<int>(port);
  return server;
}

void ChangeFlow(const char* state) {
  GlobalLoadingQueue::CloseWithModule();
  if (App::HasFSM()) App::FSM().ChangeState(state);
}

}  // namespace

engine::Ref<App> App::Instance() {
  return services->instance;
}
app::SystemTools& App::SystemTools() {
  return Existing(services->systemTools);
}
model::Data2& App::Data() {
  return Existing(services->data);
}
tutorial::Tutorial& App::Tutorial() {
  return Existing(services->tutorial);
}
engine::Random& App::AppRnd() {
  return services->random;
}
config::StuffStorage& App::StuffStorage() {
  return Existing(services->stuffStorage);
}
assets::ResourceManager& App::ResourceManager() {
  return Existing(services->resourceManager);
}
online::TimeManager& App::TimeManager() {
  return Existing(services->timeManager);
}
app::CommonUI& App::CommonUI() {
  return Existing(services->commonUI);
}
presentation::SoundHandler& App::Sound() {
  return *services->sound;
}
presentation::SoundHandlerLoader& App::SoundLoader() {
  return *services->soundLoader;
}

StateMachine& App::FSM() {
  return Existing(services->flow);
}
bool App::HasFSM() {
  return services->flow != nullptr;
}
app::Game& App::Game() {
  return *services->game;
}
bool App::HasGame() {
  return static_cast<bool>(services->game);
}
void App::SetGame(app::Game& game) {
  services->game = game;
}

engine::Event<>& App::OnQuit() {
  return services->onQuit;
}
engine::Event<>& App::OnResume() {
  return services->onResume;
}
engine::Event<>& App::OnSuspend() {
  return services->onSuspend;
}
engine::Event<float>& App::OnUpdated() {
  return services->onUpdate;
}

void App::ShowLoading(const std::shared_ptr<ILoadableGameModule>& load) {
  CommonUI().Loading->AttachModule(load);
  Instance()->loadingFailed = load->OnLoadingFailed.Connect(FailLoading);
}

void App::FailLoading(const std::string& error) {
  if (Start().IsStraightIn()) return engine::Application::Quit(engine::Replaced(error, "\n", ""));  // one line
  FSM().Event(State::CONNECTION_LOST);
}

const StartOptions& App::Start() {
  return Instance()->context->start;
}

void App::SendUIEvent(foundation::UIView& sender, const std::any&) {
  FSM().UIEvent(sender);
}
void App::Logout() {
  ChangeFlow("ConnectionLostState");
}
void App::Reload() {
  ChangeFlow("ReloadingState");
}

void App::Describe(engine::Description<App>& d) {
  d.Field("exitScreen", &App::exitScreen);
  d.Field("message", &App::message);
}

void App::OnCreate() {
  if (const engine::Ref<App> older = services->instance) older->Owner().Destroy();
  services->instance = *this;
  engine::World::Current().MakeLasting(Owner());
  Listen(engine::Application::OnPause(), [this](bool paused) { OnApplicationPause(paused); });
  Listen(engine::Application::OnQuit(), [this] { OnApplicationQuit(); });
}

void App::AppInit() {
  services->systemTools = std::make_unique<app::SystemTools>();
  SceneLoaderWithCallbacks::Init();
  services->tutorial = std::make_unique<tutorial::Tutorial>();
  services->random = engine::Random(engine::Random::Engine().Next());
  services->stuffStorage = std::make_unique<config::StuffStorage>(context->files);
  services->data = std::make_unique<model::Data2>(*services->stuffStorage);
  services->resourceManager = std::make_unique<assets::ResourceManager>(context->assets);
  services->timeManager = std::make_unique<online::TimeManager>(TimeServer(context->services));
  services->commonUI = std::make_unique<app::CommonUI>(app::CommonUI{.Message = message, .ExitScreen = exitScreen});
  Sound().Init();
  const presentation::AudioMixerController mixer;
  mixer.SetSoundVolume(presentation::SoundHandler::GetSfxVolume());
  mixer.SetMusicVolume(presentation::SoundHandler::GetMusicVolume());
  message->Init();

  services->flow = std::make_unique<StateMachine>("AppFSM");
  FSM().Add(std::make_unique<InitState>());
  FSM().Add(std::make_unique<LoginState>());
  FSM().Add(std::make_unique<LoadingState>());
  FSM().Add(std::make_unique<MenuLoadingState>());
  FSM().Add(std::make_unique<LocationLoadingState>());
  FSM().Add(std::make_unique<GameState>());
  FSM().Add(std::make_unique<BossVictoryState>());
  FSM().Add(std::make_unique<DefeatedByBossState>());
  FSM().Add(std::make_unique<DeathState>());
  FSM().Add(std::make_unique<ConnectionLostState>());
  FSM().Add(std::make_unique<ReloadingState>());
  FSM().ChangeState("InitState");

  Listen(OnSuspend(), [this] { context->profileManager.EndSession(); });
  Listen(OnResume(), [this] { context->profileManager.StartSession(); });
}

void App::OnUpdate() {
  if (HasFSM()) FSM().Service();
  if (HasGame()) Game().Service();
  services->onUpdate.Raise(engine::Time::Delta());
}

void App::OnApplicationPause(bool paused) {
  if (!started) return;
  (paused ? OnSuspend() : OnResume()).RaiseEach();
}

// To quit ends the session like a pause.
void App::OnApplicationQuit() {
  OnQuit().RaiseEach();
  OnSuspend().RaiseEach();
}

}  // namespace app
