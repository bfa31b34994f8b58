#pragma once
#include "engine/core/Random.h"
#include "game/combat/Attack.h"

namespace creatures {

class DangerMark;
class DynamicAgent;

// A dash or leap that a creature is about to begin.
struct Leap {
  combat::ICombatant& creature;
  const DynamicAgent& agent;         // finds the creature's way
  float range = 0;                   // how far it can get
  float attackReach = 0;             // of the whole attack, including a blow at the end
  bool crossesLowObstacles = false;  // a leap does, but a dash doesn't
  // Where the hero lands in a fight, as described below. Monsters ignore it.
  combat::AttackPart::TargetingTypes targetingType = {};
  const DangerMark* threat = nullptr;  // of a heavy blow from which the hero has to get away; may be null
  engine::Random& random;
};

// Decides where a dash or leap ends, and returns this position in the frame of the creature's room. It depends on who
// leaps, and where they were going:
//
// - A monster leaps to the hero, and lands where the two touch.
// - A hero who was going to an enemy also lands where they touch one. There can be several such places, in front of and
//   behind each enemy. The targeting type selects the closest, the farthest or a random one. Only with the type
//   Evasion, the hero always goes their full range: see EvasiveLeap.h.
// - A hero who was going to a door leaps along their path. So does everyone who can't reach an enemy.
// - A hero who was standing still leaps straight ahead.
//
// If the hero has to get away from a heavy blow, but would land on its mark, they leap in another direction.
engine::Vector2 ChooseLanding(const Leap& leap);

}  // namespace creatures
