#pragma once
#include <optional>

#include "engine/scene/Routine.h"
#include "game/config/MonsterType.h"
#include "game/creatures/BaseCreature.h"
#include "game/world/rooms/Room.h"

namespace creatures {

class Player;

// Whoever fights the hero, and nobody else: one of a pack, or a boss. It waits until it sees him or is hurt, and then
// its whole pack comes. In reach it strikes: with any of its skills that is ready, else with its plain attack. Dead, it
// lies for a moment and sinks into the ground. A boss never staggers, and stays where it fell.
class BaseMonster : public BaseCreature {
 public:
  static void Describe(engine::Description<BaseMonster>& d);

  config::MonsterClass MonsterClass() const { return monsterClass; }
  config::MonsterType MonsterType() const { return type; }
  engine::Colour Colour() const { return colour; }  // by which the player knows a boss
  bool IsBoss = false;                              // set by who makes it
  // High enough to be seen whatever stands before it.
  virtual bool IsInPlainSight() const { return IsBoss; }
  // How near the hero comes: any nearer, one would hide the other.
  float KeptDistance() const { return IsBoss ? std::max(0.65f * Height(), 2.0f) : Radius() + 1.1f; }
  // From how far one with this reach can strike it: where he is kept off he is near enough.
  float StruckFrom(float reach) const { return std::max(reach, KeptDistance()); }
  virtual world::Room::MonsterList& ListIn(world::Room& room) const { return room.OrdinaryMonsters; }

  engine::Ref<world::MainMonsterSpawnPoint> SpawnPoint;  // of its pack; none of a boss

  // Alarmed, it knows of the hero as soon as it has come up.
  void Spawn(world::Room& room, bool alarmed);
  void Spawn(world::Room& room) override { Spawn(room, false); }
  void Alarm(world::ITargetable& target);
  void ContinueFight();  // of a boss, when the hero has risen again

  void SetTarget(world::ITargetable* target);  // none changes nothing
  void GetPossibleTargets(combat::Area::Targets& found, engine::Vector2 worldPos, float radius) override;
  world::ITargetable* GetPayloadTarget(const combat::Payload&, combat::AttackPart::TargetingTypes) override;
  Attacker::Attack ChooseAttack() override;

  void OnEnemyDiscovered() override;
  void FindPath() override;
  float ElbowRoom() const;  // bodies are larger than what can be hit of them
  void AttachAgent() override;
  void PostProcessAstar() override;
  void PostProcessSkills() override;

  void TakeDamage(const combat::Strike& strike, foundation::IPlaceable* owner, engine::Vector2 gotHitVector) override;
  void GotHit(const combat::Payload& payload) override;
  void ChangeHealth(float delta) override;
  void OnKilledByPlayer() override;

  void SpawnState_Enter() override;
  void IdleState_Enter() override;
  void MoveState_Update() override;
  void DieState_Enter() override;

  void OnUpdate() override;
  void OnPutToPool() override;  // its numbers serve another one

 protected:
  virtual bool CanStrikeFromHere(Player& hero);
  virtual void UpdateEnemiesDetection();
  virtual bool SkipEnemiesDetection();
  void ResetParameters() override;
  void OnSpawnEnded() override;
  void DeathAnimationEnded() override;
  virtual void FindVoice();

 private:
  void TakeLook(size_t place);  // in its pack
  void AlarmPack();
  void InterruptSpawn();
  bool CheckPreparedSkill(const combat::PlayerSkill& skill) const;
  engine::Routine FreezePositionForAShortPeriodOfTime();
  std::string DeathEffect() const;
  engine::Routine LieAndSink();

  config::MonsterClass monsterClass{};
  config::MonsterType type{};
  float length = 0;  // of a beast's body; others stand upright
  engine::Colour colour;

  bool alarmedOnSpawn = false;
  bool playerDiscovered = false;           // it is after him
  std::optional<double> alarmedFirstTime;  // when it noticed him first in this life
  engine::Connection targetAvailability;
};

}  // namespace creatures
