#pragma once
#include "game/combat/Attack.h"

namespace combat {

// Where a dash or a leap ends, in the room of who moves.
struct MovementHelper {
  static engine::Vector2 GetMovementTarget(creatures::BaseCreature& creature, AttackPart::TargetingTypes targetType,
                                           float range, bool isJumping);
};

}  // namespace combat
