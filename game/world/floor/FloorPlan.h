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
// The path is planned room by room. Of all the rooms that fit behind the last exit without overlapping others, one is
// chosen at random, and then its dead ends. Planned rooms wait in a queue, until the level takes them out and places
// them in the world. Their footprints remain reserved until the level removes the rooms again, and calls RemoveRect().
class FloorPlan {
 public:
  using Rooms = std::vector<std::shared_ptr<const RoomFile>>;

  // `rooms` are the rooms to choose from. `minimalRoom` is the smallest dead end: there is always space for it behind a
  // spare door.
  FloorPlan(Rooms rooms, std::shared_ptr<const RoomFile> minimalRoom, engine::Random& worldRnd);

  void PlanFirstRoom();
  void PlanNextRoom();
  // Returns the oldest planned room. One must stay in the queue, because the next room will be attached to it.
  std::unique_ptr<RoomInfo> TakeRoom();

  const ExtendedQueue<RoomInfo>& PlannedRooms() const { return plannedRooms; }  // without dead ends
  engine::Vector2 CenterOf(const RoomInfo& room) const { return rects.at(room.ID).Centre(); }
  void RemoveRect(int roomID) { rects.erase(roomID); }

 private:
  // A room that fits behind an exit.
  struct Candidate {
    const RoomRotation* rotation;
    const Door* entrance;
    engine::Rect rect;  // its footprint
  };
  enum class Kind { MainPath, DeadEnd };

  void PlanDeadEnds(RoomInfo& room);
  int NextMainRoomID() { return 100 * mainRoomsCounter++; }  // leaves 99 IDs for the dead ends of each room
  void ReserveSpace(const RoomInfo& room, const engine::Rect& rect);
  engine::Vector2 ExitPosition(const DirectedEdge& edge) const;

  void UpdateHeading();
  Side ChooseExitSide(const DirectedEdge& edge);
  Side SideWithFewerRooms(engine::Vector2 position) const;
  void SortExits(std::vector<const Door*>& exits, Side preferred) const;

  Candidate ChooseMainRoom(const DirectedEdge& edge, Side exitSide);
  std::vector<Candidate> FindRoomsBehind(const DirectedEdge& edge, Kind kind) const;
  bool IsFree(const engine::Rect& rect) const;
  bool HasSpaceForDeadEnds(const Candidate& candidate) const;
  engine::Rect GetMinimalRoomRect(engine::Vector2 door, Side entranceSide) const;
  Candidate Choose(const std::vector<Candidate>& candidates);

  Rooms rooms;
  std::shared_ptr<const RoomFile> minimalRoom;
  engine::Random& worldRnd;

  ExtendedQueue<RoomInfo> plannedRooms;
  const RoomFile* lastTaken = nullptr;
  std::map<int, engine::Rect> rects;  // footprints by room ID, slightly shrunk because rooms may share a wall
  int mainRoomsCounter = 0;
  Side heading = Side::North;  // where the main path is going in the long run: north or south
};

}  // namespace world
