#include "game/creatures/hero/HeroBody.h"

#include <algorithm>
#include <limits>

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/config/AttackDefinitions.h"
#include "game/creatures/CreatureAnimation.h"
#include "game/creatures/CreatureSounds.h"
#include "game/creatures/DangerMark.h"
#include "game/creatures/Spacing.h"
#include "game/creatures/hero/HeavyAttackers.h"
#include "game/creatures/hero/HeavyBlows.h"
#include "game/creatures/hero/HeroSync.h"
#include "game/creatures/hero/Targets.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/geometry/Ground.h"
#include "game/model/account/Hero.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using engine::Vector2;
using world::RoomTypes;

void HeroBody::Describe(engine::Description<HeroBody>& d) {
  d.Inherit<BaseCreature>();
}

HeroBody::HeroBody() {
  Stats().baseMovementSpeed = 4.2f;
  Stats().movementSpeedMultiplier = 1;
  Stats().radius = 0.42f;
  Movement().acceleration = 15;
}

void HeroBody::Init(model::Hero& newHero, std::shared_ptr<combat::HeroStats> stats,
                    const combat::StatsFactory& factory) {
  hero = &newHero;
  SyncWithHero(*this, newHero, std::move(stats), factory);
}

// Where the hero is

bool HeroBody::IsInBossRoom() const {
  return CurrentRoom() && CurrentRoom()->IsBossRoom();
}

bool HeroBody::IsInOrdinaryRoom() const {
  return CurrentRoom() && !IsInBossRoom() && !Has(CurrentRoom()->Type(), RoomTypes::Tower);
}

bool HeroBody::IsBetweenRooms() const {
  return CurrentState() == State::Portal || CurrentState() == State::BonusHop;
}

// Besides what all creatures do, the hero attacks in combos, and can go to the boss and to bonus rooms.
CreatureActions HeroBody::Actions() {
  CreatureActions actions = BaseCreature::Actions();
  actions[State::Attack].enter = [this] { attacks.Begin(); };
  actions[State::Attack].update = [this] { attacks.Update(); };
  actions[State::Portal] = {.enter = [this] { EnterPortal(); }, .exit = [this] { bossPortal.Forget(); }};
  actions[State::BonusHop] = {.enter = [this] { bonusHop.Begin(); },
                              .update = [this] { bonusHop.Update(); },
                              .exit = [this] { bonusHop.End(); }};
  return actions;
}

// Player input

bool HeroBody::AcceptsInput() const {
  return IsAlive() && !Game().fight.IsWon() && !IsBetweenRooms();
}

void HeroBody::ChooseSkill(const ActiveSkillState& skill) {
  if (!AcceptsInput() || !chosenSkills.Add(skill)) return;
  onSkillChosen.Raise(skill);
  const bool wasJustHurt = engine::Time::Now() < lastHeavyBlowTime + 0.5;
  if (wasJustHurt && CanAnswerHeavyBlows(*skill.skill)) Game().onHeavyBlowAnsweredTooLate.Raise(*this);
}

void HeroBody::EnterPortal() {
  bonusHop.entrance = nullptr;  // the portal takes the hero away from it
  bossPortal.Appear();
}

// Life and death

void HeroBody::Spawn(world::Room& room) {
  Owner().SetActive(true);
  BaseCreature::Spawn(room);
}

void HeroBody::SpawnState_Enter() {
  UpdateHeroSounds(*this, hero);
  BaseCreature::SpawnState_Enter();
  if (auto* camera = app::FindInSession<presentation::CameraControl>()) camera->Follow(this);
  Game().onHeroSpawned.Raise();
}

void HeroBody::SpawnState_Exit() {
  AttachAgent();
  BaseCreature::SpawnState_Exit();
}

