#pragma once
#include "game/combat/Attack.h"

namespace creatures {

class BaseCreature;

// What players see and hear of a single attack, apart from its animation: sounds, particles on the attacker, and shakes
// of the camera.
class AttackFeedback {
 public:
  // Create it when the attack starts.
  AttackFeedback(BaseCreature& attacker, const combat::Attack& attack);

  void Update();  // call it every frame
  void BeginPart(const combat::AttackPart& part);
  void EndPart(const combat::AttackPart& part);

 private:
  BaseCreature& attacker;
  const combat::Attack& attack;
  const combat::PlayerSkill* const skill;  // the attack, or null if it is a basic attack
  const double startTime;
  bool hasSounded = false;
};

}  // namespace creatures
