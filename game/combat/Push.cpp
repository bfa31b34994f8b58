#include "game/combat/Push.h"

#include <optional>

#include "game/combat/Attack.h"
#include "game/combat/ICombatant.h"
#include "game/foundation/geometry/Intersections.h"

namespace combat {

using engine::Vector2;

namespace {

// In some animations, the attacker still takes a step after a shot, in its direction. A wall stops this step. `flight`
// leads from where the shot started to where it hit, and is zero for a blow.
Vector2 SenderPositionAfterAttack(const AttackExecution& execution, Vector2 flight) {
  const Vector2 step = engine::Normalized(flight) * execution.TravelAfterStrike;
  return execution.Sender->ClampPosition(execution.Sender->LocalPosition() + step);
}

// Returns how far the target can be pushed until the next attack of the combo no longer reaches it:
//
//   sender ------ target -------->|
//     '-- reach of next attack ---'
//
// Empty if there is no next attack, or if the target is already out of its reach.
std::optional<float> DistanceToEdgeOfReach(const AttackExecution& execution, Vector2 flight, Vector2 target,
                                           Vector2 direction) {
  if (!execution.NextReach) return std::nullopt;
  const Vector2 sender = SenderPositionAfterAttack(execution, flight);

  constexpr float beyondAnyReach = 10;
  const auto crossings =
      foundation::SegmentCircleIntersection(target, target + direction * beyondAnyReach, sender, *execution.NextReach);
  if (crossings.Empty()) return std::nullopt;
  const Vector2 edge = crossings[crossings.count - 1];  // where the target would leave the reach
  return engine::Distance(target, edge);
}

}  // namespace

Vector2 PushOf(const Strike& strike, Vector2 origin, Vector2 impact, Vector2 target) {
  const auto* attack = dynamic_cast<const PlayerAttack*>(strike.execution->Attack.get());
  if (!attack) return {};

  constexpr float usualDistance = 2.2f;
  const Vector2 direction = engine::Normalized(target - origin);
  const float farthest =
      DistanceToEdgeOfReach(*strike.execution, impact - origin, target, direction).value_or(usualDistance);
  return direction * (attack->Knockback * farthest);
}

}  // namespace combat
