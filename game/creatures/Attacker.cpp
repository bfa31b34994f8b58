#include "game/creatures/Attacker.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/Monster.h"
#include "game/combat/MovementHelper.h"
#include "game/combat/payloads/AttackPayloadManager.h"
#include "game/creatures/CreatureController.h"
#include "game/creatures/CreatureSounds.h"
#include "game/creatures/DangerMark.h"
#include "game/creatures/Targets.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/creatures/navigation/DynamicAgent.h"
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

constexpr float jumpHeight = 2;
constexpr float attackTurn = 1080;                   // degrees per second
constexpr float swingLead = 0.15f, castLead = 0.5f;  // seconds from the start of the sound to the strike

const combat::PlayerSkill* AsSkill(const combat::Attack& attack) {
  return dynamic_cast<const combat::PlayerSkill*>(&attack);
}

bool IsFlying(const AttackPart& part) {
  return part.MovementType == MovementTypes::Dash || part.MovementType == MovementTypes::Leap;
}

bool IsHero(const BaseCreature& creature) {
  return &creature == creature.Game().Player();
}

// Pushable monsters are out of reach after one hit, so combos skip them.
bool CannotBePushed(const world::ITargetable* target) {
  const auto* monster = dynamic_cast<const BaseMonster*>(target);
  if (!monster) return false;
  const auto* stats = dynamic_cast<const combat::Monster*>(&monster->Parameters());
  return !stats || !stats->CanBePushed;
}

}  // namespace

// Choosing an attack

combat::ActiveSkillState* Attacker::FindSkillState(const combat::Attack& skill) {
  if (!AsSkill(skill)) return nullptr;
  const auto found = std::ranges::find_if(SkillStates, [&](auto& state) { return *state.Skill == skill; });
  return found == SkillStates.end() ? nullptr : &*found;
}

Attacker::Attack Attacker::AutoAttack() const {
  std::vector<Attack> candidates;
  for (const Attack& attack : AutoAttacks) {
    const auto* playerAttack = dynamic_cast<const combat::PlayerAttack*>(attack.get());
    if (!playerAttack || playerAttack->ComboType == config::ComboType::Static) candidates.push_back(attack);
  }
  if (candidates.empty()) return nullptr;
  return candidates[static_cast<size_t>(creature.Random().Next(static_cast<int>(candidates.size())))];
}

const Attacker::Attack& Attacker::PreparedSkill() {
  if (!preparedSkill) SetPreparedSkill(creature.ChooseAttack());
  return preparedSkill;
}

// Reach

float Attacker::GetControlDistance(const combat::Attack& attack) const {
  const AnimationInfo* clip = creature.Controller().FindAnimation(attack);
  return clip ? engine::Length(clip->ControlPosition()) : 0;
}

float Attacker::GetReachDistance(const combat::Attack& attack) const {
  return attack.Reach() + GetControlDistance(attack);
}

bool Attacker::CanReach(foundation::IPlaceable& target, const combat::Attack& attack) const {
  if (target.CurrentRoom() != creature.CurrentRoom()) return false;
  const auto* monster = dynamic_cast<const BaseMonster*>(&target);
  const float reach = GetReachDistance(attack);
  return engine::Distance(target.LocalPosition(), creature.LocalPosition()) <=
         (monster ? monster->HitDistance(reach) : reach);
}

Vector3 Attacker::GetProjectileStartPosition() const {
  const engine::Object* holder = creature.ProjectileHolder();
  return holder ? holder->Position() : creature.Position();
}

Vector2 Attacker::GetProjectileStartPositionLocal() const {
  return creature.WorldToLocal(GetProjectileStartPosition());
}

// Running an attack

void Attacker::Begin() {
  const Attack attack = PreparedSkill();
  if (!attack) throw std::logic_error(creature.Owner().Name() + " has no attack to use");
  SetPreparedSkill(nullptr);
  if (auto* state = FindSkillState(*attack)) state->IsInUse = true;

  execution = std::make_shared<combat::AttackExecution>(attack, &creature);
  execution->Direction = creature.CurrentRoom()->DirWorldToLocal(creature.Owner().Forward());
  execution->ProjectileVisualEffect = ProjectileVisualEffect;
  attackStartedTime = engine::Time::Now();
  attackStartPosition = creature.Position();
  part = 0;
  isPartRunning = false;
  AdvanceCombo(attack);
  RollDamage();

  const float speed = creature.Parameters().GetAttackSpeedMultiplier();
  execution->Animation = creature.Controller().Attack(*attack, speed);
  hasSounded = false;
}

