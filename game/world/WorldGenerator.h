#pragma once
#include <memory>

#include "engine/scene/Component.h"
#include "game/world/FloorPlan.h"

namespace world {

class Level;

// Grows the floor of a dungeon: plans it room by room and lays the planned rooms out when the level asks for them.
class WorldGenerator : public engine::Component {
 public:
  void Init(int numOfRoomsBehindPlayerInitRoom);
  void PrepareRoom();
  void SpawnPreparedRoom();  // with its dead ends, to the end of the level's main way
  void RemoveRect(int roomID) { plan->RemoveRect(roomID); }

 private:
  void SpawnPreparedRoom(RoomInfo& room);
  float HeightFor(const RoomInfo& room) const;
  Level& GetLevel() const;

  std::unique_ptr<FloorPlan> plan;
};

}  // namespace world
