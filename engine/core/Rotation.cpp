#include "engine/core/Rotation.h"

namespace engine {

namespace {

Rotation Normalized(Rotation q) {
  const float length = std::sqrt(Dot(q, q));
  return {q.x / length, q.y / length, q.z / length, q.w / length};
}

// The rotation that turns the axes of the world into these. Each of the four results is the quaternion multiplied by
// four times one of its components: w, x, y or z. Normalizing removes that factor. It is most precise with a large
// component.
Rotation FromAxes(Vector3 right, Vector3 up, Vector3 forward) {
  const float trace = right.x + up.y + forward.z;
  const Vector3 differences{up.z - forward.y, forward.x - right.z, right.y - up.x};
  const float xy = right.y + up.x, yz = up.z + forward.y, zx = forward.x + right.z;
  if (trace > 0) return Normalized({differences.x, differences.y, differences.z, 1 + trace});
  if (right.x >= up.y && right.x >= forward.z) {
    return Normalized({1 + right.x - up.y - forward.z, xy, zx, differences.x});
  }
  if (up.y >= forward.z) return Normalized({xy, 1 + up.y - right.x - forward.z, yz, differences.y});
  return Normalized({zx, yz, 1 + forward.z - right.x - up.y, differences.z});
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
  float fromWeight = 1 - t, toWeight = t;
  const bool isSmallAngle = cosine >= 0.9995f;  // then the weights are precise enough, and the sines below are nearly 0
  if (!isSmallAngle) {
    const float angle = std::acos(cosine);
    fromWeight = std::sin(fromWeight * angle) / std::sin(angle);
    toWeight = std::sin(toWeight * angle) / std::sin(angle);
  }
  return Normalized({fromWeight * from.x + toWeight * to.x, fromWeight * from.y + toWeight * to.y,
                     fromWeight * from.z + toWeight * to.z, fromWeight * from.w + toWeight * to.w});
}

Rotation RotateTowards(Rotation from, Rotation to, float degrees) {
  const float angle = Angle(from, to);
  return angle <= degrees || angle == 0 ? to : Slerp(from, to, degrees / angle);
}

}  // namespace engine
