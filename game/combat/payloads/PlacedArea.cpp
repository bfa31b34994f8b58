/*
 * Answers questions about a shape placed in a room. For points, circles, segments and arcs it
 * turns the input into the shape's own frame, asks the shape as if it stood at zero facing +y, and
 * turns resulting points or angles back. The target search and the knockback hand the direction to
 * the shape instead.
 */
#include "game/combat/payloads/PlacedArea.h"

#include "game/foundation/geometry/Ground.h"

namespace combat {

using engine::Vector2;

namespace {

constexpr Vector2 unrotated{0, 1};

// By how many degrees the shape is rotated from its own frame.
float TurnOf(Vector2 direction) {
  // Facing +y, at 90 degrees, needs no turn; facing +x, at 0, gives -90.
  return foundation::DirToAngle(direction) - 90;
}

}  // namespace

void PlacedArea::Place(Vector2 newPosition, Vector2 newDirection) {
  position = newPosition;
  direction = newDirection;
}

Vector2 PlacedArea::PreparePoint(Vector2 point) const {
  // The shift comes before the turn, so the way back must turn first and shift last.
  return foundation::Rotate(point - position, -TurnOf(direction));
}

Vector2 PlacedArea::InversePreparedPoint(Vector2 point) const {
  return position + foundation::Rotate(point, TurnOf(direction));
}

bool PlacedArea::IsPointInside(Vector2 point) const {
  return area->IsPointInside(PreparePoint(point), {}, unrotated);
}

bool PlacedArea::IsCircleInside(Vector2 circlePosition, float radius) const {
  return area->IsCircleInside(PreparePoint(circlePosition), radius, {}, unrotated);
}

Area::Targets PlacedArea::GetTargetsInside(const Area::Targets& targets) const {
  return area->GetTargetsInside(targets, position, direction);
}

Vector2 PlacedArea::GetKnockbackDirection(Vector2 targetPosition) const {
  return area->GetKnockbackDirection(targetPosition - position, direction);
}

Area::Points PlacedArea::SegmentAreaIntersection(Vector2 origin, Vector2 end) const {
  Area::Points points = area->SegmentAreaIntersection(PreparePoint(origin), PreparePoint(end), {}, unrotated);
  for (Vector2& point : points) point = InversePreparedPoint(point);
  return points;
}

foundation::ArcsUnion PlacedArea::GetAffectedArcsOfCircle(Vector2 circlePosition, float circleRadius,
                                                          float testingEpsilon) const {
  const auto inOwnFrame =
      area->GetAffectedArcsOfCircle({}, unrotated, PreparePoint(circlePosition), circleRadius, testingEpsilon);
  const float turn = TurnOf(direction);
  // Angles need the turn but not the shift. Adding 360 avoids a negative remainder: 10 with a turn
  // of -90 becomes 280.
  const auto toRoomAngle = [&](float angle) { return std::fmod(angle + turn + 360, 360.0f); };
  foundation::ArcsUnion arcs;
  for (const foundation::Arc& arc : inOwnFrame.GetList())
    arcs.Add({toRoomAngle(arc.OriginAngle()), toRoomAngle(arc.EndAngle())});
  return arcs;
}

Vector2 PlacedArea::ActualCentre() const {
  const auto* polygon = dynamic_cast<const PolygonArea*>(area.get());
  if (!polygon) return position;
  // A polygon's position need not be its middle, so this takes the midpoint between vertices 0 and
  // 2. It needs at least three vertices.
  return InversePreparedPoint((polygon->Vertices()[0] + polygon->Vertices()[2]) / 2);
}

}  // namespace combat
