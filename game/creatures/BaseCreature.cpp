#include "game/creatures/BaseCreature.h"

#include "engine/scene/Description.h"
#include "game/world/Room.h"

namespace creatures {

void BaseCreature::Describe(engine::Description<BaseCreature>& d) {
  d.Inherit<PlaceableBehaviour>();
  d.Field("height", &BaseCreature::height);
}

void BaseCreature::Spawn(world::Room& room) {
  SetAlive(true);
  SetCurrentRoom(&room);
}

void BaseCreature::SetAlive(bool value) {
  isAlive = value;
  OnAvailabilityChanged.Raise();
}

void BaseCreature::TakeDamage(const combat::Strike&, world::IPlaceable*, engine::Vector2) {}

void BaseCreature::ApplyBuff(std::shared_ptr<const combat::BuffEffect>) {}
void BaseCreature::TakeDamageOverTime(std::shared_ptr<const combat::DamageOverTimeEffect>) {}
void BaseCreature::Stun(std::shared_ptr<const combat::StunEffect>) {}
void BaseCreature::Knockback(std::shared_ptr<const combat::KnockbackEffect>, engine::Vector2) {}

}  // namespace creatures
