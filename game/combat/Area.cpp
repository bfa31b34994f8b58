#include "game/combat/Area.h"

#include <algorithm>
#include <iterator>

#include "engine/scene/Object.h"
#include "game/combat/ITargetable.h"
#include "game/foundation/Log.h"
#include "game/foundation/geometry/Ground.h"
#include "game/foundation/geometry/Intersections.h"

namespace combat {

using engine::Vector2;

// Points

Area::Targets PointArea::GetTargetsInside(const Targets& targets, Vector2 origin, Vector2) const {
  Targets touched;
  std::ranges::copy_if(targets, std::back_inserter(touched), [&](ITargetable* target) {
    return engine::Distance(origin, target->LocalPosition()) <= target->Radius();
  });
  if (touched.empty()) return {};
  const auto creature = std::ranges::find_if(touched, &ITargetable::IsCreature);
  return {creature == touched.end() ? touched.front() : *creature};
}

Vector2 PointArea::GetKnockbackDirection(Vector2, Vector2 direction) const {
  return engine::Normalized(direction);
}

// Circles

// Circles and sectors skip a target that fails, so that it can't protect the others. The other shapes don't do this.
Area::Targets CircularArea::GetTargetsInside(const Targets& targets, Vector2 origin, Vector2) const {
  Targets inside;
  for (ITargetable* target : targets) {
    if (!target) continue;
    try {
      if (engine::Distance(target->LocalPosition(), origin) <= radius + target->Radius()) inside.push_back(target);
    } catch (const std::exception& error) {
      LOG_ERROR("{}: {}", target->Transform().Name(), error.what());
    }
  }
  return inside;
}

Vector2 CircularArea::GetKnockbackDirection(Vector2 fromOrigin, Vector2 direction) const {
  return engine::Normalized(fromOrigin == Vector2{} ? direction : fromOrigin);
}

// Sectors

// A target is inside if its centre is, or if it touches one of the straight edges. But the edges only count up to 1
// unit from the origin, not as far as the arc. This is a known inaccuracy. It stays, because longer edges would change
// whom the skills hit.
Area::Targets SectorArea::GetTargetsInside(const Targets& targets, Vector2 origin, Vector2 direction) const {
  const Vector2 ahead = engine::Normalized(direction);  // 1 unit long, and so are the edges
  const Vector2 leftEdge = foundation::Rotate(ahead, ArcMeasure / 2);
  const Vector2 rightEdge = foundation::Rotate(ahead, -ArcMeasure / 2);
  Targets inside;
  for (ITargetable* target : CircularArea::GetTargetsInside(targets, origin, direction)) {
    const Vector2 position = target->LocalPosition();
    const auto touches = [&](Vector2 edge) {
      return foundation::GetDistanceBetweenSegmentAndPoint(origin + edge, origin, position) <= target->Radius();
    };
    const bool isCentreInside = engine::Angle(ahead, position - origin) <= ArcMeasure / 2;
    if (isCentreInside || touches(leftEdge) || touches(rightEdge)) inside.push_back(target);
  }
  return inside;
}

// Trapeziums

std::vector<Vector2> TrapeziumArea::Corners(Vector2 origin, Vector2 direction) const {
  const float turn = foundation::DirToAngle(direction) - 90;  // these corners are for a trapezium that extends along +y
  std::vector<Vector2> corners{
      {OriginWidth / 2, 0}, {EndWidth / 2, length}, {-EndWidth / 2, length}, {-OriginWidth / 2, 0}};
  for (Vector2& corner : corners) corner = origin + foundation::Rotate(corner, turn);
  return corners;
}

Area::Targets TrapeziumArea::GetTargetsInside(const Targets& targets, Vector2 origin, Vector2 direction) const {
  const std::vector<Vector2> corners = Corners(origin, direction);
  Targets inside;
  std::ranges::copy_if(targets, std::back_inserter(inside), [&](ITargetable* target) {
    return foundation::IsCircleInsidePolygon2D(corners, target->LocalPosition(), target->Radius());
  });
  return inside;
}

Vector2 TrapeziumArea::GetKnockbackDirection(Vector2 fromOrigin, Vector2 direction) const {
  if (OriginWidth == EndWidth) return engine::Normalized(direction);
  const std::vector<Vector2> corners = Corners({}, direction);
  const auto legsMeet = foundation::LineLineIntersection2D(corners[0], corners[1], corners[2], corners[3]);
  const Vector2 away = engine::Normalized(fromOrigin - legsMeet.value_or(Vector2{}));
  const bool getsNarrower = EndWidth < OriginWidth;
  return getsNarrower ? -away : away;
}

}  // namespace combat
