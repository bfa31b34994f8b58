#pragma once
#include "engine/core/DateTime.h"
#include "engine/scene/Routine.h"

namespace flow {

// Notices when the player leaves and when they return, so that they can go on playing on another device. When they
// leave, the game server gets the save. When they return, it is asked for a newer one.
//
// There are two ways to leave:
// - The window goes into the background. That pauses the game: see `Suspend` and `Resume`.
// - The window stays open, but there is no input for five minutes. Then the player is idle, and the game goes on.
class Presence {
 public:
  explicit Presence(engine::Component& host) : host(host) {}  // runs the routines

  void Suspend();  // the game pauses
  void Resume();
  void Update();  // call every frame while the game is running

 private:
  bool IsIdle() const;
  void RecordPresence();

  engine::Component& host;
  engine::DateTime lastPresence = engine::DateTime::UtcNow();
  bool wasIdle = false;  // in the last frame
};

}  // namespace flow
