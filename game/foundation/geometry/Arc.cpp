#include "game/foundation/geometry/Arc.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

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

// Returns the arc that covers both, or nothing if they don't touch.
static std::optional<Arc> Merge(const Arc& a, const Arc& b) {
  constexpr float tolerance = 0.001f;
  for (const auto& [first, second] : {std::pair(a, b), std::pair(b, a)}) {
    const float start = std::fmod(second.OriginAngle() - first.OriginAngle() + 720, 360.0f);
    const bool beginsInFirst = start <= first.Measure() + tolerance;
    if (!beginsInFirst) continue;
    const float measure = std::max(first.Measure(), start + second.Measure());
    return measure >= 360 ? Arc(0, 360) : Arc(first.OriginAngle(), first.OriginAngle() + measure);
  }
  return std::nullopt;
}

// Several arcs

ArcsUnion::ArcsUnion(const std::vector<Arc>& list) {
  for (const Arc& arc : list) Add(arc);
}

void ArcsUnion::Add(Arc added) {
  std::erase_if(arcs, [&](const Arc& arc) {
    const std::optional<Arc> merged = Merge(arc, added);
    if (merged) added = *merged;
    return merged.has_value();
  });
  arcs.push_back(added);
  std::ranges::sort(arcs, {}, &Arc::OriginAngle);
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
