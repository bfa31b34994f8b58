#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/core/Random.h"
#include "game/world/rooms/RoomFile.h"
#include "game/world/rooms/RoomGraph.h"

namespace world {

// The dungeon floor on paper: which room follows which, and where it lies. The main way starts northwards and turns
// south only if nothing else is left, or once it has come very far; behind each spare door of it there is a dead end.
// Rooms are planned one ahead of those that stand, and their places are kept free until they are removed.
class FloorPlan {
 public:
  using Rooms = std::vector<std::shared_ptr<const RoomFile>>;
  static constexpr int mainRoomIdIncrement = 100;

  // The rooms are the common ones of a location; the smallest dead end reserves the space behind open doors.
  FloorPlan(Rooms rooms, std::shared_ptr<const RoomFile> minimalRoom, engine::Random& worldRnd);

  void PrepareInitialRoom();
  // The next room of the main way with its dead ends, unlike the one before it and the one that stands last, if any.
  void PrepareRoom(const RoomInfo* lastSpawned = nullptr);
  std::unique_ptr<RoomInfo> TakePreparedRoom();  // the oldest; one always stays, for the next to join on to

  const ExtendedQueue<RoomInfo>& PreparedRooms() const { return preparedRooms; }
  engine::Vector2 CenterOf(const RoomInfo& room) const { return rects.at(room.ID).Centre(); }
  void RemoveRect(int roomID) { rects.erase(roomID); }

 private:
  struct Candidate {
    const RoomRotation* rotation;
    const Door* door;  // the way in
    engine::Rect rect;
  };
  struct Search;

  void PrepareRoom(DirectedEdge& edge, const RoomInfo* lastSpawned);
  void PrepareBranches(RoomInfo& room, const RoomInfo* lastSpawned);
  static bool IsMainWay(const DirectedEdge& edge);  // or one to a dead end
  void TurnInTime(float north);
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
  void LeaveExitsOpen(RoomInfo& room, const Candidate& chosen, Side nextSide);
  void Keep(const RoomInfo& room, const engine::Rect& rect);

  Rooms rooms;
  std::shared_ptr<const RoomFile> minimalRoom;
  engine::Random& worldRnd;

  ExtendedQueue<RoomInfo> preparedRooms;
  std::map<int, engine::Rect> rects;  // footprints by room, a little smaller than the rooms: walls may touch
  int mainRoomsCounter = 0;
  Side ahead = Side::North;  // where the main way leads: or south
};

}  // namespace world
