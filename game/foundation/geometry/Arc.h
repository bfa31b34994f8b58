#pragma once
#include <vector>

#include "engine/core/Random.h"

namespace foundation {

// A range of directions on the ground, counter-clockwise from one angle to another. 0 degrees is +x, and angles grow
// towards +y. An arc that ends where it begins is a full circle.
class Arc {
 public:
  Arc(float origin, float end);

  float OriginAngle() const { return originAngle; }
  float EndAngle() const { return endAngle; }  // greater than the origin, so it can be 360 or more
  void SetOriginAngle(float value);
  void SetEndAngle(float value);

  float Measure() const { return endAngle - originAngle; }
  float MiddleAngle() const { return (originAngle + endAngle) / 2; }
  bool IsAngleInside(float angle) const;  // both ends included
  Arc GetInverted() const { return {endAngle, originAngle}; }

 private:
  float originAngle = 0, endAngle = 0;
};

// Several arcs. Arcs that touch are merged. But if a new arc covers several others, only the first of them is removed,
// and the rest overlap it.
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
  ArcsUnion GetInverted() const;  // the gaps; the list must be sorted by angle
  float RandomAngleInArcs(engine::Random& random) const;

 private:
  std::vector<Arc> arcs;
};

}  // namespace foundation
