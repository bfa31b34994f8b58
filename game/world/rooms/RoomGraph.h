#pragma once
#include <memory>
#include <vector>

#include "engine/core/Ref.h"
#include "game/world/level/ExtendedQueue.h"
#include "game/world/rooms/RoomRotation.h"

// The dungeon as rooms joined at doors: one main way, and dead ends behind its spare doors.
namespace world {

class Room;
class RoomInfo;

// A way from one room to the next. While nothing is behind the door yet, it leads nowhere.
struct DirectedEdge {
  RoomInfo* From = nullptr;
  RoomInfo* To = nullptr;
  const Door* FromDoor = nullptr;
  const Door* ToDoor = nullptr;
};

// A room of the floor, from the moment it is planned. It owns its branch rooms.
class RoomInfo {
 public:
  RoomInfo(int id, const world::RoomRotation& rotation, bool isMain)
      : ID(id), RoomRotation(&rotation), IsMain(isMain) {}
  RoomInfo(int id, world::Room& room, bool isMain);

  const int ID;  // 0, 100, 200 … along the main way; its branches count on from there; -1 for rooms that stand apart
  const world::RoomRotation* const RoomRotation;
  const bool IsMain;

  world::Room* Room() const { return room.Get(); }  // none until it is placed
  void SetRoom(world::Room& placed);                // once

  // None of these has a door where there is no such way.
  DirectedEdge ToPrevMainWayRoom, ToNextMainWayRoom, ToBranchParentRoom;
  std::vector<DirectedEdge> ToBranchChildrenRooms;  // one for each spare door

  void AddBranchRoom(std::unique_ptr<RoomInfo> branch) { branches.push_back(std::move(branch)); }
  int BranchRoomCount() const { return static_cast<int>(branches.size()); }
  std::vector<RoomInfo*> GetBranchChildren() const;  // all below it
  int GetDepth() const;                              // 0 on the main way
  // The door by which the hero comes in, or -1.
  int EntranceDoorIndex() const;

 private:
  engine::Ref<world::Room> room;
  std::vector<std::unique_ptr<RoomInfo>> branches;
};

}  // namespace world
