#include "game/combat/Attack.h"

#include <algorithm>
#include <stdexcept>

namespace combat {

// The movement of a part that hits doesn't count: it launches its payloads as soon as it starts.
float Attack::Reach() const {
  float movement = 0;
  for (const AttackPart& part : parts) {
    if (!part.HasPayloads()) movement += part.movement;
  }

  float hitReach = 0;  // of the first part with payloads
  const auto hit = std::ranges::find_if(parts, &AttackPart::HasPayloads);
  if (hit != parts.end()) {
    for (const Payload& payload : hit->payloads) hitReach = std::max(hitReach, payload.Reach());
  }
  return movement + hitReach;
}

float Attack::DamageDelay() const {
  float delay = 0;
  for (const AttackPart& part : parts) {
    if (part.HasPayloads()) break;
    delay += part.duration;
  }
  return delay;
}

float Attack::TotalDuration() const {
  float duration = 0;
  for (const AttackPart& part : parts) duration += part.duration;
  return duration;
}

config::DamageType Attack::Element() const {
  const auto first = std::ranges::find_if(parts, &AttackPart::HasPayloads);
  return first == parts.end() ? config::DamageType::Physical : first->payloads.front().damageType;
}

// Executions

AttackExecution::AttackExecution(std::shared_ptr<const combat::Attack> attack, engine::Ref<ICombatant> sender)
    : attack(std::move(attack)), sender(std::move(sender)) {
  for (const AttackPart& part : this->attack->parts) {
    for (const Payload& payload : part.payloads) strikes.push_back({.execution = this, .payload = &payload});
  }
}

Strike& AttackExecution::StrikeOf(const Payload& payload) {
  const auto found = std::ranges::find(strikes, &payload, &Strike::payload);
  if (found == strikes.end()) throw std::logic_error("The payload doesn't belong to the attack " + attack->id);
  return *found;
}

std::shared_ptr<const Strike> ShareStrike(const std::shared_ptr<AttackExecution>& execution, const Payload& payload) {
  const Strike* strike = &execution->StrikeOf(payload);
  return {execution, strike};  // points to the strike, but owns the execution
}

}  // namespace combat
