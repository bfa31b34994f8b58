#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>

namespace foundation {

// Money, experience and stacks stop at the highest number, where a plain sum would turn negative.
constexpr int Sum(int a, int b) {
  using Limits = std::numeric_limits<int>;
  return static_cast<int>(std::clamp<int64_t>(int64_t{a} + b, Limits::min(), Limits::max()));
}
constexpr int Product(int a, int b) {
  using Limits = std::numeric_limits<int>;
  return static_cast<int>(std::clamp<int64_t>(int64_t{a} * b, Limits::min(), Limits::max()));
}

// The nearest multiple; a half goes towards zero: 0.25 becomes 0 and 0.26 becomes 0.5 with a step of 0.5.
inline float RoundToStep(float f, float step) {
  const float rest = std::fmod(f, step);
  if (std::abs(rest) <= step * 0.5f) return f - rest;
  return rest >= 0 ? f + (step - rest) : f - (rest + step);
}

inline float NormalizeAngle180(float angle) {  // [-180, 180]
  const float rest = std::fmod(angle, 360.0f);
  return rest > 180 ? rest - 360 : rest < -180 ? rest + 360 : rest;
}
inline float NormalizeAngle360(float angle) {  // [0, 360)
  const float rest = std::fmod(angle, 360.0f);
  return rest < 0 ? rest + 360 : rest;
}

}  // namespace foundation