void HeroBody::TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source, Vector2 push) {
  const float before = Stats().CurrentLife();
  BaseCreature::TakeDamage(strike, source, push);
  const float lifeTaken = before - Stats().CurrentLife();
  const bool isHeavyBlow = strike.execution && strike.execution->attack->isHeavyBlow;
  if (isHeavyBlow && lifeTaken > 0) lastHeavyBlowTime = engine::Time::Now();
  onHurt.Raise(strike, lifeTaken / Stats().MaximumLife());
}

void HeroBody::ChangeHealth(float delta) {
  // After a victory, the hero's life stays as it is.
  if (Game().fight.IsWon()) return;

  // Between two rooms, the hero can't die. If they lost all their life there, they would carry on without it.
  if (IsBetweenRooms() && delta < 0) return;

  // In some lessons, a deadly hit leaves the hero with a little life. If they had even less, it heals them.
  const float life = Stats().CurrentLife();
  const bool isDeadly = delta < 0 && life + delta <= 0;
  if (isDeadly && app::App::Service<app::Gates>().Applies(app::LessonRule::HeroCantDie)) {
    constexpr float lifeInLesson = 10;
    delta = lifeInLesson - life;
  }
  BaseCreature::ChangeHealth(delta);
}

void HeroBody::DieWithoutFalling() {
  diesWithoutFalling = true;
  Die();
}

void HeroBody::DieState_Enter() {
  if (!diesWithoutFalling) Sound().Death();
  app::App::Service<presentation::SoundHandler>().RaiseEvent("Hero_Defeat");
  Game().fight.HeroDied();
  BaseCreature::DieState_Enter();
}

void HeroBody::Resurrect() {
  CancelActionsAndEffects();
  Animation().AscendFromTheDead();
  Stats().damageTaken = 0;
  diesWithoutFalling = false;
  SetAlive(true);
  for (ActiveSkillState& skill : Attacker().skillStates) skill.EndCooldown();
  AttachAgent();
  FSM()->ChangeState(State::Idle);
}

void HeroBody::CancelActionsAndEffects() {
  chosenSkills.Clear();
  bossPortal.Cancel();
  bonusHop.End();
  BaseCreature::CancelActionsAndEffects();
}

// Walking and fighting

// After spawning, and after each attack, stun or hop, the hero walks on. Even if an enemy is already in reach, they
// only attack in the next frame.
void HeroBody::IdleState_Enter() {
  if (ChooseNextStep() != Step::Wait) WalkOn();
}

// While the hero waits. A skill that needs no target comes first, both here and while they walk.
void HeroBody::IdleState_Update() {
  StartSkillWithoutTarget();
  if (IsIdling()) TakeNextStep();
}

void HeroBody::MoveState_Update() {
  BaseCreature::MoveState_Update();  // also calls `StartSkillWithoutTarget`
  if (!IsMoving()) return;
  if (bonusHop.CanStart()) return Send(Event::StartBonusHop);  // even if there are enemies to fight
  TakeNextStep();
}

void HeroBody::TakeNextStep() {
  switch (ChooseNextStep()) {
    case Step::Wait:
      return Send(Event::Idle);
    case Step::Attack:
      return Send(Event::Attack);
    case Step::Walk:
      return WalkOn();
  }
}

void HeroBody::WalkOn() {
  Send(Event::Move);  // does nothing if the hero is already walking
  route.WalkToGoal();
}

HeroBody::Step HeroBody::ChooseNextStep() {
  if (Game().fight.IsWon()) return Step::Wait;

  const auto& attack = Attacker().GetOrChooseAttack();  // stays the same until the hero uses it
  SetCurrentTarget(attack ? ChooseTarget(*attack) : nullptr);
  const bool isInReach = CurrentTarget() && Attacker().CanReach(*CurrentTarget(), *attack);
  if (isInReach) return Step::Attack;

  // The next step could lead onto the mark of a heavy blow from which the hero has just escaped.
  return IsBesideHeavyBlow() ? Step::Wait : Step::Walk;
}

