#pragma once
#include "engine/input/Input.h"

// Plays a run with the keyboard, like an average player: skills when they are ready and an enemy is near, the potion
// when health is low, the portal as soon as it can be opened. Uses whatever a room offers immediately.
class ScriptedPlayer {
 public:
  void Play();  // call it before each frame

 private:
  void Tap(engine::Key key) const;
};
