#pragma once
#include "engine/core/Vector.h"

namespace engine {

// A turn in space, kept as a unit quaternion. Angles are in degrees.
struct Rotation {
  float x = 0, y = 0, z = 0, w = 1;

  // Roll about z, then pitch about x (positive tilts forward down), then yaw about y.
  static Rotation Euler(float x, float y, float z);
  static Rotation Euler(Vector3 angles) { return Euler(angles.x, angles.y, angles.z); }
  static Rotation About(Vector3 axis, float angle);
  // Forward is exact, up as near as possible; without a direction nothing is turned.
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
constexpr bool operator==(Rotation a, Rotation b) {
  return Dot(a, b) > 0.999999f;
}

float Angle(Rotation a, Rotation b);
Rotation Slerp(Rotation from, Rotation to, float t);  // t is kept in 0 to 1
Rotation RotateTowards(Rotation from, Rotation to, float degrees);

}  // namespace engine
