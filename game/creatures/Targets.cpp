#include "game/creatures/Targets.h"

#include <algorithm>
#include <initializer_list>
#include <limits>

#include "game/combat/Attack.h"
#include "game/creatures/monsters/BaseMonster.h"

namespace creatures {

namespace {

using MonsterLists = std::initializer_list<const world::Room::MonsterList*>;

// Returns the closest or farthest monster in reach, or null. If several are equally far away, the first one wins.
BaseMonster* FindMonster(BaseCreature& attacker, MonsterLists lists, float reach, Preference preference) {
  const bool wantsClosest = preference == Preference::Closest;
  BaseMonster* best = nullptr;
  // Distances are squared, which is enough to compare them. Any monster in reach is better than this first value.
  float bestDistance = wantsClosest ? std::numeric_limits<float>::max() : 0;
  for (const world::Room::MonsterList* monsters : lists) {
    for (const auto& monster : *monsters) {
      if (!monster || !monster->IsAlive()) continue;
      const float distance = engine::LengthSquared(monster->LocalPosition() - attacker.LocalPosition());
      const float hitDistance = monster->HitDistance(reach);  // large monsters can be hit from farther away
      if (distance > hitDistance * hitDistance) continue;
      const bool isBetter = wantsClosest ? distance < bestDistance : distance > bestDistance;
      if (!isBetter) continue;
      best = monster.Get();
      bestDistance = distance;
    }
  }
  return best;
}

}  // namespace

combat::Area::Targets GetPossibleTargets(BaseCreature& attacker, const combat::Attack& attack) {
  combat::Area::Targets found;
  attacker.GetPossibleTargets(found, attacker.Position2D(), attack.Reach());
  return found;
}

bool HasPossibleTargetsInSkillRange(BaseCreature& attacker, const combat::Attack& attack) {
  const world::Room* room = attacker.CurrentRoom();
  if (!room) return false;
  const MonsterLists all = {&room->OrdinaryMonsters, &room->ZergMonsters, &room->ArenaOpponents};
  return FindMonster(attacker, all, attack.Reach(), Preference::Closest) != nullptr;
}

world::ITargetable* GetNextTargetInDistance(BaseCreature& attacker, float reach, Preference preference) {
  const world::Room* room = attacker.CurrentRoom();
  if (!room) return nullptr;
  if (!room->ArenaOpponents.empty()) return FindMonster(attacker, {&room->ArenaOpponents}, reach, preference);
  return FindMonster(attacker, {&room->ZergMonsters, &room->OrdinaryMonsters}, reach, preference);
}

combat::Area::Targets GetTargetsInDistance(BaseCreature& attacker, float squaredDistance) {
  combat::Area::Targets found;
  const world::Room* room = attacker.CurrentRoom();
  if (!room) return found;
  for (const auto* monsters : {&room->OrdinaryMonsters, &room->ZergMonsters}) {
    for (const auto& monster : *monsters) {
      if (!monster || !monster->IsAlive()) continue;
      const engine::Vector2 toMonster = monster->LocalPosition() - attacker.LocalPosition();
      if (engine::LengthSquared(toMonster) < squaredDistance) found.push_back(monster.Get());
    }
  }
  return found;
}

bool IsAmong(const world::Room::MonsterList& monsters, const world::ITargetable& target) {
  return std::ranges::any_of(monsters, [&](auto& monster) { return monster.Get() == &target; });
}

}  // namespace creatures
