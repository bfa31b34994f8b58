#include "game/creatures/BaseCreature.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/scene/Routine.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/CreatureAnimation.h"
#include "game/creatures/CreatureSounds.h"
#include "game/creatures/DangerMark.h"
#include "game/creatures/navigation/NavData.h"
#include "game/foundation/geometry/Ground.h"
#include "game/presentation/effects/HitGlow.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/presentation/sound/GameSounds.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using engine::Vector2;
using engine::Vector3;
using presentation::ParticlesManager;

namespace {

constexpr Vector3 pooledPosition{0, 0, -10000};  // far away from all rooms
constexpr float idleTurn = 900;                  // degrees per second

template <class T>
T& GetOrAdd(engine::Object& object) {
  T* found = object.Get<T>();
  return found ? *found : object.Add<T>();
}

template <class Effect>
bool HasSideEffect(const combat::Payload& payload) {
  return std::ranges::any_of(payload.sideEffects,
                             [](auto& effect) { return dynamic_cast<const Effect*>(effect.get()) != nullptr; });
}

}  // namespace

void BaseCreature::Describe(engine::Description<BaseCreature>& d) {
  d.Inherit<PlaceableBehaviour>();
  FIELDS(id, height, animatorMoveSpeed);
  OPTIONAL_FIELDS(overriddenProjectileHolder);
}

BaseCreature::BaseCreature() : stats(std::make_shared<combat::CreatureStats>()) {}
BaseCreature::~BaseCreature() = default;

app::Game& BaseCreature::Game() const {
  return app::App::Game();
}
engine::Random& BaseCreature::Random() const {
  return app::App::Service<engine::Random>();
}

CreatureAnimation& BaseCreature::Animation() const {
  return *animation;
}
CreatureSounds& BaseCreature::Sound() const {
  return *sound;
}

// Identity and stats

std::string BaseCreature::Id() const {
  return id.empty() ? Owner().Name() : id;
}
float BaseCreature::Radius() const {
  return stats->radius;
}
float BaseCreature::Height() const {
  return height * Owner().LocalScale().y;
}
float BaseCreature::HeightedScale() const {
  constexpr float ordinaryHeight = 1.5f;
  return Height() / ordinaryHeight;
}

void BaseCreature::SetStats(std::shared_ptr<combat::CreatureStats> value) {
  stats = std::move(value);
}

// Spawning

void BaseCreature::OnCreate() {
  animation = GetOrAdd<CreatureAnimation>(Owner());
  sound = GetOrAdd<CreatureSounds>(Owner());
}

void BaseCreature::Spawn(world::Room& room) {
  diesWithoutFalling = false;
  initialRoom = room;
  fsm = MakeCreatureStates(Id(), Actions());
  fsm->ChangeState(State::Load);
}

void BaseCreature::SpawnState_Enter() {
  SetCurrentRoom(initialRoom.Get());
  stats->damageTaken = 0;
  for (ActiveSkillState& skill : attacker.skillStates) {
    skill.EndCooldown();
    skill.isBlocked = true;  // until the spawn animation is over
  }
  Owner().SetPosition(LocalToWorld(LocalPosition()));  // on the floor
  SetAlive(true);
  animation->WaitForSpawn([this] { OnSpawnEnded(); });
}

void BaseCreature::OnSpawnEnded() {
  Send(Event::SpawnEnded);
}

void BaseCreature::SpawnState_Exit() {
  for (ActiveSkillState& skill : attacker.skillStates) skill.isBlocked = false;
}

void BaseCreature::SetAlive(bool value) {
  isAlive = value;
  onAvailabilityChanged.Raise();
}

// Every frame

