#pragma once
#include <span>

#include "engine/core/Random.h"
#include "tools/rooms/Blueprint.h"
#include "tools/rooms/WallFaces.h"

namespace rooms {

// Furnishes a room: puts everything named in the blueprint in its place, adds posts and torches along the walls, and
// fills the corners that are still free.
class Furniture {
 public:
  Furniture(const Blueprint& blueprint, world::RoomFile& room, engine::Mesh& stone, engine::Random& random);
  void Place();

 private:
  void PlaceItem(const Blueprint::Entry& entry);
  void PlaceDecoration(const Blueprint::Entry& entry);
  void PlacePosts(const WallFace& face);
  void PlaceBetweenPosts(const WallFace& face);
  void LightLowWalls();
  void FillCorners();
  void HangTorches();
  // On the post, or on the wall `x` units to its right.
  bool HasSpaceForTorch(const world::RoomDecoration& post, float x) const;
  void HangTorch(const world::RoomDecoration& post, float x);
  void Scatter();
  // These become part of the room's stone mesh, so they need no extra draw calls. They get a copy of the random number
  // generator, so that they don't affect the items and packs.
  void HangOnWalls(engine::Random localRandom);      // decorations that sink with their wall
  void LineWalls(engine::Random localRandom);        // at the foot of walls, where there is room
  void AddFloorPatches(engine::Random localRandom);  // patches on the floor, away from the path between the doors
  void AddHeap(const WallCorner& corner, std::span<const engine::Vector2> offsets);  // along both walls
  void AddLarge(const WallCorner& corner, const std::string& name);

  void AddItem(world::ItemType type, engine::Vector2 position, engine::Vector2 size, engine::Vector2 inwards);
  // Decorations face away from the wall behind them. Large ones are obstacles.
  void Decorate(const std::string& name, engine::Vector2 position, float height, engine::Vector2 inwards);

  engine::Vector2 PositionOf(const Blueprint::Entry& entry) const;
  const WallFace& NearestFace(engine::Vector2 position) const;
  bool IsFree(engine::Vector2 position, float radius) const;
  bool HasDecoration(std::string_view kind, engine::Vector2 position, float distance) const;
  bool HasPostOrTorch(engine::Vector2 position, float distance) const {
    return HasDecoration("/Post", position, distance) || HasDecoration("/Torch", position, distance);
  }
  bool IsDeadEnd() const { return room.Doors.size() == 1; }

  const Blueprint& blueprint;
  world::RoomFile& room;
  engine::Mesh& stone;
  engine::Random& random;
  const std::vector<WallFace> faces;
};

}  // namespace rooms
