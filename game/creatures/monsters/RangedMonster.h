#pragma once
#include "game/creatures/monsters/BaseMonster.h"

namespace creatures {

// Shoots from a distance. Every now and then it checks how close the hero is, and backs away until the hero is just in
// reach or a wall stops it. It does nothing else while backing away. It never shoots from off-screen.
class RangedMonster : public BaseMonster {
 public:
  static void Describe(engine::Description<RangedMonster>& d);

  world::ITargetable* CurrentTarget() const override;
  void SetCurrentTarget(world::ITargetable*) override {}  // it is always the hero
  void OnEnemyDiscovered() override;
  void FindPath() override;

  float WalkingTurnShare() const override { return isRunningToAttackPos ? 1 : 0.6f; }  // turns well at low speed
  void PostProcessAstar() override;

  void SpawnState_Enter() override;

 protected:
  bool CanStrikeFromHere(Player& hero) override;
  void UpdateEnemiesDetection() override;
  void ResetParameters() override;

 private:
  engine::Vector2 CalculateAttackPos();
  bool IsOnScreen(engine::Vector2 position);
  bool StartRunToAttackPos();  // false if its position is fine
  void StopRunToAttackPos();
  void ScheduleNextCheck();

  std::string projectilePrefabName;
  bool isRunningToAttackPos = false;
  engine::Vector2 attackPos;
  double runEnd = 0;                             // gives up after that
  std::optional<double> timeForChangeAttackPos;  // next check of its position; unset until it notices the hero
};

}  // namespace creatures
