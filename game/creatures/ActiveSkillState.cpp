/*
 * Computes the cooldown of a skill from its start time whenever it is asked, so nothing has to
 * count down each frame. Availability combines this with the owner's prepared attack, the block
 * flag and the target.
 */
#include "game/creatures/ActiveSkillState.h"

#include "engine/core/Time.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/BaseCreature.h"

namespace creatures {

float ActiveSkillState::ResultCooldown() const {
  return skill->cooldown * owner->Stats().GetSkillCooldownMultiplier();
}

float ActiveSkillState::TimeLeftToReload() const {
  // With a start at 100, a cooldown of 8 and a multiplier of 0.75, this gives 3 at time 103.
  return static_cast<float>(cooldownStartedTime + ResultCooldown() - engine::Time::Now());
}

void ActiveSkillState::StartCooldown() {
  cooldownStartedTime = engine::Time::Now();
}

void ActiveSkillState::EndCooldown() {
  cooldownStartedTime = engine::Time::Now() - skill->cooldown;
}

bool ActiveSkillState::IsPrepared() const {
  return owner->Attacker().PreparedAttack() == skill;
}

bool ActiveSkillState::IsAvailable() const {
  return !IsPrepared() && !isBlocked && TimeLeftToReload() <= 0 && !LacksTarget();
}

bool ActiveSkillState::LacksTarget() const {
  return skill->NeedsTarget() && !owner->HasTargetFor(*skill);
}

}  // namespace creatures
