#include "game/creatures/hero/HeavyBlows.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "game/combat/SkillEffect.h"
#include "game/creatures/AttackMovement.h"
#include "game/creatures/DangerMark.h"
#include "game/creatures/hero/HeavyAttackers.h"
#include "game/creatures/monsters/BaseMonster.h"

namespace creatures {

using combat::Attack;
using combat::AttackPart;
using combat::Payload;

namespace {

// Returns the first payload of the attack for which the condition is true, or null.
const Payload* FindPayload(const Attack& attack, const auto& condition) {
  for (const AttackPart& part : attack.parts) {
    const auto found = std::ranges::find_if(part.payloads, condition);
    if (found != part.payloads.end()) return &*found;
  }
  return nullptr;
}

// A stun or a knockback, which stops every blow

bool Stuns(const Payload& payload) {
  return std::ranges::any_of(payload.sideEffects, [](const auto& effect) {
    return dynamic_cast<const combat::StunEffect*>(effect.get()) ||
           dynamic_cast<const combat::KnockbackEffect*>(effect.get());
  });
}

// Returns the payload that stops this blow if it hits the attacker. Null if the attack can't stop the blow.
const Payload* FindStop(const Attack& attack, const Attack& blow) {
  return FindPayload(attack, [&blow](const Payload& payload) {
    return Stuns(payload) || (payload.HasOwnDamage() && blow.isInterruptible);
  });
}

// A dash or a leap

// Returns the part of the attack in which the hero dashes or leaps, or null.
const AttackPart* FindFlight(const Attack& attack) {
  const auto found = std::ranges::find_if(attack.parts, &AttackPart::IsFlight);
  return found == attack.parts.end() ? nullptr : &*found;
}

// A shield, that is anything that lets the hero survive more: armour, evasion or life

bool IsShield(const combat::SkillEffect& effect) {
  using enum config::ParameterEnum;
  const auto* change = dynamic_cast<const combat::ParameterEffect*>(&effect);
  return change && change->isSelf && (change->type == Armour || change->type == Evasion || change->type == Life);
}

bool HasShield(const Attack& attack) {
  return FindPayload(attack, [](const Payload& payload) {
    return std::ranges::any_of(payload.sideEffects, [](const auto& effect) { return IsShield(*effect); });
  });
}

// Whether the payload would hit the attacker if the hero launched it at them from this position.
bool WouldHit(const Payload& payload, engine::Vector2 from, BaseMonster& attacker) {
  const engine::Vector2 target = attacker.LocalPosition();
  if (payload.IsRanged()) return engine::Distance(target, from) <= attacker.AttackDistance(payload.range);
  const engine::Vector2 direction = target - from;
  return payload.area->Touches({target, attacker.Radius()}, from, direction);
}

}  // namespace

bool CanAnswerHeavyBlows(const combat::Skill& skill) {
  return FindPayload(skill, Stuns) || FindFlight(skill) || HasShield(skill);
}

bool IsAnsweringHeavyBlow(BaseCreature& hero) {
  const DangerMark* mark = FindMarkUnder(hero);
  if (!mark) return false;
  // If any skill that hurts stops this blow, more can answer it than `CanAnswerHeavyBlows` says.
  const auto isAnswer = [mark](const Attack* attack) {
    if (!attack || !attack->IsSkill()) return false;
    return CanStop(*attack, mark->Blow()) || FindFlight(*attack) || HasShield(*attack);
  };
  return isAnswer(hero.Attacker().CurrentAttack()) || isAnswer(hero.Attacker().PreparedAttack().get());
}

bool SavesFromHeavyBlow(BaseCreature& hero, const combat::Skill& skill) {
  const DangerMark* mark = FindMarkUnder(hero);
  if (!mark || IsAnsweringHeavyBlow(hero)) return false;
  if (HasShield(skill)) return true;

  const AttackPart* flight = FindFlight(skill);
  const engine::Vector2 end = flight ? FindLanding(hero, skill, *flight) : hero.LocalPosition();
  const bool getsAway = !mark->Covers(end, hero.Radius());
  if (getsAway) return true;

  // If the hero lands on the mark, the skill may still stop the attacker from there.
  const Payload* stop = FindStop(skill, mark->Blow());
  return stop && WouldHit(*stop, end, mark->Owner().Need<BaseMonster>());
}

bool CanStop(const Attack& attack, const Attack& blow) {
  return FindStop(attack, blow) != nullptr;
}

}  // namespace creatures
