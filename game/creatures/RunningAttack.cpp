#include "game/creatures/RunningAttack.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/core/Time.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/Creature.h"
#include "game/combat/MovementHelper.h"
#include "game/combat/payloads/AttackPayloadManager.h"
#include "game/creatures/CreatureController.h"
#include "game/creatures/CreatureSounds.h"
#include "game/creatures/DangerMark.h"
#include "game/creatures/Targets.h"
#include "game/creatures/hero/Player.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/presentation/sound/MusicManager.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using combat::AttackPart;
using combat::Payload;
using engine::Vector2;
using engine::Vector3;
using MovementTypes = AttackPart::MovementTypes;
using presentation::MusicManager;
using presentation::ParticlesManager;

namespace {

constexpr float turnSpeed = 1080;  // degrees per second

// Seconds from the start of the sound to the strike
constexpr float swingLead = 0.15f, castLead = 0.5f;

bool IsDashOrLeap(const AttackPart& part) {
  return part.MovementType == MovementTypes::Dash || part.MovementType == MovementTypes::Leap;
}

}  // namespace

RunningAttack::RunningAttack(BaseCreature& creature, std::shared_ptr<combat::AttackExecution> newExecution)
    : creature(creature),
      isHero(&creature == creature.Game().Player()),
      execution(std::move(newExecution)),
      skill(dynamic_cast<const combat::PlayerSkill*>(execution->Attack.get())),
      startTime(engine::Time::Now()),
      startPosition(creature.Position()) {
  const float speed = creature.Parameters().GetAttackSpeedMultiplier();
  execution->Animation = creature.Controller().PlayAttack(*execution->Attack, speed);
}

// In each frame, the running part either starts or goes on. The next part starts one frame after the last one has
// ended.
bool RunningAttack::Update() {
  PlaySound();
  creature.Movement().LookAlong(aimDirection, turnSpeed);

  const bool hasNextPart = nextPart < execution->Attack->Parts.size();
  if (runningPart)
    UpdatePart();
  else if (hasNextPart)
    BeginPart();
  else
    return false;
  return true;
}

void RunningAttack::Stop() {
  isStopped = true;
  if (runningPart) EndPart();
  creature.Controller().CancelLeap();
}

// The sound belongs to the strike, not to the start: heavy monsters begin to lift their weapon up to a second earlier.
void RunningAttack::PlaySound() {
  if (hasSounded) return;
  const double strikeTime =
      startTime + execution->Attack->DamageDelay() / creature.Parameters().GetAttackSpeedMultiplier();
  if (engine::Time::Now() < strikeTime - (skill ? castLead : swingLead)) return;

  hasSounded = true;
  if (skill)
    MusicManager::PlaySkillCharge(skill->SfxID);
  else if (execution->Attack->IsAlternative)
    creature.Sound().AttackAlternative();
  else
    creature.Sound().AttackDefault();
}

// The start of a part

void RunningAttack::BeginPart() {
  const AttackPart& part = execution->Attack->Parts[nextPart];
  // The last part lasts from the strike to the end of the animation.
  if (part.Duration < 0) {
    throw std::runtime_error(fmt::format("The cast animation of skill {} on {} ends before it strikes",
                                         execution->Attack->Id, creature.Owner().Name()));
  }
  const bool isFirst = nextPart == 0;
  ++nextPart;
  ShowPart(part);

  const Vector2 aim = FindAim(part);
  const Vector2 toAim = aim - creature.LocalPosition();
  const bool isAlreadyThere = toAim == Vector2{};
  aimDirection = isAlreadyThere ? creature.Owner().Forward() : creature.CurrentRoom()->DirLocalToWorld(toAim);
  runningPart = {.definition = &part,
                 .startTime = engine::Time::Now(),
                 .start = creature.Position(),
                 .aim = creature.LocalToWorld(aim)};

  if (isFirst) DangerMark::Announce(creature, execution, runningPart->aim);
  LaunchPayloads(part);  // last, because a target may reflect the damage and kill the creature, which stops the attack
}

void RunningAttack::ShowPart(const AttackPart& part) {
  const bool isChanneling =
      part.HasPayloads() && part.Payloads.front().DurationType == Payload::DurationTypes::Channeling;
  app::Session<ParticlesManager>().PlayOnAttacker(creature.Owner(), part.CasterContinuousVisualEffect, isChanneling);
  if (skill) MusicManager::PlaySkillChanneling(skill->SfxID);
  auto* camera = creature.Game().Camera();
  if (camera && part.CameraShakeForce != 0 && part.CameraShakeDuration != 0)
    camera->Shake(part.CameraShakeDelay, part.CameraShakeForce, part.CameraShakeDuration);
}

