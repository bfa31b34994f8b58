#include "game/run/WorldGenerator.h"

#include "game/run/RoomGenerator.h"
#include "game/world/floorplan/PlacedRooms.h"

namespace run {

using world::DirectedEdge;
using world::FloorPlan;
using world::PlacedRooms;
using world::RoomFile;
using world::RoomNode;

namespace {

// The height at which the door sills of the room and of the one before it are level.
float HeightOf(const RoomNode& room) {
  const DirectedEdge& back = room.isMain ? room.toPrevMainRoom : room.toParentRoom;
  if (!back.to) return 0;
  return back.to->Room()->Position().y + back.toDoor->Height - back.fromDoor->Height;
}

}  // namespace

void WorldGenerator::Init(PlacedRooms& newPlacedRooms, RoomGenerator& newGenerator, FloorPlan::Rooms rooms,
                          std::shared_ptr<const RoomFile> smallestBranch, engine::Random& worldRnd, int roomsBehindHero,
                          int roomsAheadOfHero) {
  placedRooms = &newPlacedRooms;
  generator = &newGenerator;
  plan = std::make_unique<FloorPlan>(std::move(rooms), std::move(smallestBranch), worldRnd);
  const int count = roomsBehindHero + 1 + roomsAheadOfHero;
  plan->PlanFirstRoom();
  // One room more than are placed: the last one always remains a plan, because the next one will be attached to it.
  for (int i = 0; i < count; ++i) plan->PlanNextRoom();
  placedRooms->heroStartRoomID = plan->PlannedRooms()[roomsBehindHero].id;
  for (int i = 0; i < count; ++i) PlaceNextRoom();
}

void WorldGenerator::AddRoom() {
  plan->PlanNextRoom();
  PlaceNextRoom();
}

void WorldGenerator::PlaceNextRoom() {
  RoomNode& room = placedRooms->mainPath.Enqueue(plan->TakeRoom());
  Place(room);
  for (RoomNode* branch : room.AllBranches()) Place(*branch);
}

void WorldGenerator::Place(RoomNode& room) {
  room.SetRoom(generator->GetRoom(*room.roomRotation, plan->CenterOf(room), HeightOf(room)));
  if (room.isMain)
    generator->FillRoom(room, placedRooms->HeroWalksInto(room));
  else
    room.Room()->isEmpty = true;
}

void WorldGenerator::RemoveRect(int roomID) {
  if (plan) plan->RemoveRect(roomID);
}

}  // namespace run
