#pragma once
#include <limits>

#include "game/combat/Attack.h"

// Functions that find targets for the hero's attacks.
namespace creatures {

class BaseCreature;
class BaseMonster;
class DangerMark;

enum class Preference { Closest, Farthest };

// Returns the closest or the farthest living monster in the room that an attack with this reach could hit, or null.
combat::ITargetable* FindMonsterInReach(BaseCreature& hero, float reach, Preference preference);

// Returns the monster in reach whose heavy blow the hero should answer first, or null if none is announced. This is the
// one that strikes next. Those whose blow would miss the hero come last.
BaseMonster* FindHeavyAttacker(BaseCreature& hero, float reach = std::numeric_limits<float>::max());

// Returns the mark of the next heavy blow that would hit the hero, or null.
const DangerMark* FindThreat(BaseCreature& hero);

// Returns the payload of an attack that would stop this heavy blow if it hit the attacker, or null. Some blows end with
// any hit, and all others with a stun or a knockback. If `blow` is null, the payload must be able to stop any of them.
const combat::Payload* FindStop(const combat::Attack& attack, const combat::Attack* blow = nullptr);

// Returns the targets at which the hero launches a payload. For a volley, these are several enemies, or none. Any other
// payload has a single target: the hero, or an enemy. This is null if no enemy is in reach. Skills are aimed at whoever
// is about to strike a heavy blow.
combat::Area::Targets FindPayloadTargets(BaseCreature& hero, const combat::Payload& payload,
                                         combat::AttackPart::TargetingTypes type);

}  // namespace creatures
