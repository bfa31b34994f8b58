#include "game/combat/Push.h"

#include <optional>

#include "game/combat/Attack.h"
#include "game/combat/ICombatant.h"
#include "game/foundation/geometry/Intersections.h"

namespace combat {

using engine::Vector2;

namespace {

// In some animations, the attacker still takes a step after a shot, in its direction. A wall stops this step.
Vector2 SenderPositionAfterShot(const AttackExecution& execution, Vector2 direction) {
  return execution.sender->ClampPosition(execution.sender->LocalPosition() + direction * execution.travelAfterStrike);
}

// Returns how far the target can be pushed until the sender no longer reaches it:
//
//   sender ------ target -------->|
//     '---------- reach ----------'
//
// Empty if the target is already out of reach.
std::optional<float> DistanceToEdgeOfReach(Vector2 sender, float reach, Vector2 target, Vector2 direction) {
  constexpr float beyondAnyReach = 10;
  const auto crossings =
      foundation::SegmentCircleIntersection(target, target + direction * beyondAnyReach, sender, reach);
  if (crossings.Empty()) return std::nullopt;
  const Vector2 edge = crossings[crossings.count - 1];
  return engine::Distance(target, edge);
}

}  // namespace

Vector2 PushOf(const Strike& strike, Vector2 origin, Vector2 impact, Vector2 target) {
  const AttackExecution& execution = *strike.execution;
  const float knockback = execution.attack->knockback;
  if (knockback == 0) return {};

  const Vector2 direction = engine::Normalized(target - origin);
  std::optional<float> farthest;
  if (execution.nextReach) {
    const Vector2 shotDirection = engine::Normalized(impact - origin);  // zero for a blow
    const Vector2 sender = SenderPositionAfterShot(execution, shotDirection);
    farthest = DistanceToEdgeOfReach(sender, *execution.nextReach, target, direction);
  }
  constexpr float usualDistance = 2.2f;
  return direction * (knockback * farthest.value_or(usualDistance));
}

}  // namespace combat
