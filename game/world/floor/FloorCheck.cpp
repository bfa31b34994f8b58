#include "game/world/floor/FloorCheck.h"

#include <stdexcept>

namespace world {

namespace {

constexpr int roomsAtATime = 3;  // the hero's room, the one behind it and the one ahead

// Does what the level does while the hero walks, but without building the rooms: it places a room that has been
// planned, and removes it again once the hero is two rooms further. One more room is always planned, because the next
// one is attached to it.
class Walk {
 public:
  Walk(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> minimalRoom, int seed)
      : random(seed), plan(rooms, std::move(minimalRoom), random) {
    plan.PlanFirstRoom();
    for (int i = 0; i < roomsAtATime; ++i) plan.PlanNextRoom();
    for (int i = 0; i < roomsAtATime; ++i) PlaceRoom();
  }

  // The hero enters the next room.
  void Step() {
    RemoveOldestRoom();
    plan.PlanNextRoom();
    PlaceRoom();
  }

  const std::string& Log() const { return log; }

 private:
  void PlaceRoom() {
    const RoomInfo& room = placedRooms.Enqueue(plan.TakeRoom());
    if (!log.empty()) log += " ";
    log += fmt::format("{}:{}", room.RoomRotation->Room->Name, room.RoomRotation->Index);
    CheckOverlap();
  }

  void RemoveOldestRoom() {
    for (const RoomInfo* room : WithDeadEnds(placedRooms[0])) plan.RemoveRect(room->ID);
    placedRooms.Dequeue();
  }

  static std::vector<const RoomInfo*> WithDeadEnds(const RoomInfo& room) {
    std::vector<const RoomInfo*> all{&room};
    for (const RoomInfo* deadEnd : room.AllBranchRooms()) all.push_back(deadEnd);
    return all;
  }

  void CheckOverlap() const {
    std::vector<const RoomInfo*> checked;
    for (const auto& mainRoom : placedRooms) {
      for (const RoomInfo* room : WithDeadEnds(*mainRoom)) {
        for (const RoomInfo* other : checked) {
          if (FootprintOf(*room).Overlaps(FootprintOf(*other)))
            throw std::runtime_error(fmt::format("Rooms {} and {} overlap", other->ID, room->ID));
        }
        checked.push_back(room);
      }
    }
  }

  // A little smaller than the room, because neighbours share a wall, and rounding may shift them.
  engine::Rect FootprintOf(const RoomInfo& room) const {
    const engine::Rect rect = room.RoomRotation->GetRectByCenter(plan.CenterOf(room));
    return {rect.x + 0.01f, rect.y + 0.01f, rect.width - 0.02f, rect.height - 0.02f};
  }

  engine::Random random;
  FloorPlan plan;
  ExtendedQueue<RoomInfo> placedRooms;  // of the main path; the oldest comes first
  std::string log;
};

}  // namespace

std::string WalkFloor(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> minimalRoom, int seed,
                      int length) {
  Walk walk(rooms, std::move(minimalRoom), seed);
  for (int placed = roomsAtATime; placed < length; ++placed) walk.Step();
  return walk.Log();
}

void CheckFloors(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> minimalRoom, int seeds) {
  for (int seed = 0; seed < seeds; ++seed) {
    try {
      WalkFloor(rooms, minimalRoom, seed);
    } catch (const std::exception& error) {
      throw std::runtime_error(fmt::format("Seed {} yields no valid floor: {}", seed, error.what()));
    }
  }
}

}  // namespace world
