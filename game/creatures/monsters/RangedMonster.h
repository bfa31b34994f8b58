#pragma once
#include "game/creatures/monsters/BaseMonster.h"

namespace creatures {

// Shoots, and keeps its distance: now and then it looks how near the hero has come, and backs away until he is just in
// reach, or a wall is in its way. Meanwhile it does nothing else. It never shoots from beyond the edge of the picture.
class RangedMonster : public BaseMonster {
 public:
  static void Describe(engine::Description<RangedMonster>& d);

  world::ITargetable* CurrentTarget() const override;
  void SetCurrentTarget(world::ITargetable*) override {}  // always the hero
  void OnEnemyDiscovered() override;
  void FindPath() override;

  float WalkingTurnShare() const override { return isRunningToAttackPos ? 1 : 0; }
  void PostProcessAstar() override;

  void SpawnState_Enter() override;

 protected:
  bool CanStrikeFromHere(Player& hero) override;
  void UpdateEnemiesDetection() override;
  void ResetParameters() override;

 private:
  engine::Vector2 CalculateAttackPos();
  bool IsInPicture(engine::Vector2 place);
  bool StartRunToAttackPos();  // false where it stands well
  void StopRunToAttackPos();
  void LookAgainLater();

  std::string projectilePrefabName;
  bool isRunningToAttackPos = false;
  engine::Vector2 attackPos;
  double runEnd = 0;                             // by then it has given up
  std::optional<double> timeForChangeAttackPos;  // when it looks again; none before it knows of the hero
};

}  // namespace creatures
