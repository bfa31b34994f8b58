#include "game/creatures/Targets.h"

#include <algorithm>
#include <limits>

#include "game/combat/Attack.h"
#include "game/creatures/monsters/BaseMonster.h"

namespace creatures {

namespace {

struct Found {
  BaseMonster* target = nullptr;
  float distance;  // squared
};

Found GetDistanceExtremumTarget(BaseCreature& seeker, const world::Room::MonsterList& monsters, float reach,
                                bool closest) {
  Found best{.distance = closest ? std::numeric_limits<float>::max() : 0};
  const engine::Vector2 position = seeker.LocalPosition();
  for (const auto& monster : monsters) {
    if (!monster || !monster->IsAvailable()) continue;
    const float distance = engine::LengthSquared(monster->LocalPosition() - position);
    const bool isBetter = closest ? distance < best.distance : distance > best.distance;
    const float hitDistance = monster->HitDistance(reach);
    if (isBetter && distance <= hitDistance * hitDistance) best = {monster.Get(), distance};
  }
  return best;
}

}  // namespace

world::ITargetable* GetNextTargetInDistance(BaseCreature& seeker, float distance, bool closest) {
  const world::Room* room = seeker.CurrentRoom();
  if (!room) return nullptr;
  const auto find = [&](const world::Room::MonsterList& monsters) {
    return GetDistanceExtremumTarget(seeker, monsters, distance, closest);
  };
  if (!room->ArenaOpponents.empty()) return find(room->ArenaOpponents).target;
  const Found ordinary = find(room->OrdinaryMonsters), zerg = find(room->ZergMonsters);
  const bool isOrdinary = closest ? ordinary.distance < zerg.distance : ordinary.distance > zerg.distance;
  return isOrdinary ? ordinary.target : zerg.target;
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
    if (GetDistanceExtremumTarget(seeker, *monsters, reach, true).target) return true;
  }
  return false;
}

}  // namespace creatures
