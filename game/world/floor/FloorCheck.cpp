#include "game/world/floor/FloorCheck.h"

#include <stdexcept>

namespace world {

namespace {

constexpr int roomsAtATime = 3;  // the hero's room, one behind it and one ahead

// Simulates the level without real rooms.
class Walk {
 public:
  Walk(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> minimalRoom, int seed)
      : random(seed), plan(rooms, std::move(minimalRoom), random) {
    plan.PrepareInitialRoom();
    for (int i = 0; i < roomsAtATime; ++i) plan.PrepareRoom();
    while (plan.PreparedRooms().Count() > 1) PlaceRoom();
  }

  void Step() {
    for (const RoomInfo* branch : placedRooms[0].GetBranchChildren()) plan.RemoveRect(branch->ID);
    plan.RemoveRect(placedRooms[0].ID);
    placedRooms.Dequeue();
    plan.PrepareRoom(placedRooms.Last());
    PlaceRoom();
  }

  const std::string& Log() const { return log; }

 private:
  void PlaceRoom() {
    RoomInfo& room = placedRooms.Enqueue(plan.TakePreparedRoom());
    log += fmt::format("{}{}:{}", log.empty() ? "" : " ", room.RoomRotation->Room->Name, room.RoomRotation->Index);
    CheckOverlap();
  }

  void CheckOverlap() const {
    std::vector<std::pair<int, engine::Rect>> rects;  // by room ID
    for (auto& room : placedRooms) {
      auto rooms = room->GetBranchChildren();
      rooms.push_back(room.get());
      for (const RoomInfo* info : rooms) {
        const engine::Rect rect = Shrunk(info->RoomRotation->GetRectByCenter(plan.CenterOf(*info)));
        for (auto& [id, other] : rects) {
          if (rect.Overlaps(other)) throw std::runtime_error(fmt::format("Rooms {} and {} overlap", id, info->ID));
        }
        rects.emplace_back(info->ID, rect);
      }
    }
  }

  // Neighbouring rooms share a wall, which float rounding may shift a little.
  static engine::Rect Shrunk(const engine::Rect& rect) {
    return {rect.x + 0.01f, rect.y + 0.01f, rect.width - 0.02f, rect.height - 0.02f};
  }

  engine::Random random;
  FloorPlan plan;
  ExtendedQueue<RoomInfo> placedRooms;
  std::string log;
};

}  // namespace

std::string WalkFloor(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> minimalRoom, int seed,
                      int length) {
  Walk walk(rooms, std::move(minimalRoom), seed);
  for (int room = roomsAtATime; room < length; ++room) walk.Step();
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
