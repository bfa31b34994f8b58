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

// A creature's attacks: those it has, the one it will use next, and the one in progress. An attack runs part by part.
// Each part aims, launches its payloads and moves the body for its duration. Damage is rolled when the attack starts.
// Despite their names, the prepared and the current skill can also be basic attacks.
class Attacker {
 public:
  using Attack = std::shared_ptr<const combat::Attack>;

  explicit Attacker(BaseCreature& creature) : creature(creature) {}

  // Available attacks
  std::vector<Attack> AutoAttacks;
  std::vector<combat::ActiveSkillState> SkillStates;
  combat::ActiveSkillState* FindSkillState(const combat::Attack& skill);  // by skill id; null for a basic attack
  Attack AutoAttack() const;           // a random basic attack, never a combo follow-up
  std::string ProjectileVisualEffect;  // overrides the projectiles of its attacks unless empty

  // Next attack. Chosen on first request, then kept until it is used.
  const Attack& PreparedSkill();
  const Attack& FindPreparedSkill() const { return preparedSkill; }  // null until one is chosen
  void SetPreparedSkill(Attack value) { preparedSkill = std::move(value); }

  // Attack in progress
  const combat::AttackExecution* Execution() const { return execution.get(); }
  const combat::Attack* CurrentSkill() const { return execution ? execution->Attack.get() : nullptr; }

  // Distance from which the attack can start, including the movement in its clip
  float GetReachDistance(const combat::Attack& attack) const;
  float GetControlDistance(const combat::Attack& attack) const;  // how far the clip moves the body before the strike
  bool CanReach(foundation::IPlaceable& target, const combat::Attack& attack) const;

  engine::Vector3 GetProjectileStartPosition() const;
  engine::Vector2 GetProjectileStartPositionLocal() const;

  // Called by the attack state
  void Begin();
  void Update();
  void End();  // also when interrupted

  void Reset();

 private:
  const combat::AttackPart& Part() const { return execution->Attack->Parts[part]; }
  void AdvanceCombo(const Attack& attack);
  void RollDamage();
  void PlayAttackSound();

  void BeginPart();
  void Aim();
  void LaunchPayloads();
  void UpdatePart();
  void MoveBody(float progress);
  engine::Vector3 CalculateSkillMovementPosition(float progress) const;
  void EndPart();
  void StopPartEffects();

  void CheckComboAttack();

  BaseCreature& creature;
  Attack preparedSkill;
  ComboSeries combo;  // attacks still to come

  std::shared_ptr<combat::AttackExecution> execution;
  double attackStartedTime = 0;
  bool hasSounded = false;
  engine::Vector3 attackStartPosition;

  size_t part = 0;
  bool isPartRunning = false;
  double partStartedTime = 0;
  engine::Vector3 from, to, lookingDirection;  // not in the room's frame: a dash can end in the next room
  float previousFramePartProgress = 0;
};

}  // namespace creatures
