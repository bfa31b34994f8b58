#include "game/flow/Presence.h"

#include "engine/core/Time.h"
#include "engine/data/Http.h"
#include "engine/input/Application.h"
#include "engine/input/Input.h"
#include "game/account/SaveSync.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Session.h"
#include "game/app/StartOptions.h"
#include "game/flow/OfflineProgress.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/windows/GuiManager.h"

namespace flow {

using app::App;

void Presence::Update() {
  if (engine::Input::IsUsed()) {
    lastInput = engine::Time::RealNow();
    isPauseAnnounced = false;
    App::SavedGame().Account().Away().Decide(false);
  }
  auto* gui = app::FindInSession<ui::GuiManager>();
  if (!gui) return;  // no hero is fighting yet

  constexpr double longestIdleTime = 5 * 60, announcement = 1;
  const double timeLeft = lastInput + longestIdleTime - engine::Time::RealNow();
  if (timeLeft < announcement && !isPauseAnnounced) {
    isPauseAnnounced = true;
    gui->Notify("uilabel_textnotification_paused", "info");
  }
  if (timeLeft > 0) return;
  App::SavedGame().Account().Away().Decide(true);  // the hero has fought without the player since the last input
  engine::Application::Pause(true);
}

void Presence::Suspend() {
  // The player was there until now. If they were idle for too long, `Update` has already noticed that.
  App::SavedGame().Account().Away().Decide(false);
  pauseStart = engine::DateTime::UtcNow();
  BeginTimeAway();
  App::SavedGame().ForceSave();
  App::Service<account::SaveSync>().PauseSession();  // sends the save
}

// The connection may only be lost for a moment, for example until the computer has woken up. That isn't worth ending a
// fight, so there are several tries of ten seconds each.
static engine::Routine StartServerSession(engine::Component&) {
  constexpr int tries = 6;
  for (int i = 0; i < tries; ++i) {
    const auto started = App::Service<account::SaveSync>().StartSession();
    co_await started;
    if (started.Succeeded() || !App::Service<online::NetworkClient>().IsRemote()) co_return;
    // There is a connection, but no response. That alone has already taken 40 seconds.
    const bool isServerSilent = started.Error() == engine::unanswered;
    if (isServerSilent) break;
  }
  App::FSM().Event(app::Event::StopGame);
}

void Presence::Resume() {
  lastInput = engine::Time::RealNow();
  isPauseAnnounced = false;
  if (App::StartOptions().StartsInFight()) return;  // such a game has no account on the server

  // Both ask the server for a newer save. After a short pause, the player can go on even if it doesn't respond.
  const bool wasLongPause = engine::DateTime::UtcNow() - pauseStart > std::chrono::minutes(5);
  if (wasLongPause)
    StartServerSession(host);
  else
    App::Service<account::SaveSync>().ContinueSession();
}

}  // namespace flow
