#pragma once
#include <optional>

#include "engine/input/Input.h"

// Plays a run with the keyboard, like an average player: skills when they are ready and an enemy is near, the potion
// when health is low, the portal as soon as it can be opened. Uses each item as soon as the hero is near it.
class FightingBot {
 public:
  virtual ~FightingBot() = default;
  void Update();  // call it before each frame

 protected:
  virtual bool IsTimeForPotion(float life) const { return life < 0.5f; }  // `life` is a fraction of the maximum
  // Returns a slot whose skill can be used now, or nothing to wait. Called in each frame in which the hero lives.
  virtual std::optional<int> ChooseSkill();
  static std::optional<int> FirstReadySkill();

 private:
  void Press(engine::Key key) const;
};

// Presses each skill as soon as its button lights up.
class MashingBot : public FightingBot {
  std::optional<int> ChooseSkill() override { return FirstReadySkill(); }
};
