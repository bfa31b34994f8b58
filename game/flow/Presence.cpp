#include "game/flow/Presence.h"

#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "engine/input/Input.h"
#include "game/account/SaveSync.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/flow/OfflineProgress.h"
#include "game/model/account/SavedGame.h"
#include "game/online/NetworkClient.h"
#include "game/ui/windows/GuiManager.h"

namespace flow {

using app::App;

void Presence::Update() {
  timeWithoutPress = engine::Input::IsUsed() ? 0 : timeWithoutPress + engine::Time::RealDelta();
  auto* gui = app::FindInSession<ui::GuiManager>();
  if (!gui) return;  // no hero is fighting yet

  constexpr double longestIdleTime = 5 * 60, announcement = 1;
  const double timeLeft = longestIdleTime - timeWithoutPress;
  if (timeLeft < announcement) gui->Notify("uilabel_textnotification_paused", "info");
  if (timeLeft <= 0) engine::Application::Pause(true);  // this calls `Suspend`
}

void Presence::Suspend() {
  BeginTimeAway();
  App::SavedGame().ForceSave();
  App::Service<account::SaveSync>().EndSession();  // sends the save
}

void Presence::Resume() {
  if (App::Service<account::SaveSync>().IsLoggedIn()) StartServerSession(host);
}

// Logs in to the server again, while the player goes on. The connection may be lost for a moment, for example until the
// computer has woken up, so the game tries for a minute.
engine::Routine Presence::StartServerSession(engine::Component&) {
  constexpr int tries = 6;  // each takes about ten seconds if there is no connection
  for (int i = 0; i < tries; ++i) {
    // The server takes the arena from the save. So the save must already contain the responses to earlier requests.
    while (App::Service<online::NetworkClient>().IsBusy()) co_await engine::NextFrame();
    const auto started = App::Service<account::SaveSync>().StartSession();
    co_await started;
    if (started.Succeeded()) co_return;
  }
}

}  // namespace flow
