#pragma once
#include "game/combat/Attack.h"

// Functions that find targets for the hero's attacks.
namespace creatures {

class BaseCreature;

enum class Preference { Closest, Farthest };

// Returns the closest or the farthest living monster in the room that an attack with this reach could hit, or null.
combat::ITargetable* FindMonsterInReach(BaseCreature& hero, float reach, Preference preference);

// Returns the targets at which the hero launches a payload:
// - a volley at several enemies, or none
// - any other payload at the hero, or at a single enemy. The target is null if none is in reach.
//
// Skills for the closest enemy are launched at a monster that is about to strike a heavy blow, if one is in reach.
// Players want to stop that blow, and can't choose the target themselves.
combat::Area::Targets FindPayloadTargets(BaseCreature& hero, const combat::Payload& payload,
                                         combat::AttackPart::TargetingTypes type);

}  // namespace creatures