// Only the hero has combos. A `Static` attack starts a new one; any other continues it if it is next in line.
void Attacker::AdvanceCombo(const Attack& attack) {
  const auto* playerAttack = dynamic_cast<const combat::PlayerAttack*>(attack.get());
  if (playerAttack && playerAttack->ComboType == config::ComboType::Static && IsHero(creature))
    combo = PrepareComboAttackSeries(*playerAttack, AutoAttacks, creature.Random());
  else if (!combo.empty() && combo.front() == attack)
    combo.erase(combo.begin());
  else
    combo.clear();
  if (!combo.empty()) execution->NextAttack = combo.front();
}

void Attacker::RollDamage() {
  const combat::Creature& stats = creature.Parameters();
  const float duration = execution->Attack->TotalDuration();
  if (AsSkill(*execution->Attack))
    stats.SetSkillDamage(execution->Strikes, duration, creature.Random());
  else if (!execution->Strikes.empty())
    stats.SetAttackDamage(execution->Strikes.front(), duration, creature.Random());
}

// Plays when the weapon swings or shoots, not when a heavy monster begins to lift it a second earlier.
void Attacker::PlayAttackSound() {
  if (hasSounded) return;
  const auto* skill = AsSkill(*execution->Attack);
  const float delay = execution->Attack->DamageDelay() / creature.Parameters().GetAttackSpeedMultiplier();
  if (engine::Time::Now() < attackStartedTime + delay - (skill ? castLead : swingLead)) return;
  hasSounded = true;
  if (skill)
    MusicManager::PlaySkillCharge(skill->SfxID);
  else if (execution->Attack->IsAlternative)
    creature.Sound().AttackAlternative();
  else
    creature.Sound().AttackDefault();
}

// Starting a part takes one frame; the part then runs for its duration.
void Attacker::Update() {
  if (!execution) return;
  PlayAttackSound();
  creature.Movement().LookAlong(lookingDirection, attackTurn);
  if (isPartRunning) return UpdatePart();
  if (part < execution->Attack->Parts.size()) return BeginPart();
  CheckComboAttack();
}

void Attacker::End() {
  if (!execution) return;
  if (isPartRunning) StopPartEffects();
  creature.Controller().StopFlight();
  if (auto* state = FindSkillState(*execution->Attack)) {
    state->IsInUse = false;
    state->CooldownStartedTime = engine::Time::Now();
  }
  execution = nullptr;
  isPartRunning = false;
  lookingDirection = {};
}

void Attacker::Reset() {
  End();
  SetPreparedSkill(nullptr);
  combo.clear();
}

// Attack parts

void Attacker::BeginPart() {
  const bool isChanneling =
      Part().HasPayloads() && Part().Payloads[0].DurationType == Payload::DurationTypes::Channeling;
  isPartRunning = true;
  partStartedTime = engine::Time::Now();
  previousFramePartProgress = 0;

  app::Session<ParticlesManager>().SpawnAttackPathParticle(creature.Owner(), Part().CasterContinuousVisualEffect,
                                                           isChanneling);
  if (const auto* skill = AsSkill(*execution->Attack)) MusicManager::PlaySkillChanneling(skill->SfxID);
  auto* camera = creature.Game().Camera();
  if (camera && Part().CameraShakeForce != 0 && Part().CameraShakeDuration != 0)
    camera->Shake(Part().CameraShakeDelay, Part().CameraShakeForce, Part().CameraShakeDuration);
  Aim();
  if (part == 0) DangerMark::Announce(creature, execution, to);
  LaunchPayloads();
}

// Monsters and arena opponents land in front of the hero. To land behind, they would pass through the hero.
void Attacker::Aim() {
  const Vector2 position = creature.LocalPosition();
  Vector2 aim = position;
  if (IsFlying(Part())) {
    const auto type = IsHero(creature) ? Part().TargetingType : AttackPart::TargetingTypes::Closest;
    aim = combat::MovementHelper::GetMovementTarget(creature, type, Part().Movement,
                                                    Part().MovementType == MovementTypes::Leap);
  } else if (world::ITargetable* target = creature.CurrentTarget()) {
    aim = target->LocalPosition();
  }
  from = creature.Position();
  to = creature.LocalToWorld(aim);
  lookingDirection =
      aim == position ? creature.Owner().Forward() : creature.CurrentRoom()->DirLocalToWorld(aim - position);
}

