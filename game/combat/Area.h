#pragma once
#include <utility>
#include <vector>

#include "engine/core/Vector.h"
#include "game/config/SkillClass.h"
#include "game/foundation/geometry/Arc.h"

namespace world {
struct ITargetable;
}

namespace combat {

// The ground that is hit, in its own frame: it stands at the origin and faces +y. It holds no place, so one shape
// serves every blow of an attack; each call says where the shape stands and faces. All points are in a room's frame.
class Area {
 public:
  using Points = std::vector<engine::Vector2>;
  using Targets = std::vector<world::ITargetable*>;

  virtual ~Area() = default;
  virtual float Reach() const = 0;  // how far it extends from the origin
  virtual config::AreaTypeEnum Type() const = 0;

  virtual bool IsPointInside(engine::Vector2 point, engine::Vector2 areaPosition,
                             engine::Vector2 areaDirection) const = 0;
  virtual bool IsCircleInside(engine::Vector2 centre, float circleRadius, engine::Vector2 areaPosition,
                              engine::Vector2 areaDirection) const = 0;  // touching is enough
  virtual Points SegmentAreaIntersection(engine::Vector2 origin, engine::Vector2 end, engine::Vector2 areaPosition,
                                         engine::Vector2 areaDirection) const = 0;
  virtual Targets GetTargetsInside(const Targets& targets, engine::Vector2 areaPosition,
                                   engine::Vector2 areaDirection) const = 0;
  // The directions from the middle of a circle in which its outline runs inside the shape grown by the epsilon.
  virtual foundation::ArcsUnion GetAffectedArcsOfCircle(engine::Vector2 areaPosition, engine::Vector2 areaDirection,
                                                        engine::Vector2 circlePosition, float circleRadius,
                                                        float testingEpsilon) const = 0;
  // Where somebody is pushed who stands there, seen from the shape's origin.
  virtual engine::Vector2 GetKnockbackDirection(engine::Vector2 relativePosition, engine::Vector2 direction) const = 0;
};

class CircularArea : public Area {
 public:
  explicit CircularArea(float radius) : radius(radius) {}
  float Reach() const override { return radius; }
  config::AreaTypeEnum Type() const override { return config::AreaTypeEnum::Circular; }

  bool IsPointInside(engine::Vector2 point, engine::Vector2 areaPosition, engine::Vector2 areaDirection) const override;
  bool IsCircleInside(engine::Vector2 centre, float circleRadius, engine::Vector2 areaPosition,
                      engine::Vector2 areaDirection) const override;
  Points SegmentAreaIntersection(engine::Vector2 origin, engine::Vector2 end, engine::Vector2 areaPosition,
                                 engine::Vector2 areaDirection) const override;
  Targets GetTargetsInside(const Targets& targets, engine::Vector2 areaPosition,
                           engine::Vector2 areaDirection) const override;
  foundation::ArcsUnion GetAffectedArcsOfCircle(engine::Vector2 areaPosition, engine::Vector2 areaDirection,
                                                engine::Vector2 circlePosition, float circleRadius,
                                                float testingEpsilon) const override;
  engine::Vector2 GetKnockbackDirection(engine::Vector2 relativePosition, engine::Vector2 direction) const override;

 protected:
  float radius;
};

// Hits one target at most: a creature rather than a thing.
class PointArea : public CircularArea {
 public:
  PointArea() : CircularArea(0) {}
  config::AreaTypeEnum Type() const override { return config::AreaTypeEnum::Dot; }

  Points SegmentAreaIntersection(engine::Vector2 origin, engine::Vector2 end, engine::Vector2 areaPosition,
                                 engine::Vector2 areaDirection) const override;
  Targets GetTargetsInside(const Targets& targets, engine::Vector2 areaPosition,
                           engine::Vector2 areaDirection) const override;
  engine::Vector2 GetKnockbackDirection(engine::Vector2 relativePosition, engine::Vector2 direction) const override;
};

// Only what it hits and where a segment crosses it follow the opening; all else goes by the whole circle.
class SectorArea : public CircularArea {
 public:
  SectorArea(float radius, float arcMeasure) : CircularArea(radius), ArcMeasure(arcMeasure) {}
  config::AreaTypeEnum Type() const override { return config::AreaTypeEnum::Sector; }

  Points SegmentAreaIntersection(engine::Vector2 origin, engine::Vector2 end, engine::Vector2 areaPosition,
                                 engine::Vector2 areaDirection) const override;
  Targets GetTargetsInside(const Targets& targets, engine::Vector2 areaPosition,
                           engine::Vector2 areaDirection) const override;

  float ArcMeasure;  // the whole opening in degrees
};

class PolygonArea : public Area {
 public:
  PolygonArea(Points vertices, float reach) : vertices(std::move(vertices)), reach(reach) {}
  float Reach() const override { return reach; }
  config::AreaTypeEnum Type() const override { return config::AreaTypeEnum::PolygonArea; }

  const Points& Vertices() const { return vertices; }
  Points GetActualVertices(engine::Vector2 position, engine::Vector2 direction) const;
  void Draw(engine::Vector2 areaPosition, engine::Vector2 areaDirection) const;  // shows developers the outline

  bool IsPointInside(engine::Vector2 point, engine::Vector2 areaPosition, engine::Vector2 areaDirection) const override;
  bool IsCircleInside(engine::Vector2 centre, float circleRadius, engine::Vector2 areaPosition,
                      engine::Vector2 areaDirection) const override;
  Points SegmentAreaIntersection(engine::Vector2 origin, engine::Vector2 end, engine::Vector2 areaPosition,
                                 engine::Vector2 areaDirection) const override;
  Targets GetTargetsInside(const Targets& targets, engine::Vector2 areaPosition,
                           engine::Vector2 areaDirection) const override;
  foundation::ArcsUnion GetAffectedArcsOfCircle(engine::Vector2 areaPosition, engine::Vector2 areaDirection,
                                                engine::Vector2 circlePosition, float circleRadius,
                                                float testingEpsilon) const override;
  engine::Vector2 GetKnockbackDirection(engine::Vector2 relativePosition, engine::Vector2 direction) const override;

 protected:
  Points vertices;  // the outline closes by itself
  float reach;
};

// Its origin stands in the middle of the first base. It pushes away from the point where its legs would meet, or, if it
// narrows, towards that point.
class TrapeziumArea : public PolygonArea {
 public:
  TrapeziumArea(float originWidth, float endWidth, float distance)
      : PolygonArea({{originWidth / 2, 0}, {endWidth / 2, distance}, {-endWidth / 2, distance}, {-originWidth / 2, 0}},
                    distance),
        OriginWidth(originWidth),
        EndWidth(endWidth) {}
  config::AreaTypeEnum Type() const override { return config::AreaTypeEnum::Trapezium; }
  engine::Vector2 GetKnockbackDirection(engine::Vector2 relativePosition, engine::Vector2 direction) const override;

  float OriginWidth, EndWidth;
};

class RectangularArea : public TrapeziumArea {
 public:
  RectangularArea(float width, float height) : TrapeziumArea(width, width, height) {}
  config::AreaTypeEnum Type() const override { return config::AreaTypeEnum::RectangularArea; }
};

}  // namespace combat
