#pragma once
#include "game/creatures/monsters/BaseMonster.h"

namespace creatures {

// Shoots from a distance. If the hero is too close, it backs away until they are just in reach or a wall stops it, and
// does nothing else on the way. Then it stays there for a moment, even if the hero follows. It never shoots from
// off-screen.
class RangedMonster : public BaseMonster {
 public:
  static void Describe(engine::Description<RangedMonster>& d);

  world::ITargetable* CurrentTarget() const override;
  void SetCurrentTarget(world::ITargetable*) override {}  // it is always the hero
  void OnEnemyDiscovered() override;
  void FindPath() override;

  float WalkingTurnShare() const override { return retreat ? 1 : 0.6f; }  // turns well at low speed
  void PostProcessAstar() override;

  void SpawnState_Enter() override;

 protected:
  bool CanStrikeFromHere(Player& hero) override;
  void UpdateEnemiesDetection() override;
  void ResetParameters() override;

 private:
  struct Retreat {
    engine::Vector2 attackPos;  // where it will shoot from, room-local
    double end;                 // gives up after that
  };

  engine::Vector2 CalculateAttackPos();
  bool IsOnScreen(engine::Vector2 position);
  void StartRunToAttackPos();  // no-op if its position is fine
  void StopRunToAttackPos();
  void StayForAMoment();
  float RetreatSpeed();

  std::string projectilePrefabName;
  std::optional<Retreat> retreat;    // only while it backs away
  std::optional<double> staysUntil;  // unset until it notices the hero
};

}  // namespace creatures
