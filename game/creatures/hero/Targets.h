#pragma once
#include "game/combat/Attack.h"

// Functions that find targets for the hero's attacks.
namespace creatures {

class BaseCreature;

enum class Preference { Closest, Farthest };

// Returns the closest or the farthest living monster in the room that an attack with this reach could hit, or null.
combat::ITargetable* FindMonsterInReach(BaseCreature& hero, float reach, Preference preference);

// Returns whom the hero launches a payload at. A volley has as many targets as it needs, or fewer. Any other payload
// has exactly one, which is the hero if it is for them. This one is null if there is no enemy in reach.
combat::Area::Targets FindPayloadTargets(BaseCreature& hero, const combat::Payload& payload,
                                         combat::AttackPart::TargetingTypes type);

}  // namespace creatures
