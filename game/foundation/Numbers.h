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

inline bool IsFloatsEqual(float first, float second) {
  return std::abs(first - second) <= 0.001;
}

// The nearest smaller step of a scale on which each step is a thousandth higher than the last. The sign stays.
inline float Quantize(float x) {
  const float step = std::log10(1.001f);
  if (x == 0) return 0;
  return std::copysign(std::pow(10.0f, std::floor(std::log10(std::abs(x)) / step) * step), x);
}

// The nearest multiple; a half goes towards zero: 0.25 becomes 0 and 0.26 becomes 0.5 with a step of 0.5.
inline float RoundToStep(float f, float step) {
  const float rest = std::fmod(f, step);
  if (std::abs(rest) <= step * 0.5f) return f - rest;
  return rest >= 0 ? f + (step - rest) : f - (rest + step);
}
inline float RoundToGrid(float f) {
  return RoundToStep(f, 0.5f);
}

// One step through the numbers from min to max, which close to a ring. It closes only once: a step that is longer than
// the ring may end outside.
constexpr int RouletteStep(int value, int step, int min, int max) {
  int next = value + step;
  if (next < min) next += max - min + 1;
  if (next > max) next = min + next - max - 1;
  return next;
}

inline float NormalizeAngle180(float angle) {  // [-180, 180]
  const float rest = std::fmod(angle, 360.0f);
  return rest > 180 ? rest - 360 : rest < -180 ? rest + 360 : rest;
}
inline float NormalizeAngle360(float angle) {  // [0, 360)
  const float rest = std::fmod(angle, 360.0f);
  return rest < 0 ? rest + 360 : rest;
}

// Messages to the server carry fractions as whole thousandths.
constexpr int ToServerValue(float f) {
  return static_cast<int>(f * 1000);
}
constexpr float FromServerValue(int i) {
  return static_cast<float>(i) / 1000;
}

}  // namespace foundation
