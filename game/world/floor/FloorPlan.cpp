#include "game/world/floor/FloorPlan.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>

#include "game/foundation/geometry/Rectangles.h"

namespace world {

namespace {

// Draws a number for each item, one after the other, and returns the item with the lowest number.
template <class Item, class Draw>
const Item& WithLowestNumber(const std::vector<Item>& items, Draw draw) {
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

// The first of these doors leads to the next room of the main path, the others to branches.
void SetExits(RoomInfo& room, const std::vector<const Door*>& doors) {
  room.ToNextMainRoom = {.From = &room, .FromDoor = doors.front()};
  for (size_t i = 1; i < doors.size(); ++i) room.ToBranches.push_back({.From = &room, .FromDoor = doors[i]});
}

// Connects an exit to the entrance of the room behind it. Returns the connection in the opposite direction.
DirectedEdge Connect(DirectedEdge& exit, RoomInfo& room, const Door& entrance) {
  exit.To = &room;
  exit.ToDoor = &entrance;
  return {.From = &room, .To = exit.From, .FromDoor = &entrance, .ToDoor = exit.FromDoor};
}

}  // namespace

FloorPlan::FloorPlan(Rooms rooms, std::shared_ptr<const RoomFile> smallestBranch, engine::Random& worldRnd)
    : rooms(std::move(rooms)), smallestBranch(std::move(smallestBranch)), worldRnd(worldRnd) {}

// The first room has no entrance. Any room will do that has an exit to the north.
void FloorPlan::PlanFirstRoom() {
  if (!plannedRooms.IsEmpty()) throw std::logic_error("The first room has already been planned");

  std::vector<const RoomRotation*> candidates;
  for (const auto& room : rooms) {
    for (const RoomRotation& rotation : room->Rotations) {
      if (rotation.FindDoor(Side::North)) candidates.push_back(&rotation);
    }
  }
  const RoomRotation& chosen = *WithLowestNumber(candidates, [&](const RoomRotation*) { return worldRnd.Next(); });

  RoomInfo& room = plannedRooms.Enqueue(std::make_unique<RoomInfo>(NextMainRoomID(), chosen, true));
  ReserveSpace(room, chosen.Size);
  const Door* north = chosen.FindDoor(Side::North);
  std::vector<const Door*> exits = chosen.GetResultDoorsExceptOne(*north);
  exits.insert(exits.begin(), north);
  SetExits(room, exits);
  PlanBranches(room);
}

void FloorPlan::PlanNextRoom() {
  if (plannedRooms.IsEmpty()) throw std::logic_error("Call PlanFirstRoom() first");
  DirectedEdge& lastExit = plannedRooms.Last()->ToNextMainRoom;  // the new room will be behind it
  UpdateHeading();
  const Side exitSide = ChooseExitSide(OppositeSide(lastExit.FromDoor->Side), PositionOf(lastExit));
  const Candidate chosen = ChooseMainRoom(lastExit, exitSide);

  RoomInfo& room = plannedRooms.Enqueue(std::make_unique<RoomInfo>(NextMainRoomID(), *chosen.rotation, true));
  ReserveSpace(room, chosen.rect);
  room.ToPrevMainRoom = Connect(lastExit, room, *chosen.entrance);
  std::vector<const Door*> exits = chosen.rotation->GetResultDoorsExceptOne(*chosen.entrance);
  SortExits(exits, exitSide);
  SetExits(room, exits);
  PlanBranches(room);
}

void FloorPlan::PlanBranches(RoomInfo& room) {
  for (DirectedEdge& exit : room.ToBranches) {
    const Candidate chosen = ChooseAtRandom(FindRoomsBehind(exit, Kind::Branch));
    const int id = room.ID + room.BranchCount() + 1;  // after room 200: 201, 202, ...
    auto branch = std::make_unique<RoomInfo>(id, *chosen.rotation, false);
    ReserveSpace(*branch, chosen.rect);
    branch->ToParentRoom = Connect(exit, *branch, *chosen.entrance);
    room.AddBranch(std::move(branch));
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

engine::Vector2 FloorPlan::PositionOf(const DirectedEdge& exit) const {
  return CenterOf(*exit.From) + exit.FromDoor->LocalPosition;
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

// Chooses the side on which the path should leave a room. Usually, it goes on in its heading or to the east or west,
// but not back through the entrance.
//
// Sometimes other rooms are in its way, and force it to turn back. For example, it is heading north, but enters a room
// from the north. Then it has to get around those rooms, on the side where there are fewer.
Side FloorPlan::ChooseExitSide(Side entranceSide, engine::Vector2 entrance) {
  std::vector<Side> sides{heading, Side::East, Side::West};
  std::erase(sides, entranceSide);
  const bool hasTurnedBack = entranceSide == heading;
  if (hasTurnedBack) sides = {SideWithFewerRooms(entrance)};
  return WithLowestNumber(sides, [&](Side) { return worldRnd.NextDouble(); });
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

FloorPlan::Candidate FloorPlan::ChooseMainRoom(const DirectedEdge& exit, Side exitSide) {
  const auto hasSpace = [&](const Candidate& candidate) { return HasSpaceBehindExits(candidate); };
  // Not one of the last two rooms of the path: the last one is planned, and the level has taken the one before it.
  const auto isNew = [&](const Candidate& candidate) {
    const RoomFile* room = candidate.rotation->Room;
    return room != exit.From->RoomRotation->Room && room != lastTaken;
  };
  const auto hasExitSide = [&](const Candidate& candidate) {
    return candidate.rotation->FindDoor(exitSide) != nullptr;
  };

  // The most important condition comes first.
  std::vector<Candidate> candidates = FindRoomsBehind(exit, Kind::MainRoom);
  candidates = Preferably(candidates, hasSpace);
  candidates = Preferably(candidates, isNew);
  candidates = Preferably(candidates, hasExitSide);
  return ChooseAtRandom(candidates);
}

// Finds every way to place a room behind an exit without overlapping another room. There must be at least one. The
// build makes sure of that, by planning floors from the rooms of each location.
std::vector<FloorPlan::Candidate> FloorPlan::FindRoomsBehind(const DirectedEdge& exit, Kind kind) const {
  const engine::Vector2 position = PositionOf(exit);
  const Side entranceSide = OppositeSide(exit.FromDoor->Side);
  std::vector<Candidate> found;
  for (const auto& room : rooms) {
    for (const RoomRotation& rotation : room->Rotations) {
      const Kind kindOfRoom = rotation.Doors.size() > 1 ? Kind::MainRoom : Kind::Branch;
      if (kindOfRoom != kind) continue;
      for (const Door& door : rotation.Doors) {
        if (door.Side != entranceSide) continue;
        const engine::Rect rect = rotation.GetRectByDoorPoint(position, door);
        if (IsFree(rect)) found.push_back({.rotation = &rotation, .entrance = &door, .rect = rect});
      }
    }
  }
  if (found.empty()) {
    throw std::runtime_error(
        fmt::format("No room fits behind room {} ({})", exit.From->ID, exit.From->RoomRotation->Room->Name));
  }
  return found;
}

bool FloorPlan::IsFree(const engine::Rect& rect) const {
  return std::ranges::none_of(rects, [&](const auto& entry) { return entry.second.Overlaps(rect); });
}

// Whether at least the smallest branch fits behind each exit.
bool FloorPlan::HasSpaceBehindExits(const Candidate& candidate) const {
  return std::ranges::all_of(candidate.rotation->GetResultDoorsExceptOne(*candidate.entrance), [&](const Door* exit) {
    const engine::Vector2 position = candidate.rect.Centre() + exit->LocalPosition;
    return IsFree(RectOfSmallestBranch(position, OppositeSide(exit->Side)));
  });
}

// Returns the footprint of the smallest branch if its door is at this position.
engine::Rect FloorPlan::RectOfSmallestBranch(engine::Vector2 door, Side entranceSide) const {
  for (const RoomRotation& rotation : smallestBranch->Rotations) {
    if (const Door* entrance = rotation.FindDoor(entranceSide)) return rotation.GetRectByDoorPoint(door, *entrance);
  }
  throw std::runtime_error(smallestBranch->Name + " has no doors");
}

// Rooms with three doors win most often, and rooms with four doors least often. This is by accident: the product
// overflows and may become negative. But any other formula would build other floors from the same seed.
FloorPlan::Candidate FloorPlan::ChooseAtRandom(const std::vector<Candidate>& candidates) {
  return WithLowestNumber(candidates, [&](const Candidate& candidate) {
    const uint32_t factor = 5 - static_cast<uint32_t>(candidate.rotation->Doors.size());
    return static_cast<int32_t>(factor * static_cast<uint32_t>(worldRnd.Next()));
  });
}

}  // namespace world
