#include "game/creatures/hero/Player.h"

#include <algorithm>
#include <limits>

#include "engine/core/Time.h"
#include "engine/render/components/ModelView.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/combat/PlayerModel.h"
#include "game/combat/factories/CreatureFactory.h"
#include "game/config/AttackDefinitions.h"
#include "game/config/StuffTables.h"
#include "game/creatures/CreatureController.h"
#include "game/creatures/CreatureSounds.h"
#include "game/creatures/Potion.h"
#include "game/creatures/Targets.h"
#include "game/creatures/hero/Wardrobe.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/creatures/navigation/HeroAgent.h"
#include "game/foundation/geometry/Ground.h"
#include "game/model/account/Character.h"
#include "game/model/items/CraftStuff.h"
#include "game/model/loot/LootManager.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/world/level/HeroRoom.h"
#include "game/world/level/Level.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using engine::Vector2;
using engine::Vector3;
using world::RoomTypes;

namespace {

constexpr size_t pathHistoryLimit = 100;

// The sound of a hit depends on the weapon and on the armour it meets.
void UpdateSounds(CreatureSounds& sound, const model::Character* hero) {
  if (hero) sound.UpdateSfx(hero->Equipment, model::CraftStuff(app::App::Service<config::StuffTables>()));
  sound.SetDefaultEvents({"Hero"});
}

bool IsInTutorial() {
  return !app::App::Service<app::Gates>().IsOpen(app::Gate::IsCanDeath);
}

}  // namespace

void Player::Describe(engine::Description<Player>& d) {
  d.Inherit<BaseCreature>();
}

Player::Player() {
  Parameters().BaseMovementSpeed = 4.2f;
  Parameters().MovementSpeedMultiplier = 1;
  Parameters().Radius = 0.42f;
  pathHistory.reserve(pathHistoryLimit);
}

void Player::Init(model::Character& hero, const combat::CreatureFactory& factory) {
  character = &hero;
  const auto stats = factory.GetPlayer(hero);
  SetParameters(stats);
  Attacker().BasicAttacks = stats->Attacks;
  RefreshSkillStates(factory);
  Dress();
  Listen(hero.Equipment.EquipChangeAction, [this] {
    Dress();
    if (Owner().Active()) UpdateSounds(Sound(), character);  // otherwise done on spawn
  });
  Listen(hero.OnLevelChanged, [this] { OnLevelUp(); });
  Listen(hero.OnSkillsChanged, [this, &factory] { RefreshSkillStates(factory); });
  Listen(hero.OnCompanionIDChanged, [this] { PlayerParameters()->SetCompanion(character->CompanionID()); });
}

void Player::RefreshSkillStates(const combat::CreatureFactory& factory) {
  // All skills are new objects. Those that the hero already had keep their cooldowns.
  Parameters().Skills = factory.GetPlayerSkills(*character);
  std::vector<combat::ActiveSkillState> states;
  for (auto& skill : Parameters().Skills) {
    const combat::ActiveSkillState* existing = Attacker().FindSkillState(*skill);
    states.push_back(existing ? *existing : combat::ActiveSkillState(*this, skill));
    states.back().Skill = skill;
  }
  Attacker().SkillStates = std::move(states);

  // If a skill is prepared, its new object takes its place. If the hero doesn't have it any more, it is forgotten.
  const auto* prepared = dynamic_cast<const combat::PlayerSkill*>(Attacker().PreparedAttack().get());
  if (!prepared) return;
  const combat::ActiveSkillState* state = Attacker().FindSkillState(*prepared);
  Attacker().SetPreparedAttack(state ? state->Skill : nullptr);
}

void Player::Dress() {
  Parameters().UpdateGear(character->Equipment);
  DressHero(*Owner().GetInSubtree<engine::ModelView>(), character->Class, Wardrobe::WornOf(character->Equipment));
}

void Player::OnLevelUp() {
  PlayerParameters()->SetLevel(character->Level());
  if (!IsAlive()) return;
  constexpr float duration = 5;
  Effects().Show("effect/others/vfx_others_levelup", duration);
}

combat::PlayerModel* Player::PlayerParameters() const {
  return dynamic_cast<combat::PlayerModel*>(&Parameters());
}

model::LootRecipient Player::LootRecipient() const {
  const combat::PlayerModel& stats = *PlayerParameters();
  return {{character->Class, character->Sex},
          character->Level(),
          stats.GetGearDropAmountMultiplier(),
          stats.GetGoldDropAmountMultiplier(),
          stats.GetExpMultiplier()};
}

// Where the hero is

bool Player::IsInBossRoom() const {
  return CurrentRoom() && CurrentRoom()->IsBossRoom();
}

