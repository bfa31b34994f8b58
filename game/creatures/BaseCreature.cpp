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

void BaseCreature::TakeDamage(const combat::Payload&, world::IPlaceable*, engine::Vector2) {}

}  // namespace creatures
