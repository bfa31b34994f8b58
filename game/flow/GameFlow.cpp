#include "game/flow/GameFlow.h"

#include "game/account/SaveSync.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/States.h"
#include "game/flow/AppServices.h"
#include "game/flow/LocationLoading.h"
#include "game/flow/States.h"
#include "game/foundation/Log.h"
#include "game/foundation/StateMachine.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/online/VersionCheck.h"
#include "game/presentation/texts/Localisation.h"
#include "game/presentation/texts/UpdateTexts.h"
#include "services/RemoteServer.h"
#include "services/Store.h"

namespace flow {

using app::App;
using app::Event;

static void ReportState(std::optional<app::State> from, app::State to) {
  App::SavedGame().Context().analytics.ReportEvent("fsm_enter_state",
                                                   {{"new_state_id", foundation::StateName(to)},
                                                    {"new_state_numeric_id", -1},  // none
                                                    {"previous_state_id", from ? foundation::StateName(*from) : ""},
                                                    {"state_machine_name", App::FSM().Name()}});
}

GameFlow& GameFlow::Instance() {
  return App::Instance()->Owner().Need<GameFlow>();
}

void GameFlow::AppInit() {
  MakeAppServices(*context);
  App::Services().Add(std::shared_ptr(MakeStates(stateRows, *this)));
  Listen(App::FSM().onStateChanged, ReportState);
  App::FSM().ChangeState(app::State::Init);  // the other states follow by themselves

  CheckForTextUpdates();
  ListenToProgram();
  ListenToServer();
}

void GameFlow::ListenToProgram() {
  Listen(App::OnQuit(), CollectLoot);
  Listen(App::OnSuspend(), [this] { presence.Suspend(); });
  Listen(App::OnResume(), [this] { presence.Resume(); });
}

void GameFlow::ListenToServer() {
  auto& saveSync = App::Service<account::SaveSync>();
  // The game can only replace the save while it starts.
  Listen(saveSync.onRestartNeeded, [] { App::FSM().Event(Event::RestartGame); });
  // After the restart, the player is asked to update the game.
  Listen(saveSync.onOutdated, [this] {
    context->versionCheck.RequireUpdate();
    App::FSM().Event(Event::RestartGame);
  });
  // The player can't go on without an external server. The built-in one isn't needed: the game goes on without it.
  Listen(context->network.onLockedOut, [this] {
    if (context->network.IsRemote()) App::FSM().Event(Event::StopGame);
  });
  // The server's save has replaced the one on this device, but lacks a purchase.
  Listen(App::Service<model::SavedGame>().onPurchaseLost,
         [](const std::string& id) { App::Service<services::Store>().Redeliver(id); });
}

// Waits a little, so that it doesn't slow down the start.
engine::Routine GameFlow::CheckForTextUpdates() {
  co_await engine::RealSeconds(3);
  const std::string address = context->services.Get("Texts", "address");
  if (address.empty()) co_return;
  try {
    const auto source = std::make_shared<services::RemoteServer>(address);
    presentation::UpdateTexts(*this, source, &App::Service<presentation::Localisation>());
  } catch (const std::exception& error) {
    LOG_WARNING("Can't check for corrected texts: {}", error.what());
  }
}

// Runs late, after everything else has changed its data in this frame.
void GameFlow::OnLateUpdate() {
  auto* savedGame = App::Services().Find<model::SavedGame>();
  if (!savedGame) return;
  savedGame->Update();
  presence.Update();
}

}  // namespace flow
