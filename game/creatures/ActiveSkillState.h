#pragma once
#include "game/combat/Attack.h"

namespace creatures {

class BaseCreature;

// The state of a creature's skill: prepared as the next attack, in use, or cooling down.
class ActiveSkillState {
 public:
  ActiveSkillState(BaseCreature& owner, std::shared_ptr<const combat::Skill> skill)
      : skill(std::move(skill)), owner(&owner) {}

  float ResultCooldown() const;    // includes the owner's current cooldown reduction
  float TimeLeftToReload() const;  // seconds; 0 or less once it has reloaded
  bool IsPrepared() const;
  bool IsAvailable() const;
  bool LacksTarget() const;  // true if the hero's skill needs a target and none is in reach

  void StartCooldown();
  void EndCooldown();  // the skill has reloaded

  std::shared_ptr<const combat::Skill> skill;
  bool isBlocked = false;             // can't be used: while it is in use, and until the owner has spawned
  double cooldownStartedTime = -1e6;  // long ago

 private:
  BaseCreature* owner;  // owns this object
};

}  // namespace creatures
