#include "game/creatures/monsters/RangedMonster.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "game/app/Game.h"
#include "game/combat/Attack.h"
#include "game/creatures/hero/Player.h"
#include "game/presentation/camera/CameraControl.h"

namespace creatures {

using engine::Vector2;

namespace {

constexpr float shortestStay = 0.5f, longestStay = 1.5f;  // seconds
constexpr float shortestRetreat = 0.6f;                   // metres; any less isn't worth it
constexpr float retreatPace = 0.6f;                       // times its full speed

}  // namespace

void RangedMonster::Describe(engine::Description<RangedMonster>& d) {
  d.Inherit<BaseMonster>();
  FIELDS(projectilePrefabName);
}

world::ITargetable* RangedMonster::CurrentTarget() const {
  return Game().Player();
}

void RangedMonster::ResetParameters() {
  retreat.reset();
  staysUntil.reset();
  BaseMonster::ResetParameters();
}

void RangedMonster::SpawnState_Enter() {
  BaseMonster::SpawnState_Enter();
  Attacker().ProjectileVisualEffect = "projectile/" + projectilePrefabName;
}

bool RangedMonster::IsOnScreen(Vector2 position) {
  const presentation::CameraControl* camera = Game().Camera();
  return !camera || camera->Shows(LocalToWorld(position), Height());
}

bool RangedMonster::CanStrikeFromHere(Player& hero) {
  return BaseMonster::CanStrikeFromHere(hero) && IsOnScreen(LocalPosition());
}

// Backing away

void RangedMonster::OnEnemyDiscovered() {
  BaseMonster::OnEnemyDiscovered();
  if (!staysUntil) StayForAMoment();
  StartRunToAttackPos();  // immediately; the moment is for the time after that
}

void RangedMonster::UpdateEnemiesDetection() {
  const bool isInterrupted = retreat && !IsMoving();  // by a hit, for example
  if (isInterrupted) StopRunToAttackPos();
  if (retreat || SkipEnemiesDetection()) return;

  const bool mayRetreat = staysUntil && engine::Time::Now() >= *staysUntil;
  if (mayRetreat) StartRunToAttackPos();
  if (!retreat) BaseMonster::UpdateEnemiesDetection();
}

void RangedMonster::StartRunToAttackPos() {
  const Vector2 attackPos = CalculateAttackPos();
  const float distance = engine::Distance(attackPos, LocalPosition());
  if (distance < shortestRetreat) return;
  // Others may be in the way, so it gets twice the time it should need.
  const float duration = 2 * distance / std::max(RetreatSpeed(), 0.1f);
  retreat = {.attackPos = attackPos, .end = engine::Time::Now() + duration};
  Send(events::Move);
}

// Returns the position from which the hero is just in reach, straight behind the monster. If that is off-screen, it
// returns one that is less far away.
Vector2 RangedMonster::CalculateAttackPos() {
  const Vector2 position = LocalPosition();
  const DynamicAgent* agent = Movement().AttachedAgent();
  const auto attack = Attacker().PreparedSkill();
  if (!CurrentTarget() || !agent || !attack) return position;

  const Vector2 toTarget = CurrentTarget()->LocalPosition() - position;
  constexpr float step = 0.5f;
  for (float distance = attack->Reach() - engine::Length(toTarget); distance > 0; distance -= step) {
    const Vector2 behind = agent->ClampPosition(position - engine::Normalized(toTarget) * distance);
    if (IsOnScreen(behind)) return behind;
  }
  return position;
}

// Called in every frame while it moves.
void RangedMonster::FindPath() {
  if (!retreat) return BaseMonster::FindPath();
  constexpr float reachDistance = 0.1f;
  DynamicAgent* agent = Movement().AttachedAgent();
  const bool isThere = engine::Distance(retreat->attackPos, LocalPosition()) < reachDistance;
  const bool givesUp = engine::Time::Now() > retreat->end;
  if (isThere || givesUp || !agent) return StopRunToAttackPos();
  agent->MoveForwardTo(retreat->attackPos, RetreatSpeed());
}

void RangedMonster::StopRunToAttackPos() {
  retreat.reset();
  StayForAMoment();
  Send(events::Idle);
}

void RangedMonster::StayForAMoment() {
  staysUntil = engine::Time::Now() + Random().Range(shortestStay, longestStay);
}

float RangedMonster::RetreatSpeed() {
  return retreatPace * Movement().MaxMoveSpeed();
}

void RangedMonster::PostProcessAstar() {
  if (retreat) {
    float& speed = Movement().CurrentMoveSpeed;
    speed = std::min(speed, RetreatSpeed());
  }
  BaseMonster::PostProcessAstar();
}

}  // namespace creatures
