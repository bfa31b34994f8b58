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

// There are two kinds of sessions here. Those of `TimeManager` measure how long the player has been playing; a pause of
// five minutes ends them. Those of `ProfileManager` are known to the game server, which gets the save at the end.

static engine::Routine StartServerSession(engine::Component&) {
  const auto started = App::Service<account::ProfileManager>().StartSession();
  co_await started;
  const bool isRemote = App::Service<online::NetworkClient>().IsRemote();
  if (started.Failed() && isRemote) App::FSM().Event(app::events::ConnectionLost);
}

void Presence::Suspend() {
  RecordPresence();
  BeginTimeAway();
  App::Data().ForceSave();
  App::Service<online::TimeManager>().PauseSession();
  App::Service<account::ProfileManager>().EndSession();
}

void Presence::Resume() {
  RecordPresence();
  const bool wasShortPause = App::Service<online::TimeManager>().ContinueSession();
  const bool hasAccount = !App::StartOptions().StartsInFight();
  if (!hasAccount) return;

  if (!wasShortPause) {
    StartServerSession(host);
    return;
  }
  // A short pause doesn't interrupt the run. The server is only asked for a newer save.
  auto& account = App::Service<account::ProfileManager>();
  account.ContinueSession();
  account.Sync();
}

void Presence::Update() {
  if (engine::Input::IsUsed()) RecordPresence();

  const bool isIdle = IsIdle();
  const bool hasLeftOrReturned = isIdle != wasIdle;
  wasIdle = isIdle;
  if (!hasLeftOrReturned) return;

  auto& account = App::Service<account::ProfileManager>();
  const bool isRemote = App::Service<online::NetworkClient>().IsRemote();
  if (!account.IsSessionOpen() || !isRemote) return;
  // The hero fights on while the player is idle. So the save is sent both when they leave and when they return. That is
  // done by ending the server's session, which continues right away.
  account.EndSession();
  account.ContinueSession();
  const bool hasReturned = !isIdle;
  if (hasReturned) account.Sync();
}

bool Presence::IsIdle() const {
  return engine::DateTime::UtcNow() - lastPresence > std::chrono::minutes(5);
}

// The player is here now. If they were idle until now, what the hero has won meanwhile doesn't count as played.
void Presence::RecordPresence() {
  App::Data().Player().Progress().NoticeInput(IsIdle());
  lastPresence = engine::DateTime::UtcNow();
}

}  // namespace flow
