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

// Returns the monster in reach whose heavy blow the hero should answer first, or null if none is announced. Blows that
// would hit the hero come before those that would miss, and early ones before late ones.
BaseMonster* FindHeavyAttacker(BaseCreature& hero, float reach = std::numeric_limits<float>::max());

// Returns the mark of the next heavy blow that would hit the hero, or null.
const DangerMark* FindThreat(BaseCreature& hero);

// Returns the payload with which this attack can stop a heavy blow, or null. It only does so if it hits the attacker.
const combat::Payload* FindStop(const combat::Attack& attack, const combat::Attack& blow);
// The same for a payload that can stop every heavy blow. That takes a stun or a knockback, while some blows end with
// any hit.
const combat::Payload* FindStopForAnyBlow(const combat::Attack& attack);

// Returns the targets at which the hero launches a payload:
// - a volley at several enemies, or none
// - any other payload at the hero, or at a single enemy. The target is null if none is in reach.
//
// If somebody is about to strike a heavy blow, skills are aimed at them. Players want to stop that blow, and can't
// choose the target themselves.
combat::Area::Targets FindPayloadTargets(BaseCreature& hero, const combat::Payload& payload,
                                         combat::AttackPart::TargetingTypes type);

}  // namespace creatures
