#pragma once
#include <vector>

#include "engine/core/Random.h"
#include "engine/core/Rect.h"
#include "engine/render/shapes/Solid.h"
#include "game/world/rooms/RoomGrid.h"
#include "game/world/scenery/StonePalette.h"

namespace world {

// A rectangle on the floor. As on a map, north is towards +z, and east towards +x.
struct FloorArea {
  float west, east, south, north;
};

// Collects the shapes of one piece of scenery. A piece fills a single cell of a room: the origin is the centre of the
// cell, at the height of its floor. Compass directions are those of the piece before it is turned.
class PieceBuilder {
 public:
  static constexpr float cell = RoomGrid::cellSize, half = cell / 2;

  // The variant is the seed of `random`, which everything that differs between two variants is drawn from.
  PieceBuilder(const StonePalette& colours, int variant) : colours(colours), random(variant) {}

  void Add(const std::vector<engine::Solid>& more) { solids.insert(solids.end(), more.begin(), more.end()); }
  static engine::Solid MakeBlock(const engine::Box& box, float bevel, engine::Colour colour);
  void AddBlock(const engine::Box& box, float bevel, engine::Colour colour) {
    solids.push_back(MakeBlock(box, bevel, colour));
  }
  void AddBlock(const FloorArea& area, float bottom, float top, float bevel, engine::Colour colour) {
    AddBlock(engine::Box::Between({area.west, bottom, area.south}, {area.east, top, area.north}), bevel, colour);
  }
  // Adds a loose object. The camera looks down on it, so surfaces that face the ground are omitted.
  void AddObject(const engine::Solid& solid, engine::Vector3 position, engine::Rotation rotation, engine::Colour colour,
                 float glow = 0);
  void AddObject(const engine::Solid& solid, engine::Vector3 position, engine::Colour colour, float glow = 0) {
    AddObject(solid, position, {}, colour, glow);
  }
  // Adds a flat polygon on the ground. The outline must be convex.
  void AddSheet(const std::vector<engine::Vector2>& outline, float height, engine::Colour colour, float glow = 0);

  // The colours of walls and floors are drawn at random, block by block.
  engine::Colour WallColour() { return colours.wall[static_cast<size_t>(random.Next(4))]; }
  engine::Colour FloorColour() { return colours.floor[static_cast<size_t>(random.Next(4))]; }

  const StonePalette& colours;
  engine::Random random;
  std::vector<engine::Solid> solids;
};

}  // namespace world
