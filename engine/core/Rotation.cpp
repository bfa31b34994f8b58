#include "engine/core/Rotation.h"

namespace engine {

namespace {

Rotation Normalized(Rotation q) {
  const float length = std::sqrt(Dot(q, q));
  return {q.x / length, q.y / length, q.z / length, q.w / length};
}

Rotation FromAxes(Vector3 r, Vector3 u, Vector3 f) {
  const float trace = r.x + u.y + f.z;
  if (trace > 0) return Normalized({u.z - f.y, f.x - r.z, r.y - u.x, 1 + trace});
  if (r.x >= u.y && r.x >= f.z) return Normalized({1 + r.x - u.y - f.z, r.y + u.x, f.x + r.z, u.z - f.y});
  if (u.y >= f.z) return Normalized({r.y + u.x, 1 + u.y - r.x - f.z, u.z + f.y, f.x - r.z});
  return Normalized({f.x + r.z, u.z + f.y, 1 + f.z - r.x - u.y, r.y - u.x});
}

float WrapAngle(float degrees) {
  const float wrapped = std::fmod(degrees, 360.0f);
  return wrapped < 0 ? wrapped + 360 : wrapped;
}

}  // namespace

Rotation Rotation::Euler(float x, float y, float z) {
  return About(engine::up, y) * About(engine::right, x) * About(engine::forward, z);
}

Rotation Rotation::About(Vector3 axis, float angle) {
  const float half = angle * degreesToRadians * 0.5f;
  const Vector3 v = engine::Normalized(axis) * std::sin(half);
  return {v.x, v.y, v.z, std::cos(half)};
}

Rotation Rotation::Look(Vector3 forward, Vector3 up) {
  const Vector3 f = engine::Normalized(forward);
  if (LengthSquared(f) == 0) return {};
  Vector3 r = engine::Normalized(Cross(up, f));
  if (LengthSquared(r) == 0) r = engine::Normalized(Cross(std::abs(f.y) < 0.9f ? engine::up : engine::forward, f));
  return FromAxes(r, Cross(f, r), f);
}

Vector3 Rotation::EulerAngles() const {
  const float sinPitch = Clamp(2 * (w * x - y * z), -1, 1);
  const float pitch = std::asin(sinPitch) * radiansToDegrees;
  // Looking straight up or down (gimbal lock), yaw and roll are the same rotation.
  if (std::abs(sinPitch) > 0.99999f) {
    return {WrapAngle(pitch), WrapAngle(2 * std::atan2(y, w) * radiansToDegrees), 0};
  }
  const float yaw = std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) * radiansToDegrees;
  const float roll = std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) * radiansToDegrees;
  return {WrapAngle(pitch), WrapAngle(yaw), WrapAngle(roll)};
}

float Angle(Rotation a, Rotation b) {
  return 2 * std::acos(Clamp(std::abs(Dot(a, b)), 0, 1)) * radiansToDegrees;
}

Rotation Slerp(Rotation from, Rotation to, float t) {
  t = Clamp01(t);
  float cosine = Dot(from, to);
  if (cosine < 0) {  // take the shorter arc
    to = {-to.x, -to.y, -to.z, -to.w};
    cosine = -cosine;
  }
  float a = 1 - t, b = t;
  if (cosine < 0.9995f) {
    const float angle = std::acos(cosine);
    a = std::sin(a * angle) / std::sin(angle);
    b = std::sin(b * angle) / std::sin(angle);
  }
  return Normalized({a * from.x + b * to.x, a * from.y + b * to.y, a * from.z + b * to.z, a * from.w + b * to.w});
}

Rotation RotateTowards(Rotation from, Rotation to, float degrees) {
  const float angle = Angle(from, to);
  return angle <= degrees || angle == 0 ? to : Slerp(from, to, degrees / angle);
}

}  // namespace engine
