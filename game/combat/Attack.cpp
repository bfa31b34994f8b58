/*
 * Works out the reach, timing and element of an attack from its parts, where the first part with
 * payloads counts as the strike. For each run, an execution then holds one strike per payload,
 * which payloads in flight can share.
 */
#include "game/combat/Attack.h"

#include <algorithm>
#include <stdexcept>

namespace combat {

float Attack::Reach() const {
  // A part that strikes does so before it moves, so its own movement doesn't count. No attack moves after that part.
  float movement = 0;
  for (const AttackPart& part : parts) {
    if (!part.HasPayloads()) movement += part.movement;
  }

  const auto strike = std::ranges::find_if(parts, &AttackPart::HasPayloads);
  if (strike == parts.end()) return movement;
  // Only the farthest payload of the first striking part counts: after a movement of 5, payloads
  // that reach 2 and 3 give 8.
  float farthest = 0;
  for (const Payload& payload : strike->payloads) farthest = std::max(farthest, payload.Reach());
  return movement + farthest;
}

float Attack::WindUpDuration() const {
  float duration = 0;
  for (const AttackPart& part : parts) {
    // Parts of 0.4 and 0.6 seconds, with payloads in the second, give 0.4. Without any payloads,
    // the result equals TotalDuration.
    if (part.HasPayloads()) break;
    duration += part.duration;
  }
  return duration;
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
  // Reads the member, since the parameter of the same name has been moved from. The strikes point
  // into the attack, which the execution keeps alive.
  for (const AttackPart& part : this->attack->parts) {
    for (const Payload& payload : part.payloads) strikes.push_back({.execution = this, .payload = &payload});
  }
}

Strike& AttackExecution::StrikeOf(const Payload& payload) {
  // Compares addresses, so a copy of a payload isn't found.
  const auto found = std::ranges::find(strikes, &payload, &Strike::payload);
  if (found == strikes.end()) throw std::logic_error("The payload doesn't belong to the attack " + attack->id);
  return *found;
}

std::shared_ptr<const Strike> ShareStrike(const std::shared_ptr<AttackExecution>& execution, const Payload& payload) {
  const Strike* strike = &execution->StrikeOf(payload);
  return {execution, strike};  // points to the strike, but owns the execution
}

}  // namespace combat
