#include "game/world/scenery/dressing/CommonPieces.h"

namespace world {

using engine::Colour;
using engine::Matrix;
using engine::Rotation;
using engine::Solid;
using engine::Vector2;
using engine::Vector3;

namespace {

// Returns a corner of a regular polygon around the origin. The corners are counted clockwise, from 0.
Vector2 CornerOfPolygon(int corner, int corners, float radius) {
  const float turn = 360 * (static_cast<float>(corner) + 0.5f) / static_cast<float>(corners);
  const Vector3 offset = Rotation::Euler(0, turn, 0) * engine::forward * radius;
  return {offset.x, offset.z};
}

}  // namespace

Colour RandomShade(PieceBuilder& builder, const char* colour, float darkest, float lightest) {
  return Colour::FromHex(colour) * builder.random.Range(darkest, lightest);
}

Vector3 RandomOffset(PieceBuilder& builder, float farthest) {
  return {builder.random.Range(-farthest, farthest), 0, builder.random.Range(-farthest, farthest)};
}

float EndOfSection(float z) {
  constexpr float length = 0.75f, longest = 1;
  return PieceBuilder::Half - z < longest ? PieceBuilder::Half : z + length;
}

void AddDisc(PieceBuilder& builder, float radius, int corners, float height, Colour colour, float glow) {
  std::vector<Vector2> outline;
  for (int i = 0; i < corners; ++i) outline.push_back(CornerOfPolygon(i, corners, radius));
  builder.AddSheet(outline, height, colour, glow);
}

// An irregular polygon. From a point near its middle, triangles in different shades lead to its sides.
void AddPuddle(PieceBuilder& builder, float radius, Colour colour, float glow) {
  constexpr size_t corners = 9;
  std::array<Vector2, corners> shore;
  for (size_t i = 0; i < corners; ++i) {
    const float distance = radius * builder.random.Range(0.72f, 1.12f);
    shore[i] = CornerOfPolygon(static_cast<int>(i), corners, distance);
  }
  const Vector3 middle = RandomOffset(builder, radius / 5);
  for (size_t i = 0; i < corners; ++i)
    builder.AddSheet({{middle.x, middle.z}, shore[i], shore[(i + 1) % corners]}, onSlabs + 0.004f,
                     colour * builder.random.Range(0.84f, 1.04f), glow);
}

void AddBar(PieceBuilder& builder, Vector3 size, Vector3 centre, Colour colour, float yaw) {
  builder.solids.push_back(Solid::Box(size, 0)
                               .Transformed(Matrix::FromTransform(centre, Rotation::Euler(0, yaw, 0)))
                               .Painted(colour)
                               .Facing(engine::up));
}

void AddStone(PieceBuilder& builder, Vector3 radii, Vector3 position, Colour colour, bool isSmooth) {
  const float yaw = builder.random.Range(0, 360), pitch = builder.random.Range(-12, 12);
  const Rotation rotation = Rotation::Euler(pitch, yaw, 0);
  builder.solids.push_back(Solid::Ball(radii, isSmooth)
                               .Transformed(Matrix::FromTransform(position, rotation))
                               .Painted(colour)
                               .Facing(engine::up));
}

void AddRubble(PieceBuilder& builder, Vector3 middle) {
  for (int i = builder.random.Next(2, 6); i > 0; --i) {
    const float radius = builder.random.Range(0.12f, 0.4f);
    const Colour colour = builder.WallColour();
    AddStone(builder, {radius, radius * 0.8f, radius * 1.2f}, middle + RandomOffset(builder, 1.1f), colour);
  }
}

void AddPebbles(PieceBuilder& builder) {
  for (int i = builder.random.Next(1, 4); i > 0; --i) {
    const float size = builder.random.Range(0.07f, 0.19f);
    const Vector3 position{builder.random.Range(-0.7f, 0.7f), size * 0.4f, builder.random.Range(-0.65f, -0.35f)};
    AddStone(builder, {size, size * 0.8f, size * 1.2f}, position, builder.WallColour());
  }
}

void AddGems(PieceBuilder& builder, Vector3 middle, float height, const char* colour, float glow) {
  for (float yaw : {0.0f, 130.0f, 235.0f}) {
    const float size = height * builder.random.Range(0.6f, 1);
    const Rotation leaning = Rotation::Euler(0, yaw + builder.random.Range(-20, 20), 0) * Rotation::Euler(16, 0, 0);
    builder.AddObject(Solid::Gem({size * 0.4f, size, size * 0.4f}, 5),
                      middle + leaning * Vector3{0, size * 0.5f, height * 0.4f}, leaning, Colour::FromHex(colour),
                      glow);
  }
}

}  // namespace world
