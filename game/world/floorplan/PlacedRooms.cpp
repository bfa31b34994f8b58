/*
 * Finds the room at a world position, and a given room's place on the main path. Each lookup scans
 * the nodes one by one and answers with null or -1 when nothing matches.
 */
#include "game/world/floorplan/PlacedRooms.h"

#include "game/world/rooms/Room.h"

namespace world {

std::vector<RoomNode*> PlacedRooms::SpecialRooms() const {
  std::vector<RoomNode*> rooms;
  for (const auto* node : {&bossRoom, &bonusRoom, &towerRoom}) {
    if (*node) rooms.push_back(node->get());
  }
  return rooms;
}

Room* PlacedRooms::GetRoom(engine::Vector3 worldPosition) const {
  // Height is dropped: a room is searched for on the ground plane.
  const engine::Vector2 point{worldPosition.x, worldPosition.z};
  const auto contains = [&](const RoomNode& node) { return node.Room() && node.Room()->Contains(point); };
  // Neighbours overlap slightly at their door. There, the later room counts.
  for (int i = mainPath.Count() - 1; i >= 0; --i) {
    if (contains(mainPath[i])) return mainPath[i].Room();
  }
  for (const RoomNode* node : SpecialRooms()) {
    if (contains(*node)) return node->Room();
  }
  return nullptr;
}

Room* PlacedRooms::GetNextMainRoom(const Room& room) const {
  const int index = IndexOf(room);
  if (index < 0) return nullptr;
  // This node may be planned but not placed; its room is then null, as at the end of the path.
  const RoomNode* next = mainPath[index].toNextMainRoom.to;
  return next ? next->Room() : nullptr;
}

int PlacedRooms::IndexOf(const Room& room) const {
  for (int i = 0; i < mainPath.Count(); ++i) {
    if (mainPath[i].Room() == &room) return i;
  }
  return -1;
}

}  // namespace world
