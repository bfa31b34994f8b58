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
  movement.FollowAnimation(*animation);
  execution->travelAfterStrike = engine::Distance(animation->TravelUntilStrike(), animation->TotalTravel());
}

// The next part begins one frame after the last one has ended.
bool RunningAttack::Update() {
  feedback.Update(execution->TimeToStrike());
  movement.Turn();
  const std::vector<AttackPart>& parts = execution->attack->parts;
  if (runningPart)
    UpdatePart();
  else if (nextPart < parts.size())
    BeginPart(parts[nextPart++]);
  else
    return false;
  return true;
}

void RunningAttack::Stop() {
  const bool hasStruck = execution->TimeToStrike() <= 0;
  if (runningPart) EndPart();
  execution->isOver = true;
  creature.Animation().StopFlying();
  if (!hasStruck && FindThreatened()) creature.Game().onHeavyBlowStopped.Raise(creature);
}

void RunningAttack::BeginPart(const AttackPart& part) {
  // The durations come from the animation. If it ends before it strikes, the part after the strike has a negative one.
  if (part.duration < 0) {
    throw std::runtime_error(fmt::format("The cast animation of skill {} on {} ends before it strikes",
                                         execution->attack->id, creature.Owner().Name()));
  }
  runningPart = &part;
  partStart = execution->time;
  feedback.BeginPart(part);
  movement.BeginPart(part);

  // Other creatures strike in the direction in which they faced when the attack began.
  if (creature.Style().aimsUntilStrike)
    execution->direction = creature.CurrentRoom()->DirWorldToLocal(movement.AimDirection());
  const bool isFirst = &part == &execution->attack->parts.front();
  if (isFirst && execution->attack->isHeavyBlow)
    DangerMark::Announce(creature, execution, movement.Aim(), creature.CurrentTarget());
  if (part.HasPayloads()) Strike(part);
}

void RunningAttack::Strike(const AttackPart& part) {
  // Players are praised if they have left the mark. Heroes also evade some blows by luck, but that doesn't count.
  BaseCreature* threatened = FindThreatened();
  const bool isDodged =
      threatened && !creature.Owner().Need<DangerMark>().Covers(threatened->LocalPosition(), threatened->Radius());
  LaunchPayloads(part);
  if (isDodged) creature.Game().onHeavyBlowDodged.Raise(*threatened);
}

void RunningAttack::LaunchPayloads(const AttackPart& part) {
  for (const Payload& payload : part.payloads) {
    const auto strike = combat::ShareStrike(execution, payload);
    for (combat::ITargetable* target : creature.GetPayloadTargets(payload, part.targetingType))
      app::Session<world::AttackPayloadManager>().LaunchPayload(strike, target, execution->direction);
    // If a target reflects the damage and kills the attacker, its death has already called `Stop`.
    const bool isStopped = !runningPart;
    if (isStopped) return;
  }
}

void RunningAttack::UpdatePart() {
  const float speed = WaitsForAnswer() ? 0 : Speed();
  execution->time += speed * engine::Time::Delta();
  creature.Animation().SetAttackSpeed(speed);

  const auto passed = static_cast<float>(execution->time - partStart);
  if (passed < runningPart->duration) return movement.Move(passed / runningPart->duration);
  movement.Land();
  EndPart();
}

void RunningAttack::EndPart() {
  // The attack may have moved the creature off its path.
  if (DynamicAgent* agent = creature.Movement().AttachedAgent()) agent->SearchPath();
  feedback.EndPart(*runningPart);
  for (const Payload& payload : runningPart->payloads) {
    if (payload.durationType == Payload::DurationTypes::Channeling)
      app::Session<world::AttackPayloadManager>().DestroyPayload(execution->StrikeOf(payload));
  }
  runningPart = nullptr;
}

float RunningAttack::Speed() const {
  // A whirl hits at a steady rate. If it ended sooner for a fast hero, it would hit less often.
  const bool isWhirl = runningPart->movementType == AttackPart::MovementTypes::Free;
  return isWhirl ? 1 : creature.Stats().GetAttackSpeedMultiplier();
}

// Whether this is a heavy blow that would strike in this frame, but whose answer is already on the way.
bool RunningAttack::WaitsForAnswer() const {
  const float timeToStrike = execution->TimeToStrike();
  const bool wouldStrikeNow = timeToStrike > 0 && timeToStrike <= Speed() * engine::Time::Delta();
  if (!wouldStrikeNow) return false;
  BaseCreature* threatened = FindThreatened();
  return threatened && threatened->IsAnsweringHeavyBlow();
}

// Returns whoever has to answer this attack. Null if it isn't a heavy blow, and if its target is dead or gone.
BaseCreature* RunningAttack::FindThreatened() const {
  if (!execution->attack->isHeavyBlow) return nullptr;
  auto* target = dynamic_cast<BaseCreature*>(creature.CurrentTarget());
  const bool isHere = target && target->IsAlive() && target->CurrentRoom() == creature.CurrentRoom();
  return isHere ? target : nullptr;
}

}  // namespace creatures
