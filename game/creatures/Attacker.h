#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/creatures/ActiveSkillState.h"

namespace combat {
struct ITargetable;
}

namespace creatures {

class BaseCreature;
class RunningAttack;

// The attacks of a creature. Each of them is either a basic attack or a skill.
//
// 1. The creature prepares an attack. Until it is in reach of its target, it walks there.
// 2. It enters its attack state, which begins the prepared attack.
// 3. When the attack is over, the creature leaves the attack state. Only the hero may go on with another attack: see
//    hero/HeroAttacks.h.
class Attacker {
 public:
  using Attack = std::shared_ptr<const combat::Attack>;

  explicit Attacker(BaseCreature& creature) : creature(creature) {}

  // The attacks it has
  std::vector<std::shared_ptr<const combat::BasicAttack>> basicAttacks;
  std::vector<ActiveSkillState> skillStates;                       // skills and their cooldowns
  ActiveSkillState* FindSkillState(const combat::Attack& attack);  // null for a basic attack
  Attack RandomBasicAttack() const;                                // never one that can only continue a combo
  std::string projectileVisualEffect;  // replaces the projectiles of all its attacks unless empty

  // The attack it has prepared
  const Attack& PreparedAttack() const { return preparedAttack; }  // null if there is none
  const Attack& GetOrChooseAttack();  // if there is none, the creature chooses one and prepares it
  void SetPreparedAttack(Attack value) { preparedAttack = std::move(value); }
  Attack TakePreparedAttack();  // to begin it; from then on, it is no longer prepared

  // The attack it is carrying out. Both are null if there is none.
  const combat::Attack* CurrentAttack() const;
  std::shared_ptr<const combat::AttackExecution> Execution() const;  // also contains the damage that was rolled
  bool IsUsingBasicAttack() const;

  // Reach. Some animations carry the body forward before the strike, so the attack can start from farther away.
  float LungeDistance(const combat::Attack& attack) const;   // how far its animation carries the body
  float ReachWithLunge(const combat::Attack& attack) const;  // its own reach plus that distance
  bool CanReach(combat::ITargetable& target, const combat::Attack& attack) const;

  // Called by the attack state
  void Begin() { Begin(TakePreparedAttack()); }
  void Begin(const Attack& attack, const combat::Attack* next = nullptr);  // `next` follows in a combo
  bool Update();                                                           // returns false once the attack is over
  void End();                                                              // also if something interrupts the attack

  void Reset();  // forgets the prepared attack and ends the current one

 private:
  void RollDamage(combat::AttackExecution& execution) const;

  BaseCreature& creature;
  Attack preparedAttack;
  std::shared_ptr<RunningAttack> current;
};

}  // namespace creatures
