#pragma once
#include <optional>

#include "engine/scene/Routine.h"
#include "game/config/MonsterType.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/monsters/Encirclement.h"
#include "game/world/rooms/Room.h"

namespace creatures {

class Player;

// A boss or a member of a pack; its only enemy is the hero. It waits until it sees the hero or gets hurt, and then the
// whole pack attacks. In reach, it uses any skill that is ready, or else its basic attack. When killed, it falls and
// sinks into the ground a moment later. A boss never staggers, and stays where it fell.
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

  engine::Ref<world::MainMonsterSpawnPoint> SpawnPoint;  // of its pack; null for a boss

  void Spawn(world::Room& room) override;
  void SpawnAlarmed(world::Room& room);  // goes for the hero as soon as it has spawned
  void Alarm(world::ITargetable& target);
  void ContinueFight();  // for a boss, after the hero was resurrected

  void SetTarget(world::ITargetable* target);  // until it is no longer available; ignores null
  void GetPossibleTargets(combat::Area::Targets& found, engine::Vector2 worldPos, float radius) override;
  world::ITargetable* GetPayloadTarget(const combat::Payload&, combat::AttackPart::TargetingTypes) override;
  Attacker::Attack ChooseAttack() override;

  void OnEnemyDiscovered() override;
  void FindPath() override;
  Encirclement::Detour Detour;
  float AvoidanceRadius() const;  // space it needs in a crowd; its body is larger than its hit radius
  void AttachAgent() override;
  void PostProcessAstar() override;
  void PostProcessSkills() override;

  void TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source, engine::Vector2 gotHitVector) override;
  void GotHit(const combat::Payload& payload) override;
  void ChangeHealth(float delta) override;
  void OnKilledByPlayer() override;

  void SpawnState_Enter() override;
  void IdleState_Enter() override;
  void MoveState_Update() override;
  void DieState_Enter() override;

  void OnUpdate() override;
  void OnPutToPool() override;  // also returns its stats to their pool

 protected:
  virtual bool CanStrikeFromHere(Player& hero);
  virtual void UpdateEnemiesDetection();
  virtual bool SkipEnemiesDetection();
  void ResetParameters() override;
  void OnSpawnEnded() override;
  void DeathAnimationEnded() override;
  virtual void SetUpSounds();

 private:
  void VaryLook(size_t indexInRoom);
  void AlarmPack();
  void InterruptSpawn();
  bool CanUseSkill(const combat::PlayerSkill& skill) const;
  engine::Routine FreezePositionForAShortPeriodOfTime();
  std::string DeathEffect() const;
  engine::Routine LieAndSink();

  config::MonsterClass monsterClass{};
  config::MonsterType type{};
  float length = 0;  // of an animal's body; 0 if it walks upright
  engine::Colour colour;

  bool alarmedOnSpawn = false;
  bool playerDiscovered = false;           // it is chasing the hero
  std::optional<double> alarmedFirstTime;  // when it first noticed the hero in this life
  engine::Connection targetAvailability;
};

}  // namespace creatures
