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

// The shape of the area that an attack hits on the ground. In its own frame, it is at the origin and faces +y.
//
// It stores no position, so that all hits of an attack can share it. Instead, every call passes a position and a
// direction, even if some shapes ignore them: a circle faces all directions. All points are in a room's frame.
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
  // The part of a circle's outline that is inside this shape, as angles around the circle's centre. The shape is first
  // enlarged by `testingEpsilon` on all sides.
  virtual foundation::ArcsUnion GetAffectedArcsOfCircle(engine::Vector2 areaPosition, engine::Vector2 areaDirection,
                                                        engine::Vector2 circlePosition, float circleRadius,
                                                        float testingEpsilon) const = 0;
  // The direction in which a target is pushed. `relativePosition` is the target's position relative to the shape's
  // origin.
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

// Hits one target at most, and prefers creatures to items.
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

// Only GetTargetsInside and SegmentAreaIntersection respect the opening angle; everything else uses the whole circle.
class SectorArea : public CircularArea {
 public:
  SectorArea(float radius, float arcMeasure) : CircularArea(radius), ArcMeasure(arcMeasure) {}
  config::AreaTypeEnum Type() const override { return config::AreaTypeEnum::Sector; }

  Points SegmentAreaIntersection(engine::Vector2 origin, engine::Vector2 end, engine::Vector2 areaPosition,
                                 engine::Vector2 areaDirection) const override;
  Targets GetTargetsInside(const Targets& targets, engine::Vector2 areaPosition,
                           engine::Vector2 areaDirection) const override;

  float ArcMeasure;  // full opening angle in degrees
};

class PolygonArea : public Area {
 public:
  PolygonArea(Points vertices, float reach) : vertices(std::move(vertices)), reach(reach) {}
  float Reach() const override { return reach; }
  config::AreaTypeEnum Type() const override { return config::AreaTypeEnum::PolygonArea; }

  const Points& Vertices() const { return vertices; }
  Points GetActualVertices(engine::Vector2 position, engine::Vector2 direction) const;
  void Draw(engine::Vector2 areaPosition, engine::Vector2 areaDirection) const;  // debug drawing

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
  Points vertices;  // the last one connects to the first
  float reach;
};

// Its origin is the middle of the first base. It pushes targets away from the point where its legs would meet or, if it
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
