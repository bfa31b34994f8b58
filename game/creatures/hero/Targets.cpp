#include "game/creatures/hero/Targets.h"

#include <algorithm>
#include <initializer_list>

#include "engine/scene/Object.h"
#include "game/combat/SkillEffect.h"
#include "game/creatures/DangerMark.h"
#include "game/creatures/monsters/BaseMonster.h"

namespace creatures {

namespace {

std::vector<BaseMonster*> FindLiving(std::initializer_list<const RoomMonsters::List*> lists) {
  std::vector<BaseMonster*> living;
  for (const RoomMonsters::List* monsters : lists) {
    for (const auto& monster : *monsters) {
      if (monster && monster->IsAlive()) living.push_back(monster.Get());
    }
  }
  return living;
}

// Returns the first monsters that are close enough, not the closest ones. Only for volleys, `Reach` is a squared
// distance: with a reach of 4, they hit monsters that are closer than 2.
combat::Area::Targets FindMonstersForVolley(BaseCreature& hero, const combat::Payload& volley) {
  if (!hero.CurrentRoom()) return {};
  const RoomMonsters& room = MonstersIn(*hero.CurrentRoom());
  combat::Area::Targets found;
  for (BaseMonster* monster : FindLiving({&room.ordinaryMonsters, &room.zergMonsters})) {
    const engine::Vector2 offset = monster->LocalPosition() - hero.LocalPosition();
    if (engine::LengthSquared(offset) < volley.Reach()) found.push_back(monster);
  }
  found.resize(std::min(found.size(), static_cast<size_t>(volley.volleySize)));
  return found;
}

bool StopsItsTarget(const combat::Payload& payload) {
  return std::ranges::any_of(payload.sideEffects, [](const auto& effect) {
    return dynamic_cast<const combat::StunEffect*>(effect.get()) ||
           dynamic_cast<const combat::KnockbackEffect*>(effect.get());
  });
}

const combat::Payload* FindStop(const combat::Attack& attack, bool isDamageEnough) {
  const auto stopsBlow = [isDamageEnough](const combat::Payload& payload) {
    return StopsItsTarget(payload) || (isDamageEnough && payload.baseDamage > 0);
  };
  for (const combat::AttackPart& part : attack.parts) {
    const auto found = std::ranges::find_if(part.payloads, stopsBlow);
    if (found != part.payloads.end()) return &*found;
  }
  return nullptr;
}

}  // namespace

combat::ITargetable* FindMonsterInReach(BaseCreature& hero, float reach, Preference preference) {
  if (!hero.CurrentRoom()) return nullptr;
  const RoomMonsters& room = MonstersIn(*hero.CurrentRoom());
  // In an arena, the opponents are the only targets.
  const bool isArena = !room.arenaOpponents.empty();
  std::vector<BaseMonster*> monsters =
      isArena ? FindLiving({&room.arenaOpponents}) : FindLiving({&room.zergMonsters, &room.ordinaryMonsters});

  const auto distance = [&](BaseMonster* monster) {
    return engine::Distance(monster->LocalPosition(), hero.LocalPosition());
  };
  std::erase_if(monsters, [&](BaseMonster* monster) { return distance(monster) > monster->AttackDistance(reach); });
  if (monsters.empty()) return nullptr;
  return preference == Preference::Closest ? *std::ranges::min_element(monsters, {}, distance)
                                           : *std::ranges::max_element(monsters, {}, distance);
}

BaseMonster* FindHeavyAttacker(BaseCreature& hero, float reach) {
  if (!hero.CurrentRoom()) return nullptr;
  std::vector<BaseMonster*> attackers = MonstersIn(*hero.CurrentRoom()).All();
  std::erase_if(attackers, [&](BaseMonster* monster) {
    const auto* mark = monster->Owner().Get<DangerMark>();
    const float distance = engine::Distance(monster->LocalPosition(), hero.LocalPosition());
    return !monster->IsAlive() || !mark || !mark->IsFilling() || distance > monster->AttackDistance(reach);
  });
  if (attackers.empty()) return nullptr;
  return *std::ranges::min_element(attackers, {}, [&hero](BaseMonster* monster) {
    const DangerMark& mark = monster->Owner().Need<DangerMark>();
    return std::pair{!mark.Covers(hero.LocalPosition(), hero.Radius()), mark.SecondsLeft()};
  });
}

const DangerMark* FindThreat(BaseCreature& hero) {
  BaseMonster* attacker = FindHeavyAttacker(hero);
  if (!attacker) return nullptr;
  const DangerMark& mark = attacker->Owner().Need<DangerMark>();
  return mark.Covers(hero.LocalPosition(), hero.Radius()) ? &mark : nullptr;
}

const combat::Payload* FindStop(const combat::Attack& attack, const combat::Attack& blow) {
  return FindStop(attack, blow.isInterruptible);
}

const combat::Payload* FindStopForAnyBlow(const combat::Attack& attack) {
  constexpr bool isDamageEnough = false;
  return FindStop(attack, isDamageEnough);
}

combat::Area::Targets FindPayloadTargets(BaseCreature& hero, const combat::Payload& payload,
                                         combat::AttackPart::TargetingTypes type) {
  using Types = combat::AttackPart::TargetingTypes;
  const bool isVolley = payload.volleySize > 0;
  if (isVolley) return FindMonstersForVolley(hero, payload);
  if (type == Types::Self) return {&hero};
  const bool isOfSkill = payload.baseDamage > 0;  // the damage of basic attacks only depends on the hero
  if (type == Types::Closest && isOfSkill) {
    if (BaseMonster* attacker = FindHeavyAttacker(hero, payload.Reach())) return {attacker};
  }
  const Preference preference = type == Types::Farthest ? Preference::Farthest : Preference::Closest;
  return {FindMonsterInReach(hero, payload.Reach(), preference)};
}

}  // namespace creatures
