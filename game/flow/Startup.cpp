#include "game/flow/Startup.h"

#include "engine/core/PerWorld.h"
#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "engine/data/ServiceSettings.h"
#include "game/account/ProfileManager.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/assets/Bundles.h"
#include "game/assets/LoadBundles.h"
#include "game/assets/ResourceManager.h"
#include "game/config/StuffModule.h"
#include "game/flow/GameFlow.h"
#include "game/flow/LoadingSteps.h"
#include "game/flow/SaveWarning.h"
#include "game/flow/SceneModules.h"
#include "game/flow/Session.h"
#include "game/foundation/Log.h"
#include "game/foundation/Preference.h"
#include "game/foundation/StateMachine.h"
#include "game/foundation/Texts.h"
#include "game/loading/GlobalLoadingQueue.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/presentation/sound/SoundHandlerLoader.h"
#include "game/presentation/texts/StringFromEnum.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/screens/menu/CharacterSelectionWindow.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/windows/GuiManager.h"
#include "services/RemoteServer.h"

namespace flow {

using app::App;
namespace events = app::events;
using loading::GlobalLoadingQueue;

// Installs the tables shipped with the game as if its server had sent them. Tables received from a server are kept
// until the game ships with different ones or uses another server.
void InstallShippedTables() {
  static const foundation::Preference<std::string> installed{"shipped_tables"};
  const std::filesystem::path shipped = engine::BuiltContentFolder();
  if (!exists(shipped / "Config")) return;
  presentation::StringFromEnum::LoadJSON(engine::ReadContent(shipped / "JSONEnum"));
  const std::string packed = engine::ReadContent(shipped / "Config");
  auto& storage = App::Service<config::StuffStorage>();
  const std::string checksum = foundation::CreateMD5(packed) + App::Service<online::NetworkClient>().Server->Address();
  const bool areFromServer =
      installed.Get() == checksum && config::StuffStorage::LastModified() > config::StuffStorage::shippedTimestamp;
  if (areFromServer) return;
  if (!storage.ContentEquals(packed)) storage.SaveConfigLocally(packed, config::StuffStorage::shippedTimestamp);
  installed.Set(checksum);
}

static engine::PerWorld<bool> haveFailed;  // whether the server's tables have failed to load

// Something else may have caused the failure, so the tables get a second try now, and another one the next time the
// program starts.
bool RetryOrDropServerTables(const std::string& error) {
  const std::filesystem::path shipped = engine::BuiltContentFolder() / "Config";
  if (!exists(shipped)) return false;
  const std::string packed = engine::ReadContent(shipped);
  auto& storage = App::Service<config::StuffStorage>();
  if (storage.ContentEquals(packed)) return false;
  if (!std::exchange(*haveFailed, true)) {
    LOG_ERROR("The server's tables have failed and are tried once more: {}", error);
    return true;
  }
  LOG_ERROR("The server's tables have failed again and are replaced with the shipped ones: {}", error);
  storage.ReplaceServersTables(packed);
  return true;
}

// The account. Games started directly in a fight have none.

namespace {

// How the server rejects a login, as an HTTP status.
constexpr const char* outdatedGame = "426";  // can't read the player's save
constexpr const char* unknownPlayer = "404";

// Only a remote server can keep players out: if it doesn't answer, they see a screen that says so. Errors of the
// built-in server are only logged.
template <class T>
void HandleLoginReply(const engine::Operation<T>& reply) {
  if (reply.Succeeded()) return;
  if (!App::Service<online::NetworkClient>().IsRemote())
    return LOG_ERROR("The game continues without its server: {}", reply.Error());
  if (reply.Error() == outdatedGame) return App::Service<account::ProfileManager>().OnOutdated.Raise();
  LOG_ERROR("Can't log in to the game server: {}", reply.Error());
  App::FSM().Event(events::ConnectionLost);
}

// If the server doesn't know the player, or has lost their data, registers them again with their save.
engine::Routine StartSession(engine::Component&) {
  App::Data().LoadLocalSave();
  auto& account = App::Service<account::ProfileManager>();
  if (account.Player()) {
    const auto started = account.StartSession();
    co_await started;
    if (started.Error() != unknownPlayer) {
      HandleLoginReply(started);
      co_return;
    }
  }
  const auto registered = account.Register();
  co_await registered;
  HandleLoginReply(registered);
}

engine::Routine Sync(engine::Component&) {
  const auto synced = App::Service<account::ProfileManager>().Sync();
  co_await synced;
  HandleLoginReply(synced);
}

}  // namespace

void LogIn() {
  if (App::StartOptions().StartsInFight()) return;
  AddStep(100, "loading_login", StartSession);
  AddStep(100, "sync_module_message", Sync);
}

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
  GlobalLoadingQueue::AddModule(std::make_shared<config::StuffModule>(20.0f, App::Service<config::StuffStorage>()));
  if (!App::StartOptions().StartsInFight()) AddStep(100, "loading_messages_saves", [] { App::Data().ParseSave(); });
  GameFlow::Instance().SendWhenLoaded(events::LoadingComplete);
}

// Hero selection

static engine::PerWorld<std::shared_ptr<loading::LoadableScene>> selection;

void LoadCharacterSelection() {
  GlobalLoadingQueue::Create();
  AddStep(100, "loading_messages_sounds",
          [] { App::Service<presentation::SoundHandlerLoader>().LoadInterfaceSoundHandler(); });
  const auto scene = CharacterSelectionModule(100);
  loading::LoadableSceneApplier::AddApplier<ui::GuiManager>(scene, [](ui::GuiManager& gui) {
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
  if ((*selection)->IsLoaded()) (*selection)->UnloadModule();
}

}  // namespace flow