// Returns the first of these that the hero can find:
// 1. For a skill, whoever is about to strike a heavy blow within its reach
// 2. For a dash or leap, the farthest enemy that it can reach
// 3. For any other skill, the enemy within its reach at which it hits the most enemies
// 4. The closest enemy, at any distance
combat::ITargetable* HeroBody::ChooseTarget(const combat::Attack& attack) {
  const float reach = Attacker().ReachWithLunge(attack);
  if (attack.IsSkill()) {
    BaseMonster* heavyAttacker = FindHeavyAttacker(*this, reach);
    if (heavyAttacker) return heavyAttacker;
  }

  const auto flight = std::ranges::find_if(attack.parts, &combat::AttackPart::IsFlight);
  if (flight != attack.parts.end()) {
    // If the hero strikes after the flight, `reach` includes its length. If they strike before or during the flight, it
    // doesn't, but they still get that far.
    const float range = std::max(reach, flight->movement);
    combat::ITargetable* farthest = FindMonsterInReach(*this, range, Preference::Farthest);
    if (farthest) return farthest;
  } else if (attack.IsSkill()) {
    const auto strike = std::ranges::find_if(attack.parts, &combat::AttackPart::HasPayloads);
    BaseMonster* target = FindTargetWithMostHits(*this, strike->payloads.front(), reach);
    if (target) return target;
  }

  constexpr float anyDistance = std::numeric_limits<float>::max();
  return FindMonsterInReach(*this, anyDistance, Preference::Closest);
}

// Whether the hero stands just outside the mark of a heavy blow.
bool HeroBody::IsBesideHeavyBlow() {
  constexpr float step = 0.3f;  // metres
  BaseMonster* attacker = FindHeavyAttacker(*this);
  if (!attacker) return false;
  const DangerMark& mark = attacker->Owner().Need<DangerMark>();
  const bool isOutside = !mark.Covers(LocalPosition(), Radius());
  const bool isNear = mark.Covers(LocalPosition(), Radius() + step);
  return isOutside && isNear;
}

combat::Area::Targets HeroBody::GetPayloadTargets(const combat::Payload& payload,
                                                  combat::AttackPart::TargetingTypes type) {
  return FindPayloadTargets(*this, payload, type);
}

bool HeroBody::HasTargetFor(const combat::Skill& skill) {
  return FindMonsterInReach(*this, skill.Reach(), Preference::Closest) != nullptr;
}

// A dash flees from a heavy blow, unless it can stop the attacker: then it has to reach them.
const DangerMark* HeroBody::FindThreatToEscape(const combat::Attack& attack) {
  const DangerMark* threat = FindMarkUnder(*this);
  return threat && !CanStop(attack, threat->Blow()) ? threat : nullptr;
}

bool HeroBody::IsAnsweringHeavyBlow() {
  return creatures::IsAnsweringHeavyBlow(*this);
}

void HeroBody::OnUpdate() {
  BaseCreature::OnUpdate();
  if (IsAlive() && !IsMoving()) TurnToTarget();
  if (AcceptsInput())
    chosenSkills.Update();
  else
    chosenSkills.Clear();
}

// The player may begin another fight while the hero is in the portal. Then nobody is left whom it could carry.
void HeroBody::OnDestroy() {
  bossPortal.Cancel();
  BaseCreature::OnDestroy();
}

void HeroBody::TurnToTarget() {
  constexpr float pace = 4;
  if (!CurrentTarget()) return;
  const Vector2 offset = CurrentTarget()->Position2D() - Position2D();
  if (offset == Vector2{}) return;
  Owner().SetRotation(
      engine::Slerp(Owner().Rotation(), engine::Rotation::Look(foundation::To3(offset)), engine::Time::Delta() * pace));
}

// The hero moves back if the current enemy is so close that one would hide the other. This happens while they walk, and
// during basic attacks.

void HeroBody::FollowAgent() {
  BaseCreature::FollowAgent();
  KeepDistanceFromEnemy();
}