bool Player::IsInOrdinaryRoom() const {
  return CurrentRoom() && !IsInBossRoom() && !Has(CurrentRoom()->Type(), RoomTypes::Tower);
}

bool Player::IsBetweenRooms() const {
  return StateName() == states::Portal || StateName() == states::SpecialTransition;
}

// Player input

// The hero uses the prepared skill as soon as they can. So a basic attack in progress ends early.
void Player::UseActiveSkill(const combat::ActiveSkillState& skill) {
  PrepareSkill(skill);
  if (skill.IsPrepared() && dynamic_cast<const combat::PlayerAttack*>(Attacker().CurrentAttack()))
    Send(events::AttackEnded);
}

void Player::UseActiveItem(const std::string& name) {
  if (name != "heal") throw std::runtime_error("Active Item " + name + " is not implemented.");
  DrinkPotion(*this);
  LastTimeActiveItemUsed = engine::Time::Now();
}

int Player::Scrolls() const {
  return character ? character->CurrentScrolls : 0;
}

void Player::PortalState_Enter() {
  bonusHop.Entrance = nullptr;
  bossPortal.Appear();
}

void Player::PortalState_Exit() {
  bossPortal.Forget();
  WalkToGoal();
}

// Life and death

void Player::Spawn(world::Room& room) {
  Owner().SetActive(true);
  BaseCreature::Spawn(room);
}

void Player::SpawnState_Enter() {
  UpdateSounds(Sound(), character);
  BaseCreature::SpawnState_Enter();
  if (auto* stats = PlayerParameters()) stats->EnterDungeon(Game().Location()->Level);
  if (auto* camera = Game().Camera()) camera->Follow(this);
  Game().OnPlayerSpawned.Raise();
}

void Player::SpawnState_Exit() {
  AttachAgent();
  BaseCreature::SpawnState_Exit();
}

// There are three cases in which the hero can't die:
// - Between rooms, damage is ignored. Their state has no way to death, so they would carry on without life.
// - In the tutorial, a fatal hit leaves a little life.
// - While another screen covers the run, a fatal hit leaves the life that the hero had when it was covered.
void Player::ChangeHealth(float delta) {
  if (Game().Fight.IsWon()) return;
  const bool isDamage = delta < 0;
  if (isDamage && IsBetweenRooms()) return;

  constexpr float tutorialLife = 10;
  const float life = Health().CurrentHp();
  const bool isFatal = isDamage && life + delta <= 0;
  if (isFatal && IsInTutorial())
    delta = tutorialLife - life;
  else if (isFatal && lifeWhenCovered)
    delta = *lifeWhenCovered - life;
  BaseCreature::ChangeHealth(delta);
}

void Player::SetRunVisible(bool value) {
  const float life = Health().CurrentHp();
  const bool isDead = life <= 0;
  if (!value) {
    if (!isDead) lifeWhenCovered = life;
    return;
  }
  if (!lifeWhenCovered) return;
  const float lost = *lifeWhenCovered - life;
  if (lost > 0) ChangeHealth(lost);
  lifeWhenCovered.reset();
}

void Player::ForceStop() {
  diesWithoutFalling = true;
  Die();
}

void Player::DieState_Enter() {
  Sound().Death();
  Game().Fight.HeroDied();
  if (auto* stats = PlayerParameters()) stats->LeaveDungeon();
  FinishDying();
  BaseCreature::DieState_Enter();
}

engine::Routine Player::FinishDying() {
  co_await engine::Seconds(5);
  if (!IsAlive()) DeathAnimationEnded();
}

void Player::Resurrect() {
  if (auto* stats = PlayerParameters()) stats->EnterDungeon(Game().Location()->Level);
  CancelActionsAndEffects();
  Controller().AscendFromTheDead();
  Parameters().DamageTaken = 0;
  diesWithoutFalling = hasFinishedDying = false;
  SetAlive(true);
  for (combat::ActiveSkillState& skill : Attacker().SkillStates) skill.EndCooldown();
  AttachAgent();
  FSM()->ChangeState(states::Idle);
}

void Player::CancelActionsAndEffects() {
  bossPortal.Cancel();
  bonusHop.End();
  BaseCreature::CancelActionsAndEffects();
}

// Walking and fighting

// After a victory the hero stays put.
void Player::IdleState_Enter() {
  if (!Game().Fight.IsWon()) Send(events::Move);
}

void Player::MoveState_Enter() {
  SetCurrentTarget(GetNextTarget());
  WalkToGoal();
  BaseCreature::MoveState_Enter();
}

void Player::MoveState_Update() {
  Movement().FreezeRotation = engine::Time::Now() < keepsFacingUntil;
  BaseCreature::MoveState_Update();
  if (!IsAttacking()) AttackOrWalk();
  const bool startsJump = IsMoving() && bonusHop.CanStart();  // into a bonus room, or back
  if (startsJump) Send(events::EnterSpecialTransition);
}