// Outside the hero's room, only the state machine runs, and the last damage is still displayed.
void BaseCreature::OnUpdate() {
  if (fsm) fsm->Service();
  for (const combat::Hit& total : damageOverTime.TakeDue()) ShowHit(total, {});
  if (!isAlive || !IsInRoomOfHero()) return;

  effects.Resolve();
  ChangeHealth(stats->LifeRegeneration() * engine::Time::Delta());
  if (!isAlive) return;  // it has burnt to death

  if (!movement.AttachedAgent()) AttachAgent();
  if (IsMoving())
    FollowAgent();
  else
    ApplyDeltaMove();
  movement.deltaMove = {};
  movement.heightAboveFloor = 0;
}

// States

void BaseCreature::Send(Event event) {
  if (fsm) fsm->Event(event);
}

std::optional<State> BaseCreature::CurrentState() const {
  return fsm ? fsm->CurrentState() : std::nullopt;
}
std::string BaseCreature::StateName() const {
  return fsm ? fsm->StateName() : std::string();
}

CreatureActions BaseCreature::Actions() {
  return {
      {State::Load, {.enter = [this] { Send(Event::OnLoad); }}},  // nothing to load: spawns immediately
      {State::Spawn, {.enter = [this] { SpawnState_Enter(); }, .exit = [this] { SpawnState_Exit(); }}},
      {State::Idle, {.enter = [this] { IdleState_Enter(); }, .update = [this] { IdleState_Update(); }}},
      {State::Move,
       {.enter = [this] { MoveState_Enter(); },
        .update = [this] { MoveState_Update(); },
        .exit = [this] { MoveState_Exit(); }}},
      {State::Attack,
       {.enter = [this] { attacker.Begin(); },
        .update = [this] { AttackState_Update(); },
        .exit = [this] { attacker.End(); }}},
      {State::GotHit, {.enter = [this] { reactions.BeginStagger(); }, .update = [this] { GotHitState_Update(); }}},
      {State::Stun,
       {.enter = [this] { animation->SetIsStunned(true); },
        .update = [this] { StunState_Update(); },
        .exit = [this] { animation->SetIsStunned(false); }}},
      {State::Die, {.enter = [this] { DieState_Enter(); }, .update = [this] { reactions.Fall(); }}},
  };
}

void BaseCreature::IdleState_Update() {
  movement.LookAtTarget(idleTurn);
}

void BaseCreature::MoveState_Update() {
  movement.Walk();
  StartSkillWithoutTarget();
}

void BaseCreature::StartSkillWithoutTarget() {
  const auto& attack = attacker.GetOrChooseAttack();
  if (attack && !attack->NeedsTarget()) Send(Event::Attack);
}

void BaseCreature::MoveState_Exit() {
  // If it begins an attack that moves it, such as a dash or a whirl, it goes on along the same path. Otherwise, it
  // stops.
  const auto& attack = attacker.PreparedAttack();
  const bool movesOn = attack && std::ranges::any_of(attack->parts, [](const combat::AttackPart& part) {
                         return part.movementType != combat::AttackPart::MovementTypes::Root;
                       });
  DynamicAgent* agent = movement.AttachedAgent();
  if (agent && !movesOn) agent->Stop();
  movement.End();
}

void BaseCreature::AttackState_Update() {
  if (!attacker.Update()) Send(Event::AttackEnded);
}

void BaseCreature::GotHitState_Update() {
  VandalizeDestructibleRoomItems();
  reactions.Stagger();
}

void BaseCreature::StunState_Update() {
  VandalizeDestructibleRoomItems();
  reactions.UpdateStun();
}

void BaseCreature::VandalizeDestructibleRoomItems() {
  constexpr float reach = 1.8f;  // times the creature's own radius
  if (!CurrentRoom()) return;
  itemsNearby.clear();
  CurrentRoom()->GetNearestDestructibleItemsInRadius(foundation::ZeroY(Position()), reach * Radius(), itemsNearby);
  for (world::RoomItem* item : itemsNearby) {
    if (item->IsAvailable()) item->TakeDamage(this);
  }
}

// Attacks and movement