void HeroBody::ApplyDeltaMove() {
  BaseCreature::ApplyDeltaMove();
  if (Attacker().IsUsingBasicAttack()) KeepDistanceFromEnemy();
}

void HeroBody::KeepDistanceFromEnemy() {
  auto* monster = dynamic_cast<BaseMonster*>(CurrentTarget());
  if (!monster || !Movement().AttachedAgent()) return;
  KeepDistance(*this, *monster, monster->MinHeroDistance());
}

// From room to room

void HeroBody::AttachAgent() {
  if (Movement().AttachedAgent()) return;
  BaseCreature::AttachAgent();
  if (DynamicAgent* agent = Movement().AttachedAgent()) route.ListenTo(*agent);
}

void HeroBody::OnRoomChanged(world::Room* oldRoom, world::Room* newRoom) {
  // Only rooms of the same type are connected by doors. All others are far away.
  const bool isTeleported = oldRoom && newRoom && oldRoom->Type() != newRoom->Type();
  auto* camera = app::FindInSession<presentation::CameraControl>();
  if (isTeleported) {
    route.ForgetHistory();
    if (camera) camera->Follow(this);
  }
  // Bosses are so large that they only fit on the screen beside the hero. If the player has turned the camera, the boss
  // could be above it.
  const bool isBossRoom = newRoom && Has(newRoom->Type(), world::RoomTypes::Boss);
  if (camera && isBossRoom) camera->TurnBack();

  BaseCreature::OnRoomChanged(oldRoom, newRoom);  // the run sets up the new room
  SetCurrentTarget(nullptr);
  if (oldRoom && newRoom) route.EnterRoom(*oldRoom, *newRoom);
}

// Hits and effects

// Only finds monsters that the hero could attack from this position with this reach. The area of the attack may touch
// the bodies of others, too, but doesn't hit them.
void HeroBody::AddTargetsNear(combat::Area::Targets& found, Vector2 worldPos, float radius) {
  if (!CurrentRoom()) return;
  for (BaseMonster* monster : MonstersIn(*CurrentRoom()).All()) {
    if (!monster->IsAvailable() || monster->CurrentRoom() != CurrentRoom()) continue;
    if (engine::Distance(monster->Position2D(), worldPos) <= monster->AttackDistance(radius)) found.push_back(monster);
  }
  itemsNearby.clear();
  CurrentRoom()->GetNearestDestructibleItemsInRadius(foundation::To3(worldPos), radius, itemsNearby);
  found.insert(found.end(), itemsNearby.begin(), itemsNearby.end());
}

// Walls are lowered to show the enemy, but bosses are tall enough to be seen anyway.
foundation::IPlaceable* HeroBody::Opponent() {
  combat::ITargetable* heavyAttacker = FindHeavyAttacker(*this);  // the player must see their mark
  combat::ITargetable* enemy = heavyAttacker ? heavyAttacker : CurrentTarget();
  const auto* monster = dynamic_cast<BaseMonster*>(enemy);
  const bool isVisibleAnyway = monster && monster->IsVisibleOverWalls();
  return enemy && enemy->IsAvailable() && !isVisibleAnyway ? enemy : nullptr;
}

bool HeroBody::IsInFight() const {
  constexpr float near = 9;  // metres; monsters notice the hero from 8 to 9 metres away
  if (!IsAlive() || !CurrentRoom()) return false;
  return std::ranges::any_of(MonstersIn(*CurrentRoom()).All(), [this](BaseMonster* monster) {
    return monster->IsAlive() && engine::Distance(monster->Position2D(), Position2D()) < near;
  });
}

void HeroBody::ShowHit(const combat::Hit& hit, Vector2) {
  Game().onHit.Raise(*this, hit);
}

void HeroBody::ApplyBuff(std::shared_ptr<const combat::BuffEffect> effect) {
  if (effect->showNotification) Game().onBuff.Raise(*effect);
  BaseCreature::ApplyBuff(std::move(effect));
}

}  // namespace creatures
