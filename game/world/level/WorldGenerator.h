#pragma once
#include <memory>

#include "engine/scene/Component.h"
#include "game/world/floor/FloorPlan.h"

namespace world {

class Floor;
class RoomGenerator;

// Builds the main path of a dungeon and its branches. Each room is first planned, which decides what it looks like and
// where it is, and later placed in the world.
class WorldGenerator : public engine::Component {
 public:
  // Places the first rooms: some behind the hero, the room where the hero starts, and some ahead.
  void Init(Floor& newFloor, RoomGenerator& newGenerator, FloorPlan::Rooms rooms,
            std::shared_ptr<const RoomFile> smallestBranch, engine::Random& worldRnd, int roomsBehindHero,
            int roomsAheadOfHero);
  void AddRoom();               // places the next room of the main path and its branches
  void RemoveRect(int roomID);  // frees the space of a removed room

 private:
  void PlaceNextRoom();
  void Place(RoomInfo& room);

  // Both belong to the level, and are set as soon as a main path begins.
  Floor* floor = nullptr;
  RoomGenerator* generator = nullptr;
  std::unique_ptr<FloorPlan> plan;  // null in a run without a main path
};

}  // namespace world
