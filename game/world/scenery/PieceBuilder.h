#pragma once
#include <span>
#include <vector>

#include "engine/core/Random.h"
#include "engine/render/shapes/Solid.h"
#include "game/world/rooms/RoomGrid.h"
#include "game/world/scenery/StonePalette.h"

namespace world {

// Builds the blocks of one piece, the scenery of a single cell. Faces are built facing -z, with their foot on the x
// axis. Append() then turns them and moves them to the edge of their cell.
class PieceBuilder {
 public:
  static constexpr float Cell = RoomGrid::BlueprintCellSize, Half = Cell / 2;
  static constexpr float FaceStep = 0.01f;  // blocks of a face stick out by multiples of this

  PieceBuilder(const StonePalette& colours, int variant) : colours(colours), random(variant) {}

  static engine::Solid Block(engine::Vector3 size, float bevel, engine::Vector3 centre, engine::Colour colour);
  void Add(engine::Vector3 size, float bevel, engine::Vector3 centre, engine::Colour colour);
  // Adds a loose object. The camera looks down on it, so surfaces that face the ground are omitted.
  void AddObject(const engine::Solid& solid, engine::Vector3 position, engine::Colour colour, float glow = 0,
                 engine::Rotation rotation = {});
  // Adds a flat polygon on the ground. The outline must be convex.
  void AddSheet(const std::vector<engine::Vector2>& outline, float height, engine::Colour colour, float glow = 0);
  // Adds a face as wide as a cell, built of one row of blocks for each height.
  void AddCourses(std::span<const float> heights);
  // Adds a convex corner with faces towards -x and +z, already at the edges of the cell.
  void AddCorner(std::span<const float> heights);
  // Adds the blocks of another builder. With a yaw of 180 they face +z, with 90 they face -x.
  void Append(const PieceBuilder& other, float yaw);

  engine::Colour WallColour() { return colours.wall[static_cast<size_t>(random.Next(4))]; }
  engine::Colour FloorColour() { return colours.floor[static_cast<size_t>(random.Next(4))]; }
  engine::Colour CrownColour() const { return colours.wall[0] * 0.7f; }  // dark, so as not to distract from the hero

  const StonePalette& colours;
  engine::Random random;
  std::vector<engine::Solid> solids;

 private:
  void AddCourse(float left, float right, float bottom, float height);
};

}  // namespace world
