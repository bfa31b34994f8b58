#pragma once
#include <memory>

#include "engine/core/Random.h"
#include "game/combat/ICombatant.h"
#include "game/creatures/AppliedEffects.h"
#include "game/creatures/Attacker.h"
#include "game/creatures/CreatureStates.h"
#include "game/creatures/DamageOverTime.h"
#include "game/creatures/Reactions.h"
#include "game/creatures/navigation/Movement.h"
#include "game/world/PlaceableBehaviour.h"

namespace app {
class Game;
}
namespace combat {
class CreatureStats;
struct Hit;
}  // namespace combat
namespace world {
class RoomItem;
}

namespace creatures {

class CreatureAnimation;
class CreatureSounds;
class DangerMark;

// Base class of everything that fights: the hero, and all monsters.
//
// A state machine knows what the creature is doing: it spawns, idles, moves, attacks, staggers, is stunned or dies.
// `Actions` lists what the creature does in each state. `Send` raises an event, which may change the state; see
// CreatureStates.h.
//
// The life of a creature:
// 1. `Spawn` puts it into a room. From then on it is alive, but it only begins to act after its spawn animation.
// 2. While the hero is in the same room, it walks and fights. Derived classes decide where it goes and whom it attacks.
//    `TakeDamage` receives the hits of its enemies.
// 3. When it has no life left, it enters the state Die. From then on it is no longer alive, and its body falls.
//
// Most of the work is done by the creature's parts, such as its `Attacker`.
class BaseCreature : public world::PlaceableBehaviour, public combat::ICombatant {
 public:
  static void Describe(engine::Description<BaseCreature>& d);
  BaseCreature();
  ~BaseCreature() override;

  // Identity and stats
  std::string Id() const;
  combat::CreatureStats& Stats() const { return *stats; }
  void SetStats(std::shared_ptr<combat::CreatureStats> value);
  float Radius() const override;
  float Height() const override;
  virtual float HeightedScale() const;                           // scale of visual effects on it
  float AnimatorMoveSpeed() const { return animatorMoveSpeed; }  // speed for which its walk clip was made
  engine::Object* ProjectileHolder() const { return overriddenProjectileHolder.Get(); }  // may be null

  // Parts and services
  creatures::Attacker& Attacker() { return attacker; }
  AppliedEffects& Effects() { return effects; }
  creatures::Reactions& Reactions() { return reactions; }
  creatures::Movement& Movement() { return movement; }
  CreatureAnimation& Animation() const;
  CreatureSounds& Sound() const;
  app::Game& Game() const;
  engine::Random& Random() const;  // for combat rolls

  // State
  void Send(Event event);
  std::optional<State> CurrentState() const;  // null before the first spawn
  std::string StateName() const;              // for messages and reports
  bool IsIdling() const { return CurrentState() == State::Idle; }
  bool IsMoving() const { return CurrentState() == State::Move; }
  bool IsAttacking() const { return CurrentState() == State::Attack; }
  // False while a hit makes it stagger, even if the stun goes on after that.
  bool IsInStunState() const { return CurrentState() == State::Stun; }

  // Life and death
  virtual void Spawn(world::Room& room);  // call it when the creature has its stats
  bool IsAlive() const { return isAlive; }
  bool IsAvailable() const override { return isAlive; }  // can be targeted
  void SetAlive(bool value);
  bool Die();                              // returns false in the few states in which creatures can't die
  virtual void OnKilled() {}               // called after it has died because it had no life left
  virtual void CancelActionsAndEffects();  // for a new start. Also forgets the prepared attack

  // Targets
  virtual combat::ITargetable* CurrentTarget() const { return currentTarget.Get(); }
  virtual void SetCurrentTarget(combat::ITargetable* value) { currentTarget = value; }
  // Returns the targets at which it launches a payload: several for a volley, otherwise one, which may be null.
  virtual combat::Area::Targets GetPayloadTargets(const combat::Payload& payload,
                                                  combat::AttackPart::TargetingTypes type) = 0;
  virtual bool HasTargetFor(const combat::Skill&) { return true; }  // for a skill that needs one
  // Returns the mark of a heavy blow from which this attack should take the creature away. Null if there is none.
  virtual const DangerMark* FindThreatToEscape(const combat::Attack&) { return nullptr; }
  virtual bool IsAnsweringHeavyBlow() { return false; }  // with a skill in progress, or with the prepared one