// From its weapon or hand. If it has neither, its projectiles start above its feet.
Vector3 BaseCreature::ProjectileStart() {
  if (overriddenProjectileHolder) return overriddenProjectileHolder->Position();
  constexpr float heightAboveFloor = 1;
  const float floor = LocalToWorld(LocalPosition()).y;
  return {Position().x, floor + heightAboveFloor, Position().z};
}

bool BaseCreature::IsAnnouncingHeavyBlow() const {
  const auto* mark = Owner().Get<DangerMark>();  // null if it has never struck a heavy blow
  return mark && mark->IsFilling();
}

void BaseCreature::AttachAgent() {
  DetachAgent();
  if (NavData* nav = NavData::Instance()) movement.SetAgent(&nav->RegisterCreatureAgent(*this, AgentType()));
}

void BaseCreature::DetachAgent(bool delayed) {
  DynamicAgent* agent = movement.AttachedAgent();
  NavData* nav = NavData::Instance();
  movement.SetAgent(nullptr);
  if (!agent || !nav) return;
  if (delayed)
    nav->ReleaseAgentDelayed(*agent);
  else
    nav->ReleaseAgent(*agent);
}

Vector2 BaseCreature::ClampPosition(Vector2 point) const {
  const DynamicAgent* agent = movement.AttachedAgent();
  return agent ? agent->ClampPosition(point) : point;
}

// Hits

void BaseCreature::TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source, Vector2 push) {
  // Armour and evasion reduce the damage, possibly to 0.
  auto* enemy = dynamic_cast<BaseCreature*>(source);
  const combat::Hit hit = stats->GetDamageTaken(strike, enemy ? enemy->stats.get() : nullptr, Random());
  if (enemy && hit.damage > 0) ReflectAndLeech(hit.damage, *enemy);

  // If the hit is deadly, `DieState_Enter` needs this position to throw the body away from the enemy. If the creature
  // dies of a burn a moment later, it just falls.
  const bool isPushed = engine::LengthSquared(push) > 0;
  if (source && isPushed) reactions.deadlyBlowFrom = source->Position();
  LoseLife(hit.damage, enemy);
  reactions.deadlyBlowFrom.reset();
  ShowHit(hit, push);

  reactions.gotHitVector = push;
  if (IsStaggeredBy(*strike.payload, hit.damage)) Send(Event::GotHit);
}

// What a hit on this creature does to the enemy who struck it: a part of the damage may be reflected, and the enemy may
// leech life. They can only leech life that this creature still has, so this comes before it loses any.
void BaseCreature::ReflectAndLeech(float damage, BaseCreature& enemy) {
  const float reflection = stats->Result(config::ParameterEnum::Reflection);
  if (reflection > 0) enemy.LoseLife(damage * reflection, this);
  enemy.ChangeHealth(enemy.stats->LifeLeach() * std::min(damage, stats->CurrentLife()));
}

// `enemy` may be null. If not, the hit can be heard.
void BaseCreature::LoseLife(float damage, const BaseCreature* enemy) {
  ChangeHealth(-damage);
  if (damage <= 0 || !enemy) return;
  sound->TakeDamage(enemy->Sound());
  if (isAlive) sound->CryOut();  // death has a sound of its own
}

void BaseCreature::ChangeHealth(float delta) {
  if (!isAlive || delta == 0 || stats->invulnerable) return;
  stats->damageTaken = std::max(0.0f, stats->damageTaken - delta);
  if (stats->CurrentLife() > 0) return;
  const bool hasDied = Die();
  if (hasDied) OnKilled();
}

