#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Time.h"
#include "engine/scene/Routine.h"

namespace flow {

// Lets the player continue on another device. When they leave this one, the game server gets their save. When they
// return, the server is asked whether it has a newer one.
//
// There are two ways to leave:
// - The player goes to another window. This pauses the game.
// - They do nothing for five minutes. The hero fights on without them. After half an hour, the game pauses as well.
class Presence {
 public:
  explicit Presence(engine::Component& host) : host(host) {}  // runs the routines

  void Suspend();  // call when the game pauses
  void Resume();   // call when it continues
  void Update();   // call every frame while the game is running

 private:
  void NoticePlayer();
  bool IsAway() const;  // whether the player was last noticed more than five minutes ago

  engine::Component& host;
  engine::DateTime lastNoticed = engine::DateTime::UtcNow();
  bool wasAway = false;                        // in the last frame
  double lastInput = engine::Time::RealNow();  // seconds
};

}  // namespace flow
