#pragma once
#include <vector>

#include "engine/core/Random.h"

namespace foundation {

// Directions on the ground, from one angle counter-clockwise to another; 0 degrees is +x, growing towards +y. An arc
// that ends where it begins is the whole circle.
class Arc {
 public:
  Arc(float origin, float end);

  float OriginAngle() const { return originAngle; }
  float EndAngle() const { return endAngle; }  // above the origin: it may be 360 and more
  void SetOriginAngle(float value);
  void SetEndAngle(float value);

  float Measure() const { return endAngle - originAngle; }
  float MiddleAngle() const { return (originAngle + endAngle) / 2; }
  bool IsAngleInside(float angle) const;  // both ends included
  Arc GetInverted() const { return {endAngle, originAngle}; }

 private:
  float originAngle = 0, endAngle = 0;
};

// Several arcs. Those that touch become one, but an arc that covers several keeps all but the first of them beside it.
class ArcsUnion {
 public:
  ArcsUnion() = default;
  explicit ArcsUnion(const std::vector<Arc>& list);

  void Add(const Arc& arc);
  void Add(const ArcsUnion& other);

  bool IsEmpty() const { return arcs.empty(); }
  bool IsFull() const;
  bool IsAngleInside(float angle) const;
  const std::vector<Arc>& GetList() const { return arcs; }
  ArcsUnion GetInverted() const;  // the gaps, if the list is in the order of the angles
  float RandomAngleInArcs(engine::Random& random) const;

 private:
  std::vector<Arc> arcs;
};

}  // namespace foundation