// The hero strikes where they aim now. Monsters strike where they faced when the attack began, so it can be dodged.
void Attacker::LaunchPayloads() {
  const auto running = execution;
  const AttackPart& launched = Part();
  const Vector2 direction =
      IsHero(creature) ? creature.CurrentRoom()->DirWorldToLocal(lookingDirection) : running->Direction;
  combat::AttackPayloadManager& payloads = app::Session<combat::AttackPayloadManager>();
  for (const Payload& payload : launched.Payloads) {
    const auto strike = combat::StrikeOf(running, payload);
    const bool isVolley = !payload.IsSpreading && payload.SpreadingTargetsNumber > 0;  // at several targets at once
    if (isVolley) {
      combat::Area::Targets targets = GetTargetsInDistance(creature, payload.Reach());
      targets.resize(std::min(targets.size(), static_cast<size_t>(payload.SpreadingTargetsNumber)));
      for (world::ITargetable* target : targets) payloads.LaunchPayload(strike, target, {}, direction);
    } else {
      payloads.LaunchPayload(strike, creature.GetPayloadTarget(payload, launched.TargetingType), {}, direction);
    }
    if (execution != running) return;  // reflected damage interrupted the attacker
  }
}

void Attacker::UpdatePart() {
  if (Part().Duration < 0) {
    throw std::runtime_error(fmt::format("The cast animation of skill {} on {} ends before it strikes",
                                         execution->Attack->Id, creature.Owner().Name()));
  }
  const float time = static_cast<float>(engine::Time::Now() - partStartedTime);
  const float passed = time * creature.Parameters().GetAttackSpeedMultiplier();
  if (passed >= Part().Duration) return EndPart();
  const float progress = passed / Part().Duration;
  MoveBody(progress);
  previousFramePartProgress = progress;
}

void Attacker::MoveBody(float progress) {
  switch (Part().MovementType) {
    case MovementTypes::Dash:
    case MovementTypes::Leap: {
      const Vector3 next = CalculateSkillMovementPosition(progress);
      const Vector3 last = CalculateSkillMovementPosition(previousFramePartProgress);
      const float ground = creature.LocalToWorld(creature.LocalPosition()).y;
      creature.Movement().DeltaMove = {next.x - last.x, next.y - ground, next.z - last.z};
      return;
    }
    case MovementTypes::Free:
      creature.MoveState_Update();
      return creature.PostProcessAstar();
    case MovementTypes::Root: {
      const AnimationInfo* clip = execution->Animation;
      const float time = static_cast<float>(engine::Time::Now() - attackStartedTime) *
                         creature.Controller().CurrentAnimationInfoSpeed();
      if (!clip || time > clip->Time() || clip->EndPosition() == Vector3{}) return;
      return creature.Movement().ApplyRootMotion(clip->GetPosition(time), attackStartPosition, lookingDirection);
    }
  }
}

Vector3 Attacker::CalculateSkillMovementPosition(float progress) const {
  Vector3 position = engine::Lerp(from, to, progress);
  const float fromTop = 2 * progress - 1;
  if (Part().MovementType == MovementTypes::Leap) position.y += jumpHeight * std::sqrt(1 - fromTop * fromTop);
  return position;
}

void Attacker::EndPart() {
  if (IsFlying(Part())) creature.Controller().Land();
  StopPartEffects();
  isPartRunning = false;
  ++part;
}

void Attacker::StopPartEffects() {
  if (DynamicAgent* agent = creature.Movement().AttachedAgent()) agent->Restart();
  app::Session<ParticlesManager>().StopEffectOn(creature.Owner(), Part().CasterContinuousVisualEffect);
  if (const auto* skill = AsSkill(*execution->Attack)) MusicManager::StopSkillChanneling(skill->SfxID);
  for (const Payload& payload : Part().Payloads) {
    if (payload.DurationType == Payload::DurationTypes::Channeling)
      app::Session<combat::AttackPayloadManager>().DestroyPayload(execution->StrikeOf(payload));
  }
}

// Continues the combo or ends the attack. A next attack that is out of reach stays prepared.
void Attacker::CheckComboAttack() {
  const auto next = execution->NextAttack;
  world::ITargetable* target =
      next && CannotBePushed(creature.CurrentTarget()) ? GetComboTarget(creature, *next) : nullptr;
  if (target) {
    creature.SetCurrentTarget(target);
    SetPreparedSkill(next);
  }
  if (target && CanReach(*target, *next))
    creature.AttackState_Enter();  // begins the next attack without leaving the state
  else
    creature.Send(events::AttackEnded);
}

}  // namespace creatures
