#pragma once
#include <memory>
#include <vector>

#include "game/combat/Area.h"
#include "game/foundation/geometry/Arc.h"

namespace combat {

// A shape with a position and a direction in a room. All points and directions are in the room's frame.
class PlacedArea {
 public:
  PlacedArea(engine::Vector2 position, engine::Vector2 direction, std::shared_ptr<const combat::Area> area)
      : position(position), direction(direction), area(std::move(area)) {}

  const combat::Area& Area() const { return *area; }
  engine::Vector2 Direction() const { return direction; }
  engine::Vector2 Position() const { return position; }
  void Place(engine::Vector2 newPosition, engine::Vector2 newDirection);
  void SetPosition(engine::Vector2 value) { position = value; }

  // Convert from the room's frame to the shape's own, and back.
  engine::Vector2 PreparePoint(engine::Vector2 point) const;
  engine::Vector2 InversePreparedPoint(engine::Vector2 point) const;

  bool IsPointInside(engine::Vector2 point) const;
  bool IsCircleInside(engine::Vector2 circlePosition, float radius) const;
  combat::Area::Targets GetTargetsInside(const combat::Area::Targets& targets) const;
  engine::Vector2 GetKnockbackDirection(engine::Vector2 targetPosition) const;
  combat::Area::Points SegmentAreaIntersection(engine::Vector2 origin, engine::Vector2 end) const;
  // The part of a circle's outline that is inside this shape, as angles around the circle's centre. The shape is first
  // enlarged by `testingEpsilon` on all sides.
  foundation::ArcsUnion GetAffectedArcsOfCircle(engine::Vector2 circlePosition, float circleRadius,
                                                float testingEpsilon) const;
  engine::Vector2 ActualCentre() const;  // of a rectangle; for other polygons, the middle of a diagonal

 private:
  engine::Vector2 position, direction;  // the shape's +y axis points in this direction
  std::shared_ptr<const combat::Area> area;
};

// An obstacle, which is always a polygon.
class ObstacleArea : public PlacedArea {
 public:
  ObstacleArea(engine::Vector2 position, engine::Vector2 direction, std::vector<engine::Vector2> vertices)
      : PlacedArea(position, direction, std::make_shared<PolygonArea>(std::move(vertices), 0.0f)) {}

  const PolygonArea& Polygon() const { return static_cast<const PolygonArea&>(Area()); }
};

}  // namespace combat
