#pragma once
#include <span>
#include <vector>

#include "engine/core/Random.h"
#include "engine/render/shapes/Solid.h"
#include "game/world/rooms/RoomGrid.h"
#include "game/world/workshop/StonePalette.h"

namespace world {

// Lays the stones of one piece. Faces are laid towards -z, their foot on the x axis, and then brought to the edge of
// the cell that they belong to.
class Mason {
 public:
  static constexpr float Cell = RoomGrid::BlueprintCellSize, Half = Cell / 2;

  Mason(const StonePalette& colours, int variant) : colours(colours), random(variant) {}

  static engine::Solid Block(engine::Vector3 size, float bevel, engine::Vector3 centre, engine::Colour colour);
  void Add(engine::Vector3 size, float bevel, engine::Vector3 centre, engine::Colour colour);
  // A thing that lies or stands about: one looks down at it, so what looks at the ground is left out.
  void Put(const engine::Solid& thing, engine::Vector3 place, engine::Colour colour, float glow = 0,
           engine::Rotation turned = {});
  // Flat on the ground; the outline is convex.
  void AddSheet(const std::vector<engine::Vector2>& outline, float height, engine::Colour colour, float glow = 0);
  void AddCourses(std::span<const float> heights);
  // A convex corner of two faces towards -x and +z, finished as it will stand.
  void AddCorner(std::span<const float> heights);
  // Takes over what another one has laid: 180 looks towards +z, 90 towards -x.
  void Take(const Mason& other, float yaw);

  engine::Colour WallColour() { return colours.wall[static_cast<size_t>(random.Next(4))]; }
  engine::Colour FloorColour() { return colours.floor[static_cast<size_t>(random.Next(4))]; }
  engine::Colour CrownColour() const { return colours.wall[0] * 0.7f; }  // a lighter one would outshine the hero

  const StonePalette& colours;
  engine::Random random;
  std::vector<engine::Solid> solids;

 private:
  void AddCourse(float left, float right, float bottom, float height);
};

}  // namespace world
