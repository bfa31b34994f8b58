#pragma once
#include <memory>

#include "engine/scene/Component.h"
#include "game/world/floorplan/FloorPlan.h"

namespace world {
class PlacedRooms;
}

namespace run {

class RoomGenerator;

// Builds the main path of a dungeon and its branches. Each room is first planned, which decides what it looks like and
// where it is, and later placed in the world.
class WorldGenerator : public engine::Component {
 public:
  // Places the first rooms: some behind the hero, the room where the hero starts, and some ahead.
  void Init(world::PlacedRooms& newPlacedRooms, RoomGenerator& newGenerator, world::FloorPlan::Rooms rooms,
            std::shared_ptr<const world::RoomFile> smallestBranch, engine::Random& worldRnd, int roomsBehindHero,
            int roomsAheadOfHero);
  void AddRoom();               // places the next room of the main path and its branches
  void RemoveRect(int roomID);  // frees the space of a removed room

 private:
  void PlaceNextRoom();
  void Place(world::RoomNode& room);

  // Both belong to the run, and are set as soon as a main path begins.
  world::PlacedRooms* placedRooms = nullptr;
  RoomGenerator* generator = nullptr;
  std::unique_ptr<world::FloorPlan> plan;  // null in a run without a main path
};

}  // namespace run
