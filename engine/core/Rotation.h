#pragma once
#include "engine/core/Vector.h"

namespace engine {

// A rotation, stored as a unit quaternion. Angles are in degrees.
struct Rotation {
  float x = 0, y = 0, z = 0, w = 1;

  // Applies roll (z) first, then pitch (x), then yaw (y). Positive pitch looks down.
  static Rotation Euler(float x, float y, float z);
  static Rotation Euler(Vector3 angles) { return Euler(angles.x, angles.y, angles.z); }
  static Rotation About(Vector3 axis, float angle);
  // Looks exactly along `forward`, with the up axis as close to `up` as possible. No rotation if `forward` is zero.
  static Rotation Look(Vector3 forward, Vector3 up = engine::up);

  Vector3 EulerAngles() const;  // each in [0, 360)
  constexpr Rotation Inverse() const { return {-x, -y, -z, w}; }

  friend constexpr Rotation operator*(Rotation a, Rotation b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
  }
  friend constexpr Vector3 operator*(Rotation q, Vector3 v) {
    const Vector3 axis{q.x, q.y, q.z};
    const Vector3 t = Cross(axis, v) * 2;
    return v + t * q.w + Cross(axis, t);
  }
};

constexpr float Dot(Rotation a, Rotation b) {
  return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}
// Allows for differences of up to 0.2 degrees. A quaternion and its negative are the same rotation, but not equal here.
constexpr bool operator==(Rotation a, Rotation b) {
  return Dot(a, b) > 0.999999f;
}

float Angle(Rotation a, Rotation b);
Rotation Slerp(Rotation from, Rotation to, float t);  // t is clamped to 0..1
Rotation RotateTowards(Rotation from, Rotation to, float degrees);

}  // namespace engine
