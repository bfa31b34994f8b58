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
  // Both ends are included. `angle` is from 0 to 360; anything greater is only found in arcs that pass 0.
  bool IsAngleInside(float angle) const;
  Arc GetInverted() const { return {endAngle, originAngle}; }

 private:
  float originAngle = 0, endAngle = 0;
};

// Several arcs, for example the directions in which a creature can't leap.
//
// A new arc replaces those that it touches, and is extended so that it also covers them: (10, 20) and (15, 30) become
// (10, 30). But it replaces no more than four, which Add lists. If there are more, they stay as they are, although the
// new arc covers them: (10, 20), (30, 40) and (0, 50) become (30, 40), (0, 50). To replace them as well would change
// where creatures leap.
class ArcsUnion {
 public:
  ArcsUnion() = default;
  explicit ArcsUnion(const std::vector<Arc>& list);

  void Add(const Arc& added);
  void Add(const ArcsUnion& other);

  bool IsEmpty() const { return arcs.empty(); }
  bool IsFull() const;  // whether it is a single arc from 0 to 360
  bool IsAngleInside(float angle) const;
  const std::vector<Arc>& GetList() const { return arcs; }
  // What the arcs leave free, if they were added in the order of their angles. This goes from the end of each arc to
  // the beginning of the next one in the list.
  ArcsUnion GetInverted() const;
  float RandomAngleInArcs(engine::Random& random) const;

 private:
  std::vector<Arc> arcs;  // in the order in which they were added
};

}  // namespace foundation
