#include "game/combat/Area.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "game/combat/ITargetable.h"
#include "game/foundation/Log.h"
#include "game/foundation/geometry/Ground.h"
#include "game/foundation/geometry/Intersections.h"

namespace combat {

using engine::Vector2;

// Skips a target that fails, so that it can't protect the others.
Area::Targets Area::GetTargetsInside(const Targets& targets, Vector2 origin, Vector2 direction) const {
  Targets inside;
  for (ITargetable* target : targets) {
    if (!target) continue;
    try {
      if (Touches({target->LocalPosition(), target->Radius()}, origin, direction)) inside.push_back(target);
    } catch (const std::exception& error) {
      LOG_ERROR("{}: {}", target->Transform().Name(), error.what());
    }
  }
  return inside;
}

// Points

bool PointArea::Touches(const Body& body, Vector2 origin, Vector2) const {
  return engine::Distance(origin, body.position) <= body.radius;
}

Area::Targets PointArea::GetTargetsInside(const Targets& targets, Vector2 origin, Vector2 direction) const {
  const Targets touched = Area::GetTargetsInside(targets, origin, direction);
  if (touched.empty()) return {};
  const auto creature = std::ranges::find_if(touched, &ITargetable::IsCreature);
  return {creature == touched.end() ? touched.front() : *creature};
}

Vector2 PointArea::GetKnockbackDirection(Vector2, Vector2 direction) const {
  return engine::Normalized(direction);
}

// Circles

bool CircularArea::Touches(const Body& body, Vector2 origin, Vector2) const {
  return engine::Distance(body.position, origin) <= HitDistance(radius, body.radius);
}

Vector2 CircularArea::GetKnockbackDirection(Vector2 fromOrigin, Vector2 direction) const {
  return engine::Normalized(fromOrigin == Vector2{} ? direction : fromOrigin);
}

// Sectors

// A body is touched if its centre is inside, or if one of the straight edges reaches it. But the edges only count up to
// 1 unit from the origin, not as far as the arc. This is a known inaccuracy. It stays, because longer edges would
// change whom the skills hit.
bool SectorArea::Touches(const Body& body, Vector2 origin, Vector2 direction) const {
  if (!CircularArea::Touches(body, origin, direction)) return false;
  const Vector2 ahead = engine::Normalized(direction);  // 1 unit long, and so are the edges
  const bool isCentreInside = engine::Angle(ahead, body.position - origin) <= arcMeasure / 2;
  const auto touchesEdge = [&](float angle) {
    const Vector2 end = origin + foundation::Rotate(ahead, angle);
    return foundation::GetDistanceBetweenSegmentAndPoint(end, origin, body.position) <= body.radius;
  };
  return isCentreInside || touchesEdge(arcMeasure / 2) || touchesEdge(-arcMeasure / 2);
}

// Trapeziums

std::vector<Vector2> TrapeziumArea::Corners(Vector2 origin, Vector2 direction) const {
  const float turn = foundation::DirToAngle(direction) - 90;  // these corners are for a trapezium that extends along +y
  std::vector<Vector2> corners{
      {originWidth / 2, 0}, {endWidth / 2, length}, {-endWidth / 2, length}, {-originWidth / 2, 0}};
  for (Vector2& corner : corners) corner = origin + foundation::Rotate(corner, turn);
  return corners;
}

bool TrapeziumArea::Touches(const Body& body, Vector2 origin, Vector2 direction) const {
  return foundation::IsCircleInsidePolygon2D(Corners(origin, direction), body.position, body.radius);
}

Vector2 TrapeziumArea::GetKnockbackDirection(Vector2 fromOrigin, Vector2 direction) const {
  if (originWidth == endWidth) return engine::Normalized(direction);
  const std::vector<Vector2> corners = Corners({}, direction);
  const auto legsMeet = foundation::LineLineIntersection2D(corners[0], corners[1], corners[2], corners[3]);
  const Vector2 away = engine::Normalized(fromOrigin - legsMeet.value_or(Vector2{}));
  const bool getsNarrower = endWidth < originWidth;
  return getsNarrower ? -away : away;
}

}  // namespace combat
