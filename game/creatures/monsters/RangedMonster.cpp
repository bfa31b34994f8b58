#include "game/creatures/monsters/RangedMonster.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/combat/Attack.h"
#include "game/presentation/camera/CameraControl.h"

namespace creatures {

using engine::Vector2;

namespace {

constexpr float shortestWait = 0.5f, longestWait = 1.5f;  // seconds from one retreat to the next
constexpr float shortestRetreat = 0.6f;                   // metres; any less isn't worth it
constexpr float retreatPace = 0.6f;                       // times its full speed

}  // namespace

void RangedMonster::Describe(engine::Description<RangedMonster>& d) {
  d.Inherit<BaseMonster>();
  FIELDS(projectilePrefabName);
}

combat::ITargetable* RangedMonster::CurrentTarget() const {
  return hero.Get();
}

void RangedMonster::ForgetPreviousLife() {
  retreat.reset();
  nextRetreatTime.reset();
  BaseMonster::ForgetPreviousLife();
}

void RangedMonster::SpawnState_Enter() {
  BaseMonster::SpawnState_Enter();
  Attacker().projectileVisualEffect = "projectile/" + projectilePrefabName;
}

bool RangedMonster::IsOnScreen(Vector2 position) {
  const auto* camera = app::FindInSession<presentation::CameraControl>();
  return !camera || camera->Shows(LocalToWorld(position), Height());
}

bool RangedMonster::CanStrike(const combat::Attack& attack) {
  return BaseMonster::CanStrike(attack) && IsOnScreen(LocalPosition());
}

// Retreats

// Called when it notices the hero, and whenever it stands still but can't shoot. If the hero is too close then, it
// retreats without waiting.
void RangedMonster::Chase() {
  BaseMonster::Chase();
  if (!nextRetreatTime) WaitBeforeNextRetreat();
  RetreatIfTooClose();
}

// Called in every frame.
void RangedMonster::ChooseAction() {
  const bool isInterrupted = retreat && !IsMoving();  // by a hit, for example
  if (isInterrupted) EndRetreat();
  if (retreat || !CanAct()) return;

  const bool mayRetreat = nextRetreatTime && engine::Time::Now() >= *nextRetreatTime;
  if (mayRetreat) RetreatIfTooClose();
  if (!retreat) BaseMonster::ChooseAction();
}

void RangedMonster::RetreatIfTooClose() {
  const Vector2 end = FindEndOfRetreat();
  const float distance = engine::Distance(end, LocalPosition());
  if (distance < shortestRetreat) return;
  // Others may be in the way, so it gets twice the time it should need.
  const float duration = 2 * distance / std::max(RetreatSpeed(), 0.1f);
  retreat = {.end = end, .timeLimit = engine::Time::Now() + duration};
  Send(Event::Move);
}

// Returns the position from which the hero is just in reach, straight behind the monster. If that is off-screen, it
// returns one that is less far away. If the hero isn't too close, it returns the monster's own position.
Vector2 RangedMonster::FindEndOfRetreat() {
  const Vector2 position = LocalPosition();
  const DynamicAgent* agent = Movement().AttachedAgent();
  const auto attack = Attacker().GetOrChooseAttack();
  if (!CurrentTarget() || !agent || !attack) return position;

  const Vector2 toTarget = CurrentTarget()->LocalPosition() - position;
  constexpr float step = 0.5f;
  for (float distance = attack->Reach() - engine::Length(toTarget); distance > 0; distance -= step) {
    const Vector2 behind = agent->ClampPosition(position - engine::Normalized(toTarget) * distance);
    if (IsOnScreen(behind)) return behind;
  }
  return position;
}

void RangedMonster::Navigate() {
  if (!retreat) return BaseMonster::Navigate();
  constexpr float tolerance = 0.1f;
  DynamicAgent* agent = Movement().AttachedAgent();
  const bool isThere = engine::Distance(retreat->end, LocalPosition()) < tolerance;
  const bool givesUp = engine::Time::Now() > retreat->timeLimit;
  if (isThere || givesUp || !agent) return EndRetreat();
  agent->MoveStraightTo(retreat->end, RetreatSpeed());
}

void RangedMonster::EndRetreat() {
  retreat.reset();
  WaitBeforeNextRetreat();
  Send(Event::Idle);
}

void RangedMonster::WaitBeforeNextRetreat() {
  nextRetreatTime = engine::Time::Now() + Random().Range(shortestWait, longestWait);
}

float RangedMonster::RetreatSpeed() {
  return retreatPace * Movement().MaxMoveSpeed();
}

// Any creature that walks accelerates to its full speed, which is too fast for a retreat.
void RangedMonster::FollowAgent() {
  if (retreat) {
    float& speed = Movement().currentMoveSpeed;
    speed = std::min(speed, RetreatSpeed());
  }
  BaseMonster::FollowAgent();
}

}  // namespace creatures
