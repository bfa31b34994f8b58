#pragma once
#include "game/combat/Area.h"
#include "game/world/rooms/Room.h"

namespace combat {
class Attack;
}

// Target searches: living monsters within a distance, in the seeker's room.
namespace creatures {

class BaseCreature;

enum class Preference { Closest, Farthest };

// In a room with arena opponents, dead or alive, all other monsters are ignored. Null if nothing is in range.
world::ITargetable* GetNextTargetInDistance(BaseCreature& seeker, float distance, Preference preference);

// Targets of an attack that shoots at several at once. The reach of such an attack is a squared distance: with a reach
// of 4, it hits monsters closer than 2.
combat::Area::Targets GetTargetsInDistance(BaseCreature& seeker, float squaredDistance);

// Everything the attack could hit from the attacker's position, including destructible items.
combat::Area::Targets GetPossibleTargets(BaseCreature& attacker, const combat::Attack& attack);

bool IsAmong(const world::Room::MonsterList& monsters, const world::ITargetable& target);

bool HasPossibleTargetsInSkillRange(BaseCreature& seeker, const combat::Attack& skill);

}  // namespace creatures
