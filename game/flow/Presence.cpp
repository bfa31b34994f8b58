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

void Presence::NoticePlayer() {
  // If they were absent until now, the hero has won experience without them. The game server doesn't count that.
  App::SavedGame().Account().Away().NoticeInput(IsAbsent());
  lastNoticed = engine::DateTime::UtcNow();
  lastNoticedRealTime = engine::Time::RealNow();
}

bool Presence::IsAbsent() const {
  return engine::DateTime::UtcNow() - lastNoticed > std::chrono::minutes(5);
}

// The game pauses and continues

void Presence::Suspend() {
  NoticePlayer();   // `Resume` measures the pause from here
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
  const bool wasLongPause = IsAbsent();
  NoticePlayer();
  if (App::StartOptions().StartsInFight()) return;  // such a game has no account on the server

  // Both ask the server for a newer save. After a short pause, the player can go on even if it doesn't respond.
  if (wasLongPause)
    StartServerSession(host);
  else
    App::Service<account::SaveSync>().ContinueSession();
}

// The game runs, but the player may be absent

void Presence::Update() {
  if (engine::Input::IsUsed()) NoticePlayer();

  constexpr double longestIdleTime = 10 * 60;
  const bool isIdleForLong = engine::Time::RealNow() - lastNoticedRealTime > longestIdleTime;
  if (isIdleForLong) engine::Application::Pause(true);

  const bool hasChanged = IsAbsent() != wasAbsent;
  wasAbsent = IsAbsent();
  if (hasChanged) SyncSave();
}

// When the player leaves, they may want to continue on another device. When they return, the hero has fought on without
// them, and another device may have sent a newer save.
void Presence::SyncSave() const {
  auto& saveSync = App::Service<account::SaveSync>();
  const bool canPlayElsewhere = saveSync.IsSessionOpen() && App::Service<online::NetworkClient>().IsRemote();
  if (!canPlayElsewhere) return;
  saveSync.SendSave();
  const bool hasReturned = !IsAbsent();
  if (hasReturned) saveSync.Sync();  // asks for a newer save
}

}  // namespace flow
