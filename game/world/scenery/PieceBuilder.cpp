#include "game/world/scenery/PieceBuilder.h"

#include <algorithm>

namespace world {

using engine::Colour;
using engine::Matrix;
using engine::Rotation;
using engine::Solid;
using engine::Vector3;

constexpr float blockDepth = 0.6f;

Solid PieceBuilder::Block(Vector3 size, float bevel, Vector3 centre, Colour colour) {
  return Solid::Box(size, bevel).Transformed(Matrix::FromTransform(centre, {})).Painted(colour);
}

void PieceBuilder::Add(Vector3 size, float bevel, Vector3 centre, Colour colour) {
  solids.push_back(Block(size, bevel, centre, colour));
}

void PieceBuilder::AddObject(const Solid& solid, Vector3 position, Colour colour, float glow, Rotation rotation) {
  constexpr float lowestSlope = -0.2f;  // also keeps sides that lean a little towards the ground
  solids.push_back(solid.Transformed(Matrix::FromTransform(position, rotation))
                       .Painted(colour, glow)
                       .Facing(engine::up, lowestSlope));
}

void PieceBuilder::AddSheet(const std::vector<engine::Vector2>& outline, float height, Colour colour, float glow) {
  Solid sheet;
  sheet.convex = false;
  sheet.facets.emplace_back();
  for (const engine::Vector2 corner : outline) sheet.facets.front().emplace_back(corner.x, height, corner.y);
  if (NormalOf(sheet.facets.front()).y < 0) std::ranges::reverse(sheet.facets.front());
  solids.push_back(std::move(sheet).Painted(colour, glow));
}

// A row of blocks. The last two share the remaining width, so that none is a sliver.
void PieceBuilder::AddCourse(float left, float right, float bottom, float height) {
  constexpr float narrowest = 0.9f, widest = 1.5f;
  for (float x = left; x < right - 0.01f;) {
    const float remaining = right - x;
    float width = remaining;
    if (remaining >= widest + narrowest)
      width = random.Range(narrowest, widest);
    else if (remaining >= widest)
      width = remaining * random.Range(0.42f, 0.58f);
    const Vector3 size{width - 0.02f, height - 0.02f, blockDepth};
    const float offset = FaceStep * static_cast<float>(random.Next(-6, 7));
    const Vector3 centre{x + width / 2, bottom + height / 2, blockDepth / 2 + offset};
    solids.push_back(Block(size, 0.07f, centre, WallColour()).Facing(-engine::forward));
    x += width;
  }
}

void PieceBuilder::AddCourses(std::span<const float> heights) {
  float y = 0;
  for (float height : heights) {
    AddCourse(-Half, Half, y, height);
    y += height;
  }
}

// The corner blocks are long on one face and short on the other, alternating from course to course.
void PieceBuilder::AddCorner(std::span<const float> heights) {
  float y = 0;
  bool alongX = random.Next(2) == 0;
  for (float height : heights) {
    const float x = alongX ? random.Range(1.0f, 1.4f) : blockDepth, z = alongX ? blockDepth : random.Range(1.0f, 1.4f);
    PieceBuilder front(colours, random.Next()), side(colours, random.Next());
    front.AddCourse(-Half, Half - x, y, height);
    side.AddCourse(z - Half, Half, y, height);
    Append(front, 180);
    Append(side, 90);
    Add({x - 0.02f, height - 0.04f, z - 0.02f}, 0.07f, {x / 2 - Half - 0.02f, y + height / 2, Half - z / 2 + 0.02f},
        WallColour());
    y += height;
    alongX = !alongX;
  }
}

void PieceBuilder::Append(const PieceBuilder& other, float yaw) {
  const Matrix transform =
      Matrix::FromTransform({}, Rotation::Euler(0, yaw, 0)) * Matrix::FromTransform({0, 0, -Half}, {});
  for (const Solid& solid : other.solids) solids.push_back(solid.Transformed(transform));
}

}  // namespace world