// The creature lights up and bleeds, and the damage appears as a number.
void BaseCreature::ShowHit(const combat::Hit& hit, Vector2 push) {
  const bool bleeds = hit.damage > 0 && engine::LengthSquared(push) >= 0.0001f;
  if (bleeds) {
    constexpr float duration = 0, scale = 1;  // the effect ends by itself
    const Vector3 direction = CurrentRoom()->DirLocalToWorld(push);
    app::Session<ParticlesManager>().PlayOn(Owner(), "effect/others/vfx_others_standartblood", duration, scale,
                                            engine::Rotation::Look(direction));
  }
  if (hit.damage > 0) presentation::HitGlow::StartOn(Owner());
  Game().onHit.Raise(*this, hit);
}

bool BaseCreature::IsStaggeredBy(const combat::Payload& payload, float damage) const {
  if (!CanStagger() || !payload.isTargetAnimationInterrupted) return false;

  // Stuns and knockbacks bring a reaction of their own.
  if (HasSideEffect<combat::StunEffect>(payload) || HasSideEffect<combat::KnockbackEffect>(payload)) return false;

  // Stunned creatures can't stand firm. Even a hit without damage makes them stagger.
  if (IsInStunState()) return true;

  if (damage <= 0) return false;
  const combat::Attack* attack = attacker.CurrentAttack();
  if (!attack) return true;
  // Players should answer a heavy blow themselves, so the hero's basic attacks don't interrupt it.
  if (attack->isHeavyBlow && !payload.HasOwnDamage()) return false;
  return attack->isInterruptible;
}

// Effects

void BaseCreature::ApplyBuff(std::shared_ptr<const combat::BuffEffect> effect) {
  effects.Apply(std::move(effect));
}
void BaseCreature::TakeDamageOverTime(std::shared_ptr<const combat::DamageOverTimeEffect> effect) {
  effects.Apply(std::move(effect));
}

// Ignores armour and evasion.
void BaseCreature::TakeDamageFromDotTick(const combat::DamageOverTimeEffect& dot) {
  const float damage = dot.DamagePerSecond() * engine::Time::Delta();
  damageOverTime.Add(damage, dot);
  ChangeHealth(-damage);
}

void BaseCreature::Knockback(std::shared_ptr<const combat::KnockbackEffect> effect, Vector2 direction) {
  reactions.Knockback(std::move(effect), direction);
}

// Death

bool BaseCreature::Die() {
  Send(Event::Die);
  return CurrentState() == State::Die;
}

static engine::Routine FallLater(BaseCreature& creature, float seconds) {
  co_await engine::Seconds(seconds);
  creature.Animation().Dead();
}

void BaseCreature::DieState_Enter() {
  reactions.BeginFall();  // must come first: it needs the agent, which keeps the body on the navmesh
  DetachAgent(true);      // delayed, because the body is still in the way
  SetAlive(false);
  // Random delay, so that creatures killed together don't fall in sync.
  constexpr float maxDelay = 0.08f;
  if (!diesWithoutFalling) FallLater(*this, engine::Random::Cosmetic().NextFloat() * maxDelay);
  app::Session<ParticlesManager>().StopAllEffectsOn(Owner(), false);  // they fade out
  presentation::GameSounds::StopAllEffectsOn(Owner());
}

// A new start, for a hero who was resurrected or for a monster from the pool

void BaseCreature::CancelActionsAndEffects() {
  effects.RemoveAll();
  stats->invulnerable = false;
  reactions.Reset();
  movement.Reset();
  attacker.Reset();
}

void BaseCreature::OnPutToPool() {
  SetAlive(false);
  effects.RemoveAll();
  damageOverTime.Clear();
  Owner().SetPosition(pooledPosition);
  PlaceableBehaviour::OnPutToPool();
}

void BaseCreature::OnGetFromPool() {
  ForgetPreviousLife();
  PlaceableBehaviour::OnGetFromPool();
}

void BaseCreature::ForgetPreviousLife() {
  SetCurrentTarget(nullptr);
  DetachAgent();
  CancelActionsAndEffects();
}

void BaseCreature::OnDestroy() {
  DetachAgent();
  presentation::GameSounds::StopAllEffectsOn(Owner());
}

}  // namespace creatures
