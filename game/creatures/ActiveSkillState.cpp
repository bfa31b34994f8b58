#include "game/creatures/ActiveSkillState.h"

#include "engine/core/Time.h"
#include "game/app/Game.h"
#include "game/combat/Creature.h"
#include "game/creatures/Targets.h"
#include "game/creatures/hero/Player.h"

namespace creatures {

float ActiveSkillState::ResultCooldown() const {
  return Skill->Cooldown * owner->Parameters().GetSkillCooldownMultiplier();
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
  const bool needsTarget = Skill->IsTargetRequired && owner == owner->Game().Player();
  return needsTarget && !FindMonsterInReach(*owner, Skill->Reach(), Preference::Closest);
}

}  // namespace creatures
