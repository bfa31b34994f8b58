/*
 * Picks what an attack is aimed at from the living monsters in the hero's current room.
 * FindPayloadTargets chooses the strategy: a volley collects several monsters, while other
 * payloads end in a list with one entry. The single-target searches share FindMonstersInReach and
 * differ in how they rank its result. Nothing is kept between calls.
 */
#include "game/creatures/hero/Targets.h"

#include <algorithm>
#include <initializer_list>

#include "game/creatures/hero/HeavyAttackers.h"
#include "game/creatures/monsters/BaseMonster.h"

namespace creatures {

namespace {

// Keeps the order of the lists and of the monsters in them, which decides who gets into a volley
// and who wins a tie. Skips references that are empty.
std::vector<BaseMonster*> FindLiving(std::initializer_list<const RoomMonsters::List*> lists) {
  std::vector<BaseMonster*> living;
  for (const RoomMonsters::List* monsters : lists) {
    for (const auto& monster : *monsters) {
      if (monster && monster->IsAlive()) living.push_back(monster.Get());
    }
  }
  return living;
}

// Returns the first monsters that are close enough, not the closest ones.
combat::Area::Targets FindMonstersForVolley(BaseCreature& hero, const combat::Payload& volley) {
  if (!hero.CurrentRoom()) return {};
  // A value of 25 covers monsters less than 5 away.
  const float squaredReach = volley.Reach();  // the tables give the range of a volley as the square of the distance
  const RoomMonsters& room = MonstersIn(*hero.CurrentRoom());
  combat::Area::Targets found;
  for (BaseMonster* monster : FindLiving({&room.ordinaryMonsters, &room.zergMonsters})) {
    const engine::Vector2 offset = monster->LocalPosition() - hero.LocalPosition();
    if (engine::LengthSquared(offset) < squaredReach) found.push_back(monster);
  }
  // The minimum keeps resize from padding the list with nulls: with a volley size of 5 and 3
  // monsters found, 3 remain.
  found.resize(std::min(found.size(), static_cast<size_t>(volley.volleySize)));
  return found;
}

float DistanceTo(BaseMonster& monster, BaseCreature& hero) {
  return engine::Distance(monster.LocalPosition(), hero.LocalPosition());
}

std::vector<BaseMonster*> FindMonstersInReach(BaseCreature& hero, float reach) {
  if (!hero.CurrentRoom()) return {};
  const RoomMonsters& room = MonstersIn(*hero.CurrentRoom());
  // In an arena, the opponents are the only targets.
  const bool isArena = !room.arenaOpponents.empty();
  std::vector<BaseMonster*> monsters =
      isArena ? FindLiving({&room.arenaOpponents}) : FindLiving({&room.zergMonsters, &room.ordinaryMonsters});
  // Each monster converts the reach into its own limit, so the same reach can include one monster
  // and exclude another at equal distance.
  std::erase_if(monsters,
                [&](BaseMonster* monster) { return DistanceTo(*monster, hero) > monster->AttackDistance(reach); });
  return monsters;
}

}  // namespace

combat::ITargetable* FindMonsterInReach(BaseCreature& hero, float reach, Preference preference) {
  const std::vector<BaseMonster*> monsters = FindMonstersInReach(hero, reach);
  // Without monsters, the searches below would return the end iterator, which must not be
  // dereferenced.
  if (monsters.empty()) return nullptr;
  const auto distance = [&hero](BaseMonster* monster) { return DistanceTo(*monster, hero); };
  return preference == Preference::Closest ? *std::ranges::min_element(monsters, {}, distance)
                                           : *std::ranges::max_element(monsters, {}, distance);
}

BaseMonster* FindTargetWithMostHits(BaseCreature& hero, const combat::Payload& payload, float reach) {
  const std::vector<BaseMonster*> monsters = FindMonstersInReach(hero, reach);
  // Tries the payload's area as if aimed at this monster. A ranged area starts at the target, any
  // other at the hero. Only monsters in reach are counted, even if the area touches others.
  const auto countHits = [&](BaseMonster& target) {
    const engine::Vector2 origin = payload.IsRanged() ? target.LocalPosition() : hero.LocalPosition();
    const engine::Vector2 direction = target.LocalPosition() - hero.LocalPosition();
    return std::ranges::count_if(monsters, [&](BaseMonster* monster) {
      return payload.area->Touches({monster->LocalPosition(), monster->Radius()}, origin, direction);
    });
  };
  // Pairs compare by their first value, then by the second. Three hits at distance 4 give (-3, 4),
  // which beats two hits at distance 1, (-2, 1); equal hits leave the choice to distance.
  const auto best = std::ranges::min_element(
      monsters, {}, [&](BaseMonster* monster) { return std::pair{-countHits(*monster), DistanceTo(*monster, hero)}; });
  return best == monsters.end() ? nullptr : *best;
}

combat::Area::Targets FindPayloadTargets(BaseCreature& hero, const combat::Payload& payload,
                                         combat::AttackPart::TargetingTypes type) {
  using Types = combat::AttackPart::TargetingTypes;
  const bool isVolley = payload.volleySize > 0;
  // Comes first, so a volley ignores the targeting type.
  if (isVolley) return FindMonstersForVolley(hero, payload);
  if (type == Types::Self) return {&hero};
  if (type == Types::Farthest) return {FindMonsterInReach(hero, payload.Reach(), Preference::Farthest)};

  if (payload.HasOwnDamage() && type == Types::Closest) {
    BaseMonster* heavyAttacker = FindHeavyAttacker(hero, payload.Reach());
    // If both searches fail, the list still has one entry, which is null.
    return {heavyAttacker ? heavyAttacker : FindTargetWithMostHits(hero, payload, payload.Reach())};
  }
  return {FindMonsterInReach(hero, payload.Reach(), Preference::Closest)};
}

}  // namespace creatures
