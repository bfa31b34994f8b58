#include "game/creatures/Targets.h"

#include <algorithm>
#include <limits>

#include "game/combat/Attack.h"
#include "game/creatures/monsters/BaseMonster.h"

namespace creatures {

namespace {

struct Found {
  BaseMonster* target = nullptr;
  float distance;  // squared; the worst possible if there is no target
};

bool IsBetter(float distance, float other, Preference preference) {
  return preference == Preference::Closest ? distance < other : distance > other;
}

Found GetDistanceExtremumTarget(BaseCreature& seeker, const world::Room::MonsterList& monsters, float reach,
                                Preference preference) {
  Found best{.distance = preference == Preference::Closest ? std::numeric_limits<float>::max() : 0};
  const engine::Vector2 position = seeker.LocalPosition();
  for (const auto& monster : monsters) {
    if (!monster || !monster->IsAvailable()) continue;
    const float distance = engine::LengthSquared(monster->LocalPosition() - position);
    const float hitDistance = monster->HitDistance(reach);
    if (distance <= hitDistance * hitDistance && IsBetter(distance, best.distance, preference))
      best = {monster.Get(), distance};
  }
  return best;
}

}  // namespace

world::ITargetable* GetNextTargetInDistance(BaseCreature& seeker, float distance, Preference preference) {
  const world::Room* room = seeker.CurrentRoom();
  if (!room) return nullptr;
  const auto find = [&](const world::Room::MonsterList& monsters) {
    return GetDistanceExtremumTarget(seeker, monsters, distance, preference);
  };
  if (!room->ArenaOpponents.empty()) return find(room->ArenaOpponents).target;
  const Found ordinary = find(room->OrdinaryMonsters), zerg = find(room->ZergMonsters);
  return IsBetter(ordinary.distance, zerg.distance, preference) ? ordinary.target : zerg.target;
}

combat::Area::Targets GetTargetsInDistance(BaseCreature& seeker, float squaredDistance) {
  combat::Area::Targets found;
  const world::Room* room = seeker.CurrentRoom();
  if (!room) return found;
  for (const auto* monsters : {&room->OrdinaryMonsters, &room->ZergMonsters}) {
    for (const auto& monster : *monsters) {
      if (!monster || !monster->IsAlive()) continue;
      const engine::Vector2 toMonster = monster->LocalPosition() - seeker.LocalPosition();
      if (engine::LengthSquared(toMonster) < squaredDistance) found.push_back(monster.Get());
    }
  }
  return found;
}

combat::Area::Targets GetPossibleTargets(BaseCreature& attacker, const combat::Attack& attack) {
  combat::Area::Targets found;
  attacker.GetPossibleTargets(found, attacker.Position2D(), attack.Reach());
  return found;
}

bool IsAmong(const world::Room::MonsterList& monsters, const world::ITargetable& target) {
  return std::ranges::any_of(monsters, [&](auto& monster) { return monster.Get() == &target; });
}

bool HasPossibleTargetsInSkillRange(BaseCreature& seeker, const combat::Attack& skill) {
  const world::Room* room = seeker.CurrentRoom();
  if (!room) return false;
  const float reach = skill.Reach();
  for (const auto* monsters : {&room->OrdinaryMonsters, &room->ZergMonsters, &room->ArenaOpponents}) {
    if (GetDistanceExtremumTarget(seeker, *monsters, reach, Preference::Closest).target) return true;
  }
  return false;
}

}  // namespace creatures
