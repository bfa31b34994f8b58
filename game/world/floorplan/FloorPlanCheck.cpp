#include "game/world/floorplan/FloorPlanCheck.h"

#include <stdexcept>

namespace world {

namespace {

std::vector<const RoomNode*> WithBranches(const RoomNode& mainRoom) {
  std::vector<const RoomNode*> rooms{&mainRoom};
  for (const RoomNode* branch : mainRoom.AllBranches()) rooms.push_back(branch);
  return rooms;
}

// A little smaller than the room, because neighbours share a wall, and rounding may shift them.
engine::Rect FootprintOf(const RoomNode& room, const FloorPlan& plan) {
  const engine::Rect rect = room.roomRotation->GetRectByCenter(plan.CenterOf(room));
  return {rect.x + 0.01f, rect.y + 0.01f, rect.width - 0.02f, rect.height - 0.02f};
}

void CheckOverlap(const ExtendedQueue<RoomNode>& mainPath, const FloorPlan& plan) {
  std::vector<const RoomNode*> checked;
  for (const auto& mainRoom : mainPath) {
    for (const RoomNode* room : WithBranches(*mainRoom)) {
      for (const RoomNode* other : checked) {
        if (FootprintOf(*room, plan).Overlaps(FootprintOf(*other, plan)))
          throw std::runtime_error(fmt::format("Rooms {} and {} overlap", other->id, room->id));
      }
      checked.push_back(room);
    }
  }
}

}  // namespace

// Does the same as a run, but without building the rooms.
std::string WalkMainPath(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> smallestBranch, int seed,
                         int length) {
  constexpr int roomsAtATime = 3;  // the hero's room, the one behind it and the one ahead
  engine::Random random(seed);
  FloorPlan plan(rooms, std::move(smallestBranch), random);
  plan.PlanFirstRoom();
  for (int i = 0; i < roomsAtATime; ++i) plan.PlanNextRoom();

  ExtendedQueue<RoomNode> mainPath;  // the rooms that exist, the oldest first
  std::string names;
  for (int i = 0; i < length; ++i) {
    if (mainPath.Count() == roomsAtATime) {  // the hero walks on
      const std::unique_ptr<RoomNode> oldest = mainPath.Dequeue();
      for (const RoomNode* room : WithBranches(*oldest)) plan.RemoveRect(room->id);
      plan.PlanNextRoom();
    }
    const RoomNode& room = mainPath.Enqueue(plan.TakeRoom());
    CheckOverlap(mainPath, plan);
    if (!names.empty()) names += " ";
    names += fmt::format("{}:{}", room.roomRotation->room->Name, room.roomRotation->index);
  }
  return names;
}

void CheckFloorPlans(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> smallestBranch, int seeds) {
  for (int seed = 0; seed < seeds; ++seed) {
    try {
      WalkMainPath(rooms, smallestBranch, seed);
    } catch (const std::exception& error) {
      throw std::runtime_error(fmt::format("Seed {} yields no valid dungeon: {}", seed, error.what()));
    }
  }
}

}  // namespace world
