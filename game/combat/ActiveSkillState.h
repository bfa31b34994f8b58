#pragma once
#include "game/combat/Attack.h"

namespace combat {

// A skill in the hands of its owner: prepared as the next attack, in use, or cooling down.
class ActiveSkillState {
 public:
  ActiveSkillState(creatures::BaseCreature& owner, std::shared_ptr<const PlayerSkill> skill)
      : Skill(std::move(skill)), owner(&owner) {}

  float ResultCooldown() const;    // follows the owner's cooldown reduction at once
  float TimeLeftToReload() const;  // seconds; 0 or less when it is over
  bool IsPrepared() const;
  bool IsAvailable() const;
  bool LacksTarget() const;  // of the hero's skills, those that need one need it in reach

  std::shared_ptr<const PlayerSkill> Skill;
  bool IsInUse = false;
  double CooldownStartedTime = -1e6;  // long over

 private:
  creatures::BaseCreature* owner;  // which keeps this
};

}  // namespace combat
