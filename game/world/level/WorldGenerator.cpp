#include "game/world/level/WorldGenerator.h"

#include "game/world/level/Level.h"
#include "game/world/rooms/RoomGenerator.h"

namespace world {

namespace {

// The height at which the door sills of the room and of the one before it are level.
float HeightOf(const RoomInfo& room) {
  const DirectedEdge& back = room.IsMain ? room.ToPrevMainWayRoom : room.ToBranchParentRoom;
  if (!back.To) return 0;
  return back.To->Room()->Position().y + back.ToDoor->Height - back.FromDoor->Height;
}

}  // namespace

void WorldGenerator::Init(Level& theLevel, FloorPlan::Rooms rooms, std::shared_ptr<const RoomFile> minimalRoom,
                          engine::Random& worldRnd, int numOfRoomsBehindPlayerInitRoom) {
  level = theLevel;
  plan = std::make_unique<FloorPlan>(std::move(rooms), std::move(minimalRoom), worldRnd);
  plan->PrepareInitialRoom();
  // After the rooms behind the hero come the hero's room, one ahead, and one that remains a plan.
  while (plan->PreparedRooms().Count() < numOfRoomsBehindPlayerInitRoom + 3) PrepareRoom();
  level->PlayerInitRoomID = plan->PreparedRooms()[numOfRoomsBehindPlayerInitRoom].ID;
  while (plan->PreparedRooms().Count() > 1) SpawnPreparedRoom();
}

void WorldGenerator::PrepareRoom() {
  plan->PrepareRoom(level->MainWayRooms.Last());
}

void WorldGenerator::SpawnPreparedRoom() {
  RoomInfo& room = level->MainWayRooms.Enqueue(plan->TakePreparedRoom());
  SpawnPreparedRoom(room);
  for (RoomInfo* branch : room.GetBranchChildren()) SpawnPreparedRoom(*branch);
}

void WorldGenerator::SpawnPreparedRoom(RoomInfo& room) {
  RoomGenerator& generator = level->RoomGenerator();
  room.SetRoom(generator.GetRoom(*room.RoomRotation, plan->CenterOf(room), HeightOf(room)));
  if (room.IsMain)
    generator.FillRoom(room, room.ID > level->PlayerInitRoomID);
  else
    room.Room()->IsEmpty = true;
}

void WorldGenerator::RemoveRect(int roomID) {
  if (plan) plan->RemoveRect(roomID);
}

}  // namespace world
