#include "game/combat/payloads/Push.h"

#include "game/combat/Attack.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/CreatureController.h"
#include "game/creatures/navigation/DynamicAgent.h"
#include "game/foundation/geometry/Intersections.h"

namespace combat {

using engine::Vector2;

namespace {

// Returns where the sender will be when their attack is over.
Vector2 SenderPositionAfterAttack(const AttackExecution& execution, Vector2 shotDirection) {
  Vector2 position = execution.Sender->LocalPosition();
  // In some animations of shots, the sender takes a step after the shot, in its direction.
  if (const creatures::AnimationInfo* clip = execution.Animation) {
    const float step = engine::Distance(clip->TravelUntilStrike(), clip->TotalTravel());
    position += shotDirection * step;
  }
  // Walls stop this step. Right next to a wall, the sender can even be a few centimetres outside the navmesh. Then the
  // reach counts from its edge.
  const creatures::DynamicAgent* agent = execution.Sender->Movement().AttachedAgent();
  return agent ? agent->ClampPosition(position) : position;
}

// In the middle of a combo, a full push moves the target to the edge of what the next attack can reach:
//
//   sender ---- target ---- push ---->|
//     '---- reach of next attack -----'
float LengthOfFullPush(const AttackExecution& execution, Vector2 shotDirection, Vector2 target, Vector2 direction) {
  constexpr float usualLength = 2.2f, beyondAnyReach = 10;
  const auto& next = execution.NextAttack;
  if (!next) return usualLength;

  const float reach = execution.Sender->Attacker().ReachWithLunge(*next);
  const auto edges = foundation::SegmentCircleIntersection(target, target + direction * beyondAnyReach,
                                                           SenderPositionAfterAttack(execution, shotDirection), reach);
  if (edges.Empty()) return usualLength;  // the target is already out of reach
  const Vector2 farEdge = edges[edges.count - 1];
  return engine::Distance(target, farEdge);
}

}  // namespace

Vector2 PushOf(const Strike& strike, Vector2 origin, Vector2 impact, Vector2 target) {
  const auto* attack = dynamic_cast<const PlayerAttack*>(strike.execution->Attack.get());
  if (!attack) return {};

  const Vector2 direction = engine::Normalized(target - origin);
  const Vector2 shotDirection = engine::Normalized(impact - origin);  // zero for a blow, which hits where it starts
  const float fullPush = LengthOfFullPush(*strike.execution, shotDirection, target, direction);
  return direction * (attack->Knockback * fullPush);
}

}  // namespace combat
