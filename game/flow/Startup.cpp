#include "game/flow/Startup.h"

#include "engine/core/PerWorld.h"
#include "engine/data/Localisation.h"
#include "engine/data/ServiceSettings.h"
#include "game/account/ProfileManager.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/StartOptions.h"
#include "game/assets/Bundles.h"
#include "game/assets/LoadBundles.h"
#include "game/assets/ResourceManager.h"
#include "game/config/StuffStorage.h"
#include "game/flow/LoadingSteps.h"
#include "game/flow/LoadingWatch.h"
#include "game/flow/SaveWarning.h"
#include "game/flow/Session.h"
#include "game/foundation/Log.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/GlobalLoadingQueue.h"
#include "game/loading/LoadableScene.h"
#include "game/model/account/Data.h"
#include "game/presentation/sound/SoundHandlerLoader.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/screens/menu/CharacterSelectionWindow.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/windows/GuiManager.h"
#include "services/RemoteServer.h"

namespace flow {

using app::App;
using app::Event;
using loading::GlobalLoadingQueue;

// Login. If the game starts directly in a fight, the player has no account.

namespace {

// HTTP statuses with which the server rejects a login
constexpr const char* unknownPlayer = "404";
constexpr const char* outdatedGame = "426";  // a newer version of the game has saved, and this one can't read it

void HandleLoginError(const std::string& error) {
  // The server that is built into the game can't keep players out.
  const bool isRemote = App::Service<online::NetworkClient>().IsRemote();
  if (!isRemote) {
    LOG_ERROR("The game continues without its server: {}", error);
  } else if (error == outdatedGame) {
    App::Service<account::ProfileManager>().OnOutdated.Raise();
  } else {
    LOG_ERROR("Can't log in to the game server: {}", error);
    App::FSM().Event(Event::StopGame);
  }
}

engine::Routine StartSession(engine::Component&) {
  App::Data().LoadLocalSave();
  auto& account = App::Service<account::ProfileManager>();

  const bool isRegistered = account.Player().has_value();
  if (isRegistered) {
    const auto started = account.StartSession();
    co_await started;
    if (started.Succeeded()) co_return;
    if (started.Error() != unknownPlayer) {
      HandleLoginError(started.Error());
      co_return;
    }
    // The server has lost the player's data. It gets them back with a new registration, which includes the save.
  }

  const auto registered = account.Register();
  co_await registered;
  if (registered.Failed()) HandleLoginError(registered.Error());
}

engine::Routine Sync(engine::Component&) {
  const auto synced = App::Service<account::ProfileManager>().Sync();
  co_await synced;
  if (synced.Failed()) HandleLoginError(synced.Error());
}

}  // namespace

void LogIn() {
  if (App::StartOptions().StartsInFight()) return;
  AddStep(100, "loading_login", StartSession);
  AddStep(100, "sync_module_message", Sync);
}

// Content

static std::string ContentAddress() {
  return App::Service<engine::ServiceSettings>().Get("Content", "address");
}
bool HasContentAddress() {
  return !ContentAddress().empty();
}

void LoadBundles() {
  try {
    const auto source = std::make_shared<services::RemoteServer>(ContentAddress());
    const auto queue = assets::LoadBundles(source, App::Service<assets::Bundles>(),
                                           App::Service<assets::ResourceManager>(), App::Service<online::Analytics>());
    queue->SetLoadingWeight(300);
    GlobalLoadingQueue::AddModule(queue);
  } catch (const std::exception& error) {
    LOG_ERROR("Can't download additional content: {}", error.what());
  }
}

void LoadTables() {
  AddStep(20, "loading_messages_stuff", [] { App::Service<config::StuffStorage>().Load(); });
  if (!App::StartOptions().StartsInFight()) AddStep(100, "loading_messages_saves", [] { App::Data().ParseSave(); });
  App::Service<LoadingWatch>().SendWhenLoaded(Event::LoadingComplete);
}

// Hero selection

static engine::PerWorld<std::shared_ptr<loading::LoadableScene>> selection;

void LoadCharacterSelection() {
  GlobalLoadingQueue::Create();
  AddStep(100, "loading_messages_sounds",
          [] { App::Service<presentation::SoundHandlerLoader>().LoadInterfaceSoundHandler(); });
  const auto scene = std::make_shared<loading::LoadableSceneOf<ui::GuiManager>>(
      "CharacterSelectionScene", "Gui", 100.0f, engine::Translate("loading_messages_player"));
  scene->WhenFound([](ui::GuiManager& gui) {
    ReportWindows(gui);
    WarnBeginners(gui);
    App::Service<tutorial::Tutorial>().AttachToCharacterSelection(gui);
    gui.ShowPopup<ui::CharacterSelectionWindow>();
    if (ui::GDPRWindow::IsDue()) gui.ShowPopup<ui::GDPRWindow>();
  });
  *selection = scene;
  GlobalLoadingQueue::AddModule(scene);
  StartQueue();
}

void LeaveCharacterSelection() {
  if ((*selection)->IsLoaded()) (*selection)->Unload();
}

}  // namespace flow
