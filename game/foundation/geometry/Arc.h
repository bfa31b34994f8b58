#pragma once
#include <vector>

#include "engine/core/Random.h"

namespace foundation {

// A range of directions on the ground. It begins at its origin and runs counter-clockwise to its end, in degrees. 0 is
// +x, and angles grow towards +y. An arc that ends where it begins is a full circle.
//
// The end is always greater than the origin. So an arc that passes 0 ends beyond 360: Arc(350, 10) ends at 370.
class Arc {
 public:
  Arc(float origin, float end);

  float OriginAngle() const { return originAngle; }
  float EndAngle() const { return endAngle; }

  float Measure() const { return endAngle - originAngle; }
  float MiddleAngle() const { return (originAngle + endAngle) / 2; }
  bool IsAngleInside(float angle) const;  // `angle` is from 0 to 360. Both ends of the arc are inside.
  Arc GetInverted() const { return {endAngle, originAngle}; }  // the rest of the circle

 private:
  float originAngle = 0, endAngle = 0;
};

// Several arcs with gaps between them, for example all directions in which a creature can't leap.
class ArcsUnion {
 public:
  ArcsUnion() = default;
  explicit ArcsUnion(const std::vector<Arc>& list);

  void Add(Arc added);  // merges it with all arcs that it touches
  void Add(const ArcsUnion& other);

  bool IsEmpty() const { return arcs.empty(); }
  bool IsFull() const;  // whether it is a single arc from 0 to 360
  bool IsAngleInside(float angle) const;
  // Returns the angle itself if it is inside an arc, and otherwise where the next arc begins, counter-clockwise. There
  // must be at least one arc.
  float NextAngleInside(float angle) const;
  const std::vector<Arc>& GetList() const { return arcs; }
  ArcsUnion GetInverted() const;                          // the gaps
  float RandomAngleInArcs(engine::Random& random) const;  // may be greater than 360

 private:
  std::vector<Arc> arcs;  // in the order of their origins; only the last one can pass 0
};

}  // namespace foundation
