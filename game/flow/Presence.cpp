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

void Presence::Suspend() {
  NoticePlayer();
  BeginTimeAway();
  App::Data().ForceSave();
  App::Service<online::TimeManager>().PauseSession();    // the pause doesn't count as time spent playing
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
  const bool wasShortPause = App::Service<online::TimeManager>().ContinueSession();  // less than five minutes
  const bool hasAccount = !App::StartOptions().StartsInFight();
  if (!hasAccount) return;

  auto& account = App::Service<account::ProfileManager>();
  if (wasShortPause) {
    // The run goes on, even if the server doesn't answer.
    account.ContinueSession();
    account.Sync();  // asks for a newer save
  } else {
    // Starting a new session asks for a newer save, too. The player can only go on if the server answers.
    StartServerSession(host);
  }
}

void Presence::Update() {
  if (engine::Input::IsUsed()) NoticePlayer();

  const bool isIdle = IsIdle();
  const bool hasLeft = isIdle && !wasIdle;
  const bool hasReturned = !isIdle && wasIdle;
  wasIdle = isIdle;
  if (!hasLeft && !hasReturned) return;

  auto& account = App::Service<account::ProfileManager>();
  const bool canPlayElsewhere = account.IsSessionOpen() && App::Service<online::NetworkClient>().IsRemote();
  if (!canPlayElsewhere) return;
  account.SendSave();  // the hero fights on while the player is idle, so there is something new to send both times
  if (hasReturned) account.Sync();  // asks for a newer save
}

void Presence::NoticePlayer() {
  // If the player was idle until now, what the hero has won meanwhile doesn't count as played.
  App::Data().Player().Away().NoticeInput(IsIdle());
  lastNoticed = engine::DateTime::UtcNow();
}

bool Presence::IsIdle() const {
  return engine::DateTime::UtcNow() - lastNoticed > std::chrono::minutes(5);
}

}  // namespace flow
