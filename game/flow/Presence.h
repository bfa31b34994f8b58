#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Time.h"
#include "engine/scene/Routine.h"

namespace flow {

// Lets the player continue on another device. When they leave this one, the game server gets their save. When they
// return, the server is asked whether it has a newer one.
//
// | The player                    | The game                                                         |
// |-------------------------------|------------------------------------------------------------------|
// | goes to another window        | pauses. The hero earns offline progress, as if it were closed    |
// | does nothing for five minutes | only sends the save. The hero fights on without the player       |
// | does nothing for ten minutes  | pauses as well. Otherwise, a night with an open game would bring |
// |                               | much more than one with a closed game                            |
class Presence {
 public:
  explicit Presence(engine::Component& host) : host(host) {}  // runs the routines

  void Suspend();  // call when the game pauses
  void Resume();   // call when it continues
  void Update();   // call every frame while the game is running

 private:
  void NoticePlayer();    // they have used the mouse or a key, or the game has paused or continued
  bool IsAbsent() const;  // whether they were last noticed more than five minutes ago
  void SyncSave() const;

  engine::Component& host;
  bool wasAbsent = false;                                     // in the last frame
  engine::DateTime lastNoticed = engine::DateTime::UtcNow();  // includes the time in which the computer sleeps
  double lastNoticedRealTime = engine::Time::RealNow();       // doesn't jump if the computer's date is changed
};

}  // namespace flow
