#include "game/world/floor/FloorPlan.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>

#include "game/foundation/geometry/Rectangles.h"

namespace world {

namespace {

// Returns a random item: each one draws a number, in their order, and the lowest one wins.
template <class Item, class Draw>
const Item& ChooseAtRandom(const std::vector<Item>& items, Draw draw) {
  if (items.empty()) throw std::runtime_error("There are no candidates to choose from");
  std::vector<decltype(draw(items.front()))> numbers;
  for (const Item& item : items) numbers.push_back(draw(item));
  const auto lowest = std::ranges::min_element(numbers) - numbers.begin();
  return items[static_cast<size_t>(lowest)];
}

// Returns the items that meet a condition, or all of them if none does.
template <class Item, class Condition>
std::vector<Item> Preferably(const std::vector<Item>& items, Condition condition) {
  std::vector<Item> found;
  std::ranges::copy_if(items, std::back_inserter(found), condition);
  return found.empty() ? items : found;
}

// The main path leaves the room by the first of these doors. The others are spare.
void SetExits(RoomInfo& room, const std::vector<const Door*>& exits) {
  room.ToNextMainWayRoom = {.From = &room, .FromDoor = exits.front()};
  for (size_t i = 1; i < exits.size(); ++i) room.ToBranchChildrenRooms.push_back({.From = &room, .FromDoor = exits[i]});
}

// Connects an exit to the entrance of the room behind it. Returns the connection in the opposite direction.
DirectedEdge Connect(DirectedEdge& edge, RoomInfo& room, const Door& entrance) {
  edge.To = &room;
  edge.ToDoor = &entrance;
  return {.From = &room, .To = edge.From, .FromDoor = &entrance, .ToDoor = edge.FromDoor};
}

}  // namespace

FloorPlan::FloorPlan(Rooms rooms, std::shared_ptr<const RoomFile> minimalRoom, engine::Random& worldRnd)
    : rooms(std::move(rooms)), minimalRoom(std::move(minimalRoom)), worldRnd(worldRnd) {}

// The first room has no entrance. Any room will do that has an exit to the north.
void FloorPlan::PlanFirstRoom() {
  if (!plannedRooms.IsEmpty()) throw std::logic_error("The first room has already been planned");

  std::vector<const RoomRotation*> candidates;
  for (const auto& room : rooms) {
    for (const RoomRotation& rotation : room->Rotations) {
      if (rotation.FindDoor(Side::North)) candidates.push_back(&rotation);
    }
  }
  const RoomRotation& chosen = *ChooseAtRandom(candidates, [&](const RoomRotation*) { return worldRnd.Next(); });

  RoomInfo& room = plannedRooms.Enqueue(std::make_unique<RoomInfo>(NextMainRoomID(), chosen, true));
  ReserveSpace(room, chosen.Size);
  const Door* north = chosen.FindDoor(Side::North);
  std::vector<const Door*> exits = chosen.GetResultDoorsExceptOne(*north);
  exits.insert(exits.begin(), north);
  SetExits(room, exits);
  PlanDeadEnds(room);
}

void FloorPlan::PlanNextRoom() {
  if (plannedRooms.IsEmpty()) throw std::logic_error("Call PlanFirstRoom() first");
  DirectedEdge& edge = plannedRooms.Last()->ToNextMainWayRoom;  // the new room will be behind this exit
  UpdateHeading();
  const Side exitSide = ChooseExitSide(edge);
  const Candidate chosen = ChooseMainRoom(edge, exitSide);

  RoomInfo& room = plannedRooms.Enqueue(std::make_unique<RoomInfo>(NextMainRoomID(), *chosen.rotation, true));
  ReserveSpace(room, chosen.rect);
  room.ToPrevMainWayRoom = Connect(edge, room, *chosen.entrance);
  std::vector<const Door*> exits = chosen.rotation->GetResultDoorsExceptOne(*chosen.entrance);
  SortExits(exits, exitSide);
  SetExits(room, exits);
  PlanDeadEnds(room);
}

void FloorPlan::PlanDeadEnds(RoomInfo& room) {
  for (DirectedEdge& edge : room.ToBranchChildrenRooms) {
    const Candidate chosen = Choose(FindRoomsBehind(edge, Kind::DeadEnd));
    const int id = room.ID + room.BranchRoomCount() + 1;  // after room 200: 201, 202, ...
    auto deadEnd = std::make_unique<RoomInfo>(id, *chosen.rotation, false);
    ReserveSpace(*deadEnd, chosen.rect);
    deadEnd->ToBranchParentRoom = Connect(edge, *deadEnd, *chosen.entrance);
    room.AddBranchRoom(std::move(deadEnd));
  }
}

std::unique_ptr<RoomInfo> FloorPlan::TakeRoom() {
  if (plannedRooms.Count() < 2) throw std::logic_error("Plan another room first: it will be attached to the last one");
  std::unique_ptr<RoomInfo> room = plannedRooms.Dequeue();
  lastTaken = room->RoomRotation->Room;
  return room;
}

void FloorPlan::ReserveSpace(const RoomInfo& room, const engine::Rect& rect) {
  rects[room.ID] = foundation::LittleRect(rect);
}

engine::Vector2 FloorPlan::ExitPosition(const DirectedEdge& edge) const {
  return CenterOf(*edge.From) + edge.FromDoor->LocalPosition;
}

// Where the path goes

// The path goes up and down in a strip north of the origin. A hero who walks for a week gets a million units far, but
// beyond 100,000, floats are too coarse to draw a floor. South of the origin are the special rooms. Sideways, the path
// only drifts.
void FloorPlan::UpdateHeading() {
  constexpr float southernEnd = 200, northernEnd = 4000;
  const float north = CenterOf(*plannedRooms.Last()).y;
  if (north < southernEnd) heading = Side::North;
  if (north > northernEnd) heading = Side::South;
}

// Chooses the side on which the path should leave the next room, which will be behind `edge`.
Side FloorPlan::ChooseExitSide(const DirectedEdge& edge) {
  const Side entranceSide = OppositeSide(edge.FromDoor->Side);
  std::vector<Side> sides{heading, Side::East, Side::West};
  std::erase(sides, entranceSide);

  // Other rooms may have forced the path to turn back. Then it now gets around them, on the side where there are fewer.
  const bool hasTurnedBack = entranceSide == heading;
  if (hasTurnedBack) sides = {SideWithFewerRooms(ExitPosition(edge))};
  return ChooseAtRandom(sides, [&](Side) { return worldRnd.NextDouble(); });
}

// Compares the rooms to the east and to the west of a position. Only those that are still ahead of the path count.
Side FloorPlan::SideWithFewerRooms(engine::Vector2 position) const {
  int west = 0, east = 0;
  for (const auto& [id, rect] : rects) {
    const bool isNorth = rect.Centre().y > position.y;
    const bool isAhead = heading == Side::North ? isNorth : !isNorth;
    if (!isAhead) continue;
    if (rect.x < position.x) ++west;
    if (rect.x > position.x) ++east;
  }
  return west > east ? Side::East : Side::West;
}

// Puts a door on the preferred side first, and doors that lead back last.
void FloorPlan::SortExits(std::vector<const Door*>& exits, Side preferred) const {
  std::ranges::stable_sort(exits, {}, [&](const Door* exit) {
    if (exit->Side == preferred) return 0;
    const bool leadsBack = exit->Side == OppositeSide(heading);
    return leadsBack ? 2 : 1;
  });
}

// Choosing rooms

FloorPlan::Candidate FloorPlan::ChooseMainRoom(const DirectedEdge& edge, Side exitSide) {
  const RoomFile* previous = edge.From->RoomRotation->Room;
  const auto hasSpace = [&](const Candidate& candidate) { return HasSpaceForDeadEnds(candidate); };
  const auto isNew = [&](const Candidate& candidate) {
    const RoomFile* room = candidate.rotation->Room;
    return room != previous && room != lastTaken;
  };
  const auto hasExitSide = [&](const Candidate& candidate) {
    return candidate.rotation->FindDoor(exitSide) != nullptr;
  };

  // The most important condition comes first.
  std::vector<Candidate> candidates = FindRoomsBehind(edge, Kind::MainPath);
  candidates = Preferably(candidates, hasSpace);
  candidates = Preferably(candidates, isNew);
  candidates = Preferably(candidates, hasExitSide);
  return Choose(candidates);
}

// Finds every way to attach a room to an exit without overlapping another room.
std::vector<FloorPlan::Candidate> FloorPlan::FindRoomsBehind(const DirectedEdge& edge, Kind kind) const {
  const engine::Vector2 exit = ExitPosition(edge);
  const Side entranceSide = OppositeSide(edge.FromDoor->Side);
  std::vector<Candidate> found;
  for (const auto& room : rooms) {
    for (const RoomRotation& rotation : room->Rotations) {
      const Kind kindOfRoom = rotation.Doors.size() > 1 ? Kind::MainPath : Kind::DeadEnd;
      if (kindOfRoom != kind) continue;
      for (const Door& door : rotation.Doors) {
        if (door.Side != entranceSide) continue;
        const engine::Rect rect = rotation.GetRectByDoorPoint(exit, door);
        if (IsFree(rect)) found.push_back({.rotation = &rotation, .entrance = &door, .rect = rect});
      }
    }
  }
  if (found.empty()) {
    throw std::runtime_error(
        fmt::format("No room fits behind room {} ({})", edge.From->ID, edge.From->RoomRotation->Room->Name));
  }
  return found;
}

bool FloorPlan::IsFree(const engine::Rect& rect) const {
  return std::ranges::none_of(rects, [&](const auto& entry) { return entry.second.Overlaps(rect); });
}

// Whether a dead end fits behind each exit.
bool FloorPlan::HasSpaceForDeadEnds(const Candidate& candidate) const {
  return std::ranges::all_of(candidate.rotation->GetResultDoorsExceptOne(*candidate.entrance), [&](const Door* exit) {
    const engine::Vector2 position = candidate.rect.Centre() + exit->LocalPosition;
    return IsFree(GetMinimalRoomRect(position, OppositeSide(exit->Side)));
  });
}

// Returns the footprint of the smallest dead end if its door is at this position.
engine::Rect FloorPlan::GetMinimalRoomRect(engine::Vector2 door, Side entranceSide) const {
  for (const RoomRotation& rotation : minimalRoom->Rotations) {
    if (const Door* entrance = rotation.FindDoor(entranceSide)) return rotation.GetRectByDoorPoint(door, *entrance);
  }
  throw std::runtime_error(minimalRoom->Name + " has no doors");
}

// The factor was meant to prefer rooms with more doors. But the product overflows and may become negative, so in fact,
// rooms with three doors win most often, and rooms with four doors least often. Any other formula would build other
// floors from the same seed.
FloorPlan::Candidate FloorPlan::Choose(const std::vector<Candidate>& candidates) {
  return ChooseAtRandom(candidates, [&](const Candidate& candidate) {
    const uint32_t factor = 5 - static_cast<uint32_t>(candidate.rotation->Doors.size());
    return static_cast<int32_t>(factor * static_cast<uint32_t>(worldRnd.Next()));
  });
}

}  // namespace world
