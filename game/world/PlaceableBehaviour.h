#pragma once
#include "engine/core/Event.h"
#include "game/assets/PoolableBehaviour.h"
#include "game/foundation/IPlaceable.h"

namespace world {

// Whatever lives in a room and knows which one: creatures, companions, room items. It reckons in the frame of the room
// that was last set, even after it has walked out of it.
class PlaceableBehaviour : public assets::PoolableBehaviour, public virtual foundation::IPlaceable {
 public:
  static void Describe(engine::Description<PlaceableBehaviour>& d);

  Room* CurrentRoom() const override { return currentRoom.Get(); }
  void SetCurrentRoom(Room* room);  // tells of it also when it is the same
  // Finds the room by the position; an error if it stands in none.
  void SetCurrentRoom();

  engine::Vector2 LocalPosition() override { return WorldToLocal(Position()); }
  engine::Vector3 Position() const override;
  engine::Vector2 Position2D() const override;
  engine::Vector2 WorldToLocal(engine::Vector3 world) override;
  engine::Vector3 LocalToWorld(engine::Vector2 local) override;

  engine::Event<Room*, Room*> RoomChanged;  // the old one and the new one; either may be none

 protected:
  virtual void OnRoomChanged(Room* oldRoom, Room* newRoom);

 private:
  engine::Ref<Room> currentRoom;
};

}  // namespace world
