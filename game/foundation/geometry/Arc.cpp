#include "game/foundation/geometry/Arc.h"

#include <algorithm>
#include <cmath>

#include "game/foundation/Log.h"
#include "game/foundation/Numbers.h"

namespace foundation {

namespace {

// The angle in the range (origin, origin + 360].
float WrapBeyond(float origin, float angle) {
  const float end = std::fmod(angle, 360.0f);
  return end > origin ? end : end + 360;
}

}  // namespace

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

ArcsUnion::ArcsUnion(const std::vector<Arc>& list) {
  for (const Arc& arc : list) Add(arc);
}

// Merges at most one arc for each of these cases: its origin is inside the new arc, its end is inside the new arc, it
// contains the new origin, it contains the new end.
void ArcsUnion::Add(const Arc& arc) {
  std::vector<bool> isMerged(arcs.size());
  const auto merge = [&](auto matches) -> const Arc* {
    const auto found = std::ranges::find_if(arcs, matches);
    if (found == arcs.end()) return nullptr;
    isMerged[static_cast<size_t>(found - arcs.begin())] = true;
    return &*found;
  };
  merge([&](const Arc& other) { return arc.IsAngleInside(other.OriginAngle()); });
  merge([&](const Arc& other) { return arc.IsAngleInside(other.EndAngle()); });
  const Arc* containsOrigin = merge([&](const Arc& other) { return other.IsAngleInside(arc.OriginAngle()); });
  const Arc* containsEnd = merge([&](const Arc& other) { return other.IsAngleInside(arc.EndAngle()); });

  Arc merged = arc;
  if (containsOrigin) merged.SetOriginAngle(containsOrigin->OriginAngle());
  if (containsEnd) merged.SetEndAngle(containsEnd->EndAngle());

  std::vector<Arc> remaining;
  for (size_t i = 0; i < arcs.size(); ++i) {
    if (!isMerged[i]) remaining.push_back(arcs[i]);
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
  ArcsUnion gaps;
  if (IsFull()) return gaps;
  if (IsEmpty()) gaps.Add(Arc(0, 360));
  for (size_t i = 0; i < arcs.size(); ++i) gaps.Add(Arc(arcs[i].EndAngle(), arcs[(i + 1) % arcs.size()].OriginAngle()));
  return gaps;
}

float ArcsUnion::RandomAngleInArcs(engine::Random& random) const {
  if (IsEmpty()) {
    LOG_ERROR("Trying to get a random angle in an empty union of arcs");
    return 0;
  }
  float total = 0;
  for (const Arc& arc : arcs) total += arc.Measure();
  float distance = total * static_cast<float>(random.NextDouble());
  for (const Arc& arc : arcs) {
    if (distance <= arc.Measure()) return arc.OriginAngle() + distance;
    distance -= arc.Measure();
  }
  LOG_ERROR("RandomAngleInArcs works incorrectly.");
  return 0;
}

}  // namespace foundation
