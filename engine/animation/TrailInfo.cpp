#include "engine/animation/TrailInfo.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// An attack can turn a weapon by 50 degrees in a sixtieth of a second.
constexpr float posesPerSecond = 240;

// From the hand, at 0, to the tip. Most weapons point up: a sword may reach from -0.2 to 1. A few hang down, from 0.2
// to -1, and their length is negative. A bow reaches equally far in both directions and counts as pointing up.
float LengthOf(const Box& weapon) {
  const float top = weapon.Max().y, bottom = weapon.Min().y;
  const bool hangsDown = -bottom > 2 * top;
  return hangsDown ? bottom : top;
}

}  // namespace

TrailInfo::TrailInfo(const Clip& clip, const Model& model, const WeaponEdge& edge) {
  const Clip::Event* show = clip.FindEvent("TrailShowEvent");
  const Clip::Event* hide = clip.FindEvent("TrailHideEvent");
  const int part = FindPart(model.Skeleton(), edge.weapon);
  if (!show || !hide || show->time >= hide->time || part < 0) return;
  timeStart = show->time;
  timeEnd = hide->time;

  const float length = LengthOf(model.Bounds(part));
  const int steps = static_cast<int>(std::ceil((timeEnd - timeStart) * clip.length * posesPerSecond));
  std::vector<PartPose> pose(model.Skeleton().size());
  std::vector<Matrix> matrices;
  for (int i = 0; i <= steps; ++i) {
    const float fraction = static_cast<float>(i) / static_cast<float>(steps);
    clip.Pose(model.Skeleton(), Lerp(timeStart, timeEnd, fraction), pose);
    PlaceParts(model.Skeleton(), pose, {}, matrices);
    const Matrix& transform = matrices[static_cast<size_t>(part)];
    poses.push_back({transform.TransformPoint({0, length * edge.borders.x, edge.forwardOffset}),
                     transform.TransformPoint({0, length * edge.borders.y, edge.forwardOffset})});
  }
}

bool TrailInfo::IsShownBetween(float from, float to) const {
  if (!IsAssigned()) return false;
  const bool lastsUntilEnd = timeEnd >= 1;  // then it also continues while the creature stays in the last pose
  return to >= timeStart && (from < timeEnd || lastsUntilEnd);
}

TrailInfo::Pose TrailInfo::At(float time) const {
  const float position = InverseLerp(timeStart, timeEnd, time) * static_cast<float>(poses.size() - 1);
  const auto before = static_cast<size_t>(position);
  const size_t after = std::min(before + 1, poses.size() - 1);
  const float fraction = position - static_cast<float>(before);
  return {Lerp(poses[before].inner, poses[after].inner, fraction),
          Lerp(poses[before].outer, poses[after].outer, fraction)};
}

}  // namespace engine