  // Attacks
  engine::Vector3 ProjectileStart() override;
  virtual Attacker::Attack ChooseAttack() { return attacker.RandomBasicAttack(); }  // the next one to prepare
  // Whether its blows follow the target until they strike. Those of monsters hit where the monster faced when the
  // attack began, so that players can dodge.
  virtual bool AimsUntilStrike() const { return false; }
  bool IsAnnouncingHeavyBlow() const override;

  // Movement. The agent finds the way and keeps clear of others.
  virtual void AttachAgent();
  void DetachAgent(bool delayed = false);  // if delayed, the agent keeps blocking others for a while
  virtual CreatureAgentType AgentType() const { return CreatureAgentType::CommonMob; }
  // Creatures turn more slowly when they walk slowly. This is how fast it turns at the lowest speed: 1 means as fast as
  // at full speed.
  virtual float SlowestTurnShare() const { return 0; }
  // One of these moves the body in each frame; see Movement.h.
  virtual void FollowAgent() { movement.FollowAgent(); }        // while the creature walks
  virtual void ApplyDeltaMove() { movement.ApplyDeltaMove(); }  // at all other times
  engine::Vector2 ClampPosition(engine::Vector2 point) const override;
  void VandalizeDestructibleRoomItems();  // smashes whatever it bumps into

  // Hits
  void TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source, engine::Vector2 push) override;
  virtual void ChangeHealth(float delta);  // adds life, or takes it; also called for burns, potions and regeneration
  virtual void ShowHit(const combat::Hit& hit, engine::Vector2 push);  // also called for burns, which don't push
  virtual bool CanStagger() const { return true; }                     // when it is hit

  // Effects of skills and potions
  void ApplyBuff(std::shared_ptr<const combat::BuffEffect> effect) override;
  void TakeDamageOverTime(std::shared_ptr<const combat::DamageOverTimeEffect> effect) override;
  void TakeDamageFromDotTick(const combat::DamageOverTimeEffect& dot);  // one frame of it
  void Stun(std::shared_ptr<const combat::StunEffect> effect) override { reactions.Stun(std::move(effect)); }
  void Knockback(std::shared_ptr<const combat::KnockbackEffect> effect, engine::Vector2 direction) override;
  virtual void OnThrownBack(const combat::KnockbackEffect&) {}  // called every frame until the push is over
  void ShowEffect(const std::string& visualEffect, float duration) override { effects.Show(visualEffect, duration); }

  // Called by the state machine, along with the functions of the creature's parts
  virtual void SpawnState_Enter();
  virtual void SpawnState_Exit();
  virtual void IdleState_Enter() {}
  virtual void IdleState_Update();
  virtual void MoveState_Enter() { movement.Begin(); }
  virtual void MoveState_Update();
  virtual void DieState_Enter();

  // Called by the engine and the pool
  engine::Object& Transform() const override { return Owner(); }
  bool IsCreature() const override { return true; }
  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;
  void OnGetFromPool() override;
  void OnPutToPool() override;

 protected:
  virtual CreatureActions Actions();  // what it does in each state
  virtual bool IsInRoomOfHero() const = 0;
  virtual void ForgetPreviousLife();  // called when it comes from the pool. It gets its new stats later
  virtual void OnSpawnEnded();        // its spawn animation is over
  void StartSkillWithoutTarget();     // only if the prepared attack is a skill that needs no target

  StateMachine* FSM() const { return fsm.get(); }  // null before the first spawn
  bool diesWithoutFalling = false;                 // if it dies, its body stays upright

 private:
  void MoveState_Exit();
  void AttackState_Update();
  void GotHitState_Update();
  void StunState_Update();
  void ReflectAndLeech(float damage, BaseCreature& enemy);
  void LoseLife(float damage, const BaseCreature* enemy);
  bool IsStaggeredBy(const combat::Payload& payload, float damage) const;

  std::string id;
  float animatorMoveSpeed = 1;
  float height = 1.8f;
  engine::Ref<engine::Object> overriddenProjectileHolder;

  std::shared_ptr<combat::CreatureStats> stats;
  std::unique_ptr<StateMachine> fsm;
  creatures::Attacker attacker{*this};
  AppliedEffects effects{*this};
  DamageOverTime damageOverTime;
  creatures::Reactions reactions{*this};
  creatures::Movement movement{*this};
  engine::Ref<CreatureAnimation> animation;
  engine::Ref<CreatureSounds> sound;

  engine::Ref<combat::ITargetable> currentTarget;
  std::vector<world::RoomItem*> itemsNearby;  // kept to avoid reallocation
  engine::Ref<world::Room> initialRoom;       // where it spawns
  bool isAlive = false;
};

}  // namespace creatures
