#include "game/flow/GameFlow.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/input/Application.h"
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
#include "game/flow/States.h"
#include "game/flow/TimeAway.h"
#include "game/flow/WayToHero.h"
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
  if (engine::Time::Stepped()) return {};  // a stepped run must not depend on the date
  online::TimeManager::Server server{.host = settings.Get("TimeServer", "host")};
  const std::string port = settings.Get("TimeServer", "port");
  if (!port.empty()) server.port = engine::ReadText<int>(port);
  return server;
}

void KeepRunning(online::TimeManager& time) {
  time.Listen(App::OnResume(), [&time] { time.SyncTime(); });
  time.Listen(App::OnUpdated(), [&time](float delta) { time.Update(delta); });
}

void ReportState(const std::string& from, const std::string& to) {
  App::Data().Context().analytics.Did("fsm_enter_state", {{"new_state_id", to},
                                                          {"new_state_numeric_id", -1},
                                                          {"previous_state_id", from},
                                                          {"state_machine_name", App::FSM().Name()}});
}

// Rewards are booked before any screen shows them.
void EndFight(const config::DungeonLocation& location, app::FightEnd end) {
  BookFight(location, end);
  if (end == app::FightEnd::Won) App::FSM().Event(events::BossDefeated);
}

}  // namespace

GameFlow& GameFlow::Instance() {
  return App::Instance()->Owner().Need<GameFlow>();
}

void GameFlow::AppInit() {
  MakeServices();
  App::FSM().ChangeState(app::states::Init);
  LookForTexts();
  Listen(App::OnQuit(), CollectLoot);
  Listen(App::OnSuspend(), [this] { Suspend(); });
  Listen(App::OnResume(), [this] { Resume(); });
  Listen(App::Service<model::Data>().OnPurchaseLost,
         [](const std::string& id) { App::Service<services::Store>().BringAgain(id); });
  auto& account = App::Service<account::ProfileManager>();
  Listen(account.OnPlayedElsewhere, [] { App::FSM().Event(events::StartAnew); });
  Listen(account.OnOutdated, [this] {
    context->forceUpdate.NeedUpdate();
    App::FSM().Event(events::StartAnew);
  });
  Listen(context->network.OnLockedOut, [this] {
    if (context->network.IsElsewhere()) App::FSM().Event(events::ConnectionLost);
  });
}

void GameFlow::Suspend() {
  LeaveHero();
  App::Data().ForceSave();
  App::Service<online::TimeManager>().PauseSession();
  App::Service<account::ProfileManager>().EndSession();
}

// A short absence doesn't interrupt the run: the server is only asked whether the player has played elsewhere
// meanwhile.
void GameFlow::Resume() {
  const bool goesOn = App::Service<online::TimeManager>().ContinueSession();
  if (context->start.IsStraightIn()) return;
  if (!goesOn) {
    StartSessionAgain();
    return;
  }
  auto& account = App::Service<account::ProfileManager>();
  account.ContinueSession();
  account.Sync();
}

engine::Routine GameFlow::StartSessionAgain() {
  const auto opened = App::Service<account::ProfileManager>().StartSession();
  co_await opened;
  if (opened.Failed() && context->network.IsElsewhere()) App::FSM().Event(events::ConnectionLost);
}

// Waits a little, so that it doesn't slow down the start.
engine::Routine GameFlow::LookForTexts() {
  co_await engine::RealSeconds(3);
  const std::string address = context->services.Get("Texts", "address");
  if (address.empty()) co_return;
  try {
    const auto source = std::make_shared<services::RemoteServer>(address);
    presentation::UpdateTexts(*this, source, &App::Service<presentation::LocalizationModel>());
  } catch (const std::exception& fault) {
    LOG_WARNING("Can't check for corrected texts: {}", fault.what());
  }
}

// Runs late, after everything else has changed its data in this frame.
void GameFlow::OnLateUpdate() {
  if (auto* data = App::Services().Find<model::Data>()) data->Update();
}

