#include "game/flow/GameFlow.h"

#include <fmt/ranges.h>

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "game/account/ProfileManager.h"
#include "game/account/Reports.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/app/SystemTools.h"
#include "game/assets/Bundles.h"
#include "game/assets/ResourceManager.h"
#include "game/config/Locations.h"
#include "game/config/StuffStorage.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/hero/Wardrobe.h"
#include "game/flow/LevelLoading.h"
#include "game/flow/Modes.h"
#include "game/flow/OfflineProgress.h"
#include "game/flow/ShippedTables.h"
#include "game/flow/States.h"
#include "game/foundation/Log.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/GlobalLoadingQueue.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/online/ForceUpdateModel.h"
#include "game/online/TimeManager.h"
#include "game/presentation/sound/SoundHandlerLoader.h"
#include "game/presentation/texts/LocalizationModel.h"
#include "game/presentation/texts/UpdateTexts.h"
#include "game/shop/UsdPrices.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/windows/CommonUI.h"
#include "services/Notifications.h"
#include "services/OfferWall.h"
#include "services/RemoteServer.h"
#include "services/SignIn.h"
#include "services/Store.h"
#include "services/Videos.h"

namespace flow {

using app::App;
namespace events = app::events;

namespace {

online::TimeManager::Server TimeServer(const engine::ServiceSettings& settings) {
  if (engine::Time::IsStepped()) return {};  // a stepped run must not depend on the date
  online::TimeManager::Server server{.host = settings.Get("TimeServer", "host")};
  const std::string port = settings.Get("TimeServer", "port");
  if (port.empty()) return server;
  try {
    server.port = engine::ReadText<int>(port);
  } catch (const std::invalid_argument& error) {
    throw std::runtime_error(fmt::format("services.xml, port of the TimeServer: {}", error.what()));
  }
  return server;
}

void KeepUpdated(online::TimeManager& time) {
  time.Listen(App::OnResume(), [&time] { time.SyncTime(); });
  time.Listen(App::OnUpdated(), [&time](float delta) { time.Update(delta); });
}

void ReportState(const std::string& from, const std::string& to) {
  App::Data().Context().analytics.ReportEvent("fsm_enter_state", {{"new_state_id", to},
                                                                  {"new_state_numeric_id", -1},  // none
                                                                  {"previous_state_id", from},
                                                                  {"state_machine_name", App::FSM().Name()}});
}

// Rewards are booked before any screen shows them.
void EndFight(const config::DungeonLocation& location, app::FightEnd end) {
  ApplyFightResult(location, end);
  if (end == app::FightEnd::Won) App::FSM().Event(events::BossDefeated);
}

}  // namespace

GameFlow& GameFlow::Instance() {
  return App::Instance()->Owner().Need<GameFlow>();
}

void GameFlow::AppInit() {
  MakeServices();
  App::FSM().ChangeState(app::states::Init);
  CheckForTextUpdates();
  Listen(App::OnQuit(), CollectLoot);
  Listen(App::OnSuspend(), [this] { Suspend(); });
  Listen(App::OnResume(), [this] { Resume(); });
  Listen(App::Service<model::Data>().OnPurchaseLost,
         [](const std::string& id) { App::Service<services::Store>().Redeliver(id); });
  auto& account = App::Service<account::ProfileManager>();
  Listen(account.OnPlayedOnOtherDevice, [] { App::FSM().Event(events::RestartGame); });
  Listen(account.OnOutdated, [this] {
    context->forceUpdate.RequireUpdate();
    App::FSM().Event(events::RestartGame);
  });
  Listen(context->network.OnLockedOut, [this] {
    if (context->network.IsRemote()) App::FSM().Event(events::ConnectionLost);
  });
}

void GameFlow::Suspend() {
  NoticeInput();
  BeginTimeAway();
  App::Data().ForceSave();
  App::Service<online::TimeManager>().PauseSession();
  App::Service<account::ProfileManager>().EndSession();
}

// A short absence doesn't interrupt the run: the server is only asked whether the player has played elsewhere
// meanwhile.
void GameFlow::Resume() {
  NoticeInput();
  const bool isSameSession = App::Service<online::TimeManager>().ContinueSession();
  if (context->start.StartsInFight()) return;
  if (!isSameSession) {
    RestartSession();
    return;
  }
  auto& account = App::Service<account::ProfileManager>();
  account.ContinueSession();
  account.Sync();
}

engine::Routine GameFlow::RestartSession() {
  const auto started = App::Service<account::ProfileManager>().StartSession();
  co_await started;
  if (started.Failed() && context->network.IsRemote()) App::FSM().Event(events::ConnectionLost);
}

bool GameFlow::HasBeenIdle() const {
  return engine::DateTime::UtcNow() - lastInput > std::chrono::minutes(5);
}

void GameFlow::NoticeInput() {
  App::Data().Player().NoticeInput(HasBeenIdle());
  lastInput = engine::DateTime::UtcNow();
}

// A window that stays open while the player is at another computer never pauses. So after five minutes without input,
// the server gets the save. The next input asks whether the player has played elsewhere.
void GameFlow::NoticeAbsence() {
  if (engine::Input::IsUsed()) NoticeInput();
  const bool wasAway = std::exchange(isAway, HasBeenIdle());
  auto& account = App::Service<account::ProfileManager>();
  if (isAway == wasAway || !account.UserLoggedIn() || !context->network.IsRemote()) return;
  account.EndSession();  // sends the save
  account.ContinueSession();
  if (wasAway) account.Sync();
}

// Waits a little, so that it doesn't slow down the start.
engine::Routine GameFlow::CheckForTextUpdates() {
  co_await engine::RealSeconds(3);
  const std::string address = context->services.Get("Texts", "address");
  if (address.empty()) co_return;
  try {
    const auto source = std::make_shared<services::RemoteServer>(address);
    presentation::UpdateTexts(*this, source, &App::Service<presentation::LocalizationModel>());
  } catch (const std::exception& error) {
    LOG_WARNING("Can't check for corrected texts: {}", error.what());
  }
}

// Runs late, after everything else has changed its data in this frame.
void GameFlow::OnLateUpdate() {
  auto* data = App::Services().Find<model::Data>();
  if (!data) return;
  data->Update();
  NoticeAbsence();
}

// Each service may use those created before it.
void GameFlow::MakeServices() {
  app::Services& services = App::Services();
  // Objects left over from an interrupted run would return to a pool that no longer exists.
  for (auto* copy : engine::World::Current().All<assets::PoolableBehaviour>()) copy->Owner().DestroyNow();
  services.Clear();
  services.Make<app::SystemTools>();
  services.Make<app::Gates>();
  services.Make<engine::Random>(engine::Random::Shared().Next());
  auto& stuff = services.Make<config::StuffStorage>(context->files);
  services.AddUnowned<config::StuffTables>(stuff);
  services.Make<engine::ServiceSettings>(context->services);
  services.Make<presentation::LocalizationModel>(context->files);
  services.Make<assets::ResourceManager>(context->assets);
  services.AddUnowned(context->bundles);
  services.Make<creatures::Wardrobe>();
  auto& time = services.Make<online::TimeManager>(TimeServer(context->services));
  KeepUpdated(time);
  services.Make<model::Data>(stuff, time, services.Get<engine::Random>(), services.Make<online::Analytics>(),
                             context->files);
  services.Make<tutorial::Tutorial>(services.Get<app::Gates>(), services.Get<model::Data>());
  services.Make<services::Notifications>();
  auto& videos = services.Make<services::LocalVideos>();
  services.AddUnowned<services::Videos>(videos);
  services.AddUnowned<services::OfferWall>(services.Make<services::LocalOfferWall>());
  const bool hasAccount = !context->start.StartsInFight();
  auto& store = services.Make<services::LocalStore>(
      hasAccount ? std::optional(context->files) : std::nullopt,
      [&stuff](const std::string& productId) { return shop::GetUsdPrice(stuff, productId); });
  services.AddUnowned<services::Store>(store);
  time.Listen(App::OnUpdated(), [&videos, &store] {
    videos.Update();
    store.Update();
  });
  services.Make<ui::CommonUI>();
  services.AddUnowned(context->network);
  services.AddUnowned<services::SignIn>(
      services.Make<services::ConfiguredSignIn>(context->services, context->network.Server->Address()));
  services.Make<account::ProfileManager>(context->network, services.Get<model::Data>(), stuff, time);
  if (context->reports && hasAccount)
    services.Make<account::Reports>(*context->reports, services.Get<model::Data>(), time,
                                    services.Get<account::ProfileManager>(),
                                    [] { return ui::GDPRWindow::WerePrivacyPolicySeen.Get(); });
  services.AddUnowned(context->sound);
  services.AddUnowned(context->soundLoader);
  context->sound.ScaleSfx(1);  // the hall may have changed it before a restart
  services.Add(MakeStates(stateRows, *this));
  Listen(App::FSM().OnStateChanged, ReportState);
}

void GameFlow::ShowLoading(const std::shared_ptr<loading::ILoadableGameModule>& load) {
  loading::LoadingInterface& screen = *App::Service<ui::CommonUI>().Loading;
  screen.AttachModule(load);
  App::Data().Context().analytics.ReportEvent("screen_opened", {{"screen_id", screen.Owner().Name()}});
  loadingFailed = load->OnLoadingFailed.Connect([this](const std::string& error) { FailLoading(error); });
}

void GameFlow::FailLoading(const std::string& error) {
  if (context->start.StartsInFight())
    return engine::Application::Quit(fmt::format("{}", fmt::join(engine::Words(error), " ")));  // on one line
  context->bundles.HandleContentError();
  if (HandleTablesError(error)) return App::FSM().Event(events::RestartGame);
  loadingError = error;
  App::FSM().Event(events::ConnectionLost);
}

void FaultText::OnStart() {
  Owner().Need<engine::Label>().SetText(GameFlow::Instance().LoadingError());
}

void GameFlow::SendWhenLoaded(const char* event) {
  loaded = loading::GlobalLoadingQueue::Root()->OnLoadingComplete.Connect([event] { App::FSM().Event(event); });
}

void GameFlow::ListenToFights() {
  app::Game& game = App::Game();
  Listen(game.Fight.OnEnded, EndFight);
  Listen(game.Fight.OnHeroDied,
         [&game] { App::FSM().Event(game.Player()->IsInBossRoom() ? events::DefeatedByBoss : events::PlayerDeath); });
  Listen(game.OnFightFailed, [this, &game](const std::string& error) {
    const ModeRow& row = RowOf(*game.Location());
    if (context->start.StartsInFight() || !row.cancelFight) return FailLoading(error);
    row.cancelFight();
  });
}

}  // namespace flow
