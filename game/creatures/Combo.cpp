/*
 * Plans the follow-ups of a combo and picks whom an attack should hit. PrepareComboAttackSeries
 * chains attacks by matching the pose in which one ends with the pose in which the next starts,
 * drawing at random among those that fit. GetComboTarget measures the creatures around the
 * attacker through FindTargets, then narrows them by distance, reach, angle and cover. Neither
 * function keeps state between calls.
 */
#include "game/creatures/Combo.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Object.h"
#include "game/creatures/Targets.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/geometry/Ground.h"

namespace creatures {

namespace {

constexpr size_t longestSeries = 4;
constexpr int anyPose = static_cast<int>(config::ComboPose::Free);
constexpr float widestAngle = 45, hidingAngle = 7.5f;  // degrees to either side

struct TargetInfo {
  world::ITargetable* target;
  float distance, angle;  // distance from the attacker, unsigned angle from its facing
  // The distance must be strictly smaller, so a target never hides itself, and two at the same
  // distance don't hide each other.
  bool Hides(const TargetInfo& other) const {
    return distance < other.distance && std::abs(angle - other.angle) < hidingAngle;
  }
};

// Swarm monsters and destructible items aren't worth a combo.
std::vector<TargetInfo> FindTargets(BaseCreature& attacker) {
  const world::Room& room = *attacker.CurrentRoom();
  std::vector<TargetInfo> found;
  // The positions below are local, so the facing has to leave world space before the two can form
  // an angle.
  const engine::Vector2 facing = room.DirWorldToLocal(attacker.Owner().Forward());
  for (world::ITargetable* target : GetPossibleTargets(attacker, *attacker.Attacker().CurrentSkill())) {
    if (!target->IsCreature() || !target->IsAvailable() || IsAmong(room.ZergMonsters, *target)) continue;
    const engine::Vector2 toTarget = target->LocalPosition() - attacker.LocalPosition();
    found.push_back({target, engine::Length(toTarget), std::abs(foundation::GetClockwiseAngle(facing, toTarget))});
  }
  return found;
}

}  // namespace

ComboSeries PrepareComboAttackSeries(const combat::PlayerAttack& first,
                                     const std::vector<std::shared_ptr<const combat::Attack>>& attacks,
                                     engine::Random& random) {
  ComboSeries series;
  int pose = first.OutIndex;
  while (series.size() < longestSeries) {
    const auto comboType = series.empty() ? config::ComboType::Inact : config::ComboType::Act;
    ComboSeries fitting;
    for (auto& attack : attacks) {
      auto candidate = std::dynamic_pointer_cast<const combat::PlayerAttack>(attack);
      if (!candidate || candidate->ComboType != comboType) continue;
      // Unless the last pose was Free, the indices must be equal.
      if (pose == anyPose || candidate->InIndex == pose) fitting.push_back(std::move(candidate));
    }
    // This also keeps the draw below from indexing an empty list. The series stays empty if not
    // even an `Inact` attack fits.
    if (fitting.empty()) break;
    series.push_back(fitting[static_cast<size_t>(random.Next(static_cast<int>(fitting.size())))]);
    pose = series.back()->OutIndex;
  }
  return series;
}

world::ITargetable* GetComboTarget(BaseCreature& attacker, const combat::Attack& attack) {
  const Attacker& attacks = attacker.Attacker();
  const std::vector<TargetInfo> all = FindTargets(attacker);
  std::vector<TargetInfo> reachable;
  std::ranges::copy_if(all, std::back_inserter(reachable), [&](const TargetInfo& info) {
    // Any closer, and the attack would carry the attacker into the target.
    const float minDistance = attacker.Radius() + info.target->Radius() + attacks.GetLungeDistance(attack);
    return info.distance >= minDistance && attacks.CanReach(*info.target, attack) && info.angle <= widestAngle;
  });
  std::ranges::stable_sort(reachable, {}, &TargetInfo::angle);

  // This comes before the test for hiding, so the current target is kept even when another stands
  // in front of it.
  if (std::ranges::find(reachable, attacker.CurrentTarget(), &TargetInfo::target) != reachable.end())
    return attacker.CurrentTarget();
  for (const TargetInfo& info : reachable) {
    // Compares with `all` instead of `reachable`, because a creature too near to be attacked can
    // still hide one behind it.
    if (std::ranges::none_of(all, [&](const TargetInfo& other) { return other.Hides(info); })) return info.target;
  }
  return nullptr;
}

}  // namespace creatures
