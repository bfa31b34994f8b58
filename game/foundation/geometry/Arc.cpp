#include "game/foundation/geometry/Arc.h"

#include <algorithm>
#include <cmath>

#include "game/foundation/Log.h"
#include "game/foundation/Numbers.h"

namespace foundation {

// One arc

Arc::Arc(float origin, float end) : originAngle(std::fmod(origin, 360.0f)), endAngle(std::fmod(end, 360.0f)) {
  if (endAngle <= originAngle) endAngle += 360;
}

bool Arc::IsAngleInside(float angle) const {
  if (IsFloatsEqual(angle, originAngle) || IsFloatsEqual(angle, endAngle)) return true;
  // An arc that passes 0 counts on from 360. Arc(350, 10) ends at 370, and 5 is at 365.
  const float onArc = angle < originAngle ? angle + 360 : angle;
  return originAngle <= onArc && onArc <= endAngle;
}

// Several arcs

ArcsUnion::ArcsUnion(const std::vector<Arc>& list) {
  for (const Arc& arc : list) Add(arc);
}

void ArcsUnion::Add(const Arc& added) {
  const auto findFirst = [&](auto condition) {  // null if there is none
    const auto found = std::ranges::find_if(arcs, condition);
    return found == arcs.end() ? nullptr : &*found;
  };
  // These two may reach beyond the new arc, at its beginning and at its end.
  const Arc* before = findFirst([&](const Arc& arc) { return arc.IsAngleInside(added.OriginAngle()); });
  const Arc* after = findFirst([&](const Arc& arc) { return arc.IsAngleInside(added.EndAngle()); });
  // These two begin or end within the new arc.
  const Arc* beginsInside = findFirst([&](const Arc& arc) { return added.IsAngleInside(arc.OriginAngle()); });
  const Arc* endsInside = findFirst([&](const Arc& arc) { return added.IsAngleInside(arc.EndAngle()); });

  const Arc extended(before ? before->OriginAngle() : added.OriginAngle(),
                     after ? after->EndAngle() : added.EndAngle());
  std::vector<Arc> remaining;
  for (const Arc& arc : arcs) {
    const bool isReplaced = &arc == before || &arc == after || &arc == beginsInside || &arc == endsInside;
    if (!isReplaced) remaining.push_back(arc);
  }
  remaining.push_back(extended);
  arcs = std::move(remaining);
}

void ArcsUnion::Add(const ArcsUnion& other) {
  for (const Arc& arc : std::vector(other.arcs)) Add(arc);  // copied, as `other` may be this union
}

bool ArcsUnion::IsFull() const {
  return arcs.size() == 1 && arcs[0].OriginAngle() == 0 && arcs[0].EndAngle() == 360;
}

bool ArcsUnion::IsAngleInside(float angle) const {
  return std::ranges::any_of(arcs, [&](const Arc& arc) { return arc.IsAngleInside(angle); });
}

ArcsUnion ArcsUnion::GetInverted() const {
  if (IsFull()) return {};
  if (IsEmpty()) return ArcsUnion({Arc(0, 360)});

  ArcsUnion gaps;
  for (size_t i = 0; i < arcs.size(); ++i) {
    // After the last arc comes the first. If there is only one, this gives everything outside it.
    const Arc& next = arcs[(i + 1) % arcs.size()];
    gaps.Add(Arc(arcs[i].EndAngle(), next.OriginAngle()));
  }
  return gaps;
}

float ArcsUnion::RandomAngleInArcs(engine::Random& random) const {
  if (IsEmpty()) {
    LOG_ERROR("Trying to get a random angle in an empty union of arcs");
    return 0;
  }
  float total = 0;
  for (const Arc& arc : arcs) total += arc.Measure();
  // Goes this far along the arcs, as if they were laid end to end.
  float distance = total * static_cast<float>(random.NextDouble());
  for (const Arc& arc : arcs) {
    if (distance <= arc.Measure()) return arc.OriginAngle() + distance;
    distance -= arc.Measure();
  }
  LOG_ERROR("RandomAngleInArcs works incorrectly.");
  return 0;
}

}  // namespace foundation
