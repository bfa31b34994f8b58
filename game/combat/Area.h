#pragma once
#include <vector>

#include "engine/core/Vector.h"

namespace combat {

struct ITargetable;

// A target as an area sees it: a circle on the ground.
struct Body {
  engine::Vector2 position;
  float radius = 0;
};

// How far the centre of a body can be from the origin of an attack that still hits it. The attack only has to touch it:
//
//     origin o--------- reach --------->(--- radius ---o   ) body
//
// All code that needs this distance gets it from here, so that none of it has to change with a reach or a radius.
inline float HitDistance(float reach, float radius) {
  return reach + radius;
}

// The shape of the area that an attack hits on the ground. It extends from an origin in one direction:
//
// | Shape     | Its origin is                                 | It pushes targets            |
// |-----------|-----------------------------------------------|------------------------------|
// | point     | the point itself                              | straight ahead               |
// | circle    | its centre                                    | away from the origin         |
// | sector    | the corner between its two straight edges     | away from the origin         |
// | trapezium | the middle of the first of its parallel sides | ahead, in line with its legs |
//
// An area doesn't know its origin and direction, so that all hits of an attack can share it. Instead, its functions get
// both as arguments. All positions and directions are in the frame of a room.
class Area {
 public:
  using Targets = std::vector<ITargetable*>;

  virtual ~Area() = default;
  virtual float Reach() const = 0;  // how far it extends from the origin
  virtual bool Touches(const Body& body, engine::Vector2 origin, engine::Vector2 direction) const = 0;
  // Returns the direction in which a target is pushed. `fromOrigin` is its position relative to the origin.
  virtual engine::Vector2 GetKnockbackDirection(engine::Vector2 fromOrigin, engine::Vector2 direction) const = 0;
  // Returns the targets that an attack on this area hits: those whose bodies it touches.
  virtual Targets GetTargetsInside(const Targets& targets, engine::Vector2 origin, engine::Vector2 direction) const;
};

// Hits one target at most, and prefers creatures to items.
class PointArea : public Area {
 public:
  float Reach() const override { return 0; }
  bool Touches(const Body& body, engine::Vector2 origin, engine::Vector2 direction) const override;
  engine::Vector2 GetKnockbackDirection(engine::Vector2 fromOrigin, engine::Vector2 direction) const override;
  Targets GetTargetsInside(const Targets& targets, engine::Vector2 origin, engine::Vector2 direction) const override;
};

class CircularArea : public Area {
 public:
  explicit CircularArea(float radius) : radius(radius) {}
  float Reach() const override { return radius; }
  bool Touches(const Body& body, engine::Vector2 origin, engine::Vector2 direction) const override;
  engine::Vector2 GetKnockbackDirection(engine::Vector2 fromOrigin, engine::Vector2 direction) const override;

 private:
  float radius;
};

class SectorArea : public CircularArea {
 public:
  SectorArea(float radius, float arcMeasure) : CircularArea(radius), arcMeasure(arcMeasure) {}
  bool Touches(const Body& body, engine::Vector2 origin, engine::Vector2 direction) const override;

  const float arcMeasure;  // the angle between its two straight edges, in degrees
};

// Its legs are the sides to the left and right of the origin. Targets are pushed ahead, in line with them:
//
//    gets wider        gets narrower      rectangle
//
//    \    |    /          / | \            |  |  |
//     \   |   /          /  |  \           |  |  |
//      \  |  /          /   |   \          |  |  |
//       origin           origin            origin
class TrapeziumArea : public Area {
 public:
  TrapeziumArea(float originWidth, float endWidth, float length)
      : originWidth(originWidth), endWidth(endWidth), length(length) {}
  float Reach() const override { return length; }
  bool Touches(const Body& body, engine::Vector2 origin, engine::Vector2 direction) const override;
  engine::Vector2 GetKnockbackDirection(engine::Vector2 fromOrigin, engine::Vector2 direction) const override;

  const float originWidth, endWidth, length;

 private:
  std::vector<engine::Vector2> Corners(engine::Vector2 origin, engine::Vector2 direction) const;
};

}  // namespace combat
