#include "game/flow/GameFlow.h"

#include <fmt/ranges.h>

#include "engine/core/Text.h"
#include "engine/input/Application.h"
#include "engine/ui/Label.h"
#include "game/account/ProfileManager.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/States.h"
#include "game/assets/Bundles.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/Player.h"
#include "game/flow/GameServices.h"
#include "game/flow/LevelLoading.h"
#include "game/flow/Modes.h"
#include "game/flow/ShippedTables.h"
#include "game/flow/States.h"
#include "game/foundation/Log.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/GlobalLoadingQueue.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/online/ForceUpdateModel.h"
#include "game/presentation/texts/LocalizationModel.h"
#include "game/presentation/texts/UpdateTexts.h"
#include "game/ui/windows/CommonUI.h"
#include "services/RemoteServer.h"
#include "services/Store.h"

namespace flow {

using app::App;
namespace events = app::events;

namespace {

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
  MakeGameServices(*context);
  App::Services().Add(MakeStates(stateRows, *this));
  Listen(App::FSM().OnStateChanged, ReportState);
  App::FSM().ChangeState(app::states::Init);  // the other states follow by themselves

  CheckForTextUpdates();
  Listen(App::OnQuit(), CollectLoot);
  Listen(App::OnSuspend(), [this] { presence.Suspend(); });
  Listen(App::OnResume(), [this] { presence.Resume(); });
  Listen(App::Service<model::Data>().OnPurchaseLost,
         [](const std::string& id) { App::Service<services::Store>().Redeliver(id); });
  ListenToServer();
}

void GameFlow::ListenToServer() {
  auto& account = App::Service<account::ProfileManager>();
  Listen(account.OnRestartNeeded, [] { App::FSM().Event(events::RestartGame); });
  Listen(account.OnOutdated, [this] {
    context->forceUpdate.RequireUpdate();
    App::FSM().Event(events::RestartGame);
  });
  Listen(context->network.OnLockedOut, [this] {
    const bool isBuiltIn = !context->network.IsRemote();  // the built-in server can't keep players out
    if (!isBuiltIn) App::FSM().Event(events::ConnectionLost);
  });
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
  presence.Update();
}

void GameFlow::ShowLoading(const std::shared_ptr<loading::ILoadableGameModule>& module) {
  loading::LoadingInterface& screen = *App::Service<ui::CommonUI>().Loading;
  screen.AttachModule(module);
  App::Data().Context().analytics.ReportEvent("screen_opened", {{"screen_id", screen.Owner().Name()}});
  loadingFailed = module->OnLoadingFailed.Connect([this](const std::string& error) { FailLoading(error); });
}

void GameFlow::SendWhenLoaded(const char* event) {
  loaded = loading::GlobalLoadingQueue::Root()->OnLoadingComplete.Connect([event] { App::FSM().Event(event); });
}

void GameFlow::FailLoading(const std::string& error) {
  if (context->start.StartsInFight()) {
    const std::string onOneLine = fmt::format("{}", fmt::join(engine::Words(error), " "));
    return engine::Application::Quit(onOneLine);
  }

  // Downloaded content or the server's tables may have caused the error. After the second error, the game only uses
  // what it was installed with.
  context->bundles.HandleContentError();
  const bool shouldTryAgain = HandleTablesError(error);
  if (shouldTryAgain) return App::FSM().Event(events::RestartGame);

  loadingError = error;
  App::FSM().Event(events::ConnectionLost);  // this state also shows loading errors
}

void FaultText::OnStart() {
  Owner().Need<engine::Label>().SetText(GameFlow::Instance().LoadingError());
}

void GameFlow::ListenToFights() {
  app::Game& game = App::Game();
  Listen(game.Fight.OnEnded, EndFight);
  Listen(game.Fight.OnHeroDied,
         [&game] { App::FSM().Event(game.Player()->IsInBossRoom() ? events::DefeatedByBoss : events::PlayerDeath); });
  // The opponents couldn't be loaded, so the fight can't take place. In some modes, it can be cancelled.
  Listen(game.OnFightFailed, [this, &game](const std::string& error) {
    const auto cancelFight = RowOf(*game.Location()).cancelFight;
    const bool canGoOnWithoutFight = cancelFight && !context->start.StartsInFight();
    if (canGoOnWithoutFight)
      cancelFight();
    else
      FailLoading(error);
  });
}

}  // namespace flow
