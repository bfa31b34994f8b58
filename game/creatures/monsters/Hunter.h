#pragma once
#include <optional>

#include "game/creatures/BaseCreature.h"
#include "game/creatures/monsters/Encirclement.h"
#include "game/creatures/monsters/Pack.h"

namespace creatures {

// A creature that hunts the hero.
//
// 1. It waits until it notices the hero: it sees them, has them in reach, or gets hurt.
// 2. Then it alarms its whole pack. All of them start to hunt, and walk to the hero.
// 3. In reach of the hero, it attacks. Then it walks on.
// 4. If the hero is gone while it walks, because they died or left the room, it waits again.
class Hunter : public BaseCreature {
 public:
  engine::Ref<BaseCreature> hero;         // whom it hunts; set by the code that spawns it
  std::shared_ptr<creatures::Pack> pack;  // all its members share it; null if the creature is alone
  void SpawnAlarmed(world::Room& room);  // it notices the hero as soon as it has spawned, wherever they are in the room
  void NoticeHero();                     // called for each member of an alarmed pack
  double TimeSinceNotice() const;  // seconds since it noticed the hero for the first time in this life; 0 if it hasn't

  Encirclement::Detour detour;                // belongs to Encirclement, which leads it around others in its way
  virtual float AvoidanceRadius() const = 0;  // space it needs in a crowd

  combat::ITargetable* CurrentTarget() const override;  // the hero, once it has noticed them; null while they are dead

  // Called by the game and the base class
  void OnUpdate() override;
  void TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source, engine::Vector2 push) override;
  void IdleState_Enter() override;
  void MoveState_Update() override;
  void ApplyDeltaMove() override;

 protected:
  // Decides whether to wait, to walk to the hero or to attack. Called every frame, and when the creature becomes idle.
  virtual void ChooseAction();
  virtual bool CanAct();                                 // false if there is nothing to decide at the moment
  virtual bool CanStrike(const combat::Attack& attack);  // from where it is
  virtual void Chase();     // starts to walk to the hero, for the first time or after an attack
  virtual void Navigate();  // called every frame while it walks; tells its agent where to go
  bool IsInRoomOfHero() const override;
  void OnSpawnEnded() override;
  void ForgetPreviousLife() override;

 private:
  bool IsLivingHeroHere() const;
  bool SeesHero();
  bool CanWalk();  // not before its first frame in the hero's room
  void AlarmPack();

  bool isAlarmedOnSpawn = false;          // see `SpawnAlarmed`
  bool isHunting = false;                 // from step 2 to step 4
  std::optional<double> firstNoticeTime;  // see `TimeSinceNotice`
};

}  // namespace creatures