void Player::AttackOrWalk() {
  const bool hadEnemy = CurrentTarget() != nullptr;
  SetCurrentTarget(GetNextTarget());
  const bool hasEnemy = CurrentTarget() != nullptr;
  const bool isInReach = hasEnemy && Attacker().CanReach(*CurrentTarget(), *Attacker().GetOrChooseAttack());
  if (isInReach) return Send(events::Attack);

  const bool hasJustWon = hadEnemy && !hasEnemy;
  if (hasEnemy || hasJustWon) WalkToGoal();  // to the enemy, or from now on to the exit
}

// Most attacks are for the closest enemy. A dash or leap goes to the farthest one that it can reach.
world::ITargetable* Player::GetNextTarget() {
  const auto& attack = Attacker().GetOrChooseAttack();
  if (!attack) return nullptr;

  float movement = 0;
  for (const combat::AttackPart& part : attack->Parts) movement += part.Movement;
  const bool isDashOrLeap = movement > 0;
  if (isDashOrLeap) {
    // Some end with a blow, which reaches farther than the movement alone.
    const float range = std::max(movement, Attacker().ReachWithLunge(*attack));
    world::ITargetable* farthest = FindMonsterInReach(*this, range, Preference::Farthest);
    if (farthest) return farthest;
  }
  constexpr float anyDistance = std::numeric_limits<float>::max();
  return FindMonsterInReach(*this, anyDistance, Preference::Closest);
}

void Player::WalkToGoal() {
  DynamicAgent* agent = Movement().AttachedAgent();
  Agent* goal = agent ? Goal() : nullptr;
  if (goal) agent->MoveTo(goal, Movement().MaxMoveSpeed());
}

// In order of priority: the bonus entrance chosen by the player, the current enemy, the exit.
Agent* Player::Goal() const {
  const world::Level* level = Game().Level();
  const auto& entrance = bonusHop.Entrance;
  if (level && entrance && entrance->CurrentRoom() == CurrentRoom()) return level->HeroRoom().BonusEntranceAgent();

  // A monster gets its agent in its first frame in the hero's room. Until then, there is no path to it.
  auto* enemy = dynamic_cast<BaseCreature*>(CurrentTarget());
  Agent* enemyAgent = enemy && enemy->IsAlive() ? enemy->Movement().AttachedAgent() : nullptr;
  if (enemyAgent) return enemyAgent;

  return level ? level->HeroRoom().ExitAgent() : nullptr;
}

void Player::OnUpdate() {
  BaseCreature::OnUpdate();
  if (IsAlive() && !IsMoving()) TurnToTarget();
}

void Player::TurnToTarget() {
  constexpr float pace = 4;
  if (!CurrentTarget()) return;
  const Vector2 offset = CurrentTarget()->Position2D() - Position2D();
  if (offset == Vector2{}) return;
  Owner().SetRotation(
      engine::Slerp(Owner().Rotation(), engine::Rotation::Look(foundation::To3(offset)), engine::Time::Delta() * pace));
}

// The hero moves back if the current enemy is so close that one would hide the other. This happens while they walk, and
// during basic attacks.

void Player::FollowAgent() {
  BaseCreature::FollowAgent();
  KeepDistanceFromEnemy();
}

void Player::ApplyDeltaMove() {
  BaseCreature::ApplyDeltaMove();
  const bool isBasicAttack = dynamic_cast<const combat::PlayerAttack*>(Attacker().CurrentAttack()) != nullptr;
  if (isBasicAttack) KeepDistanceFromEnemy();
}

void Player::KeepDistanceFromEnemy() {
  auto* monster = dynamic_cast<BaseMonster*>(CurrentTarget());
  const DynamicAgent* agent = Movement().AttachedAgent();
  if (!monster || !agent) return;
  const Vector2 position = LocalPosition(), offset = position - monster->LocalPosition();
  constexpr float margin = 0.1f;  // so that the hero stays in reach if the monster moves a little
  const float minDistance = monster->MinHeroDistance() - margin;
  if (engine::Length(offset) >= minDistance) return;
  const Vector2 goal = monster->LocalPosition() + engine::Normalized(offset) * minDistance;
  constexpr float speed = 3;
  const float step = speed * engine::Time::Delta();
  Owner().SetPosition(LocalToWorld(engine::MoveTowards(position, agent->ClampPosition(goal), step)));
}

// From room to room

void Player::AttachAgent() {
  if (Movement().AttachedAgent()) return;
  BaseCreature::AttachAgent();
  DynamicAgent* agent = Movement().AttachedAgent();
  if (!agent) return;
  goalReached = agent->OnTargetReachedEvent.Connect([this](Agent* goal) { OnGoalReached(goal); });
  waypointReached = agent->OnWaypointReachedEvent.Connect([this] { RecordWaypoint(); });
}

