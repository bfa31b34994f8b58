/*
 * Narrows the monsters in the hero's room down to those alive and announcing a heavy blow, then
 * picks the one whose mark has the least time left. Both public searches share these steps and
 * store nothing, so each call reflects the current frame.
 */
#include "game/creatures/hero/HeavyAttackers.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "game/creatures/DangerMark.h"
#include "game/creatures/monsters/BaseMonster.h"

namespace creatures {

namespace {

using Monsters = std::vector<BaseMonster*>;

const DangerMark& MarkOf(const BaseMonster& attacker) {
  return attacker.Owner().Need<DangerMark>();
}

Monsters FindThoseAboutToStrike(BaseCreature& hero) {
  if (!hero.CurrentRoom()) return {};
  Monsters monsters = MonstersIn(*hero.CurrentRoom()).All();
  std::erase_if(monsters, [](BaseMonster* monster) {
    const bool isAboutToStrike = monster->IsAlive() && monster->IsAnnouncingHeavyBlow();
    return !isAboutToStrike;
  });
  return monsters;
}

// Takes its own copy of the list, so the caller can still fall back on the unfiltered one.
Monsters ThoseWhoWouldHit(BaseCreature& hero, Monsters attackers) {
  std::erase_if(attackers, [&hero](BaseMonster* attacker) {
    return !MarkOf(*attacker).Covers(hero.LocalPosition(), hero.Radius());
  });
  return attackers;
}

// Returns null if the list is empty.
BaseMonster* FindEarliest(const Monsters& attackers) {
  const auto earliest =
      std::ranges::min_element(attackers, {}, [](BaseMonster* attacker) { return MarkOf(*attacker).SecondsLeft(); });
  return earliest == attackers.end() ? nullptr : *earliest;
}

}  // namespace

BaseMonster* FindHeavyAttacker(BaseCreature& hero, float reach) {
  Monsters attackers = FindThoseAboutToStrike(hero);
  // Reach is checked first, so even a monster whose blow would hit the hero is dropped if it is
  // too far away.
  std::erase_if(attackers, [&hero, reach](BaseMonster* attacker) {
    return engine::Distance(attacker->LocalPosition(), hero.LocalPosition()) > attacker->AttackDistance(reach);
  });
  BaseMonster* dangerous = FindEarliest(ThoseWhoWouldHit(hero, attackers));
  // A blow that hits in 0.8 seconds beats one that misses in 0.3.
  return dangerous ? dangerous : FindEarliest(attackers);
}

const DangerMark* FindMarkUnder(BaseCreature& hero) {
  BaseMonster* attacker = FindEarliest(ThoseWhoWouldHit(hero, FindThoseAboutToStrike(hero)));
  return attacker ? &MarkOf(*attacker) : nullptr;
}

}  // namespace creatures
