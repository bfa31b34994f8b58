#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/core/Random.h"
#include "game/world/rooms/RoomFile.h"
#include "game/world/rooms/RoomGraph.h"

namespace world {

// Plans the layout of a dungeon floor: which rooms follow each other, and where they are.
//
// A floor has one endless main path. Each of its rooms has an entrance, an exit to the next room of the path, and maybe
// some spare doors. Behind each spare door is a dead end, a room with a single door.
//
// PrepareInitialRoom() plans the first room, and each PrepareRoom() adds the next one with its dead ends. Of all the
// rooms that fit behind the exit without overlapping others, it chooses one at random.
//
// Planned rooms wait in a queue. The level takes them out one by one and places them in the world. Their footprints
// remain reserved until it removes the rooms again, and calls RemoveRect().
class FloorPlan {
 public:
  using Rooms = std::vector<std::shared_ptr<const RoomFile>>;

  // `rooms` are the rooms to choose from. `minimalRoom` is the smallest dead end: there is always space for it behind a
  // spare door.
  FloorPlan(Rooms rooms, std::shared_ptr<const RoomFile> minimalRoom, engine::Random& worldRnd);

  void PrepareInitialRoom();
  // Plans the next room of the main path. If possible, it differs from the last one that was planned, and from
  // `lastPlaced`, the last one that the level has placed. That one is null until the level has placed any.
  void PrepareRoom(const RoomInfo* lastPlaced = nullptr);
  // Returns the oldest planned room. The last one must stay in the queue, because the next room will be attached to it.
  std::unique_ptr<RoomInfo> TakePreparedRoom();

  const ExtendedQueue<RoomInfo>& PreparedRooms() const { return preparedRooms; }  // without dead ends
  engine::Vector2 CenterOf(const RoomInfo& room) const { return rects.at(room.ID).Centre(); }
  void RemoveRect(int roomID) { rects.erase(roomID); }

 private:
  // A room that could be built behind a door.
  struct Candidate {
    const RoomRotation* rotation;
    const Door* entrance;
    engine::Rect rect;  // its footprint
  };
  enum class Kind { MainPath, DeadEnd };

  void TurnBackIfFar();
  Side GetNextSide(const DirectedEdge& edge);
  Side SideWithFewerRooms(const DirectedEdge& edge) const;

  Candidate ChooseMainRoom(const DirectedEdge& edge, Side nextSide, const RoomInfo* lastPlaced);
  std::vector<Candidate> FindRoomsBehind(const DirectedEdge& edge, Kind kind) const;
  void RemoveUnwanted(std::vector<Candidate>& candidates, const RoomInfo& previous, const RoomInfo* lastPlaced) const;
  bool HasSpaceBehindExits(const Candidate& candidate) const;
  engine::Rect GetMinimalRoomRect(engine::Vector2 door, Side entranceSide) const;
  bool IsFree(const engine::Rect& rect) const;
  Candidate Choose(const std::vector<Candidate>& candidates);

  void PrepareDeadEnds(RoomInfo& room);
  void SortExits(std::vector<const Door*>& exits, Side preferred) const;
  int NextMainRoomID() { return 100 * mainRoomsCounter++; }  // leaves 99 IDs for the dead ends of each room
  void ReserveSpace(const RoomInfo& room, const engine::Rect& rect);
  engine::Vector2 ExitPosition(const DirectedEdge& edge) const;

  Rooms rooms;
  std::shared_ptr<const RoomFile> minimalRoom;
  engine::Random& worldRnd;

  ExtendedQueue<RoomInfo> preparedRooms;
  std::map<int, engine::Rect> rects;  // footprints by room ID, slightly shrunk because rooms may share a wall
  int mainRoomsCounter = 0;
  Side heading = Side::North;  // the direction in which the main path makes its way: north or south
};

}  // namespace world
