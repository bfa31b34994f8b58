#pragma once
#include <memory>
#include <optional>

#include "engine/core/Vector.h"
#include "game/combat/SkillEffect.h"

namespace creatures {

class BaseCreature;

// Physical reactions to hits: staggering, stuns, knockback and death.
class Reactions {
 public:
  explicit Reactions(BaseCreature& creature) : creature(creature) {}

  engine::Vector2 GotHitVector;  // push of the last hit, room-local
  // Where the attacker is, but only while damage is applied. If the hit kills, the body is thrown away from there.
  std::optional<engine::Vector3> DeadlyBlowFrom;

  void Stun(std::shared_ptr<const combat::StunEffect> effect);
  void Knockback(std::shared_ptr<const combat::KnockbackEffect> effect, engine::Vector2 direction);

  // Called by the states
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
    double start = 0;
    float duration = 0;
    float Progress() const;
  };
  // `offset` is room-local. The push stops at the edge of the navmesh.
  Push PushBy(engine::Vector2 offset, float duration) const;
  void ApplyPush();
  void BeginStun(std::shared_ptr<const combat::SkillEffect> effect, float duration);
  void StunNeighbours(const combat::KnockbackEffect& knockback);

  BaseCreature& creature;
  Push push;
  std::shared_ptr<const combat::SkillEffect> stun;  // or the knockback that stunned it
  double stunEnd = 0;
};

}  // namespace creatures
