#pragma once
#include <memory>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/core/Vector.h"
#include "game/world/floorplan/RoomGraph.h"

namespace world {

class Room;

// The rooms that exist at the moment. The run adds and removes them. Everything that is in a room can ask here where it
// is and where the way goes on.
//
// In a dungeon, a main path leads from room to room. All other rooms are special: each is on its own, far away from the
// main path. `Run.h` says which locations have which rooms.
class PlacedRooms : public engine::Referable {
 public:
  ExtendedQueue<RoomNode> mainPath;  // its rooms that exist, the oldest first; empty if there is no main path
  int heroStartRoomID = 0;           // ID of the room on the main path where the hero starts
  // Whether the hero gets into this room on foot. IDs grow along the main path, and those of special rooms are
  // negative.
  bool HeroWalksInto(const RoomNode& room) const { return room.id > heroStartRoomID; }

  // The special rooms; null if the run has no such room, or not yet.
  std::unique_ptr<RoomNode> bossRoom;  // its type is Boss in a dungeon, and Maze in the maze, portals and arena
  std::unique_ptr<RoomNode> bonusRoom;
  std::unique_ptr<RoomNode> towerRoom;
  std::vector<RoomNode*> SpecialRooms() const;  // those that exist

  Room* GetRoom(engine::Vector3 worldPosition) const;  // null outside all rooms
  Room* GetNextMainRoom(const Room& room) const;       // null for a special room
  int IndexOf(const Room& room) const;                 // in `mainPath`; -1 for a special room
};

}  // namespace world
