#include "game/foundation/geometry/Ground.h"

#include "engine/scene/Object.h"

namespace foundation {

using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float cornerX[] = {1, 1, -1, -1}, cornerZ[] = {1, -1, -1, 1};

Vector3 Corner(const engine::Object& holder, Vector3 centre, Vector3 size, size_t k, float y) {
  const Vector3 half = size * 0.5f;
  return holder.ToWorld().TransformPoint(centre + Vector3{half.x * cornerX[k], half.y * y, half.z * cornerZ[k]});
}

}  // namespace

float DirToAngle(Vector2 dir) {
  const double angle = std::atan2(static_cast<double>(dir.y), static_cast<double>(dir.x)) * engine::radiansToDegrees;
  return std::fmod(static_cast<float>(angle + 360), 360.0f);
}

Vector2 Rotate(Vector2 v, float degrees) {
  const Vector2 direction = AngleToDir(degrees);
  return {direction.x * v.x - direction.y * v.y, direction.y * v.x + direction.x * v.y};
}

float GetClockwiseAngle(Vector2 origin, Vector2 target) {
  const float angle = engine::Angle(origin, target);
  return origin.y * target.x - origin.x * target.y > 0 ? -angle : angle;
}

float GetDistanceBetweenAngleAndAngleInDegrees(float degrees1, float degrees2) {
  const Vector2 difference = AngleToDir(degrees1 - degrees2);
  const float angle = std::atan2(difference.y, difference.x) * engine::radiansToDegrees;
  return angle < 0 ? angle + 360 : angle;
}

std::array<Vector2, 4> BoxToVertices2D(const engine::Object& holder, Vector3 centre, Vector3 size) {
  std::array<Vector2, 4> vertices;
  for (size_t k = 0; k < 4; ++k) vertices[k] = To2(Corner(holder, centre, size, k, 0));
  return vertices;
}

std::array<Vector3, 8> BoxToVertices(const engine::Object& holder, Vector3 centre, Vector3 size) {
  std::array<Vector3, 8> vertices;
  for (size_t k = 0; k < 8; ++k) vertices[k] = Corner(holder, centre, size, k % 4, k < 4 ? 1.0f : -1.0f);
  return vertices;
}

}  // namespace foundation
