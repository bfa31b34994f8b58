#pragma once
#include "engine/input/Input.h"

// Plays a run with the keyboard, like an average player: skills when they are ready and an enemy is near, the potion
// when health is low, the portal as soon as it can be opened. Uses each item as soon as the hero is near it.
class FightingBot {
 public:
  void Update();  // call it before each frame

 private:
  void Press(engine::Key key) const;
};
