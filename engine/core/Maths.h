/*
 * Small float helpers for interpolation, stepping and angles, where the later ones build on Clamp,
 * Sign and Repeat.
 */
#pragma once
#include <cmath>

namespace engine {

constexpr float degreesToRadians = 0.017453292f;
constexpr float radiansToDegrees = 57.29578f;

constexpr float Clamp(float value, float low, float high) {
  return value < low ? low : value > high ? high : value;
}
constexpr float Clamp01(float value) {
  return Clamp(value, 0, 1);
}
constexpr float Sign(float value) {
  return value >= 0 ? 1.0f : -1.0f;  // 0 counts as positive
}
constexpr float LerpUnclamped(float a, float b, float t) {
  return a + (b - a) * t;
}
constexpr float Lerp(float a, float b, float t) {
  return LerpUnclamped(a, b, Clamp01(t));
}
constexpr float InverseLerp(float a, float b, float value) {
  // An empty range gives 0 instead of a division by zero.
  return a == b ? 0 : Clamp01((value - a) / (b - a));
}

inline float MoveTowards(float from, float to, float step) {
  // Returns `to` itself once it is within reach, so repeated steps don't overshoot or oscillate.
  return std::abs(to - from) <= step ? to : from + Sign(to - from) * step;
}
inline float Repeat(float t, float length) {
  // floor makes negative input wrap upwards: -30 with length 360 gives 330. The clamp catches
  // rounding errors at the ends.
  return Clamp(t - std::floor(t / length) * length, 0, length);
}
// Rounds halves to the nearest even number.
inline int RoundToInt(float value) {
  return static_cast<int>(std::nearbyint(value));
}

// The signed difference between two angles in degrees, wrapped to (-180, 180].
inline float DeltaAngle(float from, float to) {
  // From 10 to 350, Repeat gives 340, which becomes -20, the shorter way round.
  const float delta = Repeat(to - from, 360);
  return delta > 180 ? delta - 360 : delta;
}

}  // namespace engine
