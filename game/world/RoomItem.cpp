/*
 * Reads the settings of room items and ties their availability to the pool: they become available
 * when taken out and unavailable when put back.
 */
#include "game/world/RoomItem.h"

#include "engine/scene/Description.h"

namespace world {

void RoomItem::Describe(engine::Description<RoomItem>& d) {
  d.Inherit<PlaceableBehaviour>();
  d.Field("type", &RoomItem::type);
  d.Field("levelClass", &RoomItem::levelClass);
  d.Field("size", &RoomItem::size);
  d.Field("randomRotationArc", &RoomItem::randomRotationArc);
  d.Field("rotationStep", &RoomItem::rotationStep);
  d.Field("destructible", &RoomItem::destructible);
}

void RoomItem::SetAvailability(bool value) {
  available = value;
  // Raised even if the value stays the same, so a listener can't take it for a change.
  OnAvailabilityChanged.Raise();
}

void RoomItem::TakeDamage(const combat::Strike&, IPlaceable*, engine::Vector2) {}

void RoomItem::OnGetFromPool() {
  // The base class goes first here but last in OnPutToPool(), so both availability events fall
  // between its two calls.
  PlaceableBehaviour::OnGetFromPool();
  SetAvailability(true);
}

void RoomItem::OnPutToPool() {
  SetAvailability(false);
  PlaceableBehaviour::OnPutToPool();
}

void InteractiveRoomItem::Describe(engine::Description<InteractiveRoomItem>& d) {
  d.Inherit<RoomItem>();
  d.Field("kind", &InteractiveRoomItem::kind);
}

}  // namespace world
