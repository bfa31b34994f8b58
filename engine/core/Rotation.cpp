#include "engine/core/Rotation.h"

namespace engine {

namespace {

Rotation Normalized(Rotation q) {
  const float length = std::sqrt(Dot(q, q));
  return {q.x / length, q.y / length, q.z / length, q.w / length};
}

// The rotation that turns right, up and forward into these three directions, which are at right angles to each other.
Rotation FromAxes(Vector3 right, Vector3 up, Vector3 forward) {
  // Each coordinate of the three directions is a sum of products of x, y, z and w, the components of the quaternion. So
  // their sums and differences give every product. All of these are four times as large as their name says.
  const float trace = right.x + up.y + forward.z;
  const float xx = 1 + right.x - up.y - forward.z, xy = right.y + up.x, xz = forward.x + right.z;
  const float yy = 1 + up.y - right.x - forward.z, yz = up.z + forward.y;
  const float zz = 1 + forward.z - right.x - up.y;
  const float wx = up.z - forward.y, wy = forward.x - right.z, wz = right.y - up.x, ww = 1 + trace;

  // Any row of products is the quaternion times one of its components, which Normalized removes. This chooses a row
  // whose component isn't near 0.
  if (trace > 0) return Normalized({wx, wy, wz, ww});
  if (xx >= yy && xx >= zz) return Normalized({xx, xy, xz, wx});
  if (yy >= zz) return Normalized({xy, yy, yz, wy});
  return Normalized({xz, yz, zz, wz});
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
  forward = engine::Normalized(forward);
  if (LengthSquared(forward) == 0) return {};

  Vector3 right = engine::Normalized(Cross(up, forward));
  const bool isParallel = LengthSquared(right) == 0;
  if (isParallel) {  // then any other direction will do for `up`
    const Vector3 otherUp = std::abs(forward.y) < 0.9f ? engine::up : engine::forward;
    right = engine::Normalized(Cross(otherUp, forward));
  }
  return FromAxes(right, Cross(forward, right), forward);
}

Vector3 Rotation::EulerAngles() const {
  // The angles can be read from where the rotation takes the axes: looking up or down changes the height of `forward`.
  const Vector3 right = *this * engine::right, up = *this * engine::up, forward = *this * engine::forward;
  const float pitch = std::asin(Clamp(-forward.y, -1, 1)) * radiansToDegrees;
  float yaw = std::atan2(forward.x, forward.z) * radiansToDegrees;
  float roll = std::atan2(right.y, up.y) * radiansToDegrees;

  const bool looksStraightUpOrDown = std::abs(forward.y) > 0.99999f;
  if (looksStraightUpOrDown) {  // then yaw and roll have the same effect (gimbal lock), so treat all of it as yaw
    yaw = std::atan2(-right.z, right.x) * radiansToDegrees;
    roll = 0;
  }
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
