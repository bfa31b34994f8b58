/*
 * Keeps track of the room that an object is in, and converts between world coordinates and that
 * room's own. Each change goes through SetCurrentRoom(), which stores the room and hands the old
 * and the new one to OnRoomChanged(), where the event is raised. FindCurrentRoom() looks the room
 * up by position first. The conversions do that only if no room is set.
 */
#include "game/world/PlaceableBehaviour.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/world/floorplan/PlacedRooms.h"
#include "game/world/rooms/Room.h"

namespace world {

namespace {

// Null only in a tower whose room isn't built yet.
Room* RoomAt(engine::Vector3 position) {
  const app::Game& game = app::App::Game();
  const auto& rooms = app::Session<PlacedRooms>();
  if (Room* found = rooms.GetRoom(position)) return found;
  // In a tower, a position outside the placed rooms counts as being in the tower room, wherever it
  // is. With other layouts it is an error.
  if (game.Location()->layout == config::Layout::TowerRoom) return rooms.towerRoom ? rooms.towerRoom->Room() : nullptr;
  throw std::runtime_error(fmt::format("There is no room at {} {}", position.x, position.z));
}

}  // namespace

void PlaceableBehaviour::Describe(engine::Description<PlaceableBehaviour>& d) {
  d.Inherit<assets::PoolableBehaviour>();
}

void PlaceableBehaviour::SetCurrentRoom(Room* room) {
  Room* oldRoom = currentRoom.Get();
  currentRoom = room;
  OnRoomChanged(oldRoom, room);
}

void PlaceableBehaviour::FindCurrentRoom() {
  // While the object is still inside its room, there is no lookup and no event.
  if (currentRoom && currentRoom->Contains(Position2D())) return;
  SetCurrentRoom(RoomAt(Position()));
}

engine::Vector3 PlaceableBehaviour::Position() const {
  return Owner().Position();
}

engine::Vector2 PlaceableBehaviour::Position2D() const {
  const engine::Vector3 position = Position();
  // The floor lies in x and z, so a position of (3, 1, 7) becomes (3, 7).
  return {position.x, position.z};
}

engine::Vector2 PlaceableBehaviour::WorldToLocal(engine::Vector3 world) {
  if (!currentRoom) FindCurrentRoom();
  if (currentRoom) return currentRoom->WorldToLocal(world);
  // In a tower whose room isn't built yet. Nothing else may be near it.
  constexpr engine::Vector2 farFromEverything{0, -10000};
  return farFromEverything;
}

engine::Vector3 PlaceableBehaviour::LocalToWorld(engine::Vector2 local) {
  if (!currentRoom) FindCurrentRoom();
  return currentRoom->LocalToWorld(local);
}

void PlaceableBehaviour::OnRoomChanged(Room* oldRoom, Room* newRoom) {
  roomChanged.Raise(oldRoom, newRoom);
}

Room* RoomOf(const foundation::IPlaceable& placeable) {
  // The cast is to a reference, so it throws std::bad_cast for a placeable of another class
  // instead of returning null.
  return dynamic_cast<const PlaceableBehaviour&>(placeable).CurrentRoom();
}

}  // namespace world
