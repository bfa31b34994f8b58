#include "game/foundation/geometry/Arc.h"

#include <algorithm>
#include <cmath>

#include "game/foundation/Log.h"
#include "game/foundation/Numbers.h"

namespace foundation {

// Returns the same direction as an angle greater than the origin.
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
  const float wrapped = angle < originAngle ? angle + 360 : angle;
  return originAngle <= wrapped && wrapped <= endAngle;
}

// Several arcs

ArcsUnion::ArcsUnion(const std::vector<Arc>& list) {
  for (const Arc& arc : list) Add(arc);
}

void ArcsUnion::Add(const Arc& arc) {
  // There are four ways in which another arc can touch the new one. An arc can do so in several of them.
  const auto beginsInside =
      std::ranges::find_if(arcs, [&](const Arc& a) { return arc.IsAngleInside(a.OriginAngle()); });
  const auto endsInside = std::ranges::find_if(arcs, [&](const Arc& a) { return arc.IsAngleInside(a.EndAngle()); });
  const auto coversOrigin =
      std::ranges::find_if(arcs, [&](const Arc& a) { return a.IsAngleInside(arc.OriginAngle()); });
  const auto coversEnd = std::ranges::find_if(arcs, [&](const Arc& a) { return a.IsAngleInside(arc.EndAngle()); });

  // Only arcs that stick out of the new one make it longer.
  Arc merged = arc;
  if (coversOrigin != arcs.end()) merged.SetOriginAngle(coversOrigin->OriginAngle());
  if (coversEnd != arcs.end()) merged.SetEndAngle(coversEnd->EndAngle());

  std::vector<Arc> remaining;
  for (auto other = arcs.begin(); other != arcs.end(); ++other) {
    const bool isMerged = other == beginsInside || other == endsInside || other == coversOrigin || other == coversEnd;
    if (!isMerged) remaining.push_back(*other);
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
