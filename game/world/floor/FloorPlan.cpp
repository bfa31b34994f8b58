#include "game/world/floor/FloorPlan.h"

#include <algorithm>
#include <stdexcept>

#include "game/foundation/geometry/Rectangles.h"

namespace world {

namespace {

bool MayRepeat(const RoomFile& room) {
  return room.Name.find("MIN") != std::string::npos;
}

// `key` draws a random number, so it is called exactly once per item, in order.
template <class Item, class Key>
const Item& SmallestByKey(const std::vector<Item>& items, Key key) {
  const Item* chosen = nullptr;
  decltype(key(items.front())) smallest{};
  for (const Item& item : items) {
    const auto drawn = key(item);
    if (chosen && drawn >= smallest) continue;
    chosen = &item;
    smallest = drawn;
  }
  if (!chosen) throw std::runtime_error("There are no candidates to choose from");
  return *chosen;
}

}  // namespace

// Requirements for the next room.
struct FloorPlan::Search {
  DoorPoint from;
  bool mainWay;  // true: a room with more than one door, to continue the path; false: a dead end
  std::vector<const RoomFile*> excluded;  // rooms not to repeat: the last two of the path
  bool spaceBehindDoors = true;           // whether every other door needs space for a dead end behind it

  bool Fits(const RoomFile& room) const {
    return MayRepeat(room) || std::ranges::find(excluded, &room) == excluded.end();
  }
  bool Fits(const RoomRotation& rotation) const { return (rotation.Doors.size() > 1) == mainWay; }
};

FloorPlan::FloorPlan(Rooms rooms, std::shared_ptr<const RoomFile> minimalRoom, engine::Random& worldRnd)
    : rooms(std::move(rooms)), minimalRoom(std::move(minimalRoom)), worldRnd(worldRnd) {}

void FloorPlan::PrepareInitialRoom() {
  if (!preparedRooms.IsEmpty())
    throw std::logic_error("Trying to prepare initial room while PreparedRooms is not empty.");

  std::vector<Candidate> candidates;
  for (auto& room : rooms) {
    for (const RoomRotation& rotation : room->Rotations) {
      if (const Door* door = rotation.FindDoor(Side::North)) candidates.push_back({&rotation, door, rotation.Size});
    }
  }
  const Candidate first = SmallestByKey(candidates, [&](const Candidate&) { return worldRnd.Next(); });

  auto& room = preparedRooms.Enqueue(std::make_unique<RoomInfo>(0, *first.rotation, true));
  mainRoomsCounter = 1;
  room.ToNextMainWayRoom = {.From = &room, .FromDoor = first.door};
  for (const Door* door : first.rotation->GetResultDoorsExceptOne(*first.door))
    room.ToBranchChildrenRooms.push_back({.From = &room, .FromDoor = door});
  ReserveSpace(room, first.rect);
  PrepareBranches(room, nullptr);
}

void FloorPlan::PrepareRoom(const RoomInfo* lastSpawned) {
  if (preparedRooms.IsEmpty()) throw std::logic_error("PreparedRooms is empty. Call PrepareInitialRoom() first.");
  PrepareRoom(preparedRooms.Last()->ToNextMainWayRoom, lastSpawned);
  PrepareBranches(*preparedRooms.Last(), lastSpawned);
}

void FloorPlan::PrepareBranches(RoomInfo& room, const RoomInfo* lastSpawned) {
  for (DirectedEdge& edge : room.ToBranchChildrenRooms) PrepareRoom(edge, lastSpawned);
}

void FloorPlan::PrepareRoom(DirectedEdge& edge, const RoomInfo* lastSpawned) {
  const bool isMainWay = IsMainWay(edge);
  if (isMainWay) KeepNearOrigin(CenterOf(*edge.From).y);
  const Side nextSide = isMainWay ? GetNextSide(edge) : OppositeSide(edge.FromDoor->Side);
  Join(edge, Choose(FindNext(edge, lastSpawned), nextSide), nextSide);
}

bool FloorPlan::IsMainWay(const DirectedEdge& edge) {
  return &edge == &edge.From->ToNextMainWayRoom;
}

// Drops the requirements one by one until a room fits.
std::vector<FloorPlan::Candidate> FloorPlan::FindNext(const DirectedEdge& edge, const RoomInfo* lastSpawned) const {
  const RoomInfo& previous = *edge.From;
  Search search{
      .from = PointOf(previous, *edge.FromDoor), .mainWay = IsMainWay(edge), .excluded = {previous.RoomRotation->Room}};
  if (lastSpawned) search.excluded.push_back(lastSpawned->RoomRotation->Room);
  auto found = FindCandidates(search);
  if (found.empty()) {
    search.excluded.clear();
    found = FindCandidates(search);
  }
  if (found.empty()) {
    search.spaceBehindDoors = false;
    found = FindCandidates(search);
  }
  if (found.empty())
    throw std::runtime_error(
        fmt::format("No room fits behind room {} ({})", previous.ID, previous.RoomRotation->Room->Name));
  return found;
}

void FloorPlan::Join(DirectedEdge& edge, const Candidate& chosen, Side nextSide) {
  RoomInfo& previous = *edge.From;
  const bool isMainWay = IsMainWay(edge);
  const int id = isMainWay ? mainRoomsCounter++ * mainRoomIdIncrement : previous.ID + previous.BranchRoomCount() + 1;
  auto room = std::make_unique<RoomInfo>(id, *chosen.rotation, isMainWay);
  ReserveSpace(*room, chosen.rect);
  edge.To = room.get();
  edge.ToDoor = chosen.door;
  const DirectedEdge back{.From = room.get(), .To = &previous, .FromDoor = chosen.door, .ToDoor = edge.FromDoor};
  if (isMainWay) {
    room->ToPrevMainWayRoom = back;
    AssignExits(*room, chosen, nextSide);
    preparedRooms.Enqueue(std::move(room));
  } else {
    room->ToBranchParentRoom = back;
    previous.AddBranchRoom(std::move(room));
  }
}

// Keeps the main path in a strip north of the origin. Beyond some 100,000 units, floats get too coarse to draw a floor,
// and a hero can walk ten times as far in a week. Sideways, the path only drifts. South of the origin are the special
// rooms.
void FloorPlan::KeepNearOrigin(float north) {
  constexpr float nearest = 200, farthest = 4000;
  if (north < nearest) ahead = Side::North;
  if (north > farthest) ahead = Side::South;
}

// If the path has just doubled back, it leaves the room on the side with fewer rooms in the way.
Side FloorPlan::GetNextSide(const DirectedEdge& edge) {
  const Side entry = OppositeSide(edge.FromDoor->Side);
  std::vector<Side> sides;
  for (const Side side : {ahead, Side::East, Side::West}) {
    if (side != entry) sides.push_back(side);
  }
  if (entry == ahead) sides = {SideWithMoreSpace(edge)};
  return SmallestByKey(sides, [&](Side) { return worldRnd.NextDouble(); });
}

Side FloorPlan::SideWithMoreSpace(const DirectedEdge& edge) const {
  const engine::Vector2 door = PointOf(*edge.From, *edge.FromDoor).Position2D;
  int left = 0, right = 0;
  for (auto& [id, rect] : rects) {
    const bool isAhead = (rect.Centre().y > door.y) == (ahead == Side::North);
    if (!isAhead) continue;
    if (rect.x < door.x) ++left;
    if (rect.x > door.x) ++right;
  }
  return left > right ? Side::East : Side::West;
}

std::vector<FloorPlan::Candidate> FloorPlan::FindCandidates(const Search& search) const {
  const Side entry = OppositeSide(search.from.Side);
  std::vector<Candidate> found;
  for (auto& room : rooms) {
    if (!search.Fits(*room)) continue;
    for (const RoomRotation& rotation : room->Rotations) {
      if (!search.Fits(rotation)) continue;
      for (const Door& door : rotation.Doors) {
        if (door.Side != entry) continue;
        const Candidate candidate{&rotation, &door, rotation.GetRectByDoorPoint(search.from, door)};
        if (!IsFree(candidate.rect)) continue;
        if (search.spaceBehindDoors && !HasSpaceBehindDoors(candidate)) continue;
        found.push_back(candidate);
      }
    }
  }
  return found;
}

bool FloorPlan::IsFree(const engine::Rect& rect) const {
  return std::ranges::none_of(rects, [&](auto& entry) { return entry.second.Overlaps(rect); });
}

bool FloorPlan::HasSpaceBehindDoors(const Candidate& candidate) const {
  return std::ranges::all_of(candidate.rotation->Doors, [&](const Door& door) {
    if (&door == candidate.door) return true;
    return IsFree(GetMinimalRoomRect({OppositeSide(door.Side), candidate.rect.Centre() + door.LocalPosition}));
  });
}

engine::Rect FloorPlan::GetMinimalRoomRect(const DoorPoint& point) const {
  for (const RoomRotation& rotation : minimalRoom->Rotations) {
    if (rotation.FindDoor(point.Side)) return rotation.GetRectByDoorPoint(point);
  }
  throw std::runtime_error(minimalRoom->Name + " has no doors");
}

// Prefers rooms with a door on the side where the path should continue. Among those, rooms with more doors tend to win;
// the product overflows on purpose, so that every room has a chance.
FloorPlan::Candidate FloorPlan::Choose(std::vector<Candidate> candidates, Side nextSide) {
  std::vector<Candidate> preferred;
  for (const Candidate& candidate : candidates) {
    const RoomRotation& rotation = *candidate.rotation;
    if (rotation.Doors.size() == 1 || rotation.FindDoor(nextSide)) preferred.push_back(candidate);
  }
  return SmallestByKey(preferred.empty() ? candidates : preferred, [&](const Candidate& candidate) {
    const uint32_t weight = 5 - static_cast<uint32_t>(candidate.rotation->Doors.size());
    return static_cast<int32_t>(weight * static_cast<uint32_t>(worldRnd.Next()));
  });
}

// The main path takes a door on `nextSide` if there is one, and a door that leads back only if there is no other.
void FloorPlan::AssignExits(RoomInfo& room, const Candidate& chosen, Side nextSide) {
  const Side back = OppositeSide(ahead);
  const auto rank = [&](const Door* door) { return door->Side == nextSide ? 0 : door->Side != back ? 1 : 2; };
  auto exits = chosen.rotation->GetResultDoorsExceptOne(*chosen.door);
  std::ranges::stable_sort(exits, {}, rank);

  room.ToNextMainWayRoom = {.From = &room, .FromDoor = exits.front()};
  for (size_t i = 1; i < exits.size(); ++i) room.ToBranchChildrenRooms.push_back({.From = &room, .FromDoor = exits[i]});
}

void FloorPlan::ReserveSpace(const RoomInfo& room, const engine::Rect& rect) {
  rects[room.ID] = foundation::LittleRect(rect);
}

DoorPoint FloorPlan::PointOf(const RoomInfo& room, const Door& door) const {
  return {door.Side, CenterOf(room) + door.LocalPosition, door.Height};
}

std::unique_ptr<RoomInfo> FloorPlan::TakePreparedRoom() {
  if (preparedRooms.IsEmpty()) throw std::logic_error("There are no prepared rooms");
  if (preparedRooms.Count() == 1)
    throw std::logic_error(
        "There is only one prepared room, you're not allowed to spawn it. Prepare another one first.");
  return preparedRooms.Dequeue();
}

}  // namespace world
