#include "game/level/WorldGenerator.h"

#include "game/level/RoomGenerator.h"
#include "game/world/floor/Floor.h"

namespace level {

using world::DirectedEdge;
using world::Floor;
using world::FloorPlan;
using world::RoomFile;
using world::RoomInfo;

namespace {

// The height at which the door sills of the room and of the one before it are level.
float HeightOf(const RoomInfo& room) {
  const DirectedEdge& back = room.IsMain ? room.ToPrevMainRoom : room.ToParentRoom;
  if (!back.To) return 0;
  return back.To->Room()->Position().y + back.ToDoor->Height - back.FromDoor->Height;
}

}  // namespace

void WorldGenerator::Init(Floor& newFloor, RoomGenerator& newGenerator, FloorPlan::Rooms rooms,
                          std::shared_ptr<const RoomFile> smallestBranch, engine::Random& worldRnd, int roomsBehindHero,
                          int roomsAheadOfHero) {
  floor = &newFloor;
  generator = &newGenerator;
  plan = std::make_unique<FloorPlan>(std::move(rooms), std::move(smallestBranch), worldRnd);
  const int placedRooms = roomsBehindHero + 1 + roomsAheadOfHero;
  plan->PlanFirstRoom();
  // One room more than are placed: the last one always remains a plan, because the next one will be attached to it.
  for (int i = 0; i < placedRooms; ++i) plan->PlanNextRoom();
  floor->PlayerInitRoomID = plan->PlannedRooms()[roomsBehindHero].ID;
  for (int i = 0; i < placedRooms; ++i) PlaceNextRoom();
}

void WorldGenerator::AddRoom() {
  plan->PlanNextRoom();
  PlaceNextRoom();
}

void WorldGenerator::PlaceNextRoom() {
  RoomInfo& room = floor->MainPath.Enqueue(plan->TakeRoom());
  Place(room);
  for (RoomInfo* branch : room.AllBranches()) Place(*branch);
}

void WorldGenerator::Place(RoomInfo& room) {
  room.SetRoom(generator->GetRoom(*room.RoomRotation, plan->CenterOf(room), HeightOf(room)));
  if (room.IsMain)
    generator->FillRoom(room, floor->HeroWalksInto(room));
  else
    room.Room()->IsEmpty = true;
}

void WorldGenerator::RemoveRect(int roomID) {
  if (plan) plan->RemoveRect(roomID);
}

}  // namespace level
