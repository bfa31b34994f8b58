#include "engine/render/seen/Vanishing.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

void Vanishing::Describe(Description<Vanishing>& d) {
  FIELDS(width, height);
}

float Vanishing::Gone(const DrawList& list) {
  constexpr double seconds = 0.2;
  const double now = Time::Now();
  if (now == seen) return gone;
  const Vector3 eye = list.camera.position;
  const bool hides = Hides(list.focus, eye) || Hides(list.focus + list.toSecondFocus, eye);
  const auto step = static_cast<float>(std::min(1.0, (now - seen) / seconds));
  gone = Clamp01(gone + (hides ? step : -step));
  seen = now;
  return gone;
}

// An object closer to the camera counts even if it is further off to the side, because it hides whoever fights beside
// the character.
bool Vanishing::Hides(Vector3 feet, Vector3 eye) const {
  const float body = gone > 0 ? 1.1f : 0.8f;  // hysteresis: a small step must not bring the object back
  const Vector3 place = Owner().Position() - feet, toEye = eye - feet;
  const float distance = std::hypot(toEye.x, toEye.z);
  if (distance <= 0) return false;
  const float before = (place.x * toEye.x + place.z * toEye.z) / distance;
  const float aside = std::abs(place.x * toEye.z - place.z * toEye.x) / distance;
  const float sight = toEye.y * (before - width / 2) / distance;  // height of the line of sight over the near side
  return before > 0 && aside < width / 2 + body + before && sight < place.y + height;
}

}  // namespace engine
