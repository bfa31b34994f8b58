#pragma once
#include <span>

#include "engine/core/Random.h"
#include "tools/rooms/Blueprint.h"
#include "tools/rooms/WallFaces.h"

namespace rooms {

// Furnishes a room: what the drawing names stands at its place, posts and torches stand along the walls, and corners
// that are still free are filled.
class Furniture {
 public:
  Furniture(const Blueprint& blueprint, world::RoomFile& room, engine::Random& random);
  void Place();

 private:
  void PlaceItem(const Blueprint::Thing& thing);
  void PlaceDecoration(const Blueprint::Thing& thing);
  void PlacePosts(const WallFace& face);
  void PlaceBetweenPosts(const WallFace& face);
  void LightLowWalls();
  void FillCorners();
  void Scatter();
  // What belongs to the stone of the room costs no call to draw. What stands in it and where packs wait must not depend
  // on these: their chance is a copy.
  void HangOnWalls(engine::Random chance);  // it sinks with them
  void LineWalls(engine::Random chance);    // where nothing stands yet
  void Wear(engine::Random chance);         // here and there on the floor, beside the way from door to door
  void AddHeap(const WallCorner& corner, std::span<const engine::Vector2> places);  // from there along both its sides
  void AddLarge(const WallCorner& corner, const std::string& name);

  void AddItem(world::ItemType type, engine::Vector2 place, engine::Vector2 size, engine::Vector2 inwards);
  // Things look away from the wall behind them. Large ones are in the way.
  void Decorate(const std::string& name, engine::Vector2 place, float height, engine::Vector2 inwards);

  engine::Vector2 PlaceOf(const Blueprint::Thing& thing) const;
  const WallFace& NearestFace(engine::Vector2 place) const;
  bool IsFree(engine::Vector2 place, float radius) const;
  bool HasDecoration(std::string_view kind, engine::Vector2 place, float distance) const;
  bool IsDeadEnd() const { return room.Doors.size() == 1; }

  const Blueprint& blueprint;
  world::RoomFile& room;
  engine::Random& random;
  const std::vector<WallFace> faces;
};

}  // namespace rooms
