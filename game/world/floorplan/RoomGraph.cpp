#include "game/world/floorplan/RoomGraph.h"

#include <stdexcept>

#include "game/world/rooms/Room.h"

namespace world {

RoomNode::RoomNode(world::Room& specialRoom)
    : ID(-1), RoomRotation(&specialRoom.CurrentRotation()), IsMain(false), room(specialRoom) {}

void RoomNode::SetRoom(world::Room& placed) {
  if (room) throw std::logic_error(fmt::format("Room {} has already been placed", ID));
  room = placed;
}

std::vector<RoomNode*> RoomNode::AllBranches() const {
  std::vector<RoomNode*> all;
  for (auto& branch : branches) all.push_back(branch.get());
  for (auto& branch : branches) {
    for (RoomNode* child : branch->AllBranches()) all.push_back(child);
  }
  return all;
}

int RoomNode::GetDepth() const {
  if (IsMain) return 0;
  const RoomNode* parent = ToParentRoom.To;
  if (!parent) throw std::logic_error(fmt::format("Room {} is neither on the main path nor on a branch of it", ID));
  return parent->GetDepth() + 1;
}

int RoomNode::EntranceDoorIndex() const {
  // The way back begins at the door that the hero came in by.
  const DirectedEdge& wayBack = IsMain ? ToPrevMainRoom : ToParentRoom;
  return wayBack.FromDoor ? wayBack.FromDoor->Index : -1;
}

}  // namespace world
