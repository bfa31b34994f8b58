/*
 * Picks targets among the monsters of the attacker's room. Both searches first gather the living
 * ones with FindLiving and then filter them by distance, but each measures reach in its own way.
 * An attacker without a room finds nothing.
 */
#include "game/creatures/Targets.h"

#include <algorithm>
#include <initializer_list>

#include "game/combat/Attack.h"
#include "game/creatures/monsters/BaseMonster.h"

namespace creatures {

namespace {

std::vector<BaseMonster*> FindLiving(std::initializer_list<const RoomMonsters::List*> lists) {
  std::vector<BaseMonster*> living;
  for (const RoomMonsters::List* monsters : lists) {
    for (const auto& monster : *monsters) {
      // Entries can be null, so this is checked before IsAlive.
      if (monster && monster->IsAlive()) living.push_back(monster.Get());
    }
  }
  return living;
}

}  // namespace

combat::ITargetable* FindMonsterInReach(BaseCreature& attacker, float reach, Preference preference) {
  if (!attacker.CurrentRoom()) return nullptr;
  const RoomMonsters& room = MonstersIn(*attacker.CurrentRoom());
  // In an arena, the opponents are the only targets.
  const bool isArena = !room.ArenaOpponents.empty();
  std::vector<BaseMonster*> monsters =
      isArena ? FindLiving({&room.ArenaOpponents}) : FindLiving({&room.ZergMonsters, &room.OrdinaryMonsters});

  const auto distance = [&](BaseMonster* monster) {
    return engine::Distance(monster->LocalPosition(), attacker.LocalPosition());
  };
  // The limit depends on the monster: HitDistance turns the reach into the distance at which this
  // one can be hit.
  std::erase_if(monsters, [&](BaseMonster* monster) { return distance(monster) > monster->HitDistance(reach); });
  // Below, the iterator is dereferenced at once, which needs at least one monster.
  if (monsters.empty()) return nullptr;
  return preference == Preference::Closest ? *std::ranges::min_element(monsters, {}, distance)
                                           : *std::ranges::max_element(monsters, {}, distance);
}

combat::Area::Targets FindMonstersForVolley(BaseCreature& attacker, float squaredReach) {
  if (!attacker.CurrentRoom()) return {};
  const RoomMonsters& room = MonstersIn(*attacker.CurrentRoom());
  combat::Area::Targets found;
  for (BaseMonster* monster : FindLiving({&room.OrdinaryMonsters, &room.ZergMonsters})) {
    const engine::Vector2 offset = monster->LocalPosition() - attacker.LocalPosition();
    // Compares squares of the distance between centres, without HitDistance. With a reach of 4, an
    // offset of (1, 1) gives 2 and is hit, but (2, 0) gives 4 and is not.
    if (engine::LengthSquared(offset) < squaredReach) found.push_back(monster);
  }
  return found;
}

// Compares identity only, so dead monsters count too. A null entry never matches, since the target
// is a reference.
bool IsAmong(const RoomMonsters::List& monsters, const combat::ITargetable& target) {
  return std::ranges::any_of(monsters, [&](auto& monster) { return monster.Get() == &target; });
}

}  // namespace creatures
