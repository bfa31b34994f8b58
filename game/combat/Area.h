#pragma once
#include <utility>
#include <vector>

#include "engine/core/Vector.h"
#include "game/config/SkillClass.h"

namespace combat {

// The ground that is hit, in its own frame: it stands at the origin and faces +y. It holds no place, so one shape
// serves every blow of an attack.
class Area {
 public:
  virtual ~Area() = default;
  virtual float Reach() const = 0;  // how far it extends from the origin
  virtual config::AreaTypeEnum Type() const = 0;
};

class CircularArea : public Area {
 public:
  explicit CircularArea(float radius) : radius(radius) {}
  float Reach() const override { return radius; }
  config::AreaTypeEnum Type() const override { return config::AreaTypeEnum::Circular; }

 protected:
  float radius;
};

class PointArea : public CircularArea {
 public:
  PointArea() : CircularArea(0) {}
  config::AreaTypeEnum Type() const override { return config::AreaTypeEnum::Dot; }
};

class SectorArea : public CircularArea {
 public:
  SectorArea(float radius, float arcMeasure) : CircularArea(radius), ArcMeasure(arcMeasure) {}
  config::AreaTypeEnum Type() const override { return config::AreaTypeEnum::Sector; }

  float ArcMeasure;  // the whole opening in degrees
};

class PolygonArea : public Area {
 public:
  PolygonArea(std::vector<engine::Vector2> vertices, float reach) : vertices(std::move(vertices)), reach(reach) {}
  float Reach() const override { return reach; }
  config::AreaTypeEnum Type() const override { return config::AreaTypeEnum::PolygonArea; }

 protected:
  std::vector<engine::Vector2> vertices;  // the outline closes by itself
  float reach;
};

// Its origin stands in the middle of the first base.
class TrapeziumArea : public PolygonArea {
 public:
  TrapeziumArea(float originWidth, float endWidth, float distance)
      : PolygonArea({{originWidth / 2, 0}, {endWidth / 2, distance}, {-endWidth / 2, distance}, {-originWidth / 2, 0}},
                    distance),
        OriginWidth(originWidth),
        EndWidth(endWidth) {}
  config::AreaTypeEnum Type() const override { return config::AreaTypeEnum::Trapezium; }

  float OriginWidth, EndWidth;
};

class RectangularArea : public TrapeziumArea {
 public:
  RectangularArea(float width, float height) : TrapeziumArea(width, width, height) {}
  config::AreaTypeEnum Type() const override { return config::AreaTypeEnum::RectangularArea; }
};

}  // namespace combat
