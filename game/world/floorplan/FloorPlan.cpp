#include "game/world/floorplan/FloorPlan.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>

#include "game/foundation/geometry/Rectangles.h"
#include "game/world/floorplan/LowestNumber.h"

namespace world {

namespace {

// Returns the items that meet a condition, or all of them if none does.
template <class Item, class Condition>
std::vector<Item> Preferably(const std::vector<Item>& items, Condition condition) {
  std::vector<Item> found;
  std::ranges::copy_if(items, std::back_inserter(found), condition);
  return found.empty() ? items : found;
}

// The first of these doors leads to the next room of the main path, the others to branches.
void SetExits(RoomNode& room, const std::vector<const Door*>& doors) {
  room.toNextMainRoom = {.from = &room, .fromDoor = doors.front()};
  for (size_t i = 1; i < doors.size(); ++i) room.toBranches.push_back({.from = &room, .fromDoor = doors[i]});
}

// Connects an exit to the entrance of the room behind it. Returns the connection in the opposite direction.
DirectedEdge Connect(DirectedEdge& exit, RoomNode& room, const Door& entrance) {
  exit.to = &room;
  exit.toDoor = &entrance;
  return {.from = &room, .to = exit.from, .fromDoor = &entrance, .toDoor = exit.fromDoor};
}

}  // namespace

FloorPlan::FloorPlan(Rooms rooms, std::shared_ptr<const RoomFile> smallestBranch, engine::Random& worldRnd)
    : rooms(std::move(rooms)), smallestBranch(std::move(smallestBranch)), worldRnd(worldRnd), direction(worldRnd) {}

// The first room has no entrance. Any room will do that has an exit to the north.
void FloorPlan::PlanFirstRoom() {
  if (!plannedRooms.IsEmpty()) throw std::logic_error("The first room has already been planned");

  std::vector<const RoomRotation*> candidates;
  for (const auto& room : rooms) {
    for (const RoomRotation& rotation : room->rotations) {
      if (rotation.FindDoor(Side::North)) candidates.push_back(&rotation);
    }
  }
  // Each candidate draws a random number, and the lowest one wins.
  const RoomRotation& chosen = *WithLowestNumber(candidates, [&](const RoomRotation*) { return worldRnd.Next(); });

  const engine::Rect rectAtOrigin = chosen.size;
  RoomNode& room = AddMainRoom(chosen, rectAtOrigin);
  const Door* north = chosen.FindDoor(Side::North);
  std::vector<const Door*> exits = chosen.DoorsExcept(*north);
  exits.insert(exits.begin(), north);
  SetExits(room, exits);
  PlanBranches(room);
}

void FloorPlan::PlanNextRoom() {
  if (plannedRooms.IsEmpty()) throw std::logic_error("Call PlanFirstRoom() first");
  DirectedEdge& lastExit = plannedRooms.Last()->toNextMainRoom;  // the new room will be behind it

  // Choose by which side the path should leave the new room, and then a room that has a door there.
  direction.UpdateHeading(CenterOf(*plannedRooms.Last()).y);
  const Side nextSide = direction.ChooseNext(lastExit.fromDoor->Side, PositionOf(lastExit), rects);
  const Candidate chosen = ChooseMainRoom(lastExit, nextSide);

  RoomNode& room = AddMainRoom(*chosen.rotation, chosen.rect);
  room.toPrevMainRoom = Connect(lastExit, room, *chosen.entrance);
  std::vector<const Door*> exits = chosen.rotation->DoorsExcept(*chosen.entrance);
  direction.SortExits(exits, nextSide);
  SetExits(room, exits);
  PlanBranches(room);
}

RoomNode& FloorPlan::AddMainRoom(const RoomRotation& rotation, const engine::Rect& rect) {
  const int id = 100 * mainRoomsCounter++;  // leaves 99 IDs for the branches of each room
  RoomNode& room = plannedRooms.Enqueue(std::make_unique<RoomNode>(id, rotation, /*isMain=*/true));
  ReserveSpace(room, rect);
  return room;
}

void FloorPlan::PlanBranches(RoomNode& room) {
  for (DirectedEdge& exit : room.toBranches) {
    const Candidate chosen = ChooseAtRandom(FindRoomsBehind(exit, Kind::Branch));
    const int id = room.id + room.BranchCount() + 1;  // after room 200: 201, 202, ...
    auto branch = std::make_unique<RoomNode>(id, *chosen.rotation, /*isMain=*/false);
    ReserveSpace(*branch, chosen.rect);
    branch->toParentRoom = Connect(exit, *branch, *chosen.entrance);
    room.AddBranch(std::move(branch));
  }
}

std::unique_ptr<RoomNode> FloorPlan::TakeRoom() {
  if (plannedRooms.Count() < 2) throw std::logic_error("Plan another room first: it will be attached to the last one");
  std::unique_ptr<RoomNode> room = plannedRooms.Dequeue();
  lastTaken = room->roomRotation->room;
  return room;
}

void FloorPlan::ReserveSpace(const RoomNode& room, const engine::Rect& rect) {
  rects[room.id] = foundation::LittleRect(rect);
}

engine::Vector2 FloorPlan::PositionOf(const DirectedEdge& exit) const {
  return CenterOf(*exit.from) + exit.fromDoor->LocalPosition;
}

// Choosing rooms

// The new room should meet three conditions. The most important one comes first. A condition that no candidate meets is
// ignored.
FloorPlan::Candidate FloorPlan::ChooseMainRoom(const DirectedEdge& exit, Side nextSide) {
  std::vector<Candidate> candidates = FindRoomsBehind(exit, Kind::MainRoom);

  // There should be enough space for the rooms behind it.
  candidates = Preferably(candidates, [&](const Candidate& candidate) { return HasSpaceBehindExits(candidate); });

  // It should differ from the last two rooms. One is the room that it will be attached to, which is still in the queue.
  // The run has usually taken the one before. While the first rooms of the dungeon are planned, it hasn't taken any,
  // and only one room counts.
  const RoomFile* last = exit.from->roomRotation->room;
  candidates = Preferably(candidates, [&](const Candidate& candidate) {
    const RoomFile* room = candidate.rotation->room;
    return room != last && room != lastTaken;
  });

  // It should have a door where the path is to go on.
  candidates =
      Preferably(candidates, [&](const Candidate& candidate) { return candidate.rotation->FindDoor(nextSide); });
  return ChooseAtRandom(candidates);
}

// Finds every way to place a room behind an exit without overlapping another room. There must be at least one. The
// build makes sure of that, by planning dungeons from the rooms of each theme.
std::vector<FloorPlan::Candidate> FloorPlan::FindRoomsBehind(const DirectedEdge& exit, Kind kind) const {
  const engine::Vector2 position = PositionOf(exit);
  const Side entranceSide = OppositeSide(exit.fromDoor->Side);
  std::vector<Candidate> found;
  for (const auto& room : rooms) {
    for (const RoomRotation& rotation : room->rotations) {
      const Kind kindOfRoom = rotation.doors.size() > 1 ? Kind::MainRoom : Kind::Branch;
      if (kindOfRoom != kind) continue;
      for (const Door& door : rotation.doors) {
        if (door.Side != entranceSide) continue;
        const engine::Rect rect = rotation.GetRectByDoorPoint(position, door);
        if (IsFree(rect)) found.push_back({.rotation = &rotation, .entrance = &door, .rect = rect});
      }
    }
  }
  if (found.empty()) {
    throw std::runtime_error(
        fmt::format("No room fits behind room {} ({})", exit.from->id, exit.from->roomRotation->room->Name));
  }
  return found;
}

bool FloorPlan::IsFree(const engine::Rect& rect) const {
  return std::ranges::none_of(rects, [&](const auto& entry) { return entry.second.Overlaps(rect); });
}

// Whether at least the smallest branch fits behind each exit.
bool FloorPlan::HasSpaceBehindExits(const Candidate& candidate) const {
  return std::ranges::all_of(candidate.rotation->DoorsExcept(*candidate.entrance), [&](const Door* exit) {
    const engine::Vector2 position = candidate.rect.Centre() + exit->LocalPosition;
    return IsFree(RectOfSmallestBranch(position, OppositeSide(exit->Side)));
  });
}

// Returns the footprint of the smallest branch if its door is at this position.
engine::Rect FloorPlan::RectOfSmallestBranch(engine::Vector2 door, Side entranceSide) const {
  for (const RoomRotation& rotation : smallestBranch->rotations) {
    if (const Door* entrance = rotation.FindDoor(entranceSide)) return rotation.GetRectByDoorPoint(door, *entrance);
  }
  throw std::runtime_error(smallestBranch->Name + " has no doors");
}

// Each candidate draws a random number, multiplies it by a factor, and the lowest product wins.
//
// The factor was meant to prefer rooms with many doors, because it makes their products low. But products beyond 2^31
// overflow and become negative, and these are the lowest of all:
//
//   doors   factor   negative products
//   4       1        none
//   3       2        half of them
//   2       3        a third
//
// So rooms with three doors are preferred. It has to stay like this: any other formula would build other dungeons from
// the same seed.
FloorPlan::Candidate FloorPlan::ChooseAtRandom(const std::vector<Candidate>& candidates) {
  return WithLowestNumber(candidates, [&](const Candidate& candidate) {
    const uint32_t factor = 5 - static_cast<uint32_t>(candidate.rotation->doors.size());
    return static_cast<int32_t>(factor * static_cast<uint32_t>(worldRnd.Next()));
  });
}

}  // namespace world
