#include "game/combat/Attack.h"

#include <algorithm>
#include <stdexcept>

namespace combat {

// The movement of a part that hits doesn't count: it launches its payloads as soon as it starts.
float Attack::Reach() const {
  float movement = 0;
  for (const AttackPart& part : Parts) {
    if (!part.HasPayloads()) movement += part.Movement;
  }

  float hitReach = 0;  // of the first part with payloads
  const auto hit = std::ranges::find_if(Parts, &AttackPart::HasPayloads);
  if (hit != Parts.end()) {
    for (const Payload& payload : hit->Payloads) hitReach = std::max(hitReach, payload.Reach());
  }
  return movement + hitReach;
}

float Attack::DamageDelay() const {
  float delay = 0;
  for (const AttackPart& part : Parts) {
    if (part.HasPayloads()) break;
    delay += part.Duration;
  }
  return delay;
}

float Attack::TotalDuration() const {
  float duration = 0;
  for (const AttackPart& part : Parts) duration += part.Duration;
  return duration;
}

config::DamageType Attack::Element() const {
  const auto first = std::ranges::find_if(Parts, &AttackPart::HasPayloads);
  return first == Parts.end() ? config::DamageType::Physical : first->Payloads.front().DamageType;
}

// Executions

AttackExecution::AttackExecution(std::shared_ptr<const combat::Attack> attack, engine::Ref<ICombatant> sender)
    : Attack(std::move(attack)), Sender(std::move(sender)) {
  for (const AttackPart& part : Attack->Parts) {
    for (const Payload& payload : part.Payloads) Strikes.push_back({.execution = this, .Payload = &payload});
  }
}

Strike& AttackExecution::StrikeOf(const Payload& payload) {
  const auto found = std::ranges::find(Strikes, &payload, &Strike::Payload);
  if (found == Strikes.end()) throw std::logic_error("The payload doesn't belong to the attack " + Attack->Id);
  return *found;
}

std::shared_ptr<const Strike> ShareStrike(const std::shared_ptr<AttackExecution>& execution, const Payload& payload) {
  const Strike* strike = &execution->StrikeOf(payload);
  return {execution, strike};  // points to the strike, but owns the execution
}

}  // namespace combat
