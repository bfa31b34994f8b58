#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/core/Random.h"
#include "game/world/floorplan/PathDirection.h"
#include "game/world/floorplan/RoomGraph.h"
#include "game/world/rooms/RoomFile.h"

namespace world {

// Plans the layout of a dungeon: which rooms follow each other, and where they are.
//
// A dungeon has one endless main path. The hero comes into each of its rooms by one door, the entrance. All other doors
// are exits: one leads to the next room of the path, and each of the others to a branch. A branch is a single room with
// no other door.
//
// The path is planned room by room. Of all rooms that fit behind the last exit without overlapping others, one is
// chosen at random, and then its branches. Planned rooms wait in a queue, until the run takes them out and places them
// in the world. Their footprints remain reserved until the run removes the rooms again, and calls RemoveRect().
//
// A RoomFile is a room as it was designed. It can be placed in four rotations, and each is a RoomRotation. A RoomNode
// is a room of this dungeon. For each of its doors, it has a DirectedEdge, which leads to the room behind the door.
class FloorPlan {
 public:
  using Rooms = std::vector<std::shared_ptr<const RoomFile>>;

  // `rooms` are the rooms to choose from. `smallestBranch` is one of them. It is used to check whether there is enough
  // space behind an exit.
  FloorPlan(Rooms rooms, std::shared_ptr<const RoomFile> smallestBranch, engine::Random& worldRnd);

  void PlanFirstRoom();
  void PlanNextRoom();
  // Returns the oldest planned room. One must stay in the queue, because the next room will be attached to it.
  std::unique_ptr<RoomNode> TakeRoom();

  const ExtendedQueue<RoomNode>& PlannedRooms() const { return plannedRooms; }  // of the main path
  engine::Vector2 CenterOf(const RoomNode& room) const { return rects.at(room.id).Centre(); }
  void RemoveRect(int roomID) { rects.erase(roomID); }

 private:
  // A way to place a room behind an exit.
  struct Candidate {
    const RoomRotation* rotation;
    const Door* entrance;
    engine::Rect rect;  // its footprint
  };
  enum class Kind { MainRoom, Branch };  // Rooms with a single door are for branches, all others for the main path.

  RoomNode& AddMainRoom(const RoomRotation& rotation, const engine::Rect& rect);  // to the queue
  void PlanBranches(RoomNode& room);
  void ReserveSpace(const RoomNode& room, const engine::Rect& rect);
  engine::Vector2 PositionOf(const DirectedEdge& exit) const;

  Candidate ChooseMainRoom(const DirectedEdge& exit, Side nextSide);  // `nextSide` is where the path should go on
  std::vector<Candidate> FindRoomsBehind(const DirectedEdge& exit, Kind kind) const;
  bool IsFree(const engine::Rect& rect) const;
  bool HasSpaceBehindExits(const Candidate& candidate) const;
  engine::Rect RectOfSmallestBranch(engine::Vector2 door, Side entranceSide) const;
  Candidate ChooseAtRandom(const std::vector<Candidate>& candidates);

  Rooms rooms;
  std::shared_ptr<const RoomFile> smallestBranch;
  engine::Random& worldRnd;

  ExtendedQueue<RoomNode> plannedRooms;
  const RoomFile* lastTaken = nullptr;  // the room that the run took last; null until it has taken one
  std::map<int, engine::Rect> rects;    // footprints by room ID, slightly shrunk because rooms may share a wall
  int mainRoomsCounter = 0;
  PathDirection direction;  // decides by which side the path leaves each room, so that it heads north or south
};

}  // namespace world
