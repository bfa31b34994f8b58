#include "engine/animation/TrailInfo.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// An attack can turn a weapon by 50 degrees in a sixtieth of a second.
constexpr float posesPerSecond = 240;

// From the hand to the tip; negative for the few weapons that hang down instead of pointing up in their own space.
float LengthOf(const Box& weapon) {
  const float top = weapon.Max().y, bottom = weapon.Min().y;
  return -bottom > 2 * top ? bottom : top;  // a bow is as long on both sides and counts as pointing up
}

}  // namespace

TrailInfo::TrailInfo(const Clip& clip, const Model& model, const WeaponEdge& edge) {
  const Clip::Event* show = clip.FindEvent("TrailShowEvent");
  const Clip::Event* hide = clip.FindEvent("TrailHideEvent");
  const int part = FindPart(model.Skeleton(), edge.weapon);
  if (!show || !hide || show->time >= hide->time || part < 0) return;
  TimeStart = show->time;
  TimeEnd = hide->time;

  const float length = LengthOf(model.Bounds(part));
  const int steps = static_cast<int>(std::ceil((TimeEnd - TimeStart) * clip.length * posesPerSecond));
  std::vector<PartPose> pose(model.Skeleton().size());
  std::vector<Matrix> matrices;
  for (int i = 0; i <= steps; ++i) {
    const float fraction = static_cast<float>(i) / static_cast<float>(steps);
    clip.Pose(model.Skeleton(), Lerp(TimeStart, TimeEnd, fraction), pose);
    PlaceParts(model.Skeleton(), pose, {}, matrices);
    const Matrix& transform = matrices[static_cast<size_t>(part)];
    Poses.push_back({transform.TransformPoint({0, length * edge.borders.x, edge.forwardOffset}),
                     transform.TransformPoint({0, length * edge.borders.y, edge.forwardOffset})});
  }
}

bool TrailInfo::IsShownBetween(float from, float to) const {
  const bool isHeld = TimeEnd >= 1;
  return IsAssigned() && to >= TimeStart && (from < TimeEnd || isHeld);
}

TrailInfo::Pose TrailInfo::At(float time) const {
  const float position = InverseLerp(TimeStart, TimeEnd, time) * static_cast<float>(Poses.size() - 1);
  const auto before = static_cast<size_t>(position);
  const size_t after = std::min(before + 1, Poses.size() - 1);
  const float fraction = position - static_cast<float>(before);
  return {Lerp(Poses[before].inner, Poses[after].inner, fraction),
          Lerp(Poses[before].outer, Poses[after].outer, fraction)};
}

}  // namespace engine
