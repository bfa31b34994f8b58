#pragma once
#include "game/combat/Attack.h"

namespace combat {

// Decides where a dash or leap ends. All positions are in the frame of the creature's room.
struct MovementHelper {
  // `range` is how far the creature can get. `isJumping` is true for a leap, which crosses low obstacles.
  static engine::Vector2 GetMovementTarget(creatures::BaseCreature& creature, AttackPart::TargetingTypes targetType,
                                           float range, bool isJumping);
};

}  // namespace combat
