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

// How a creature attacks: what it can do, what it does next, and the attack that it is at. An attack runs part by part:
// each one aims, sends out its payloads, and moves the body for its duration. What it does is rolled when it starts.
class Attacker {
 public:
  using Attack = std::shared_ptr<const combat::Attack>;

  explicit Attacker(BaseCreature& creature) : creature(creature) {}

  // What it can do
  std::vector<Attack> AutoAttacks;
  std::vector<combat::ActiveSkillState> SkillStates;
  combat::ActiveSkillState* FindSkillState(const combat::Attack& skill);  // by its id; none of a basic attack
  Attack AutoAttack() const;           // one of them; of those that belong to combos only the first
  std::string ProjectileVisualEffect;  // what it shoots looks like; empty: as its attacks say

  // What it does next: chosen when first asked for, then kept until it is used.
  const Attack& PreparedSkill();
  const Attack& FindPreparedSkill() const { return preparedSkill; }  // none before it was asked for
  void SetPreparedSkill(Attack value) { preparedSkill = std::move(value); }

  // What it is at
  const combat::AttackExecution* Execution() const { return execution.get(); }
  const combat::Attack* CurrentSkill() const { return execution ? execution->Attack.get() : nullptr; }

  // Within this distance an attack can be started: the way of its clip counts too.
  float GetReachDistance(const combat::Attack& attack) const;
  float GetControlDistance(const combat::Attack& attack) const;  // that way, until it strikes
  bool CanReach(foundation::IPlaceable& target, const combat::Attack& attack) const;

  engine::Vector3 GetProjectileStartPosition() const;
  engine::Vector2 GetProjectileStartPositionLocal() const;

  // Of the attack state
  void Begin();
  void Update();
  void End();  // also in the middle

  void Reset();

 private:
  const combat::AttackPart& Part() const { return execution->Attack->Parts[part]; }
  void FollowCombo(const Attack& attack);
  void RollDamage();
  void PlayAttackSound() const;

  void BeginPart();
  void Aim();
  void LaunchPayloads();
  void GoOnWithPart();
  void MoveBody(float progress);
  engine::Vector3 CalculateSkillMovementPosition(float progress) const;
  void EndPart();
  void StopWhatPartKeepsUp();

  void CheckComboAttack();

  BaseCreature& creature;
  Attack preparedSkill;
  ComboSeries combo;  // what may still follow

  std::shared_ptr<combat::AttackExecution> execution;
  double attackStartedTime = 0;
  engine::Vector2 attackStartPosition;  // like all directions and places here but `from` and `to` in the room's frame

  size_t part = 0;
  bool isPartRunning = false;
  double partStartedTime = 0;
  engine::Vector2 lookingDirection;
  engine::Vector3 from, to;
  float previousFramePartProgress = 0;
};

}  // namespace creatures
