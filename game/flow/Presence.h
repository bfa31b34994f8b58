#pragma once
#include "engine/scene/Routine.h"

namespace flow {

// Players leave by going to another window, or by pressing nothing for five minutes. Both pause the game, and from then
// on, the hero earns offline progress. If they fought on, an open game would earn much more in a night than a closed
// one.
//
// The player may continue on another device. So the game server gets their save when they leave, and when they return,
// it is asked whether it has a newer one.
class Presence {
 public:
  explicit Presence(engine::Component& host) : host(host) {}  // runs the routines

  void Update();   // call every frame while the game is running
  void Suspend();  // call when it pauses
  void Resume();   // call when it continues

 private:
  static engine::Routine StartServerSession(engine::Component& host);

  engine::Component& host;
  // In seconds, without pauses. A pause doesn't reset it: it may also end because another window has closed by itself.
  double timeWithoutPress = 0;
};

}  // namespace flow
