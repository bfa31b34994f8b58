#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/combat/ActiveSkillState.h"
#include "game/creatures/Combo.h"

namespace foundation {
struct IPlaceable;
}

namespace creatures {

class RunningAttack;

// The attacks of a creature: which ones it has, which it uses next, and which it is carrying out.
//
// An attack is either a basic attack or a skill. The next one is prepared in advance. It begins when the creature
// enters its attack state. When it is over, the hero may continue with the next attack of a combo. Otherwise, the
// creature leaves the attack state.
class Attacker {
 public:
  using Attack = std::shared_ptr<const combat::Attack>;

  explicit Attacker(BaseCreature& creature) : creature(creature) {}

  // The attacks it has
  std::vector<Attack> AutoAttacks;                                         // basic attacks
  std::vector<combat::ActiveSkillState> SkillStates;                       // skills and their cooldowns
  combat::ActiveSkillState* FindSkillState(const combat::Attack& attack);  // null for a basic attack
  Attack AutoAttack() const;           // a random basic attack, but none that can only continue a combo
  std::string ProjectileVisualEffect;  // replaces the projectiles of all its attacks unless empty

  // The attack it uses next. In spite of the names, this can also be a basic attack.
  const Attack& PreparedSkill();                                     // if none is prepared, the creature chooses one
  const Attack& FindPreparedSkill() const { return preparedSkill; }  // null if none is prepared
  void SetPreparedSkill(Attack value) { preparedSkill = std::move(value); }

  // The attack it is carrying out, a skill or a basic attack. Null if there is none.
  const combat::Attack* CurrentSkill() const;
  const combat::AttackExecution* Execution() const;  // also contains the damage that was rolled

  // Reach. Some animations carry the body forward before the strike, so the attack can start from farther away.
  float GetLungeDistance(const combat::Attack& attack) const;  // how far its animation carries the body
  float GetReachDistance(const combat::Attack& attack) const;  // its own reach plus that distance
  bool CanReach(foundation::IPlaceable& target, const combat::Attack& attack) const;

  // Where projectiles start
  engine::Vector3 GetProjectileStartPosition() const;
  engine::Vector2 GetProjectileStartPositionLocal() const;

  // Called by the attack state
  void Begin();
  void Update();
  void End();  // also if something interrupts the attack

  void Reset();  // forgets the prepared attack and ends the current one

 private:
  void AdvanceCombo(const Attack& attack);
  void RollDamage(combat::AttackExecution& execution) const;
  void CheckComboAttack();

  BaseCreature& creature;
  Attack preparedSkill;
  std::shared_ptr<RunningAttack> current;
  ComboSeries combo;  // the attacks that will follow the current one
};

}  // namespace creatures
