#include "game/foundation/geometry/Arc.h"

#include <algorithm>
#include <cmath>

#include "game/foundation/Log.h"
#include "game/foundation/Numbers.h"

namespace foundation {

// Returns the same direction as an angle greater than the origin: 10 becomes 370 if the origin is 350.
static float WrapBeyond(float origin, float angle) {
  const float end = std::fmod(angle, 360.0f);
  return end > origin ? end : end + 360;
}

// One arc

Arc::Arc(float origin, float end) : originAngle(std::fmod(origin, 360.0f)), endAngle(WrapBeyond(originAngle, end)) {}

void Arc::SetOriginAngle(float value) {
  originAngle = std::fmod(value, 360.0f);
  endAngle = WrapBeyond(originAngle, endAngle);
}

void Arc::SetEndAngle(float value) {
  endAngle = WrapBeyond(originAngle, value);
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
  // The first arc in the list that meets a condition, or null
  const auto find = [&](auto condition) {
    const auto found = std::ranges::find_if(arcs, condition);
    return found == arcs.end() ? nullptr : &*found;
  };

  // An arc that contains an end of the new one continues beyond it, so the merged arc becomes longer.
  const Arc* aroundOrigin = find([&](const Arc& arc) { return arc.IsAngleInside(added.OriginAngle()); });
  const Arc* aroundEnd = find([&](const Arc& arc) { return arc.IsAngleInside(added.EndAngle()); });
  Arc merged = added;
  if (aroundOrigin) merged.SetOriginAngle(aroundOrigin->OriginAngle());
  if (aroundEnd) merged.SetEndAngle(aroundEnd->EndAngle());

  // The merged arc replaces these two, and the first ones that begin or end inside the new one.
  const Arc* beginsInside = find([&](const Arc& arc) { return added.IsAngleInside(arc.OriginAngle()); });
  const Arc* endsInside = find([&](const Arc& arc) { return added.IsAngleInside(arc.EndAngle()); });
  std::vector<Arc> remaining;
  for (const Arc& arc : arcs) {
    const bool isReplaced = &arc == aroundOrigin || &arc == aroundEnd || &arc == beginsInside || &arc == endsInside;
    if (!isReplaced) remaining.push_back(arc);
  }
  remaining.push_back(merged);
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
    // After the last arc comes the first. A single arc is its own successor, which gives everything outside it.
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
