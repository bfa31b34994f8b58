#include "game/foundation/geometry/Arc.h"

#include <algorithm>
#include <cmath>
#include <optional>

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

// If the second arc begins inside the first, returns the arc that covers both.
static std::optional<Arc> Extend(const Arc& first, const Arc& second) {
  // How far the second begins behind the origin of the first, from 0 to 360. Without the two extra turns, it could be
  // negative.
  const float offset = std::fmod(second.OriginAngle() - first.OriginAngle() + 720, 360.0f);
  constexpr float tolerance = 0.001f;
  if (offset > first.Measure() + tolerance) return std::nullopt;

  const float measure = std::max(first.Measure(), offset + second.Measure());
  if (measure >= 360 - tolerance) return Arc(0, 360);  // the whole circle, as IsFull() expects it
  return Arc(first.OriginAngle(), first.OriginAngle() + measure);
}

// Returns the arc that covers both, or nothing if they don't touch.
static std::optional<Arc> Merge(const Arc& a, const Arc& b) {
  const std::optional<Arc> merged = Extend(a, b);
  return merged ? merged : Extend(b, a);
}

// Several arcs

ArcsUnion::ArcsUnion(const std::vector<Arc>& list) {
  for (const Arc& arc : list) Add(arc);
}

void ArcsUnion::Add(Arc added) {
  // `added` grows by each arc that it touches, and replaces them all.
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

float ArcsUnion::NextAngleInside(float angle) const {
  if (IsAngleInside(angle)) return angle;
  const auto next = std::ranges::upper_bound(arcs, angle, {}, &Arc::OriginAngle);
  return next == arcs.end() ? arcs.front().OriginAngle() : next->OriginAngle();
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
  // Goes this far along the arcs, as if they followed each other without gaps.
  float distance = total * static_cast<float>(random.NextDouble());
  for (const Arc& arc : arcs) {
    if (distance <= arc.Measure()) return arc.OriginAngle() + distance;
    distance -= arc.Measure();
  }
  LOG_ERROR("RandomAngleInArcs works incorrectly.");
  return 0;
}

}  // namespace foundation
