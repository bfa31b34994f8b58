#pragma once
#include "engine/core/Event.h"
#include "game/assets/PoolableBehaviour.h"
#include "game/foundation/IPlaceable.h"

namespace world {

class Room;

// Anything that is in a room and knows which one: creatures, companions, room items. Local positions refer to the room
// set last, even after the object has left it.
class PlaceableBehaviour : public assets::PoolableBehaviour, public virtual foundation::IPlaceable {
 public:
  static void Describe(engine::Description<PlaceableBehaviour>& d);

  Room* CurrentRoom() const { return currentRoom.Get(); }
  bool IsInRoom() const override { return CurrentRoom() != nullptr; }
  void SetCurrentRoom(Room* room);  // raises roomChanged even if the room stays the same
  void FindCurrentRoom();           // sets the room that the object is in; throws if it isn't in one

  engine::Vector3 Position() const override;
  engine::Vector2 Position2D() const override;
  // If no room has been set, these call FindCurrentRoom() first.
  engine::Vector2 LocalPosition() override { return WorldToLocal(Position()); }
  engine::Vector2 WorldToLocal(engine::Vector3 world) override;
  engine::Vector3 LocalToWorld(engine::Vector2 local) override;

  engine::Event<Room*, Room*> roomChanged;  // old and new room; either may be null

 protected:
  virtual void OnRoomChanged(Room* oldRoom, Room* newRoom);

 private:
  engine::Ref<Room> currentRoom;
};

// The room of a creature or an item of which you only have the interface.
Room* RoomOf(const foundation::IPlaceable& placeable);

}  // namespace world
