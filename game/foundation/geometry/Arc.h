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
  bool IsAngleInside(float angle) const;  // both ends included; `angle` is from 0 to 360
  Arc GetInverted() const { return {endAngle, originAngle}; }

 private:
  float originAngle = 0, endAngle = 0;
};

// A list of arcs, for example the directions in which a creature can't leap. A new arc is merged with those that it
// touches, and the result goes to the end of the list:
//
//   (10, 20), (60, 80) and (15, 30)    become (60, 80), (10, 30)
//   (10, 20), (30, 40) and (0, 50)     become (30, 40), (0, 50)
//
// The second line shows an exception: of several arcs inside the new one, only the first is sure to be removed. To
// remove the others as well would change where creatures leap.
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
  ArcsUnion GetInverted() const;  // the gaps from each arc to the next one in the list
  float RandomAngleInArcs(engine::Random& random) const;

 private:
  std::vector<Arc> arcs;
};

}  // namespace foundation
