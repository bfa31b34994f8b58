/*
 * Carries the game from its start into a session. InitState and LoginState pass straight on by
 * returning the next state's name, whereas LoadingState and MenuLoadingState fill the global
 * loading queue and wait. When the queue's root completes, it raises an event on the parent
 * machine, and the state's Event method answers with the next name.
 */
#include "game/app/BootStates.h"

#include "engine/data/Folders.h"
#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/GlobalLoadingQueue.h"
#include "game/app/SceneModules.h"
#include "game/app/StartHero.h"
#include "game/assets/ResourceManager.h"
#include "game/config/StuffModule.h"
#include "game/devtools/FloorWalk.h"
#include "game/devtools/panels/Panels.h"
#include "game/model/Data2.h"
#include "game/model/PlayerPrefsWrapper.h"
#include "game/presentation/MusicManager.h"
#include "game/presentation/ParticlesManager.h"
#include "game/presentation/SoundHandlerLoader.h"
#include "game/presentation/StringFromEnum.h"
#include "game/ui/framework/GuiManager.h"

namespace app {

namespace {

// What the game is shipped with is what its server would send.
void TakeShippedTables(config::StuffStorage& storage) {
  const engine::Files shipped(engine::BuiltContentFolder());
  // Without a shipped table file, the storage stays as it is.
  if (!shipped.Exists("Config")) return;
  presentation::StringFromEnum::LoadJSON(shipped.Read("JSONEnum"));
  const std::string packed = shipped.Read("Config");
  if (!storage.Holds(packed)) storage.SaveConfigLocally(packed, 1);
}

void StartQueue() {
  App::ShowLoading(GlobalLoadingQueue::Root());
  GlobalLoadingQueue::LoadModule();
}

}  // namespace

std::string InitState::Enter(const std::string&, const std::any&) {
  TakeShippedTables(App::StuffStorage());
  return "LoginState";
}

std::string LoginState::Enter(const std::string&, const std::any&) {
  return "LoadingState";
}

// Whoever comes back from a session finds the queue of the start closed.
std::string LoadingState::Enter(const std::string&, const std::any&) {
  const bool isFirst = !GlobalLoadingQueue::IsClosed();
  if (!isFirst) GlobalLoadingQueue::Create();
  GlobalLoadingQueue::AddModule(std::make_shared<config::StuffModule>(20.0f, App::StuffStorage()));
  GlobalLoadingQueue::CloseWithModule();
  complete = GlobalLoadingQueue::Root()->OnLoadingComplete.Connect([this] { Parent().Event(ON_LOADING_COMPLETE); });
  // At the first start the queue is already running, and the module has merely joined it. On a
  // later pass the queue was newly created above, so it has to be shown and started here.
  if (!isFirst) StartQueue();
  return {};
}

std::string LoadingState::Event(const std::string& name, const std::any& args) {
  if (name == ON_LOADING_COMPLETE) return "MenuLoadingState";
  return State::Event(name, args);
}

// The session

namespace {

void StartSession() {
  // A hero is made only if none is selected, which keeps an earlier choice. This has to happen
  // before LoadSounds, which asks for the selected character's class.
  if (!App::Data().Player().IsCharacterSelected())
    MakeStartHero(App::Data().Player(), App::StuffStorage(), App::Start());
  App::Game().Init();
  // Without a dungeon in the start options, the session begins in dungeon 1.
  App::Game().GoToDungeon(App::Start().dungeon.value_or(1));
  App::Game().ParticlesManager().Init(App::ResourceManager());
  App::Game().PropsThemes = assets::ResourceManager::LoadPropsThemes();
  if (App::Start().floor) devtools::FloorWalk::AddTo(App::Game(), *App::Start().floor);
#ifdef DEVELOPMENT
  devtools::AddPanels(App::Game().Owner());
#endif
}

void LoadSounds() {
  App::SoundLoader().LoadCommonSoundHandlers(App::Data().Player().GetSelectedCharacter().Class);
  presentation::MusicManager::Ready(App::SoundLoader());
}

struct Step {
  float weight;
  const char* message;
  void (*work)();
};

// The order matters: the first step ensures that there is a hero, and the second loads the sounds
// for its class. The weights add up to 3505, of which the interface alone has 2000.
constexpr Step steps[] = {
    {100, "loading_messages_ingame", StartSession},
    {405, "loading_messages_sounds", LoadSounds},
    {1000, "loading_messages_player", [] { App::Game().InitPlayer(); }},
    {2000, "loading_messages_interface", [] { App::Game().Gui()->Init(); }},
};

}  // namespace

std::string MenuLoadingState::Enter(const std::string&, const std::any&) {
  model::PlayerPrefsWrapper::InitPrefs();  // before the scenes that read them
  GlobalLoadingQueue::Create();
  const auto game = GameModule(100);
  // The loaded scene delivers the session here. Until then App::Game() has nothing to return, so
  // this module is queued before the interface scene and the steps, which all use it.
  LoadableSceneApplier::AddApplier<Game>(game, [](Game& loaded) { App::SetGame(loaded); });
  GlobalLoadingQueue::AddModule(game);
  const auto ingame = IngameModule(100);
  LoadableSceneApplier::AddApplier<ui::GuiManager>(ingame, [](ui::GuiManager& gui) { App::Game().SetGui(&gui); });
  GlobalLoadingQueue::AddModule(ingame);

  for (const Step& step : steps) {
    const auto module =
        std::make_shared<RoutineActionModule>(step.weight, engine::Translate(step.message), App::Instance());
    module->AddAction(step.work);
    GlobalLoadingQueue::AddModule(module);
  }
  GlobalLoadingQueue::CloseWithModule();
  // Connected before StartQueue, so that the completion is heard even if the queue finishes at
  // once.
  complete = GlobalLoadingQueue::Root()->OnLoadingComplete.Connect([this] { Parent().Event(ON_LOADING_COMPLETE); });
  StartQueue();
  return {};
}

std::string MenuLoadingState::Event(const std::string& name, const std::any& args) {
  if (name == ON_LOADING_COMPLETE) return "LocationLoadingState";
  return State::Event(name, args);
}

}  // namespace app
