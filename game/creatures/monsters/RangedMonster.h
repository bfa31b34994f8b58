#pragma once
#include "game/creatures/monsters/BaseMonster.h"

namespace creatures {

// Shoots from a distance. It never shoots from off-screen.
//
// If the hero is too close, it retreats until they are just in reach, or until a wall stops it. It doesn't shoot on the
// way. After a retreat, it stays where it is and shoots for a moment, even if the hero follows. So the hero can catch
// it.
class RangedMonster : public BaseMonster {
 public:
  static void Describe(engine::Description<RangedMonster>& d);

  combat::ITargetable* CurrentTarget() const override;
  void SetCurrentTarget(combat::ITargetable*) override {}  // it is always the hero
  void IdleState_Update() override {
    const bool hasNoticedHero = TimeSinceNotice() > 0;
    if (hasNoticedHero) BaseMonster::IdleState_Update();  // turns to its target
  }

  float SlowestTurnShare() const override { return retreat ? 1 : 0.6f; }  // turns quickly to retreat
  void FollowAgent() override;

  void SpawnState_Enter() override;

 protected:
  bool CanStrike(const combat::Attack& attack) override;
  void ChooseAction() override;
  void Chase() override;
  void Navigate() override;
  void ForgetPreviousLife() override;

 private:
  struct Retreat {
    engine::Vector2 end;  // where it will shoot from, room-local
    double timeLimit;     // then it gives up
  };

  void RetreatIfTooClose();
  engine::Vector2 FindEndOfRetreat();
  void EndRetreat();
  float RetreatSpeed();
  void WaitBeforeNextRetreat();
  bool IsOnScreen(engine::Vector2 position);

  std::string projectilePrefabName;
  std::optional<Retreat> retreat;         // only while it retreats
  std::optional<double> nextRetreatTime;  // end of the moment after a retreat; unset until its first chase
};

}  // namespace creatures
