#pragma once
#include <array>
#include <cmath>

#include "engine/core/Vector.h"

namespace engine {
class Object;
}

// Game rules work in 2D, on a map of the ground. Its x is the x of the world, and its y is the world's z. Angles are in
// degrees. On the map, +x points to the right and +y upwards, and angles grow counter-clockwise from +x.
namespace foundation {

constexpr engine::Vector3 To3(engine::Vector2 v, float y = 0) {
  return {v.x, y, v.y};
}
constexpr engine::Vector2 To2(engine::Vector3 v) {
  return {v.x, v.z};
}
constexpr engine::Vector3 ZeroY(engine::Vector3 v) {
  return {v.x, 0, v.z};
}

inline engine::Vector2 AngleToDir(float angle) {
  return {std::cos(angle * engine::degreesToRadians), std::sin(angle * engine::degreesToRadians)};
}
float DirToAngle(engine::Vector2 dir);  // [0, 360)
engine::Vector2 Rotate(engine::Vector2 v, float degrees);
// The angle from one direction to another, the shorter way round: (-180, 180]. Clockwise angles are negative.
float SignedAngle(engine::Vector2 from, engine::Vector2 to);

// The corners of a box, which is given in an object's local space. On the ground, there are four: (+x, +z), (+x, -z),
// (-x, -z) and (-x, +z). In 3D, the four upper corners come first in this order, then the lower ones.
std::array<engine::Vector2, 4> BoxToVertices2D(const engine::Object& holder, engine::Vector3 centre,
                                               engine::Vector3 size);
std::array<engine::Vector3, 8> BoxToVertices(const engine::Object& holder, engine::Vector3 centre,
                                             engine::Vector3 size);

}  // namespace foundation
