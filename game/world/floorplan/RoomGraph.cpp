/*
 * Implements the nodes of the room graph. AllBranches walks down through the owned branches, while
 * GetDepth climbs the toParentRoom edges. AddBranch doesn't set that edge, so whoever builds the
 * graph must do both.
 */
#include "game/world/floorplan/RoomGraph.h"

#include <stdexcept>

#include "game/world/rooms/Room.h"

namespace world {

RoomNode::RoomNode(world::Room& specialRoom)
    : id(-1), roomRotation(&specialRoom.CurrentRotation()), isMain(false), room(specialRoom) {}

void RoomNode::SetRoom(world::Room& placed) {
  if (room) throw std::logic_error(fmt::format("Room {} has already been placed", id));
  room = placed;
}

std::vector<RoomNode*> RoomNode::AllBranches() const {
  std::vector<RoomNode*> all;
  // Direct branches come first, then the subtree of each. If A leads to A1 and B to B1, the result
  // is A, B, A1, B1.
  for (auto& branch : branches) all.push_back(branch.get());
  for (auto& branch : branches) {
    for (RoomNode* child : branch->AllBranches()) all.push_back(child);
  }
  return all;
}

int RoomNode::GetDepth() const {
  if (isMain) return 0;
  const RoomNode* parent = toParentRoom.to;
  if (!parent) throw std::logic_error(fmt::format("Room {} is neither on the main path nor on a branch of it", id));
  return parent->GetDepth() + 1;
}

int RoomNode::EntranceDoorIndex() const {
  // The way back begins at the door that the hero came in by.
  const DirectedEdge& wayBack = isMain ? toPrevMainRoom : toParentRoom;
  return wayBack.fromDoor ? wayBack.fromDoor->Index : -1;
}

}  // namespace world
