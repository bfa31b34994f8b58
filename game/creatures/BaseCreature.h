#pragma once
#include <memory>

#include "engine/core/Random.h"
#include "game/combat/Area.h"
#include "game/creatures/AppliedEffects.h"
#include "game/creatures/Attacker.h"
#include "game/creatures/CreatureStates.h"
#include "game/creatures/Health.h"
#include "game/creatures/Reactions.h"
#include "game/creatures/navigation/Movement.h"
#include "game/world/ITargetable.h"
#include "game/world/PlaceableBehaviour.h"

namespace app {
class Game;
}
namespace combat {
class Creature;
struct Hit;
}  // namespace combat
namespace world {
class RoomItem;
}

namespace creatures {

class CreatureController;
class CreatureSounds;

// Base class for everything that fights. A state machine tracks what the creature is doing, and its parts do the work.
// Derived classes decide where it goes and whom it fights. After leaving the pool, a creature first gets its stats and
// is then spawned in a room.
class BaseCreature : public world::PlaceableBehaviour, public world::ITargetable, public combat::IAffectable {
 public:
  static void Describe(engine::Description<BaseCreature>& d);
  BaseCreature();
  ~BaseCreature() override;

  // Identity and stats
  std::string Id() const;
  combat::Creature& Parameters() const { return *parameters; }  // its stats
  const std::shared_ptr<combat::Creature>& SharedParameters() const { return parameters; }
  void SetParameters(std::shared_ptr<combat::Creature> value);
  float Radius() const override;
  float Height() const override;
  virtual float HeightedScale() const;                           // scale of visual effects on it
  float AnimatorMoveSpeed() const { return animatorMoveSpeed; }  // speed for which its walk clip was made
  engine::Object* ProjectileHolder() const { return overriddenProjectileHolder.Get(); }  // may be null

  // Parts and services
  creatures::Attacker& Attacker() { return attacker; }
  creatures::Health& Health() { return health; }
  AppliedEffects& Effects() { return effects; }
  creatures::Reactions& Reactions() { return reactions; }
  creatures::Movement& Movement() { return movement; }
  CreatureController& Controller() const;
  CreatureSounds& Sound() const;
  app::Game& Game() const;
  engine::Random& Random() const;  // for combat rolls

  // State
  void Send(const char* event);  // one of `events`
  const std::string& StateName() const;
  bool IsIdling() const { return StateName() == states::Idle; }
  bool IsMoving() const { return StateName() == states::Move; }
  bool IsAttacking() const { return StateName() == states::Attack; }
  bool IsStunned() const { return StateName() == states::Stun; }

  // Life and death
  virtual void Spawn(world::Room& room);
  bool IsAlive() const { return isAlive; }
  void SetAlive(bool value);
  virtual void ChangeHealth(float delta) { health.Change(delta); }
  void Die() { Send(events::Die); }
  virtual void OnKilledByPlayer() {}
  bool WasKilled() const { return wasKilled; }  // true once the death animation is over
  virtual void SoftReset();                     // cancels effects, movement and attacks

  // Targeting
  virtual world::ITargetable* CurrentTarget() const { return currentTarget.Get(); }
  virtual void SetCurrentTarget(world::ITargetable* value) { currentTarget = value; }
  // Appends everything it could hit within a radius of a position on the floor plane.
  virtual void GetPossibleTargets(combat::Area::Targets&, engine::Vector2 /*worldPos*/, float /*radius*/) {}
  virtual world::ITargetable* GetPayloadTarget(const combat::Payload& payload, combat::AttackPart::TargetingTypes type);
  virtual Attacker::Attack ChooseAttack() { return attacker.AutoAttack(); }  // if none is prepared
  void PrepareActiveSkill(const combat::ActiveSkillState& skill);            // one of its own; ignored if unavailable
  virtual void OnEnemyDiscovered() { Send(events::Move); }
  virtual void OnEnemyReached() { Send(events::Attack); }

