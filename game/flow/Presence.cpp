#include "game/flow/Presence.h"

#include "engine/core/Time.h"
#include "engine/data/Http.h"
#include "engine/input/Application.h"
#include "engine/input/Input.h"
#include "game/account/SaveSync.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/StartOptions.h"
#include "game/flow/OfflineProgress.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"

namespace flow {

using app::App;

bool Presence::IsAway() const {
  return engine::DateTime::UtcNow() - lastNoticed > std::chrono::minutes(5);
}

// Call this whenever the player does something.
void Presence::NoticePlayer() {
  // If they were away until now, the hero has won experience without them. The game server doesn't count that.
  App::SavedGame().Account().Away().NoticeInput(IsAway());
  lastNoticed = engine::DateTime::UtcNow();
  lastInput = engine::Time::RealNow();
}

// The player goes to another window, and returns

void Presence::Suspend() {
  NoticePlayer();   // they have just left this window
  BeginTimeAway();  // from now on, the hero earns offline progress
  App::SavedGame().ForceSave();
  App::Service<account::SaveSync>().EndSession();  // sends the save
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
  const bool wasLongPause = IsAway();  // they were last noticed when the pause began
  NoticePlayer();
  if (App::StartOptions().StartsInFight()) return;  // such a game has no account on the server

  // Both ask the server for a newer save. After a short pause, the player can go on even if it doesn't respond.
  if (wasLongPause)
    StartServerSession(host);
  else
    App::Service<account::SaveSync>().ContinueSession();
}

// The player does nothing for a while, and returns

void Presence::Update() {
  if (engine::Input::IsUsed()) NoticePlayer();

  // Otherwise, heroes would win much more during a night if the game stays open than if it's closed.
  constexpr double longestIdleTime = 30 * 60;
  if (engine::Time::RealNow() - lastInput > longestIdleTime) engine::Application::Pause(true);

  const bool isAway = IsAway();
  if (isAway == wasAway) return;
  wasAway = isAway;

  auto& saveSync = App::Service<account::SaveSync>();
  const bool canPlayElsewhere = saveSync.IsSessionOpen() && App::Service<online::NetworkClient>().IsRemote();
  if (!canPlayElsewhere) return;
  if (isAway) {
    saveSync.SendSave();
  } else {
    saveSync.SendSave();  // again, because the hero has fought on without the player
    saveSync.Sync();      // asks for a newer save
  }
}

}  // namespace flow
