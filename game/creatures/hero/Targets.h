#pragma once
#include "game/combat/Attack.h"

// Functions that find targets for the hero's attacks.
namespace creatures {

class BaseCreature;
class BaseMonster;

enum class Preference { Closest, Farthest };

// Returns the closest or the farthest living monster in the room that an attack with this reach could hit, or null.
combat::ITargetable* FindMonsterInReach(BaseCreature& hero, float reach, Preference preference);

// Returns the monster at which this payload hits the most enemies. If there are several, returns the closest of them.
// Null if none is in reach.
BaseMonster* FindTargetWithMostHits(BaseCreature& hero, const combat::Payload& payload, float reach);

// Returns the targets at which the hero launches a payload:
// - a volley at several enemies, or none
// - any other payload at the hero, or at a single enemy. The target is null if none is in reach.
//
// Players decide when the hero uses a skill, but can't aim it. So skills are aimed as players would do it: at a monster
// that is about to strike a heavy blow, or else where they hit the most enemies.
combat::Area::Targets FindPayloadTargets(BaseCreature& hero, const combat::Payload& payload,
                                         combat::AttackPart::TargetingTypes type);

}  // namespace creatures
