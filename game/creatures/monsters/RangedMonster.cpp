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
  const Vector2 place = LocalPosition();
  const DynamicAgent* agent = Movement().AttachedAgent();
  const auto attack = Attacker().PreparedSkill();
  if (!CurrentTarget() || !agent || !attack) return place;
  const Vector2 way = CurrentTarget()->LocalPosition() - place;
  constexpr float step = 0.5f;
  for (float back = attack->Reach() - engine::Length(way); back > 0; back -= step) {
    const Vector2 farther = agent->ClampPosition(place - engine::Normalized(way) * back);
    if (IsInPicture(farther)) return farther;
  }
  return place;
}

bool RangedMonster::IsInPicture(Vector2 place) {
  const presentation::CameraControl* camera = Game().Camera();
  return !camera || camera->Shows(LocalToWorld(place), Height());
}

bool RangedMonster::CanStrikeFromHere(Player& hero) {
  return BaseMonster::CanStrikeFromHere(hero) && IsInPicture(LocalPosition());
}

void RangedMonster::OnEnemyDiscovered() {
  BaseMonster::OnEnemyDiscovered();
  StartRunToAttackPos();
}

void RangedMonster::UpdateEnemiesDetection() {
  if (isRunningToAttackPos && !IsMoving()) StopRunToAttackPos();  // a hit interrupted the run
  if (isRunningToAttackPos || SkipEnemiesDetection()) return;
  const bool looksAgain = timeForChangeAttackPos && engine::Time::Now() >= *timeForChangeAttackPos;
  if (looksAgain && StartRunToAttackPos()) return;
  BaseMonster::UpdateEnemiesDetection();
}

bool RangedMonster::StartRunToAttackPos() {
  if (!timeForChangeAttackPos) LookAgainLater();
  attackPos = CalculateAttackPos();
  const float distance = engine::Distance(attackPos, LocalPosition());
  if (distance < minDistanceForNewAttackPos) return false;
  isRunningToAttackPos = true;
  // Twice the time it should take, as others may be in the way.
  runEnd = engine::Time::Now() + 2 * distance / std::max(runSpeed * Movement().MaxMoveSpeed(), 0.1f);
  Send(events::Move);
  return true;
}

void RangedMonster::FindPath() {
  if (!isRunningToAttackPos) return BaseMonster::FindPath();
  constexpr float reached = 0.1f;
  const bool isThere = engine::Distance(attackPos, LocalPosition()) < reached;
  DynamicAgent* agent = Movement().AttachedAgent();
  if (isThere || !agent || engine::Time::Now() > runEnd) return StopRunToAttackPos();
  agent->MoveForwardTo(attackPos, runSpeed * Movement().MaxMoveSpeed());
}

void RangedMonster::StopRunToAttackPos() {
  isRunningToAttackPos = false;
  LookAgainLater();
  Send(events::Idle);
}

void RangedMonster::LookAgainLater() {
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
