#pragma once
#include <memory>

#include "game/world/ITargetable.h"
#include "game/world/PlaceableBehaviour.h"

namespace combat {
struct BuffEffect;
struct DamageOverTimeEffect;
struct KnockbackEffect;
struct StunEffect;
}  // namespace combat

namespace creatures {

// Whoever fights.
class BaseCreature : public world::PlaceableBehaviour, public world::ITargetable {
 public:
  static void Describe(engine::Description<BaseCreature>& d);

  virtual void Spawn(world::Room& room);

  engine::Object& Transform() const override { return Owner(); }
  bool IsAvailable() const override { return isAlive; }
  bool IsAlive() const { return isAlive; }
  void SetAlive(bool value);
  float Radius() const override { return 0.42f; }
  float Height() const override { return height; }
  void TakeDamage(const combat::Strike& strike, world::IPlaceable* owner, engine::Vector2 gotHitVector) override;

  void ApplyBuff(std::shared_ptr<const combat::BuffEffect> effect);
  void TakeDamageOverTime(std::shared_ptr<const combat::DamageOverTimeEffect> effect);
  void Stun(std::shared_ptr<const combat::StunEffect> effect);
  void Knockback(std::shared_ptr<const combat::KnockbackEffect> effect, engine::Vector2 direction);

 private:
  float height = 1.8f;
  bool isAlive = false;
};

}  // namespace creatures
