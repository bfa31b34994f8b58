#pragma once
#include <memory>

#include "engine/scene/Component.h"
#include "game/world/floor/FloorPlan.h"

namespace world {

class Level;

// Grows the floor of a dungeon: plans it room by room, and lays the planned rooms out when the level asks for them.
class WorldGenerator : public engine::Component {
 public:
  void Init(Level& theLevel, FloorPlan::Rooms rooms, std::shared_ptr<const RoomFile> minimalRoom,
            engine::Random& worldRnd, int numOfRoomsBehindPlayerInitRoom);
  void PrepareRoom();
  void SpawnPreparedRoom();  // with its dead ends, to the end of the level's main way
  void RemoveRect(int roomID);

 private:
  void SpawnPreparedRoom(RoomInfo& room);

  engine::Ref<Level> level;
  std::unique_ptr<FloorPlan> plan;  // none in a fight that needs no floor
};

}  // namespace world
