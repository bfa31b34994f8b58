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

constexpr float minTimeForChangeAttackPos = 0.5f, maxTimeForChangeAttackPos = 1.5f;
constexpr float minDistanceForNewAttackPos = 0.6f;
constexpr float runSpeed = 0.6f;  // times its full speed

}  // namespace

void RangedMonster::Describe(engine::Description<RangedMonster>& d) {
  d.Inherit<BaseMonster>();
  FIELDS(projectilePrefabName);
}

world::ITargetable* RangedMonster::CurrentTarget() const {
  return Game().Player();
}

void RangedMonster::ResetParameters() {
  isRunningToAttackPos = false;
  timeForChangeAttackPos.reset();
  BaseMonster::ResetParameters();
}

void RangedMonster::SpawnState_Enter() {
  BaseMonster::SpawnState_Enter();
  Attacker().ProjectileVisualEffect = "projectile/" + projectilePrefabName;
}

// Attack position

Vector2 RangedMonster::CalculateAttackPos() {
  const Vector2 position = LocalPosition();
  const DynamicAgent* agent = Movement().AttachedAgent();
  const auto attack = Attacker().PreparedSkill();
  if (!CurrentTarget() || !agent || !attack) return position;
  const Vector2 toTarget = CurrentTarget()->LocalPosition() - position;
  constexpr float step = 0.5f;
  for (float back = attack->Reach() - engine::Length(toTarget); back > 0; back -= step) {
    const Vector2 farther = agent->ClampPosition(position - engine::Normalized(toTarget) * back);
    if (IsOnScreen(farther)) return farther;
  }
  return position;
}

bool RangedMonster::IsOnScreen(Vector2 position) {
  const presentation::CameraControl* camera = Game().Camera();
  return !camera || camera->Shows(LocalToWorld(position), Height());
}

bool RangedMonster::CanStrikeFromHere(Player& hero) {
  return BaseMonster::CanStrikeFromHere(hero) && IsOnScreen(LocalPosition());
}

void RangedMonster::OnEnemyDiscovered() {
  BaseMonster::OnEnemyDiscovered();
  StartRunToAttackPos();
}

void RangedMonster::UpdateEnemiesDetection() {
  if (isRunningToAttackPos && !IsMoving()) StopRunToAttackPos();  // a hit interrupted the run
  if (isRunningToAttackPos || SkipEnemiesDetection()) return;
  const bool isCheckDue = timeForChangeAttackPos && engine::Time::Now() >= *timeForChangeAttackPos;
  if (isCheckDue && StartRunToAttackPos()) return;
  BaseMonster::UpdateEnemiesDetection();
}

bool RangedMonster::StartRunToAttackPos() {
  if (!timeForChangeAttackPos) ScheduleNextCheck();
  attackPos = CalculateAttackPos();
  const float distance = engine::Distance(attackPos, LocalPosition());
  if (distance < minDistanceForNewAttackPos) return false;
  isRunningToAttackPos = true;
  // Twice the time it should take, as others may be in the way.
  runEnd = engine::Time::Now() + 2 * distance / std::max(runSpeed * Movement().MaxMoveSpeed(), 0.1f);
  Send(events::Move);
  return true;
}

// Called in every frame while it moves.
void RangedMonster::FindPath() {
  if (!isRunningToAttackPos) return BaseMonster::FindPath();
  constexpr float reachDistance = 0.1f;
  const bool isThere = engine::Distance(attackPos, LocalPosition()) < reachDistance;
  DynamicAgent* agent = Movement().AttachedAgent();
  if (isThere || !agent || engine::Time::Now() > runEnd) return StopRunToAttackPos();
  agent->MoveForwardTo(attackPos, runSpeed * Movement().MaxMoveSpeed());
}

void RangedMonster::StopRunToAttackPos() {
  isRunningToAttackPos = false;
  ScheduleNextCheck();
  Send(events::Idle);
}

void RangedMonster::ScheduleNextCheck() {
  timeForChangeAttackPos = engine::Time::Now() + Random().Range(minTimeForChangeAttackPos, maxTimeForChangeAttackPos);
}

void RangedMonster::PostProcessAstar() {
  if (isRunningToAttackPos) {
    float& speed = Movement().CurrentMoveSpeed;
    speed = std::min(speed, runSpeed * Movement().MaxMoveSpeed());
  }
  BaseMonster::PostProcessAstar();
}

}  // namespace creatures
