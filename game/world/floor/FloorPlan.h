#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/core/Random.h"
#include "game/world/rooms/RoomFile.h"
#include "game/world/rooms/RoomGraph.h"

namespace world {

// The layout of a dungeon floor: which rooms follow each other, and where they are. The main path starts out north. It
// turns south only if there is no other way, or when it has come very far. Each spare door leads to a dead end. The
// plan is always one room ahead of the placed rooms, and keeps a room's footprint reserved until RemoveRect().
class FloorPlan {
 public:
  using Rooms = std::vector<std::shared_ptr<const RoomFile>>;
  static constexpr int mainRoomIdIncrement = 100;

  // `rooms` are the common rooms of a location. `minimalRoom`, the smallest dead end, is the space reserved behind open
  // doors.
  FloorPlan(Rooms rooms, std::shared_ptr<const RoomFile> minimalRoom, engine::Random& worldRnd);

  void PrepareInitialRoom();
  // Plans the next room of the main path and its dead ends. If possible, it differs from the room before it and from
  // `lastSpawned`, the last one placed (may be null).
  void PrepareRoom(const RoomInfo* lastSpawned = nullptr);
  std::unique_ptr<RoomInfo> TakePreparedRoom();  // the oldest; one must remain, for the next room to attach to

  const ExtendedQueue<RoomInfo>& PreparedRooms() const { return preparedRooms; }
  engine::Vector2 CenterOf(const RoomInfo& room) const { return rects.at(room.ID).Centre(); }
  void RemoveRect(int roomID) { rects.erase(roomID); }

 private:
  struct Candidate {
    const RoomRotation* rotation;
    const Door* door;  // the entrance
    engine::Rect rect;
  };
  struct Search;

  void PrepareRoom(DirectedEdge& edge, const RoomInfo* lastSpawned);
  void PrepareBranches(RoomInfo& room, const RoomInfo* lastSpawned);
  static bool IsMainWay(const DirectedEdge& edge);  // false: it leads to a dead end
  void KeepNearOrigin(float north);
  Side GetNextSide(const DirectedEdge& edge);
  Side SideWithMoreSpace(const DirectedEdge& edge) const;

  std::vector<Candidate> FindNext(const DirectedEdge& edge, const RoomInfo* lastSpawned) const;
  std::vector<Candidate> FindCandidates(const Search& search) const;
  Candidate Choose(std::vector<Candidate> candidates, Side nextSide);
  bool IsFree(const engine::Rect& rect) const;
  bool HasSpaceBehindDoors(const Candidate& candidate) const;
  engine::Rect GetMinimalRoomRect(const DoorPoint& point) const;
  DoorPoint PointOf(const RoomInfo& room, const Door& door) const;

  void Join(DirectedEdge& edge, const Candidate& chosen, Side nextSide);
  void AssignExits(RoomInfo& room, const Candidate& chosen, Side nextSide);
  void ReserveSpace(const RoomInfo& room, const engine::Rect& rect);

  Rooms rooms;
  std::shared_ptr<const RoomFile> minimalRoom;
  engine::Random& worldRnd;

  ExtendedQueue<RoomInfo> preparedRooms;
  std::map<int, engine::Rect> rects;  // footprints by room ID, slightly shrunk because rooms may share a wall
  int mainRoomsCounter = 0;
  Side ahead = Side::North;  // general direction of the main path: north or south
};

}  // namespace world
