#pragma once
#include <memory>
#include <optional>

#include "engine/core/Vector.h"
#include "game/combat/SkillEffect.h"

namespace creatures {

class BaseCreature;

// What blows do to the body: it staggers, is stunned, pushed away, and falls.
class Reactions {
 public:
  explicit Reactions(BaseCreature& creature) : creature(creature) {}

  // Of the last blow: its push in the room's own frame, and where it came from. A deadly one throws the body.
  engine::Vector2 GotHitVector;
  std::optional<engine::Vector3> DeadlyBlowFrom;

  void Stun(std::shared_ptr<const combat::StunEffect> effect);
  void Knockback(std::shared_ptr<const combat::KnockbackEffect> effect, engine::Vector2 direction);

  // Of the states
  void BeginStagger();
  void Stagger();
  void StayStunned();
  void BeginFall();
  void Fall();

  void Reset();

 private:
  // The body is on its way along a line, at an even pace.
  struct Push {
    engine::Vector3 from, to;
    double start = 0;
    float duration = 0;
    float Progress() const;
  };
  Push PushBy(engine::Vector2 way, float duration) const;  // in the room's frame, as far as one can walk
  void BePushed();
  void BeginStun(std::shared_ptr<const combat::SkillEffect> effect, float duration);
  void StunNeighbours(const combat::KnockbackEffect& knockback);

  BaseCreature& creature;
  Push push;
  std::shared_ptr<const combat::SkillEffect> stun;  // a push away is one too
  double stunEnd = 0;
};

}  // namespace creatures
