#include "game/creatures/monsters/BaseMonster.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/Monster.h"
#include "game/combat/factories/CreatureFactory.h"
#include "game/config/Locations.h"
#include "game/creatures/CreatureController.h"
#include "game/creatures/CreatureSounds.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/KillReward.h"
#include "game/creatures/monsters/MonsterBody.h"
#include "game/foundation/Log.h"
#include "game/foundation/geometry/Ground.h"
#include "game/presentation/effects/EliteLook.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/world/level/Level.h"

namespace creatures {

using presentation::ParticlesManager;

void BaseMonster::Describe(engine::Description<BaseMonster>& d) {
  d.Inherit<BaseCreature>();
  FIELDS(monsterClass, type, length, colour);
}

// Spawning

void BaseMonster::Spawn(world::Room& room) {
  VaryLook(*this, MonsterListIn(room).size());
  BaseCreature::Spawn(room);
}

void BaseMonster::SpawnAlarmed(world::Room& room) {
  noticesHeroOnSpawn = true;
  Spawn(room);
}

// Also leaves the pack from its previous life.
void BaseMonster::ForgetPreviousLife() {
  if (SpawnPoint) std::erase(SpawnPoint->enemies, this);
  SpawnPoint = nullptr;
  hasNoticedHero = false;
  noticesHeroOnSpawn = false;
  firstNoticeTime.reset();
  BaseCreature::ForgetPreviousLife();
}

void BaseMonster::OnPutToPool() {
  BaseCreature::OnPutToPool();
  presentation::ShowAsOrdinary(Owner(), app::Session<ParticlesManager>());
}

void BaseMonster::SpawnState_Enter() {
  combat::Creature& stats = Parameters();
  stats.Level = stats.LocationLevel = Game().Location()->Level;
  stats.UpdateValues();
  Attacker().BasicAttacks = stats.Attacks;
  Attacker().SkillStates.clear();
  for (auto& skill : stats.Skills) Attacker().SkillStates.emplace_back(*this, skill);
  SetUpSounds();
  BaseCreature::SpawnState_Enter();
  app::Session<ParticlesManager>().PlayOn(Owner(), "effect/others/spawn");
}

void BaseMonster::SetUpSounds() {
  const std::string_view role = IsBoss ? "Boss" : engine::NameOf(type);
  const std::string& id = Parameters().Id;
  if (id.empty()) return Sound().SetDefaultEvents({role});  // not in the monster tables
  const std::string_view kind = app::Session<combat::CreatureFactory>().GetMonsterSoundHandlerID(id);
  Sound().SetDefaultEvents({kind, kind.substr(0, kind.find('_')), role});
  Sound().SendSfx = app::Session<combat::CreatureFactory>().GetMonsterSfxSend(id);
  Sound().ReceiveSfx = app::Session<combat::CreatureFactory>().GetMonsterSfxReceive(id);
}

// The hero may have left the room in the meantime.
void BaseMonster::OnSpawnEnded() {
  BaseCreature::OnSpawnEnded();
  Player* hero = Game().Player();
  if (noticesHeroOnSpawn && hero && hero->CurrentRoom() == CurrentRoom()) NoticeHero(*hero);
}

void BaseMonster::InterruptSpawn() {
  Controller().InterruptSpawn();
  Send(events::SpawnInterrupted);
}

// What it does next

void BaseMonster::OnUpdate() {
  BaseCreature::OnUpdate();
  if (IsAlive()) ChooseAction();
}

void BaseMonster::IdleState_Enter() {
  Detour = {};  // its next way to the hero is a new one
  BaseCreature::IdleState_Enter();
  ChooseAction();  // don't wait for the next frame
}

void BaseMonster::ChooseAction() {
  if (!CanAct()) return;
  Player& hero = *Game().Player();
  const bool canStrike = CanStrikeFromHere(hero);
  const bool isInSight = engine::Distance(LocalPosition(), hero.LocalPosition()) <= Parameters().VisionRange;

  if (!hasNoticedHero) {
    if (canStrike || isInSight) AlarmPack();  // all of them start to walk to the hero, also this monster
  } else if (IsIdling() && !canStrike) {
    Chase();  // it was idle after an attack or a hit, and walks on
  }
  if (canStrike) Send(events::Attack);
}

bool BaseMonster::CanAct() {
  const bool isBusy = IsStunned() || IsAttacking();
  const bool canWalk = Movement().AttachedAgent() != nullptr;
  return IsAvailable() && IsHeroHere() && !isBusy && canWalk;
}

bool BaseMonster::IsHeroHere() const {
  const Player* hero = Game().Player();
  return hero && hero->IsAvailable() && hero->CurrentRoom() == CurrentRoom();
}

bool BaseMonster::CanStrikeFromHere(Player& hero) {
  const auto attack = Attacker().GetOrChooseAttack();
  return attack && Attacker().CanReach(hero, *attack);
}

// Noticing the hero, and walking to them

void BaseMonster::AlarmPack() {
  Player& hero = *Game().Player();
  if (SpawnPoint)
    SpawnPoint->AlarmPack(hero);  // calls `NoticeHero` for each member, including this monster
  else
    NoticeHero(hero);  // a boss has no pack
}

void BaseMonster::NoticeHero(world::ITargetable& hero) {
  if (hasNoticedHero) return;
  SetCurrentTarget(&hero);
  if (!firstNoticeTime) firstNoticeTime = engine::Time::Now();
  // Without an agent, it can't walk yet. It will notice the hero again when it has one.
  hasNoticedHero = Movement().AttachedAgent() != nullptr;
  Chase();
}

void BaseMonster::Chase() {
  if (!Movement().AttachedAgent()) return;
  Navigate();
  Send(events::Move);
}

void BaseMonster::Navigate() {
  Player* hero = Game().Player();
  DynamicAgent* agent = Movement().AttachedAgent();
  if (!hero || !agent) return;

  std::optional<engine::Vector2> detour;
  if (const auto attack = Attacker().GetOrChooseAttack())
    detour = hero->Encirclement().FindDetour(*this, Attacker().ReachWithLunge(*attack));
  if (detour)
    agent->MoveForwardTo(*detour, Movement().MaxMoveSpeed());
  else
    agent->MoveTo(hero->Movement().AttachedAgent(), Movement().MaxMoveSpeed());
}

// Only a monster that walks forgets the hero. If they die while it attacks, it is idle after the attack, and `CanAct`
// is false. So it stands there until they are resurrected, and then attacks again.
void BaseMonster::MoveState_Update() {
  if (IsHeroHere()) {
    Navigate();
    return BaseCreature::MoveState_Update();
  }
  SetCurrentTarget(nullptr);
  hasNoticedHero = false;
  Send(events::Idle);
}

// Targets and attacks

world::ITargetable* BaseMonster::CurrentTarget() const {
  world::ITargetable* target = BaseCreature::CurrentTarget();
  return target && target->IsAvailable() ? target : nullptr;
}

// Adds the hero if the circle touches them. The caller then checks whether they are in the area of its attack.
void BaseMonster::AddTargetsNear(combat::Area::Targets& found, engine::Vector2 worldPos, float radius) {
  Player* hero = Game().Player();
  if (hero && engine::Distance(hero->Position2D(), worldPos) <= radius + hero->Radius()) found.push_back(hero);
}

// Its own auras stay with the monster; everything else is aimed at the hero.
world::ITargetable* BaseMonster::GetPayloadTarget(const combat::Payload&, combat::AttackPart::TargetingTypes type) {
  if (type == combat::AttackPart::TargetingTypes::Self) return this;
  return Game().Player();
}

Attacker::Attack BaseMonster::ChooseAttack() {
  std::vector<creatures::Attacker::Attack> ready;
  for (const combat::ActiveSkillState& state : Attacker().SkillStates) {
    if (state.IsAvailable() && CanUseSkill(*state.Skill)) ready.push_back(state.Skill);
  }
  if (ready.empty()) return BaseCreature::ChooseAttack();
  return ready[static_cast<size_t>(Game().GameRnd.Next(static_cast<int>(ready.size())))];
}

bool BaseMonster::CanUseSkill(const combat::PlayerSkill& skill) const {
  if (skill.IsBoss && !IsBoss) return false;
  // A fight starts with basic attacks. Each skill has its own time before its first use.
  return firstNoticeTime && engine::Time::Now() - *firstNoticeTime > skill.InitialCooldown;
}

// Movement

float BaseMonster::AvoidanceRadius() const {
  return std::max(1.35f * Radius(), length / 2 * Owner().WorldScale().x);
}

void BaseMonster::AttachAgent() {
  BaseCreature::AttachAgent();
  if (DynamicAgent* agent = Movement().AttachedAgent()) agent->Radius = AvoidanceRadius();
  FreezePositionForAShortPeriodOfTime();
}

// A monster gets its agent when the hero enters its room. For the next 0.1 seconds, attacks and pushes don't move it.
// Then its agent starts from where the monster is.
engine::Routine BaseMonster::FreezePositionForAShortPeriodOfTime() {
  Movement().FreezePosition = true;
  co_await engine::Seconds(0.1);
  Movement().FreezePosition = false;
  if (DynamicAgent* agent = Movement().AttachedAgent()) agent->LocalPosition3D = foundation::To3(LocalPosition());
}

// Until it has noticed the hero, a monster stays exactly where it was placed.
void BaseMonster::FollowAgent() {
  if (hasNoticedHero) BaseCreature::FollowAgent();
}
void BaseMonster::ApplyDeltaMove() {
  if (hasNoticedHero) BaseCreature::ApplyDeltaMove();
}

// Hits and damage

void BaseMonster::TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source,
                             engine::Vector2 gotHitVector) {
  if (StateName() == states::Spawn) InterruptSpawn();
  if (source && source->CurrentRoom() != CurrentRoom()) LOG_ERROR("A monster took damage from another room");
  AlarmPack();  // even if the hero is too far away to be seen
  BaseCreature::TakeDamage(strike, source, gotHitVector);
}

