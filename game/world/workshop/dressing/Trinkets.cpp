/*
 * Dresses a level with small props, which are added to the mason that the caller passes in. Flat
 * shapes become sheets, while bars, stones and gems become solids. Rubble and pebbles are both
 * built from single stones in wall colours. Sizes, places and shades are drawn from the mason's
 * one generator, so an extra draw here shifts the values that later draws get.
 */
#include "game/world/workshop/dressing/Trinkets.h"

namespace world {

using engine::Colour;
using engine::Matrix;
using engine::Rotation;
using engine::Solid;
using engine::Vector2;
using engine::Vector3;

namespace {

Vector2 Towards(int corner, int corners, float radius) {
  // The half step turns a side, not a corner, to the front. With 4 corners the turns are 45, 135,
  // 225 and 315 degrees, a square along the axes.
  const float turn = 360 * (static_cast<float>(corner) + 0.5f) / static_cast<float>(corners);
  const Vector3 way = Rotation::Euler(0, turn, 0) * engine::forward * radius;
  return {way.x, way.z};
}

}  // namespace

Colour Worn(Mason& mason, const char* colour, float darkest, float lightest) {
  return Colour::FromHex(colour) * mason.random.Range(darkest, lightest);
}

Vector3 Aside(Mason& mason, float farthest) {
  return {mason.random.Range(-farthest, farthest), 0, mason.random.Range(-farthest, farthest)};
}

void AddDisc(Mason& mason, float radius, int corners, float height, Colour colour, float glow) {
  std::vector<Vector2> outline;
  for (int i = 0; i < corners; ++i) outline.push_back(Towards(i, corners, radius));
  mason.AddSheet(outline, height, colour, glow);
}

void AddPuddle(Mason& mason, float radius, Colour colour, float glow) {
  constexpr size_t corners = 9;
  std::array<Vector2, corners> shore;
  // Stored first because neighbouring triangles share these corners. Drawing them anew for each
  // triangle would tear gaps.
  for (size_t i = 0; i < corners; ++i)
    shore[i] = Towards(static_cast<int>(i), corners, radius * mason.random.Range(0.72f, 1.12f));
  // For a radius of 1, this is at most 0.28 off centre, and the shore stays over 0.6 away, so no
  // triangle flips.
  const Vector3 middle = Aside(mason, radius / 5);
  for (size_t i = 0; i < corners; ++i)
    mason.AddSheet({{middle.x, middle.z}, shore[i], shore[(i + 1) % corners]}, onSlabs + 0.004f,
                   colour * mason.random.Range(0.84f, 1.04f), glow);
}

void AddBar(Mason& mason, Vector3 size, Vector3 centre, Colour colour, float yaw) {
  mason.solids.push_back(Solid::Box(size, 0)
                             .Placed(Matrix::Placed(centre, Rotation::Euler(0, yaw, 0)))
                             .Painted(colour)
                             .Facing(engine::up));
}

void AddStone(Mason& mason, Vector3 radii, Vector3 place, Colour colour, bool isSmooth) {
  const Rotation turned = Rotation::Euler(mason.random.Range(-12, 12), mason.random.Range(0, 360), 0);
  mason.solids.push_back(
      Solid::Ball(radii, isSmooth).Placed(Matrix::Placed(place, turned)).Painted(colour).Facing(engine::up));
}

void AddRubble(Mason& mason, Vector3 middle) {
  // Counting down draws the number once, not again for each stone.
  for (int i = mason.random.Next(2, 6); i > 0; --i) {
    const float radius = mason.random.Range(0.12f, 0.4f);
    AddStone(mason, {radius, radius * 0.8f, radius * 1.2f}, middle + Aside(mason, 1.1f), mason.WallColour());
  }
}

void AddPebbles(Mason& mason) {
  for (int i = mason.random.Next(1, 4); i > 0; --i) {
    const float size = mason.random.Range(0.07f, 0.19f);
    // The centre is at half the vertical radius, so about a quarter of the height is sunk into the
    // floor.
    const Vector3 place{mason.random.Range(-0.7f, 0.7f), size * 0.4f, mason.random.Range(-0.65f, -0.35f)};
    AddStone(mason, {size, size * 0.8f, size * 1.2f}, place, mason.WallColour());
  }
}

void AddGems(Mason& mason, Vector3 middle, float height, const char* colour, float glow) {
  // Neighbours stay at least 65 degrees apart: 235 - 130 - 2 * 20.
  for (float yaw : {0.0f, 130.0f, 235.0f}) {
    const float size = height * mason.random.Range(0.6f, 1);
    // The tilt comes before the turn, so each gem leans its own way.
    const Rotation leaning = Rotation::Euler(0, yaw + mason.random.Range(-20, 20), 0) * Rotation::Euler(16, 0, 0);
    mason.Put(Solid::Gem({size * 0.4f, size, size * 0.4f}, 5),
              middle + leaning * Vector3{0, size * 0.5f, height * 0.4f}, Colour::FromHex(colour), glow, leaning);
  }
}

}  // namespace world
