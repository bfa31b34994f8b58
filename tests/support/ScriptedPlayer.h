#pragma once
#include "engine/input/Input.h"

namespace world {
class Room;
}

// Plays a run through its keys and taps, as a plain player would: skills when they are ready and an enemy is near, the
// potion when life is low, the portal as soon as it can be opened. Whatever can be used he uses once he sees it.
class ScriptedPlayer {
 public:
  void Play();  // before each frame

 private:
  void UseThings(const world::Room& room);
  void Tap(engine::Key key) const;
};
