/*
 * Provides float vectors with componentwise arithmetic, and the geometry that is built on it. The
 * function templates serve Vector2 and Vector3 alike, because they rely only on the operators and
 * on Dot, which exist for both. Vector4 only holds four numbers. Angles are in degrees.
 */
#pragma once
#include <cmath>

#include "engine/core/Maths.h"

// Left-handed coordinates in metres: x is right, y up, z forward. The ground is the x-z plane.
namespace engine {

struct Vector2 {
  float x = 0, y = 0;

  constexpr Vector2 operator-() const { return {-x, -y}; }
  // The comma operator evaluates from left to right and returns its last operand, here the changed
  // vector.
  constexpr Vector2& operator+=(Vector2 o) { return x += o.x, y += o.y, *this; }
  constexpr Vector2& operator-=(Vector2 o) { return x -= o.x, y -= o.y, *this; }
  constexpr Vector2& operator*=(float f) { return x *= f, y *= f, *this; }
  friend constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
  friend constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
  friend constexpr Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
  friend constexpr Vector2 operator*(Vector2 a, float f) { return {a.x * f, a.y * f}; }
  friend constexpr Vector2 operator*(float f, Vector2 a) { return a * f; }
  friend constexpr Vector2 operator/(Vector2 a, float f) { return {a.x / f, a.y / f}; }
};

struct Vector3 {
  float x = 0, y = 0, z = 0;

  constexpr Vector3 operator-() const { return {-x, -y, -z}; }
  constexpr Vector3& operator+=(Vector3 o) { return x += o.x, y += o.y, z += o.z, *this; }
  constexpr Vector3& operator-=(Vector3 o) { return x -= o.x, y -= o.y, z -= o.z, *this; }
  constexpr Vector3& operator*=(float f) { return x *= f, y *= f, z *= f, *this; }
  friend constexpr Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend constexpr Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  // Multiplies componentwise, for example to apply a different scale to each axis. Dot and Cross
  // are the geometric products.
  friend constexpr Vector3 operator*(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
  friend constexpr Vector3 operator*(Vector3 a, float f) { return {a.x * f, a.y * f, a.z * f}; }
  friend constexpr Vector3 operator*(float f, Vector3 a) { return a * f; }
  friend constexpr Vector3 operator/(Vector3 a, float f) { return {a.x / f, a.y / f, a.z / f}; }
};

struct Vector4 {
  float x = 0, y = 0, z = 0, w = 0;
};

constexpr Vector3 right{1, 0, 0};
constexpr Vector3 up{0, 1, 0};
constexpr Vector3 forward{0, 0, 1};
constexpr Vector3 one{1, 1, 1};

constexpr float Dot(Vector2 a, Vector2 b) {
  return a.x * b.x + a.y * b.y;
}
constexpr float Dot(Vector3 a, Vector3 b) {
  return a.x * b.x + a.y * b.y + a.z * b.z;
}
// The result is perpendicular to both vectors, and swapping them flips its sign. Cross(right, up)
// is forward.
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

// Saves the square root where lengths are only compared, in which case the limit must be squared
// too.
template <class V>
constexpr float LengthSquared(V v) {
  return Dot(v, v);
}
template <class V>
float Length(V v) {
  return std::sqrt(Dot(v, v));
}
template <class V>
float Distance(V a, V b) {
  return Length(a - b);
}

// Returns zero if the length is (almost) zero, never NaN.
template <class V>
V Normalized(V v) {
  const float length = Length(v);
  return length > 1e-5f ? v / length : V{};
}

// Equal within the rounding errors of single precision.
constexpr bool operator==(Vector2 a, Vector2 b) {
  // The limit is the square of 1e-5, so vectors less than 1e-5 apart are equal, whatever their
  // size. This isn't transitive: a chain of equal vectors can have unequal ends.
  return LengthSquared(a - b) < 1e-10f;
}
constexpr bool operator==(Vector3 a, Vector3 b) {
  return LengthSquared(a - b) < 1e-10f;
}

// Values of t outside 0 to 1 extrapolate: 1.5 ends up half the distance beyond b.
template <class V>
V LerpUnclamped(V a, V b, float t) {
  return a + (b - a) * t;
}
template <class V>
V Lerp(V a, V b, float t) {
  return LerpUnclamped(a, b, Clamp01(t));
}

// Never overshoots: within one step of the target, it returns exactly `to`. With a distance of 10
// and a step of 4, it adds 0.4 of the offset. The check for zero prevents a division by zero if
// the step is negative.
template <class V>
V MoveTowards(V from, V to, float step) {
  const V offset = to - from;
  const float length = Length(offset);
  return length <= step || length == 0 ? to : from + offset * (step / length);
}

// The angle between two directions, from 0 to 180 degrees.
template <class V>
float Angle(V a, V b) {
  const float lengths = std::sqrt(LengthSquared(a) * LengthSquared(b));
  if (lengths < 1e-15f) return 0;
  // Rounding can push the cosine of parallel vectors slightly past 1, for which acos would return
  // NaN.
  return std::acos(Clamp(Dot(a, b) / lengths, -1, 1)) * radiansToDegrees;
}

// The yaw that looks along a direction, in degrees from 0 to 360: 0 is +z, clockwise when seen from above.
inline float Yaw(Vector3 direction) {
  // Passing x before z measures the angle from +z towards +x: right gives 90, and -x gives -90,
  // which becomes 270. The height is ignored.
  const float yaw = std::atan2(direction.x, direction.z) * radiansToDegrees;
  return yaw < 0 ? yaw + 360 : yaw;
}

}  // namespace engine
