#pragma once
#include <memory>

#include "engine/scene/Component.h"
#include "game/world/floor/FloorPlan.h"

namespace world {

class Level;

// Builds the floor of a dungeon: plans it room by room, and places the planned rooms when the level asks for them.
class WorldGenerator : public engine::Component {
 public:
  void Init(Level& theLevel, FloorPlan::Rooms rooms, std::shared_ptr<const RoomFile> minimalRoom,
            engine::Random& worldRnd, int numOfRoomsBehindPlayerInitRoom);
  void PrepareRoom();
  void SpawnPreparedRoom();     // appends it and its dead ends to the level's main path
  void RemoveRect(int roomID);  // frees the space of a removed room

 private:
  void SpawnPreparedRoom(RoomInfo& room);

  engine::Ref<Level> level;
  std::unique_ptr<FloorPlan> plan;  // null in a run without a dungeon floor
};

}  // namespace world
