#pragma once
#include <memory>
#include <optional>

#include "engine/core/Vector.h"
#include "game/combat/SkillEffect.h"

namespace creatures {

class BaseCreature;

// How the body of a creature reacts to hits:
// - It staggers: the hit pushes it back a little, and it pauses for a moment.
// - A stun stops it for longer. A hit during that time makes it stagger, and then the stun goes on.
// - A knockback is a stun that begins with a long push.
// - If the hit was deadly, the body is thrown away from the attacker and falls.
class Reactions {
 public:
  explicit Reactions(BaseCreature& creature) : creature(creature) {}

  // Set when it is hit
  engine::Vector2 gotHitVector;                   // how far the last hit pushes it, room-local
  std::optional<engine::Vector3> deadlyBlowFrom;  // position of the attacker, but only while the damage is applied

  void Stun(std::shared_ptr<const combat::StunEffect> effect);
  void Knockback(std::shared_ptr<const combat::KnockbackEffect> effect, engine::Vector2 direction);

  // Called by the states for getting hit, being stunned and dying
  void BeginStagger();
  void Stagger();
  void UpdateStun();
  void BeginFall();
  void Fall();

  void Reset();

 private:
  // Moves the body in a straight line at constant speed.
  struct Push {
    engine::Vector3 from, to;
    double start;
    float duration;
    float Progress() const;  // from 0 to 1
    engine::Vector3 Position() const { return engine::Lerp(from, to, Progress()); }
  };
  Push PushBy(engine::Vector2 offset, float duration) const;
  void ApplyPush();
  void BeginStun(std::shared_ptr<const combat::SkillEffect> effect, float duration);
  void EndStunInTime();

  BaseCreature& creature;
  std::optional<Push> push;  // the latest; may be over
  double staggerStart = 0;
  std::shared_ptr<const combat::SkillEffect> stun;  // a StunEffect or a KnockbackEffect; null if it isn't stunned
  double stunEnd = 0;
};

}  // namespace creatures