// Returns a room-local position. Without a target, this is the creature's own.
Vector2 RunningAttack::FindAim(const AttackPart& part) const {
  if (IsDashOrLeap(part)) {
    const bool isLeap = part.MovementType == MovementTypes::Leap;
    return combat::MovementHelper::GetMovementTarget(creature, part.TargetingType, part.Movement, isLeap);
  }
  world::ITargetable* target = creature.CurrentTarget();
  return target ? target->LocalPosition() : creature.LocalPosition();
}

void RunningAttack::LaunchPayloads(const AttackPart& part) {
  // The hero strikes where they aim now. Monsters strike where they faced when the attack started, so that players can
  // dodge it.
  const Vector2 directionAtStart = execution->Direction;
  const Vector2 direction = isHero ? creature.CurrentRoom()->DirWorldToLocal(aimDirection) : directionAtStart;
  for (const Payload& payload : part.Payloads) {
    const auto strike = combat::ShareStrike(execution, payload);
    for (world::ITargetable* target : FindTargets(payload, part.TargetingType))
      app::Session<combat::AttackPayloadManager>().LaunchPayload(strike, target, direction);
    if (isStopped) return;
  }
}

// A volley is launched at several targets at once, any other payload at a single one. That one can be null.
combat::Area::Targets RunningAttack::FindTargets(const Payload& payload, AttackPart::TargetingTypes type) const {
  const bool isVolley = payload.VolleySize > 0;
  if (!isVolley) return {creature.GetPayloadTarget(payload, type)};

  combat::Area::Targets targets = FindMonstersForVolley(creature, payload.Reach());
  const auto limit = static_cast<size_t>(payload.VolleySize);
  if (targets.size() > limit) targets.resize(limit);
  return targets;
}

// The rest of the part

void RunningAttack::UpdatePart() {
  const AttackPart& part = *runningPart->definition;
  const float time = static_cast<float>(engine::Time::Now() - runningPart->startTime);
  const float passed = time * creature.Parameters().GetAttackSpeedMultiplier();  // the faster the attacker, the shorter
  if (passed >= part.Duration) {
    if (IsDashOrLeap(part)) creature.Controller().Land();
    return EndPart();
  }
  switch (part.MovementType) {
    case MovementTypes::Root:
      return MoveWithAnimation();
    case MovementTypes::Dash:
    case MovementTypes::Leap:
      return DashOrLeap(passed / part.Duration);
    case MovementTypes::Free:  // walks on, as in the move state
      creature.MoveState_Update();
      return creature.FollowAgent();
  }
}

// A single animation plays during all parts, so its time counts from the start of the attack.
void RunningAttack::MoveWithAnimation() {
  const AnimationInfo* animation = execution->Animation;
  if (!animation || animation->TotalTravel() == Vector3{}) return;
  const float time = static_cast<float>(engine::Time::Now() - startTime) * creature.Controller().AttackClipSpeed();
  if (time > animation->Time()) return;
  const Vector3 next = startPosition + engine::Rotation::Look(aimDirection) * animation->TravelAt(time);
  const Vector3 step = next - creature.Position();
  creature.Movement().DeltaMove = {step.x, 0, step.z};
}

// The creature flies in a straight line. In a leap, it also rises and falls on the way, along half an ellipse.
void RunningAttack::DashOrLeap(float progress) {
  const Vector3 last = engine::Lerp(runningPart->start, runningPart->aim, runningPart->progress);
  const Vector3 next = engine::Lerp(runningPart->start, runningPart->aim, progress);
  runningPart->progress = progress;
  creature.Movement().DeltaMove = {next.x - last.x, 0, next.z - last.z};

  float height = next.y;
  if (runningPart->definition->MovementType == MovementTypes::Leap) {
    constexpr float jumpHeight = 2;
    const float fromTop = 2 * progress - 1;  // -1 at the start, 0 at the highest point, 1 at the end
    height += jumpHeight * std::sqrt(1 - fromTop * fromTop);
  }
  const float floor = creature.LocalToWorld(creature.LocalPosition()).y;
  creature.Movement().HeightAboveFloor = height - floor;
}

void RunningAttack::EndPart() {
  const AttackPart& part = *runningPart->definition;
  if (DynamicAgent* agent = creature.Movement().AttachedAgent()) agent->SearchPathAgain();
  app::Session<ParticlesManager>().StopEffectOn(creature.Owner(), part.CasterContinuousVisualEffect);
  if (skill) MusicManager::StopSkillChanneling(skill->SfxID);
  for (const Payload& payload : part.Payloads) {
    if (payload.DurationType == Payload::DurationTypes::Channeling)
      app::Session<combat::AttackPayloadManager>().DestroyPayload(execution->StrikeOf(payload));
  }
  runningPart.reset();
}

}  // namespace creatures