void BaseMonster::Stagger(const combat::Payload& payload) {
  if (!IsBoss) BaseCreature::Stagger(payload);
}

void BaseMonster::ChangeHealth(float delta) {
  if (IsBoss) Game().OnBossHurt.Raise(*this);
  BaseCreature::ChangeHealth(delta);
}

// Death

void BaseMonster::DieState_Enter() {
  std::erase(MonsterListIn(*CurrentRoom()), this);
  Sound().Death();
  if (IsBoss) {
    Game().OnHeroRoomChanged.Raise();  // refreshes the interface
    Game().OnBossHurt.Raise(*this);
  }
  RemoveBody(*this);
  BaseCreature::DieState_Enter();
}

void BaseMonster::DeathAnimationEnded() {
  BaseCreature::DeathAnimationEnded();
  if (world::Level* level = Game().Level()) level->OnMonsterHide(*this);
}

void BaseMonster::OnKilled() {
  RewardKill(*this);
}

// All skills start to cool down again, so that the boss doesn't greet the hero with everything at once.
void BaseMonster::ContinueFight() {
  CancelActionsAndEffects();
  for (combat::ActiveSkillState& skill : Attacker().SkillStates) skill.StartCooldown();
  if (!Movement().AttachedAgent()) AttachAgent();
  FSM()->ChangeState(states::Idle);
}

}  // namespace creatures
