#include "game/creatures/navigation/HeroAgent.h"

#include <algorithm>
#include <limits>

#include "engine/core/Time.h"
#include "game/foundation/geometry/Ground.h"

namespace creatures {

using engine::Vector2;
using engine::Vector3;

void HeroAgent::GlideThroughDoor(Vector2 newDirection) {
  constexpr double duration = 0.3;
  glide = {.direction = newDirection, .end = engine::Time::Now() + duration};
  direction = engine::Normalized(newDirection);
}

bool HeroAgent::IsGliding() const {
  return glide && engine::Time::Now() <= glide->end;
}

void HeroAgent::Reset() {
  DynamicAgent::Reset();
  glide.reset();
}

void HeroAgent::TurnTo(Vector3 point) {
  if (!IsGliding()) DynamicAgent::TurnTo(point);
}

Vector3 HeroAgent::NextStep(Vector3 waypoint, float speed) {
  const float length = speed * engine::Time::Delta();
  if (IsGliding()) return engine::MoveTowards({}, foundation::To3(glide->direction), length);
  if (glide) {
    glide.reset();
    SearchPath();  // the hero has left the path that was found at the door
    waypoint = NextWaypoint();
  }
  // There are no walls on the way to the next waypoint, and the hero doesn't avoid anyone.
  return engine::MoveTowards(localPosition3D, waypoint, std::min(length, DistanceToContact())) - localPosition3D;
}

// How far the hero can walk until they touch the creature that is their target. Unlimited if the target is a point, or
// still around a corner.
float HeroAgent::DistanceToContact() const {
  const auto* other = dynamic_cast<const DynamicAgent*>(Target());
  if (!other || !IsNextWaypointTheLast()) return std::numeric_limits<float>::max();
  return std::max(0.0f, engine::Distance(localPosition3D, other->localPosition3D) - radius - other->radius);
}

}  // namespace creatures
