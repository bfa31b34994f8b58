#pragma once
#include "engine/core/Random.h"
#include "game/combat/Attack.h"

namespace creatures {

class DangerMark;
class DynamicAgent;

// A dash or leap that a creature is about to begin.
struct Leap {
  combat::ICombatant& creature;
  const DynamicAgent& agent;           // finds the creature's way
  float range = 0;                     // how far it can get
  float attackReach = 0;               // of the whole attack; enemies count as in range up to this distance as well
  bool crossesLowObstacles = false;    // a leap does, but a dash doesn't
  bool passesEnemies = false;          // the hero may land behind an enemy, but monsters don't pass the hero
  const DangerMark* threat = nullptr;  // of a heavy blow from which the creature has to get away; may be null
  engine::Random& random;
};

// Decides where a dash or leap ends, and returns this position in the frame of the creature's room.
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
// If a hero who has to get away from a heavy blow would land on its mark, they go their full range instead, as straight
// ahead as possible.
//
// If no enemy is in range, or the hero is on the way to a door, creatures go as far as they can towards the next corner
// of their path. A hero who isn't on the way to anything goes as far ahead as possible.
engine::Vector2 FindLanding(const Leap& leap, combat::AttackPart::TargetingTypes type);

}  // namespace creatures
