#include "game/world/floor/FloorCheck.h"

#include <stdexcept>

namespace world {

namespace {

// Simulates the level without real rooms. At any time there are the hero's room, one behind it and one ahead.
class Walk {
 public:
  Walk(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> minimalRoom, int seed)
      : chance(seed), plan(rooms, std::move(minimalRoom), chance) {
    plan.PrepareInitialRoom();
    for (int i = 0; i < 3; ++i) plan.PrepareRoom();
    while (plan.PreparedRooms().Count() > 1) Place();
  }

  void Step() {
    for (const RoomInfo* branch : standing[0].GetBranchChildren()) plan.RemoveRect(branch->ID);
    plan.RemoveRect(standing[0].ID);
    standing.Dequeue();
    plan.PrepareRoom(standing.Last());
    Place();
  }

  const std::string& Met() const { return met; }

 private:
  void Place() {
    RoomInfo& room = standing.Enqueue(plan.TakePreparedRoom());
    met += fmt::format("{}{}:{}", met.empty() ? "" : " ", room.RoomRotation->Room->Name, room.RoomRotation->Index);
    CheckOverlap();
  }

  void CheckOverlap() const {
    std::vector<std::pair<int, engine::Rect>> places;
    for (auto& room : standing) {
      auto rooms = room->GetBranchChildren();
      rooms.push_back(room.get());
      for (const RoomInfo* one : rooms) {
        const engine::Rect place = Inner(one->RoomRotation->GetRectByCenter(plan.CenterOf(*one)));
        for (auto& [id, other] : places) {
          if (place.Overlaps(other)) throw std::runtime_error(fmt::format("Rooms {} and {} overlap", id, one->ID));
        }
        places.emplace_back(one->ID, place);
      }
    }
  }

  // Neighbouring rooms share a wall, which float rounding may shift a little.
  static engine::Rect Inner(const engine::Rect& rect) {
    return {rect.x + 0.01f, rect.y + 0.01f, rect.width - 0.02f, rect.height - 0.02f};
  }

  engine::Random chance;
  FloorPlan plan;
  ExtendedQueue<RoomInfo> standing;
  std::string met;
};

}  // namespace

std::string WalkFloor(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> minimalRoom, int seed,
                      int length) {
  Walk walk(rooms, std::move(minimalRoom), seed);
  for (int room = 3; room < length; ++room) walk.Step();
  return walk.Met();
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
