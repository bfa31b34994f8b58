#pragma once
#include "engine/core/DateTime.h"
#include "engine/scene/Routine.h"

namespace flow {

// Notices when the player leaves and when they return, so that their progress is safe and up to date on all their
// devices.
//
// Leaving the window pauses the game. A window that stays open while the player is at another computer never pauses, so
// they also count as away after five minutes without input. Either way, the game server then gets the save. When the
// player returns, it is asked whether they have played on another device meanwhile.
class Presence {
 public:
  explicit Presence(engine::Component& host) : host(host) {}  // runs the routines

  void Suspend();  // the game pauses
  void Resume();
  void Update();  // call every frame while the game is running

 private:
  bool HasBeenIdle() const;
  void NoticeInput();

  engine::Component& host;
  engine::DateTime lastInput = engine::DateTime::UtcNow();
  bool isAway = false;  // idle, as of the last frame
};

}  // namespace flow
