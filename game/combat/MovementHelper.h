#pragma once
#include "game/combat/Attack.h"

namespace combat {

// Decides where a dash or leap ends. All positions are in the frame of the creature's room.
//
// | The creature                  | ends                                                                 |
// |-------------------------------|----------------------------------------------------------------------|
// | stands still                  | as far ahead as possible                                             |
// | is on its way to a point      | as far as possible towards the next corner of its path               |
// | chases an enemy               | beside an enemy in range; which one depends on the targeting type    |
// | chases an enemy, type Evasion | at the full range, where there is no obstacle                        |
//
// With the type Closest, the creature always looks for an enemy in range, as if it were chasing one.
struct MovementHelper {
  // `range` is how far the creature can get. `isJumping` is true for a leap, which crosses low obstacles.
  static engine::Vector2 GetMovementTarget(creatures::BaseCreature& creature, AttackPart::TargetingTypes targetType,
                                           float range, bool isJumping);
};

}  // namespace combat
