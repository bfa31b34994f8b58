/*
 * Lays blocks and other solids into the mason's list, from which a mesh can be made. Walls grow in
 * courses along the x axis, facing -z; a corner lays its two faces in masons of their own and
 * takes them over turned. Seeds for those come from this mason's random source, so one variant
 * decides the whole piece.
 */
#include "game/world/workshop/Mason.h"

#include <algorithm>

namespace world {

using engine::Colour;
using engine::Matrix;
using engine::Rotation;
using engine::Solid;
using engine::Vector3;

constexpr float blockDepth = 0.6f;

Solid Mason::Block(Vector3 size, float bevel, Vector3 centre, Colour colour) {
  return Solid::Box(size, bevel).Placed(Matrix::Placed(centre, {})).Painted(colour);
}

void Mason::Add(Vector3 size, float bevel, Vector3 centre, Colour colour) {
  solids.push_back(Block(size, bevel, centre, colour));
}

void Mason::Put(const Solid& thing, Vector3 place, Colour colour, float glow, Rotation turned) {
  constexpr float sideways = -0.2f;
  solids.push_back(thing.Placed(Matrix::Placed(place, turned)).Painted(colour, glow).Facing(engine::up, sideways));
}

// A single facet, so the solid is not a closed body and is marked as not convex. Corners may be
// listed either way round: if the normal looks down, the order is reversed.
void Mason::AddSheet(const std::vector<engine::Vector2>& outline, float height, Colour colour, float glow) {
  Solid sheet;
  sheet.convex = false;
  sheet.facets.emplace_back();
  for (const engine::Vector2 corner : outline) sheet.facets.front().emplace_back(corner.x, height, corner.y);
  if (NormalOf(sheet.facets.front()).y < 0) std::ranges::reverse(sheet.facets.front());
  solids.push_back(std::move(sheet).Painted(colour, glow));
}

// A row of blocks. The last two share the remaining width, so that none is a sliver.
void Mason::AddCourse(float left, float right, float bottom, float height) {
  // The tolerance catches rounding in the sum of widths; without it a last block of almost no
  // width could follow.
  for (float x = left; x < right - 0.01f;) {
    const float rest = right - x;
    // With 2.0 left, the first of the last two takes 0.84 to 1.16 and the other the rest. A free
    // block leaves at least 0.9, and a split one at least 0.63.
    const float width = rest < 1.5f ? rest : rest < 2.4f ? rest * random.Range(0.42f, 0.58f) : random.Range(0.9f, 1.5f);
    const Vector3 size{width - 0.02f, height - 0.02f, blockDepth};
    const Vector3 centre{x + width / 2, bottom + height / 2, blockDepth / 2 + random.Range(-0.06f, 0.06f)};
    solids.push_back(Block(size, 0.07f, centre, WallColour()).Facing(-engine::forward));
    x += width;
  }
}

void Mason::AddCourses(std::span<const float> heights) {
  float y = 0;
  for (float height : heights) {
    AddCourse(-Half, Half, y, height);
    y += height;
  }
}

// The corner blocks are long on one face and short on the other, alternating from course to course.
void Mason::AddCorner(std::span<const float> heights) {
  float y = 0;
  bool alongX = random.Next(2) == 0;
  for (float height : heights) {
    // The block takes x from one face and z from the other, so both courses stop short by just
    // that much.
    const float x = alongX ? random.Range(1.0f, 1.4f) : blockDepth, z = alongX ? blockDepth : random.Range(1.0f, 1.4f);
    Mason front(colours, random.Next()), side(colours, random.Next());
    front.AddCourse(-Half, Half - x, y, height);
    side.AddCourse(z - Half, Half, y, height);
    Take(front, 180);
    Take(side, 90);
    // It shows two faces, so unlike the course blocks it keeps all its sides.
    Add({x - 0.02f, height - 0.04f, z - 0.02f}, 0.07f, {x / 2 - Half - 0.02f, y + height / 2, Half - z / 2 + 0.02f},
        WallColour());
    y += height;
    alongX = !alongX;
  }
}

// Moves the face from z = 0 to -Half first and then turns it about the cell's middle, so 180
// brings it to +Half.
void Mason::Take(const Mason& other, float yaw) {
  const Matrix place = Matrix::Placed({}, Rotation::Euler(0, yaw, 0)) * Matrix::Placed({0, 0, -Half}, {});
  for (const Solid& solid : other.solids) solids.push_back(solid.Placed(place));
}

}  // namespace world
