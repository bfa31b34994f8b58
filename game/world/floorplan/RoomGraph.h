#pragma once
#include <memory>
#include <vector>

#include "engine/core/Ref.h"
#include "game/world/floorplan/ExtendedQueue.h"
#include "game/world/rooms/RoomRotation.h"

// The dungeon as a graph of rooms that are connected by doors. One main path leads from room to room. Doors that it
// doesn't use lead to branches.
namespace world {

class Room;
class RoomNode;

// A connection from one room to the next. `to` and `toDoor` are null as long as there is no room behind the door.
struct DirectedEdge {
  RoomNode* from = nullptr;
  RoomNode* to = nullptr;
  const Door* fromDoor = nullptr;
  const Door* toDoor = nullptr;
};

// A room of the dungeon, either planned or placed. It owns its branches.
class RoomNode {
 public:
  RoomNode(int id, const world::RoomRotation& rotation, bool isMain)
      : id(id), roomRotation(&rotation), isMain(isMain) {}
  explicit RoomNode(world::Room& specialRoom);

  const int id;  // 0, 100, 200 … on the main path; branches count up from their room's ID; -1 for special rooms
  const world::RoomRotation* const roomRotation;
  const bool isMain;

  world::Room* Room() const { return room.Get(); }  // null until it is placed
  void SetRoom(world::Room& placed);                // only once

  // Their doors are null if there is no such connection.
  DirectedEdge toPrevMainRoom, toNextMainRoom, toParentRoom;
  std::vector<DirectedEdge> toBranches;  // one for each door that the main path doesn't use

  void AddBranch(std::unique_ptr<RoomNode> branch) { branches.push_back(std::move(branch)); }
  int BranchCount() const { return static_cast<int>(branches.size()); }
  std::vector<RoomNode*> AllBranches() const;  // also those behind other branches
  int GetDepth() const;                        // 0 on the main path, 1 for a branch, 2 for one behind it
  int EntranceDoorIndex() const;               // of the door that the hero comes in by; -1 if there is none

 private:
  engine::Ref<world::Room> room;
  std::vector<std::unique_ptr<RoomNode>> branches;
};

}  // namespace world
