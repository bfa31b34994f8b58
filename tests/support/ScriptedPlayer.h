#pragma once
#include "engine/input/Input.h"

// Plays a run through its keys, as a plain player would: skills when they are ready and an enemy is near, the potion
// when life is low, the portal as soon as it can be opened. All that a room offers he uses at once.
class ScriptedPlayer {
 public:
  void Play();  // before each frame

 private:
  void Tap(engine::Key key) const;
};
