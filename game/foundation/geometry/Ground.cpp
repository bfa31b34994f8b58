/*
 * Converts between directions and angles on the ground map, and finds the corners of boxes in
 * world space. Both box functions go through Corner, which scales a direction by half the size and
 * then applies the object's transform. The 2D one takes its corners at mid-height and drops the
 * height only after that transform.
 */
#include "game/foundation/geometry/Ground.h"

#include "engine/scene/Object.h"

namespace foundation {

using engine::Vector2;
using engine::Vector3;

float DirToAngle(Vector2 dir) {
  // atan2 also gives negative angles, so a turn is added before fmod: -90 becomes 270, while 90
  // becomes 450 and then 90 again.
  const double angle = std::atan2(static_cast<double>(dir.y), static_cast<double>(dir.x)) * engine::radiansToDegrees;
  return std::fmod(static_cast<float>(angle + 360), 360.0f);
}

Vector2 Rotate(Vector2 v, float degrees) {
  const Vector2 direction = AngleToDir(degrees);
  return {direction.x * v.x - direction.y * v.y, direction.y * v.x + direction.x * v.y};
}

float SignedAngle(Vector2 from, Vector2 to) {
  const float angle = engine::Angle(from, to);
  // From (0, 1) to (1, 0) this is 1, so the result is -90. For opposite directions such as (1, 0)
  // and (-1, 0) it is 0, which keeps 180 positive.
  const bool isClockwise = from.y * to.x - from.x * to.y > 0;
  return isClockwise ? -angle : angle;
}

// Boxes

// The corner in this direction from the centre. Each coordinate of the direction is 1 or -1, or 0 for the middle.
static Vector3 Corner(const engine::Object& holder, Vector3 centre, Vector3 size, Vector3 direction) {
  const Vector3 half = size * 0.5f;
  const Vector3 offset{half.x * direction.x, half.y * direction.y, half.z * direction.z};
  return holder.ToWorld().TransformPoint(centre + offset);
}

std::array<Vector2, 4> BoxToVertices2D(const engine::Object& holder, Vector3 centre, Vector3 size) {
  const auto corner = [&](float x, float z) { return To2(Corner(holder, centre, size, {x, 0, z})); };
  return {corner(1, 1), corner(1, -1), corner(-1, -1), corner(-1, 1)};
}

std::array<Vector3, 8> BoxToVertices(const engine::Object& holder, Vector3 centre, Vector3 size) {
  const auto corner = [&](float x, float y, float z) { return Corner(holder, centre, size, {x, y, z}); };
  return {corner(1, 1, 1),  corner(1, 1, -1),  corner(-1, 1, -1),  corner(-1, 1, 1),
          corner(1, -1, 1), corner(1, -1, -1), corner(-1, -1, -1), corner(-1, -1, 1)};
}

}  // namespace foundation
