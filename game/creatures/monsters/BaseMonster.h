#pragma once
#include <optional>

#include "engine/scene/Routine.h"
#include "game/config/MonsterType.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/monsters/Encirclement.h"
#include "game/world/rooms/Room.h"

namespace creatures {

class Player;

// A boss or a member of a pack. Its only enemy is the hero.
//
// 1. A monster waits until it notices the hero: it sees them, has them in reach, or gets hurt.
// 2. Then it alarms its whole pack: each member notices the hero, too, and starts to walk to them.
// 3. In reach of the hero, it attacks: with any skill that is ready, or else with its basic attack. Then it walks on.
// 4. If the hero is gone while it walks, because they died or left the room, it forgets them and waits again.
//
// A boss has no pack, and never staggers.
class BaseMonster : public BaseCreature {
 public:
  static void Describe(engine::Description<BaseMonster>& d);

  config::MonsterClass MonsterClass() const { return monsterClass; }
  config::MonsterType MonsterType() const { return type; }
  engine::Colour Colour() const { return colour; }  // signature colour of a boss
  bool IsBoss = false;                              // set by the code that spawns it
  // Tall enough to be seen over any obstacle.
  virtual bool IsVisibleOverWalls() const { return IsBoss; }
  // How close the hero gets. Any closer, and one would hide the other.
  float MinHeroDistance() const { return IsBoss ? std::max(0.65f * Height(), 2.0f) : Radius() + 1.1f; }
  // Distance at which an attack with this reach can hit it. `MinHeroDistance` is always close enough.
  float HitDistance(float reach) const { return std::max(reach, MinHeroDistance()); }
  virtual world::Room::MonsterList& MonsterListIn(world::Room& room) const { return room.OrdinaryMonsters; }

  // Life
  void Spawn(world::Room& room) override;
  void SpawnAlarmed(world::Room& room);  // it notices the hero as soon as it has spawned, wherever they are in the room
  void ContinueFight();                  // for a boss, after the hero was resurrected
  void OnKilled() override;

  // On the way to the hero
  engine::Ref<world::MainMonsterSpawnPoint> SpawnPoint;  // knows its pack; null for a boss
  void NoticeHero(world::ITargetable& hero);             // called for each member of an alarmed pack
  Encirclement::Detour Detour;                           // around monsters that are in its way
  float AvoidanceRadius() const;  // space it needs in a crowd; its body is larger than its hit radius

  // Attacks
  world::ITargetable* CurrentTarget() const override;  // the hero, once it has noticed them; null while they are dead
  void AddTargetsNear(combat::Area::Targets& found, engine::Vector2 worldPos, float radius) override;
  world::ITargetable* GetPayloadTarget(const combat::Payload&, combat::AttackPart::TargetingTypes) override;
  Attacker::Attack ChooseAttack() override;

  // Damage
  void TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source, engine::Vector2 gotHitVector) override;
  void Stagger(const combat::Payload& payload) override;
  void ChangeHealth(float delta) override;

  // Called by the base classes
  void AttachAgent() override;
  void FollowAgent() override;
  void ApplyDeltaMove() override;
  void SpawnState_Enter() override;
  void IdleState_Enter() override;
  void MoveState_Update() override;
  void DieState_Enter() override;
  void OnUpdate() override;
  void OnPutToPool() override;
  void DeathAnimationEnded() override;  // when its body has disappeared

 protected:
  // Decides whether to wait, to walk to the hero or to attack. Called every frame, and when the monster becomes idle.
  virtual void ChooseAction();
  virtual bool CanAct();
  virtual bool CanStrikeFromHere(Player& hero);
  virtual void Chase();     // starts to walk to the hero, for the first time or after an attack
  virtual void Navigate();  // called every frame while it walks; tells its agent where to go
  void ForgetPreviousLife() override;
  void OnSpawnEnded() override;
  virtual void SetUpSounds();

 private:
  void InterruptSpawn();

  bool IsHeroHere() const;
  void AlarmPack();
  bool CanUseSkill(const combat::PlayerSkill& skill) const;
  engine::Routine FreezePositionForAShortPeriodOfTime();

  // From its template
  config::MonsterClass monsterClass{};
  config::MonsterType type{};
  float length = 0;  // of an animal's body; 0 if it walks upright
  engine::Colour colour;

  bool hasNoticedHero = false;            // until they are gone
  std::optional<double> firstNoticeTime;  // in this life; the monster can only use its skills some time later
  bool noticesHeroOnSpawn = false;        // see `SpawnAlarmed`
};

}  // namespace creatures
