#pragma once
#include "game/combat/Area.h"
#include "game/world/rooms/Room.h"

namespace combat {
class Attack;
}

// Functions that find targets for a creature. All of them search only the creature's room, and skip the dead.
namespace creatures {

class BaseCreature;

// Everything that the attack could hit from where the creature is, including destructible items.
combat::Area::Targets GetPossibleTargets(BaseCreature& attacker, const combat::Attack& attack);

// Is there a monster that the attack could hit?
bool HasPossibleTargetsInSkillRange(BaseCreature& attacker, const combat::Attack& attack);

enum class Preference { Closest, Farthest };

// The closest or farthest monster that an attack with this reach could hit, or null. If the room belongs to arena
// opponents, all other monsters are ignored, even when the opponents are dead.
world::ITargetable* GetNextTargetInDistance(BaseCreature& attacker, float reach, Preference preference);

// The monsters for an attack that shoots at several at once. The reach of such an attack is a squared distance: with a
// reach of 4, it hits monsters closer than 2. Arena opponents are never among them.
combat::Area::Targets GetTargetsInDistance(BaseCreature& attacker, float squaredDistance);

bool IsAmong(const world::Room::MonsterList& monsters, const world::ITargetable& target);

}  // namespace creatures
