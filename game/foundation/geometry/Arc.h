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
  void SetOriginAngle(float value);
  void SetEndAngle(float value);

  float Measure() const { return endAngle - originAngle; }
  float MiddleAngle() const { return (originAngle + endAngle) / 2; }
  bool IsAngleInside(float angle) const;  // both ends included
  Arc GetInverted() const { return {endAngle, originAngle}; }

 private:
  float originAngle = 0, endAngle = 0;
};

// A list of arcs, for example the directions in which a creature can't leap. Each new arc is merged with those that it
// touches, and the result is added at the end of the list.
//
// There is one exception. If several arcs are completely inside the new one, only the first of them is merged, and the
// others remain in the list. Merging them as well would change where creatures leap.
class ArcsUnion {
 public:
  ArcsUnion() = default;
  explicit ArcsUnion(const std::vector<Arc>& list);

  void Add(const Arc& arc);
  void Add(const ArcsUnion& other);

  bool IsEmpty() const { return arcs.empty(); }
  bool IsFull() const;  // only true for a single arc from 0 to 360, not for full circles that begin elsewhere
  bool IsAngleInside(float angle) const;
  const std::vector<Arc>& GetList() const { return arcs; }
  ArcsUnion GetInverted() const;  // the gap between each arc and the next in the list, whether they are sorted or not
  float RandomAngleInArcs(engine::Random& random) const;

 private:
  std::vector<Arc> arcs;
};

}  // namespace foundation
