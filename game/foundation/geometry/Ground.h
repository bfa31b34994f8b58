#pragma once
#include <array>
#include <cmath>

#include "engine/core/Vector.h"

namespace engine {
class Object;
}

// Game rules work in 2D on the ground: their (x, y) is (x, 0, y) in the world. Angles are in degrees, with 0 along +x,
// and grow towards +y.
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
float DirToAngle(engine::Vector2 dir);                                    // [0, 360)
engine::Vector2 Rotate(engine::Vector2 v, float degrees);                 // counter-clockwise
float GetClockwiseAngle(engine::Vector2 origin, engine::Vector2 target);  // (-180, 180], clockwise turns are negative
// The counter-clockwise angle from the second direction to the first, [0, 360).
float GetDistanceBetweenAngleAndAngleInDegrees(float degrees1, float degrees2);

// The corners of a box in an object's local space: the four seen from above, or all eight, with the upper ones first.
// They start at (+x, +z) and continue with (+x, -z).
std::array<engine::Vector2, 4> BoxToVertices2D(const engine::Object& holder, engine::Vector3 centre,
                                               engine::Vector3 size);
std::array<engine::Vector3, 8> BoxToVertices(const engine::Object& holder, engine::Vector3 centre,
                                             engine::Vector3 size);

}  // namespace foundation
