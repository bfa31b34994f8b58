#include "game/flow/Presence.h"

#include "engine/input/Input.h"
#include "game/account/ProfileManager.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/flow/OfflineProgress.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/online/TimeManager.h"

namespace flow {

using app::App;

bool Presence::IsIdle() const {
  return engine::DateTime::UtcNow() - lastNoticed > std::chrono::minutes(5);
}

// Call this whenever the player does something.
void Presence::NoticePlayer() {
  const bool wasAway = IsIdle();                     // until now
  App::Data().Player().Away().NoticeInput(wasAway);  // what the hero wins without the player counts less
  lastNoticed = engine::DateTime::UtcNow();
}

// The window goes into the background, and returns

void Presence::Suspend() {
  NoticePlayer();  // they have just gone to another window
  BeginTimeAway();
  App::Data().ForceSave();
  App::Service<online::TimeManager>().PausePlayTime();
  App::Service<account::ProfileManager>().EndSession();  // sends the save
}

static engine::Routine StartServerSession(engine::Component&) {
  const auto started = App::Service<account::ProfileManager>().StartSession();
  co_await started;
  const bool isRemote = App::Service<online::NetworkClient>().IsRemote();
  if (started.Failed() && isRemote) App::FSM().Event(app::events::StopGame);
}

void Presence::Resume() {
  NoticePlayer();
  const bool wasShortPause = App::Service<online::TimeManager>().ContinuePlayTime();  // less than five minutes
  if (App::StartOptions().StartsInFight()) return;  // such a game has no account on the server

  // Both ways ask the server for a newer save. After a short pause, the run goes on even if the server doesn't answer.
  // After a long one, the player can only go on if it does.
  if (wasShortPause) {
    App::Service<account::ProfileManager>().ContinueSession();
  } else {
    StartServerSession(host);
  }
}

// The window stays open

void Presence::Update() {
  if (engine::Input::IsUsed()) NoticePlayer();

  const bool isIdle = IsIdle();
  if (isIdle == wasIdle) return;
  wasIdle = isIdle;

  // The player has just left or returned.
  auto& account = App::Service<account::ProfileManager>();
  const bool canPlayElsewhere = account.IsSessionOpen() && App::Service<online::NetworkClient>().IsRemote();
  if (!canPlayElsewhere) return;
  account.SendSave();  // also when they return, because the hero has fought on without them
  const bool hasReturned = !isIdle;
  if (hasReturned) account.Sync();  // asks for a newer save
}

}  // namespace flow
