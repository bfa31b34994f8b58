#include "game/creatures/hero/HeavyBlows.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "game/combat/CreatureStats.h"
#include "game/combat/SkillEffect.h"
#include "game/creatures/AttackMovement.h"
#include "game/creatures/DangerMark.h"
#include "game/creatures/hero/Targets.h"
#include "game/creatures/monsters/BaseMonster.h"

namespace creatures {

using combat::AttackPart;
using combat::Payload;

namespace {

bool IsShield(const combat::SkillEffect& effect) {
  using enum config::ParameterEnum;
  const auto* change = dynamic_cast<const combat::ParameterEffect*>(&effect);
  return change && change->isSelf && (change->type == Armour || change->type == Evasion || change->type == Life);
}

bool HasShield(const combat::Skill& skill) {
  return std::ranges::any_of(skill.parts, [](const AttackPart& part) {
    return std::ranges::any_of(part.payloads, [](const Payload& payload) {
      return std::ranges::any_of(payload.sideEffects, [](const auto& effect) { return IsShield(*effect); });
    });
  });
}

// The part of the skill in which the hero dashes or leaps, or null.
const AttackPart* FindFlight(const combat::Skill& skill) {
  const auto found = std::ranges::find_if(skill.parts, &AttackPart::IsFlight);
  return found == skill.parts.end() ? nullptr : &*found;
}

// Whether the payload would hit the attacker if the hero struck at this position: a missile if they are within its
// range, and anything else if they are in its area, which then points towards them.
bool Hits(const Payload& payload, engine::Vector2 from, BaseMonster& attacker) {
  const bool isMissile = payload.range > 0;
  const engine::Vector2 target = attacker.LocalPosition();
  if (isMissile) return engine::Distance(target, from) <= attacker.AttackDistance(payload.range);
  return payload.area->Touches({target, attacker.Radius()}, from, target - from);
}

}  // namespace

bool HelpsAgainstHeavyBlows(const combat::Skill& skill) {
  return FindFlight(skill) || FindStopForAnyBlow(skill) || HasShield(skill);
}

bool IsAnsweringHeavyBlow(BaseCreature& hero) {
  const DangerMark* mark = FindThreat(hero);
  if (!mark) return false;
  const auto isAnswer = [mark](const combat::Attack* attack) {
    const auto* skill = dynamic_cast<const combat::Skill*>(attack);  // null for a basic attack, or without an attack
    return skill && (HelpsAgainstHeavyBlows(*skill) || FindStop(*skill, mark->Blow()));
  };
  return isAnswer(hero.Attacker().CurrentAttack()) || isAnswer(hero.Attacker().PreparedAttack().get());
}

bool SavesFromHeavyBlow(BaseCreature& hero, const combat::Skill& skill) {
  const DangerMark* mark = FindThreat(hero);
  if (!mark || IsAnsweringHeavyBlow(hero)) return false;
  if (HasShield(skill)) return true;

  engine::Vector2 end = hero.LocalPosition();
  if (const AttackPart* flight = FindFlight(skill)) {
    end = FindLanding(hero, skill, *flight);
    const bool getsAway = !mark->Covers(end, hero.Radius());
    if (getsAway) return true;
  }
  const Payload* stop = FindStop(skill, mark->Blow());
  return stop && Hits(*stop, end, mark->Owner().Need<BaseMonster>());
}

}  // namespace creatures
