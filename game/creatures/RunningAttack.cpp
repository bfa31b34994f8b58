#include "game/creatures/RunningAttack.h"

#include <fmt/format.h>

#include "engine/core/Time.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/CreatureAnimation.h"
#include "game/creatures/DangerMark.h"
#include "game/creatures/navigation/DynamicAgent.h"
#include "game/world/payloads/AttackPayloadManager.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using combat::AttackPart;
using combat::Payload;

RunningAttack::RunningAttack(BaseCreature& creature, std::shared_ptr<combat::AttackExecution> newExecution)
    : creature(creature),
      execution(std::move(newExecution)),
      movement(creature),
      feedback(creature.Owner(), *execution->attack) {
  const AnimationInfo* animation = creature.Animation().PlayAttack(*execution->attack);
  if (!animation) return;
  movement.SetAnimation(*animation);
  execution->travelAfterStrike = engine::Distance(animation->TravelUntilStrike(), animation->TotalTravel());
}

// In each frame, a part either begins, or goes on until its time is up.
bool RunningAttack::Update() {
  feedback.Update(execution->TimeToStrike());
  movement.Turn();
  const std::vector<AttackPart>& parts = execution->attack->parts;
  if (part)
    ContinuePart();
  else if (partsBegun < parts.size())
    BeginPart(parts[partsBegun++]);
  else
    return false;
  return true;
}

void RunningAttack::BeginPart(const AttackPart& newPart) {
  // If the tables let an attack end before it strikes, its last part has a negative duration.
  if (newPart.duration < 0) {
    throw std::runtime_error(fmt::format("The cast animation of skill {} on {} ends before it strikes",
                                         execution->attack->id, creature.Owner().Name()));
  }
  part = &newPart;
  partStart = execution->time;
  feedback.BeginPart(*part);
  movement.BeginPart(*part);

  const bool isFirst = partsBegun == 1;
  if (isFirst && execution->attack->isHeavyBlow)
    DangerMark::Announce(creature, execution, movement.Aim(), creature.CurrentTarget());
  if (part->HasPayloads()) Strike();
}

void RunningAttack::Strike() {
  // The hero strikes where their target is now. Others strike where they looked when the attack began, so that players
  // can dodge.
  if (creature.AimsUntilStrike())
    execution->direction = creature.CurrentRoom()->DirWorldToLocal(movement.AimDirection());

  // Players are praised if the hero has left the mark. Heroes also evade some blows by luck, but that doesn't count.
  BaseCreature* hero = HeavyBlowTarget();
  const bool isDodged = hero && !creature.Owner().Need<DangerMark>().Covers(hero->LocalPosition(), hero->Radius());
  if (isDodged) creature.Game().onHeavyBlowDodged.Raise(*hero);

  for (const Payload& payload : part->payloads) {
    const auto strike = combat::ShareStrike(execution, payload);
    for (combat::ITargetable* target : creature.GetPayloadTargets(payload, part->targetingType))
      app::Session<world::AttackPayloadManager>().LaunchPayload(strike, target, execution->direction);
    // If a target reflects the damage and kills the attacker, its death has already called `Stop`.
    if (execution->isOver) return;
  }
}

void RunningAttack::ContinuePart() {
  const float speed = WaitsForAnswer() ? 0 : Speed();
  execution->time += speed * engine::Time::Delta();
  creature.Animation().SetAttackSpeed(speed);

  const auto passed = static_cast<float>(execution->time - partStart);
  if (passed < part->duration) return movement.Move(passed / part->duration);
  movement.Land();
  EndPart();
}

void RunningAttack::EndPart() {
  // The attack may have moved the creature off its path.
  if (DynamicAgent* agent = creature.Movement().AttachedAgent()) agent->SearchPath();
  feedback.EndPart(*part);
  for (const Payload& payload : part->payloads) {
    if (payload.durationType == Payload::DurationTypes::Channeling)
      app::Session<world::AttackPayloadManager>().DestroyPayload(execution->StrikeOf(payload));
  }
  part = nullptr;
}

void RunningAttack::Stop() {
  if (part) EndPart();
  execution->isOver = true;
  creature.Animation().StopFlying();
}

// How fast the time of the attack passes. 1 is as fast as the animation was made.
float RunningAttack::Speed() const {
  // A whirl hits at a steady rate. If it ended sooner for a fast hero, it would hit less often.
  const bool isWhirl = part->movementType == AttackPart::MovementTypes::Free;
  return isWhirl ? 1 : creature.Stats().GetAttackSpeedMultiplier();
}

// Returns the hero if they have to answer this attack. Null if it isn't a heavy blow, or if they are dead or gone.
BaseCreature* RunningAttack::HeavyBlowTarget() const {
  if (!execution->attack->isHeavyBlow) return nullptr;
  auto* target = dynamic_cast<BaseCreature*>(creature.CurrentTarget());
  const bool isHere = target && target->IsAlive() && target->CurrentRoom() == creature.CurrentRoom();
  return isHere ? target : nullptr;
}

// Whether this heavy blow would strike in this frame, but the hero is in the middle of an answer.
bool RunningAttack::WaitsForAnswer() const {
  const float timeLeft = execution->TimeToStrike();
  const bool wouldStrike = timeLeft > 0 && timeLeft <= Speed() * engine::Time::Delta();
  BaseCreature* hero = HeavyBlowTarget();
  return wouldStrike && hero && hero->IsAnsweringHeavyBlow();
}

}  // namespace creatures
