#pragma once
#include "game/combat/Attack.h"

namespace creatures {

class BaseCreature;

// Decides where a dash or leap ends.
//
// In a fight, creatures go to an enemy, and end where they touch it. There can be several such places, in front of and
// behind each enemy. The targeting type of the attack part selects one:
//
// | Type     | Where the hero ends                                                                    |
// |----------|----------------------------------------------------------------------------------------|
// | Closest  | at the closest place; if they already touch an enemy, they stay where they are         |
// | Farthest | at the farthest place                                                                  |
// | Self     | also at the farthest place, because these skills hit everyone on the way               |
// | Random   | at a random place                                                                      |
// | Evasion  | at their full range, towards an enemy unless an obstacle is there; see EvasiveLeap.h   |
//
// Monsters always choose the closest place.
//
// If no enemy is in range, or the hero is on the way to a door, creatures go as far as they can towards the next corner
// of their path. A hero who isn't on the way to anything goes as far ahead as possible.
struct MovementHelper {
  // Returns a position in the frame of the creature's room. `range` is how far the creature can get. `isJumping` is
  // true for a leap, which crosses low obstacles, and false for a dash.
  static engine::Vector2 GetMovementTarget(BaseCreature& creature, combat::AttackPart::TargetingTypes targetType,
                                           float range, bool isJumping);
};

}  // namespace creatures
