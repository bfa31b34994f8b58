#include "engine/render/components/FadeWhenOccluding.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

void FadeWhenOccluding::Describe(Description<FadeWhenOccluding>& d) {
  FIELDS(width, height);
}

float FadeWhenOccluding::Transparency(const DrawList& list) {
  constexpr double fadeTime = 0.2;
  const double now = Time::Now();
  if (now == lastDrawn) return transparency;
  const Vector3 eye = list.camera.position;
  const bool hides = Hides(list.focus, eye) || Hides(list.focus + list.toSecondFocus, eye);
  const auto step = static_cast<float>(std::min(1.0, (now - lastDrawn) / fadeTime));
  transparency = Clamp01(transparency + (hides ? step : -step));
  lastDrawn = now;
  return transparency;
}

// Objects closer to the camera count even if they are further off to the side: they would hide whoever fights beside
// the character.
bool FadeWhenOccluding::Hides(Vector3 feet, Vector3 eye) const {
  const float bodyRadius = transparency > 0 ? 1.1f : 0.8f;  // hysteresis: a small step must not bring the object back
  const Vector3 offset = Owner().Position() - feet, toEye = eye - feet;
  const float distance = std::hypot(toEye.x, toEye.z);
  if (distance <= 0) return false;
  const float towardsCamera = (offset.x * toEye.x + offset.z * toEye.z) / distance;
  const float sideways = std::abs(offset.x * toEye.z - offset.z * toEye.x) / distance;
  // The height of the line of sight over the side of the object that faces the character.
  const float sightHeight = toEye.y * (towardsCamera - width / 2) / distance;
  return towardsCamera > 0 && sideways < width / 2 + bodyRadius + towardsCamera && sightHeight < offset.y + height;
}

}  // namespace engine
