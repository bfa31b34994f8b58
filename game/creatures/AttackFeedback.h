#pragma once
#include "game/combat/Attack.h"

namespace engine {
class Object;
}

namespace creatures {

// What players see and hear of a single attack, apart from its animation: sounds, particles on the attacker, and shakes
// of the camera.
class AttackFeedback {
 public:
  // Create it when the attack starts.
  AttackFeedback(engine::Object& attacker, const combat::Attack& attack);

  void Update(float timeToStrike);  // call it every frame
  void BeginPart(const combat::AttackPart& part);
  void EndPart(const combat::AttackPart& part);

 private:
  engine::Object& attacker;
  const combat::Attack& attack;
  bool hasSounded = false;
};

}  // namespace creatures
