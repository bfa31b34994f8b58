#include "game/flow/Startup.h"

#include "engine/core/PerWorld.h"
#include "engine/data/ServiceSettings.h"
#include "engine/scene/World.h"
#include "game/account/SaveSync.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/StartOptions.h"
#include "game/assets/Bundles.h"
#include "game/assets/LoadBundles.h"
#include "game/assets/Templates.h"
#include "game/config/TablesFile.h"
#include "game/flow/SaveWarning.h"
#include "game/flow/Session.h"
#include "game/flow/WaitForServer.h"
#include "game/foundation/Log.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/LoadingQueue.h"
#include "game/model/account/SavedGame.h"
#include "game/presentation/sound/SoundHandlerLoader.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/screens/hall/CharacterSelectionWindow.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/windows/GuiManager.h"
#include "services/RemoteServer.h"

namespace flow {

using app::App;
using app::Event;
using loading::LoadingQueue;

// Login. If the game starts directly in a fight, the player has no account.

namespace {

// HTTP statuses with which the server rejects a login
constexpr const char* unknownPlayer = "404";
constexpr const char* brokenServer = "500";  // it can't read the player's data
constexpr const char* outdatedGame = "426";  // a newer version of the game has saved, and this one can't read it

void HandleLoginError(const std::string& error) {
  // The server that is built into the game can't keep players out.
  const bool isRemote = App::Service<online::NetworkClient>().IsRemote();
  if (!isRemote) {
    LOG_ERROR("The game continues without its server: {}", error);
  } else if (error == outdatedGame) {
    App::Service<account::SaveSync>().onOutdated.Raise();
  } else {
    LOG_ERROR("Can't log in to the game server: {}", error);
    App::FSM().Event(Event::StopGame);
  }
}

engine::Routine StartSession(LoadingQueue& queue) {
  auto& saveSync = App::Service<account::SaveSync>();

  const bool isRegistered = saveSync.Player().has_value();
  if (isRegistered) {
    const auto started = saveSync.StartSession();
    co_await WaitForServer(queue, started);
    if (started.Succeeded()) co_return;
    // If the server has lost the player's data, it gets them back with a new registration, which includes the save. The
    // built-in server also needs one if it can't read them, because nobody else would repair it.
    const bool isBroken = !App::Service<online::NetworkClient>().IsRemote() && started.Error() == brokenServer;
    if (started.Error() != unknownPlayer && !isBroken) {
      HandleLoginError(started.Error());
      co_return;
    }
  }

  const auto registered = saveSync.Register();
  co_await WaitForServer(queue, registered);
  if (registered.Failed()) HandleLoginError(registered.Error());
}

engine::Routine Sync(LoadingQueue& queue) {
  const auto synced = App::Service<account::SaveSync>().Sync();
  co_await WaitForServer(queue, synced);
  if (synced.Failed()) HandleLoginError(synced.Error());
}

}  // namespace

void LogIn() {
  if (App::StartOptions().StartsInFight()) return;
  LoadingQueue& queue = LoadingQueue::Instance();
  queue.Add(1, "loading_login", [] { App::SavedGame().LoadLocalSave(); });
  queue.Add(100, "loading_login", [&queue] { return StartSession(queue); });
  queue.Add(100, "sync_module_message", [&queue] { return Sync(queue); });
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
    const assets::BundleDownload download{.source = std::make_shared<services::RemoteServer>(ContentAddress()),
                                          .bundles = App::Service<assets::Bundles>(),
                                          .templates = App::Service<assets::Templates>(),
                                          .analytics = App::Service<online::Analytics>()};
    LoadingQueue& queue = LoadingQueue::Instance();
    queue.Add(300, "loading_messages_bundles", [=, &queue] { return assets::LoadBundles(queue, download); });
  } catch (const std::exception& error) {
    LOG_ERROR("Can't download additional content: {}", error.what());
  }
}

void LoadTables() {
  LoadingQueue& queue = LoadingQueue::Instance();
  queue.Add(20, "loading_messages_stuff", [] { App::Service<config::TablesFile>().Load(); });
  if (!App::StartOptions().StartsInFight())
    queue.Add(100, "loading_messages_saves", [] { App::SavedGame().ParseSave(); });
  queue.Add(1, "loading_messages_saves", [] { App::FSM().Event(Event::LoadingComplete); });
}

// Hero selection

static engine::PerWorld<engine::Ref<engine::Scene>> selection;

static void ShowCharacterSelection(engine::Scene& scene) {
  *selection = scene;
  auto& gui = scene.Need<ui::GuiManager>();
  ReportWindows(gui);
  WarnIfNotSaved(gui);
  App::Service<tutorial::Tutorial>().AttachToCharacterSelection(gui);
  gui.ShowPopup<ui::CharacterSelectionWindow>();
  if (ui::GDPRWindow::IsDue()) gui.ShowPopup<ui::GDPRWindow>();
}

void LoadCharacterSelection() {
  LoadingQueue& queue = LoadingQueue::Instance();
  queue.Add(100, "loading_messages_sounds",
            [] { App::Service<presentation::SoundHandlerLoader>().LoadInterfaceSoundHandler(); });
  queue.AddScene(100, "loading_messages_player", "CharacterSelectionScene", ShowCharacterSelection);
  queue.Reserve(0);  // nothing else is loaded before the player has chosen
  queue.Start();
}

void LeaveCharacterSelection() {
  if (*selection) engine::World::Current().Unload(**selection);
}

}  // namespace flow
