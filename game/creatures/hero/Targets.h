#pragma once
#include "game/combat/Attack.h"

// Functions that find targets for the hero's attacks.
namespace creatures {

class BaseCreature;

enum class Preference { Closest, Farthest };

// Returns the closest or the farthest living monster in the room that an attack with this reach could hit, or null.
combat::ITargetable* FindMonsterInReach(BaseCreature& hero, float reach, Preference preference);

// Returns the targets at which the hero launches a payload. For a volley, these are several enemies, or none. Any other
// payload has a single target: the hero, or an enemy. This is null if no enemy is in reach. A stun is aimed at whoever
// is about to strike a heavy blow.
combat::Area::Targets FindPayloadTargets(BaseCreature& hero, const combat::Payload& payload,
                                         combat::AttackPart::TargetingTypes type);

}  // namespace creatures
