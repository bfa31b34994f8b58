/*
 * Turns boxes, loose objects and flat outlines into painted solids, placed in the frame of the
 * piece, and appends them to `solids`.
 */
#include "game/world/scenery/PieceBuilder.h"

#include <algorithm>

namespace world {

using engine::Colour;
using engine::Matrix;
using engine::Solid;

Solid PieceBuilder::MakeBlock(const engine::Box& box, float bevel, Colour colour) {
  return Solid::Box(box.size, bevel).Transformed(Matrix::FromTransform(box.centre, {})).Painted(colour);
}

void PieceBuilder::AddObject(const Solid& solid, engine::Vector3 position, engine::Rotation rotation, Colour colour,
                             float glow) {
  constexpr float lowestSlope = -0.2f;  // also keeps sides that lean a little towards the ground
  // The solid is turned before surfaces are dropped, because its final rotation decides which of
  // them face the ground.
  solids.push_back(solid.Transformed(Matrix::FromTransform(position, rotation))
                       .Painted(colour, glow)
                       .Facing(engine::up, lowestSlope));
}

void PieceBuilder::AddSheet(const std::vector<engine::Vector2>& outline, float height, Colour colour, float glow) {
  Solid::Facet facet;
  for (const engine::Vector2 corner : outline) facet.emplace_back(corner.x, height, corner.y);
  // The order of the corners decides which way the sheet faces. Reversing them turns it up, so
  // callers can list the outline in either direction.
  const bool isUpsideDown = NormalOf(facet).y < 0;
  if (isUpsideDown) std::ranges::reverse(facet);
  solids.push_back(Solid::Sheet(std::move(facet)).Painted(colour, glow));
}

}  // namespace world