// Each service may use those created before it.
void GameFlow::MakeServices() {
  app::Services& services = App::Services();
  // Objects left over from an interrupted run would return to a pool that no longer exists.
  for (auto* copy : engine::World::Current().All<assets::PoolableBehaviour>()) copy->Owner().DestroyNow();
  services.Clear();
  services.Make<app::SystemTools>();
  services.Make<app::Gates>();
  services.Make<engine::Random>(engine::Random::Engine().Next());
  auto& stuff = services.Make<config::StuffStorage>(context->files);
  services.Lend<config::StuffTables>(stuff);
  services.Make<engine::ServiceSettings>(context->services);
  services.Make<presentation::LocalizationModel>(context->files);
  services.Make<assets::ResourceManager>(context->assets);
  services.Lend(context->bundles);
  services.Make<creatures::Wardrobe>();
  auto& time = services.Make<online::TimeManager>(TimeServer(context->services));
  KeepRunning(time);
  services.Make<model::Data>(stuff, time, services.Get<engine::Random>(), services.Make<online::Analytics>(),
                             context->files);
  services.Make<tutorial::Tutorial>(services.Get<app::Gates>(), services.Get<model::Data>());
  services.Make<services::Notifications>();
  auto& videos = services.Make<services::LocalVideos>();
  services.Lend<services::Videos>(videos);
  services.Lend<services::OfferWall>(services.Make<services::LocalOfferWall>());
  const bool isKept = !context->start.IsStraightIn();
  auto& store = services.Make<services::LocalStore>(
      isKept ? std::optional(context->files) : std::nullopt,
      [&stuff](const std::string& productId) { return shop::GetUsdPrice(stuff, productId); });
  services.Lend<services::Store>(store);
  time.Listen(App::OnUpdated(), [&videos, &store] {
    videos.Update();
    store.Update();
  });
  services.Make<ui::CommonUI>();
  services.Lend(context->network);
  services.Lend<services::SignIn>(
      services.Make<services::OwnSignIn>(context->services, context->network.Server->Address()));
  services.Make<account::ProfileManager>(context->network, services.Get<model::Data>(), stuff, time);
  if (context->reports && isKept)
    services.Make<account::Reports>(*context->reports, services.Get<model::Data>(), time,
                                    services.Get<account::ProfileManager>(),
                                    [] { return ui::GDPRWindow::WerePrivacyPolicySeen.Get(); });
  services.Lend(context->sound);
  services.Lend(context->soundLoader);
  context->sound.Init();
  services.Take(MakeStates(stateRows, *this));
  Listen(App::FSM().OnStateChanged, ReportState);
}

void GameFlow::ShowLoading(const std::shared_ptr<loading::ILoadableGameModule>& load) {
  loading::LoadingInterface& screen = *App::Service<ui::CommonUI>().Loading;
  screen.AttachModule(load);
  App::Data().Context().analytics.Did("screen_opened", {{"screen_id", screen.Owner().Name()}});
  loadingFailed = load->OnLoadingFailed.Connect([this](const std::string& error) { FailLoading(error); });
}

void GameFlow::FailLoading(const std::string& error) {
  if (context->start.IsStraightIn()) return engine::Application::Quit(engine::Replaced(error, "\n", ""));  // one line
  context->bundles.Doubt();
  if (DoubtServersTables(error)) return App::FSM().Event(events::StartAnew);
  fault = error;
  App::FSM().Event(events::ConnectionLost);
}

void FaultText::OnStart() {
  Owner().Need<engine::Label>().SetText(GameFlow::Instance().Fault());
}

void GameFlow::SendWhenLoaded(const char* event) {
  loaded = loading::GlobalLoadingQueue::Root()->OnLoadingComplete.Connect([event] { App::FSM().Event(event); });
}

void GameFlow::FollowFights() {
  app::Game& game = App::Game();
  Listen(game.Fight.OnEnded, EndFight);
  Listen(game.Fight.OnHeroFallen,
         [&game] { App::FSM().Event(game.Player()->IsInBossRoom() ? events::DefeatedByBoss : events::PlayerDeath); });
  Listen(game.OnFightFailed, [this, &game](const std::string& error) {
    const ModeRow& row = RowOf(*game.Location());
    if (context->start.IsStraightIn() || !row.callOff) return FailLoading(error);
    row.callOff();
  });
}

}  // namespace flow
