#pragma once
#include "game/combat/Attack.h"

namespace combat {

// Decides where a dash or leap ends:
//
// | Who                                       | Where                                                    |
// |-------------------------------------------|----------------------------------------------------------|
// | a monster                                 | the closest place where it touches the hero              |
// | the hero, on the way to an enemy          | depends on the targeting type, see AttackPart            |
// | the hero, on the way to a door            | as far as possible towards the next corner of their path |
// | the hero, standing still                  | as far ahead as possible                                 |
// | anyone whose enemies are all out of range | as far as possible towards the next corner of their path |
struct MovementHelper {
  // Returns a position in the frame of the creature's room. `range` is how far the creature can get. `isJumping` is
  // true for a leap, which crosses low obstacles, and false for a dash.
  static engine::Vector2 GetMovementTarget(creatures::BaseCreature& creature, AttackPart::TargetingTypes targetType,
                                           float range, bool isJumping);
};

}  // namespace combat
