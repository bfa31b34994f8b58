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
  NoticeInput();  // the player was here until now
  BeginTimeAway();
  App::Data().ForceSave();
  App::Service<online::TimeManager>().PauseSession();
  App::Service<account::ProfileManager>().EndSession();
}

void Presence::Resume() {
  NoticeInput();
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
  if (engine::Input::IsUsed()) NoticeInput();

  const bool wasAway = isAway;
  isAway = HasBeenIdle();
  if (isAway == wasAway) return;

  auto& account = App::Service<account::ProfileManager>();
  const bool isRemote = App::Service<online::NetworkClient>().IsRemote();
  if (!account.UserLoggedIn() || !isRemote) return;
  // The game goes on in any case. Ending the session just sends the save.
  account.EndSession();
  account.ContinueSession();
  const bool hasReturned = !isAway;
  if (hasReturned) account.Sync();
}

bool Presence::HasBeenIdle() const {
  return engine::DateTime::UtcNow() - lastInput > std::chrono::minutes(5);
}

void Presence::NoticeInput() {
  // What the hero has won while nobody was watching doesn't count as played.
  App::Data().Player().Progress().NoticeInput(HasBeenIdle());
  lastInput = engine::DateTime::UtcNow();
}

}  // namespace flow
