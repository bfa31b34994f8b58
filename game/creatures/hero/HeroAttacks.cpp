#include "game/creatures/hero/HeroAttacks.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Object.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/geometry/Ground.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using combat::ComboSeries;

namespace {

constexpr size_t mostFollowers = 4;  // one `Inact` and three `Act` attacks
constexpr int anyPose = static_cast<int>(config::ComboPose::Free);
constexpr float widestAngle = 45, hidingAngle = 7.5f;  // degrees to either side

struct TargetInfo {
  combat::ITargetable* target;
  float distance;  // from the creature that attacks
  float angle;     // between the target and straight ahead, from 0 to 180 degrees, whether it is to the left or right

  bool Hides(const TargetInfo& other) const {
    return distance < other.distance && std::abs(angle - other.angle) < hidingAngle;
  }
};

bool IsZerg(const combat::ITargetable& target) {
  const auto* monster = dynamic_cast<const BaseMonster*>(&target);
  return monster && monster->AgentType() == CreatureAgentType::Zerg;
}

// Finds everyone who may become the next target. Swarm monsters and destructible items aren't worth a combo.
std::vector<TargetInfo> FindTargets(BaseCreature& creature) {
  const world::Room& room = *creature.CurrentRoom();
  const engine::Vector2 ahead = room.DirWorldToLocal(creature.Owner().Forward());
  std::vector<TargetInfo> found;
  for (combat::ITargetable* target : combat::FindTargetsInReach(creature, *creature.Attacker().CurrentAttack())) {
    if (!target->IsCreature() || !target->IsAvailable() || IsZerg(*target)) continue;
    const engine::Vector2 toTarget = target->LocalPosition() - creature.LocalPosition();
    found.push_back({.target = target,
                     .distance = engine::Length(toTarget),
                     .angle = std::abs(foundation::SignedAngle(ahead, toTarget))});
  }
  return found;
}

bool CanHit(BaseCreature& creature, const combat::Attack& attack, const TargetInfo& info) {
  // The attack must not carry the creature into the target.
  const float lunge = creature.Attacker().LungeDistance(attack);
  const bool hasSpace = info.distance >= creature.Radius() + info.target->Radius() + lunge;
  const bool isInFront = info.angle <= widestAngle;
  return hasSpace && isInFront && creature.Attacker().CanReach(*info.target, attack);
}

// Does this target stay where it is when it is hit? Only heavy monsters, bosses and arena opponents do.
bool StandsFirm(const combat::ITargetable* target) {
  const auto* monster = dynamic_cast<const BaseMonster*>(target);
  return monster && !monster->Stats().canBePushed;
}

}  // namespace

void HeroAttacks::Begin() {
  const Attacker::Attack first = hero.Attacker().TakePreparedAttack();
  followUps = PrepareComboAttackSeries(*first, hero.Attacker().basicAttacks, hero.Random());
  Start(first);
}

void HeroAttacks::Update() {
  if (hero.Attacker().Update()) return;
  if (!Continue()) hero.Send(Event::AttackEnded);
}

// Returns false if the combo is over.
bool HeroAttacks::Continue() {
  if (followUps.empty()) return false;
  const Attacker::Attack next = followUps.front();
  combat::ITargetable* target = GetComboTarget(hero, *next);
  if (!target) return false;

  hero.Attacker().End();
  followUps.erase(followUps.begin());
  hero.SetCurrentTarget(target);
  Start(next);
  return true;
}

void HeroAttacks::Start(const Attacker::Attack& attack) {
  hero.Attacker().Begin(attack, followUps.empty() ? nullptr : followUps.front().get());
}

ComboSeries PrepareComboAttackSeries(const combat::Attack& first, const ComboSeries& attacks, engine::Random& random) {
  const auto* start = dynamic_cast<const combat::BasicAttack*>(&first);
  const bool canStartCombo = start && start->comboType == config::ComboType::Static;
  if (!canStartCombo) return {};

  ComboSeries series;
  int pose = start->endPose;
  while (series.size() < mostFollowers) {
    const auto comboType = series.empty() ? config::ComboType::Inact : config::ComboType::Act;
    ComboSeries fitting;
    for (const auto& attack : attacks) {
      const bool hasPose = pose == anyPose || attack->startPose == pose;
      if (attack->comboType == comboType && hasPose) fitting.push_back(attack);
    }
    if (fitting.empty()) break;
    series.push_back(fitting[static_cast<size_t>(random.Next(static_cast<int>(fitting.size())))]);
    pose = series.back()->endPose;
  }
  return series;
}

combat::ITargetable* GetComboTarget(BaseCreature& creature, const combat::Attack& next) {
  if (!StandsFirm(creature.CurrentTarget())) return nullptr;
  const std::vector<TargetInfo> all = FindTargets(creature);
  std::vector<TargetInfo> candidates;
  for (const TargetInfo& info : all) {
    if (!CanHit(creature, next, info)) continue;
    if (info.target == creature.CurrentTarget()) return info.target;
    candidates.push_back(info);
  }

  std::ranges::stable_sort(candidates, {}, &TargetInfo::angle);  // closest to straight ahead first
  for (const TargetInfo& candidate : candidates) {
    // A target can also be hidden by one that the attack can't hit.
    const bool isHidden = std::ranges::any_of(all, [&](const TargetInfo& other) { return other.Hides(candidate); });
    if (!isHidden) return candidate.target;
  }
  return nullptr;
}

}  // namespace creatures
