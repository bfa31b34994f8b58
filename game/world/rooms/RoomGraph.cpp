/*
 * Links planned rooms to placed ones and answers questions about branches, going down through the
 * owned rooms or up through the parent links.
 */
#include "game/world/rooms/RoomGraph.h"

#include <stdexcept>

#include "game/world/rooms/Room.h"

namespace world {

RoomInfo::RoomInfo(world::Room& specialRoom)
    : ID(-1), RoomRotation(&specialRoom.CurrentRotation()), IsMain(false), room(specialRoom) {}

void RoomInfo::SetRoom(world::Room& placed) {
  if (room) throw std::logic_error(fmt::format("Room {} has already been placed", ID));
  room = placed;
}

// Direct children come first, then everything below the first of them, and so on.
std::vector<RoomInfo*> RoomInfo::GetBranchChildren() const {
  std::vector<RoomInfo*> all;
  for (auto& branch : branches) all.push_back(branch.get());
  for (auto& branch : branches) {
    for (RoomInfo* child : branch->GetBranchChildren()) all.push_back(child);
  }
  return all;
}

int RoomInfo::GetDepth() const {
  const bool isBranch = ToBranchParentRoom.To != nullptr;
  // Equal means both or neither. A branch of a branch of the main path has depth 2.
  if (IsMain == isBranch)
    throw std::logic_error(fmt::format("Room {} is neither on the main path nor on a branch of it", ID));
  return IsMain ? 0 : ToBranchParentRoom.To->GetDepth() + 1;
}

int RoomInfo::EntranceDoorIndex() const {
  const DirectedEdge& entrance = IsMain ? ToPrevMainWayRoom : ToBranchParentRoom;
  return entrance.FromDoor ? entrance.FromDoor->Index : -1;
}

}  // namespace world
