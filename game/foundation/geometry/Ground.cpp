#include "game/foundation/geometry/Ground.h"

namespace foundation {

using engine::Vector2;

float DirToAngle(Vector2 dir) {
  const double angle = std::atan2(static_cast<double>(dir.y), static_cast<double>(dir.x)) * 57.295780181884766;
  return std::fmod(static_cast<float>(angle + 360), 360.0f);
}

Vector2 Rotate(Vector2 v, float degrees) {
  const Vector2 turned = AngleToDir(degrees);
  return {turned.x * v.x - turned.y * v.y, turned.y * v.x + turned.x * v.y};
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

}  // namespace foundation
