#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>

namespace foundation {

// These saturate instead of overflowing, so that money, experience and stacks never turn negative.
constexpr int Sum(int a, int b) {
  using Limits = std::numeric_limits<int>;
  return static_cast<int>(std::clamp<int64_t>(int64_t{a} + b, Limits::min(), Limits::max()));
}
constexpr int Product(int a, int b) {
  using Limits = std::numeric_limits<int>;
  return static_cast<int>(std::clamp<int64_t>(int64_t{a} * b, Limits::min(), Limits::max()));
}

inline bool IsFloatsEqual(float first, float second) {
  return std::abs(first - second) <= 0.001;
}

// Rounds the magnitude down to a power of 1.001. Keeps the sign.
inline float Quantize(float x) {
  const float step = std::log10(1.001f);
  if (x == 0) return 0;
  return std::copysign(std::pow(10.0f, std::floor(std::log10(std::abs(x)) / step) * step), x);
}

// Rounds to the nearest multiple of `step`. Halves round towards zero: with a step of 0.5, 0.25 becomes 0 and 0.26
// becomes 0.5.
inline float RoundToStep(float f, float step) {
  const float remainder = std::fmod(f, step);
  if (std::abs(remainder) <= step * 0.5f) return f - remainder;
  return remainder >= 0 ? f + (step - remainder) : f - (remainder + step);
}
inline float RoundToGrid(float f) {
  return RoundToStep(f, 0.5f);
}

// Adds `step` to a value between min and max, wrapping around at the ends. It only wraps once, so a step larger than
// the range may end up outside.
constexpr int RouletteStep(int value, int step, int min, int max) {
  int next = value + step;
  if (next < min) next += max - min + 1;
  if (next > max) next = min + next - max - 1;
  return next;
}

inline float NormalizeAngle180(float angle) {  // [-180, 180]
  const float remainder = std::fmod(angle, 360.0f);
  return remainder > 180 ? remainder - 360 : remainder < -180 ? remainder + 360 : remainder;
}
inline float NormalizeAngle360(float angle) {  // [0, 360)
  const float remainder = std::fmod(angle, 360.0f);
  return remainder < 0 ? remainder + 360 : remainder;
}

// Fractions are sent to the server as whole thousandths.
constexpr int ToServerValue(float f) {
  return static_cast<int>(f * 1000);
}
constexpr float FromServerValue(int i) {
  return static_cast<float>(i) / 1000;
}

}  // namespace foundation