void Player::RecordWaypoint() {
  if (!Game().IsInLocation) return;
  if (pathHistory.size() == pathHistoryLimit) pathHistory.erase(pathHistory.begin());
  pathHistory.push_back(Position2D());
  OnWaypointReached.Raise();
}

// The goal can be the bonus entrance, the exit or an enemy.
void Player::OnGoalReached(Agent* goal) {
  const world::Level* level = Game().Level();
  if (!goal || !level) return;

  // An entrance in a corner can be too far away for `BonusHop::CanStart`, so the hero also jumps from wherever the path
  // to it ends.
  const bool isBonusEntrance = goal == level->HeroRoom().BonusEntranceAgent();
  if (isBonusEntrance) return Send(events::EnterSpecialTransition);

  const bool isExit = goal == level->HeroRoom().ExitAgent();
  world::Room* next = isExit ? level->GetNextMainRoom(*CurrentRoom()) : nullptr;
  if (!next) return;  // there is none after a room off the main path, such as a bonus room
  // Without the agent's last step, the hero and the camera would stop for a frame at each door.
  Owner().SetPosition(LocalToWorld(Movement().AttachedAgent()->LocalPosition()));
  SetCurrentRoom(next);
}

void Player::OnRoomChanged(world::Room* oldRoom, world::Room* newRoom) {
  // Rooms of different types are far apart.
  const bool isTeleported = oldRoom && newRoom && oldRoom->Type() != newRoom->Type();
  if (!newRoom || isTeleported) pathHistory.clear();
  if (isTeleported && Game().Camera()) Game().Camera()->Follow(this);
  BaseCreature::OnRoomChanged(oldRoom, newRoom);

  SetCurrentTarget(nullptr);
  if (oldRoom && newRoom) WalkOnInNextRoom(*oldRoom, *newRoom);
}

void Player::WalkOnInNextRoom(const world::Room& oldRoom, const world::Room& newRoom) {
  auto* agent = dynamic_cast<HeroAgent*>(Movement().AttachedAgent());
  if (!agent) return;
  agent->LocalPosition3D = foundation::To3(LocalPosition());
  agent->Stop();

  // Through a door, the hero walks straight on at first, and only then follows the new path. So they don't turn in the
  // middle of the door.
  const bool entersCommonRoom = &newRoom != &oldRoom && newRoom.Type() == RoomTypes::Common;
  const bool usesDoor = entersCommonRoom && oldRoom.Type() == RoomTypes::Common;
  if (entersCommonRoom) keepsFacingUntil = engine::Time::Now() + 0.2;
  if (usesDoor) {
    const Vector3 direction = oldRoom.DirLocalToWorld(agent->Direction());  // each room has its own directions
    agent->GlideThroughDoor(newRoom.DirWorldToLocal(direction));
  }
  WalkToGoal();
}

void Player::SpecialTransitionState_Enter() {
  bonusHop.Begin();
}

void Player::SpecialTransitionState_Exit() {
  bonusHop.End();
}

// Hits and effects

void Player::AddTargetsNear(combat::Area::Targets& found, Vector2 worldPos, float radius) {
  if (!CurrentRoom()) return;
  for (const auto* monsters :
       {&CurrentRoom()->OrdinaryMonsters, &CurrentRoom()->ZergMonsters, &CurrentRoom()->ArenaOpponents}) {
    for (const auto& monster : *monsters) {
      if (!monster || !monster->IsAvailable() || monster->CurrentRoom() != CurrentRoom()) continue;
      if (engine::Distance(monster->Position2D(), worldPos) <= monster->HitDistance(radius))
        found.push_back(monster.Get());
    }
  }
  itemsNearby.clear();
  CurrentRoom()->GetNearestDestructibleItemsInRadius(foundation::To3(worldPos), radius, itemsNearby);
  found.insert(found.end(), itemsNearby.begin(), itemsNearby.end());
}

// Walls are lowered to show the enemy, but bosses are tall enough to be seen anyway.
foundation::IPlaceable* Player::Opponent() const {
  world::ITargetable* enemy = CurrentTarget();
  const auto* monster = dynamic_cast<BaseMonster*>(enemy);
  const bool isVisibleAnyway = monster && monster->IsVisibleOverWalls();
  return enemy && enemy->IsAvailable() && !isVisibleAnyway ? enemy : nullptr;
}

void Player::ApplyBuff(std::shared_ptr<const combat::BuffEffect> effect) {
  if (effect->ShowNotification) Game().OnBuff.Raise(*effect);
  BaseCreature::ApplyBuff(std::move(effect));
}

}  // namespace creatures
