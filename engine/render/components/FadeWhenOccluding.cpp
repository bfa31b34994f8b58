#include "engine/render/components/FadeWhenOccluding.h"

#include "engine/core/Time.h"
#include "engine/render/components/SinkWithWall.h"
#include "engine/scene/Description.h"

namespace engine {

void FadeWhenOccluding::Describe(Description<FadeWhenOccluding>& d) {
  FIELDS(width, height, isCreature);
}

float FadeWhenOccluding::Transparency(const DrawList& list) {
  constexpr double fadeTime = 0.2;
  const double now = Time::Now();
  if (now == lastDrawn) return transparency;
  const Vector3 eye = list.camera.position;
  // A creature may be the opponent itself, so it only fades for the hero.
  const bool hidesOpponent = !isCreature && Hides(list.focus + list.toSecondFocus, eye, false);
  const bool hidesSomebody = Hides(list.focus, eye, true) || hidesOpponent;
  obstacle.Update(hidesSomebody, list);
  const bool mustFade = isCreature ? hidesSomebody : obstacle.IsInTheWay();
  const float most = isCreature ? 0.5f : 1;
  const auto step = static_cast<float>(std::min(1.0, (now - lastDrawn) / fadeTime));
  transparency = std::clamp(transparency + (mustFade ? step : -step), 0.0f, most);
  lastDrawn = now;
  return transparency;
}

// Whether the object is between the camera and a character: the hero or their opponent.
bool FadeWhenOccluding::Hides(Vector3 feet, Vector3 eye, bool isHero) const {
  const float bodyRadius = transparency > 0 ? 1.1f : 0.8f;  // hysteresis: a small step must not bring the object back
  const Vector3 offset = Owner().Position() - feet, toEye = eye - feet;
  const float distance = std::hypot(toEye.x, toEye.z);
  if (distance <= 0) return false;
  const float towardsCamera = (offset.x * toEye.x + offset.z * toEye.z) / distance;
  const float sideways = std::abs(offset.x * toEye.z - offset.z * toEye.x) / distance;
  // The height of the line of sight over the side of the object that faces the character.
  const float sightHeight = toEye.y * (towardsCamera - width / 2) / distance;
  // A wall sinks before it hides anybody, together with what is on top of it. So only the rest of the height counts.
  const auto* wall = Owner().Get<SinkWithWall>();
  const float top = offset.y + height - (wall ? wall->drop : 0);

  float margin = 0;
  if (isCreature)
    margin = -0.5f;  // creatures only count if they hide at least half of the hero
  else if (isHero)
    margin = towardsCamera;  // objects further off to the side would hide whoever fights beside the hero
  return towardsCamera > 0 && sideways < width / 2 + bodyRadius + margin && sightHeight < top;
}

}  // namespace engine
