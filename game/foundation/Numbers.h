#pragma once
#include <cmath>

namespace foundation {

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
