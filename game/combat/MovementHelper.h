#pragma once
#include "game/combat/Attack.h"

namespace combat {

// Finds the end of a dash or leap, in the frame of the creature's room.
struct MovementHelper {
  static engine::Vector2 GetMovementTarget(creatures::BaseCreature& creature, AttackPart::TargetingTypes targetType,
                                           float range, bool isJumping);
};

}  // namespace combat