  // Movement
  virtual void FindPath() {}
  virtual float AccelerationSpeed() const { return 5; }
  virtual float WalkingTurnShare() const { return 0; }  // fraction of its turn rate that doesn't depend on speed
  virtual CreatureAgentType AgentType() const { return CreatureAgentType::CommonMob; }
  virtual void AttachAgent();              // the agent finds the way and keeps clear of others
  void DetachAgent(bool delayed = false);  // if delayed, the agent keeps blocking others for a while
  // One of these moves the body in each frame: the first while it walks, otherwise the second.
  virtual void PostProcessAstar() { movement.PostProcessAstar(); }
  virtual void PostProcessSkills() { movement.PostProcessSkills(); }

  // Hits and effects
  engine::Object& Transform() const override { return Owner(); }
  bool IsAvailable() const override { return isAlive; }
  bool IsCreature() const override { return true; }
  void TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source, engine::Vector2 gotHitVector) override;
  virtual void GotHit(const combat::Payload& payload);  // staggers, unless the hit stuns or knocks back
  virtual void DisplayDamage(const combat::Hit& hit);
  virtual void SpawnBloodParticle(engine::Vector2 gotHitVector);
  void ApplyBuff(std::shared_ptr<const combat::BuffEffect> effect) override;
  void TakeDamageOverTime(std::shared_ptr<const combat::DamageOverTimeEffect> effect) override;
  void TakeDamageFromDotTick(const combat::DamageOverTimeEffect& dot);
  void Stun(std::shared_ptr<const combat::StunEffect> effect) override { reactions.Stun(std::move(effect)); }
  void Knockback(std::shared_ptr<const combat::KnockbackEffect> effect, engine::Vector2 direction) override;

  void VandalizeDestructibleRoomItems();  // smashes whatever it bumps into

  // State callbacks
  virtual void LoadState_Enter() { Send(events::OnLoad); }
  virtual void SpawnState_Enter();
  virtual void SpawnState_Exit();
  virtual void IdleState_Enter() {}
  virtual void IdleState_Update();
  virtual void MoveState_Enter() { movement.Begin(); }
  virtual void MoveState_Update();
  virtual void MoveState_Exit();
  virtual void AttackState_Enter() { attacker.Begin(); }
  virtual void AttackState_Update() { attacker.Update(); }
  virtual void AttackState_Exit() { attacker.End(); }
  virtual void GotHitState_Enter() { reactions.BeginStagger(); }
  virtual void GotHitState_Update();
  virtual void StunState_Enter();
  virtual void StunState_Update();
  virtual void StunState_Exit();
  virtual void DieState_Enter();
  virtual void DieState_Update() { reactions.Fall(); }
  virtual void DieState_Exit() {}
  virtual void PortalState_Enter() {}
  virtual void PortalState_Exit() {}
  virtual void SpecialTransitionState_Enter() {}
  virtual void SpecialTransitionState_Update() {}
  virtual void SpecialTransitionState_Exit() {}

  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;
  void OnGetFromPool() override;
  void OnPutToPool() override;

 protected:
  virtual void ResetParameters();  // clears the state of its previous life
  virtual void OnSpawnEnded();
  virtual void DeathAnimationEnded();
  void CheckForPreparedSkill();  // starts a prepared skill that needs no target

  foundation::StateMachine* FSM() const { return fsm.get(); }  // null before the first spawn
  bool mimicDeath = false;                                     // skips the next death animation
  bool wasKilled = false;

 private:
  std::string id;
  float animatorMoveSpeed = 1;
  float height = 1.8f;
  engine::Ref<engine::Object> overriddenProjectileHolder;

  std::shared_ptr<combat::Creature> parameters;
  std::unique_ptr<foundation::StateMachine> fsm;
  creatures::Attacker attacker{*this};
  creatures::Health health{*this};
  AppliedEffects effects{*this};
  creatures::Reactions reactions{*this};
  creatures::Movement movement{*this};
  engine::Ref<CreatureController> controller;
  engine::Ref<CreatureSounds> sound;

  engine::Ref<world::ITargetable> currentTarget;
  std::vector<world::RoomItem*> itemsNearby;  // kept to avoid reallocation
  engine::Ref<world::Room> initialRoom;
  bool isAlive = false;
};

}  // namespace creatures
