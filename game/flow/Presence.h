#pragma once
#include "engine/core/DateTime.h"
#include "engine/scene/Routine.h"

namespace flow {

// Lets the player continue on another device. When they leave this one, the game server gets their save. When they
// return, it is asked whether it has a newer one.
//
// There are two ways to leave:
// - The window goes into the background. This pauses the game.
// - The window stays open, but there is no input for five minutes. The player is idle then, and the hero fights on.
class Presence {
 public:
  explicit Presence(engine::Component& host) : host(host) {}  // runs the routines

  void Suspend();  // call when the game pauses
  void Resume();   // call when it continues
  void Update();   // call every frame while the game is running

 private:
  void NoticePlayer();
  bool IsIdle() const;

  engine::Component& host;
  engine::DateTime lastNoticed = engine::DateTime::UtcNow();  // when the player last used the game
  bool wasIdle = false;                                       // in the last frame
};

}  // namespace flow
