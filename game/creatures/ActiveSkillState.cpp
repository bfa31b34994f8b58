#include "game/creatures/ActiveSkillState.h"

#include "engine/core/Time.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/BaseCreature.h"

namespace creatures {

float ActiveSkillState::ResultCooldown() const {
  return Skill->Cooldown * owner->Stats().GetSkillCooldownMultiplier();
}

float ActiveSkillState::TimeLeftToReload() const {
  return static_cast<float>(CooldownStartedTime + ResultCooldown() - engine::Time::Now());
}

void ActiveSkillState::StartCooldown() {
  CooldownStartedTime = engine::Time::Now();
}

void ActiveSkillState::EndCooldown() {
  CooldownStartedTime = engine::Time::Now() - Skill->Cooldown;
}

bool ActiveSkillState::IsPrepared() const {
  return owner->Attacker().PreparedAttack() == Skill;
}

bool ActiveSkillState::IsAvailable() const {
  return !IsPrepared() && !IsBlocked && TimeLeftToReload() <= 0 && !LacksTarget();
}

bool ActiveSkillState::LacksTarget() const {
  return Skill->NeedsTarget() && !owner->HasTargetFor(*Skill);
}

}  // namespace creatures
