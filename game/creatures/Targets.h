#pragma once
#include "game/combat/Area.h"
#include "game/creatures/monsters/RoomMonsters.h"

namespace combat {
class Attack;
}

// Functions that find targets for the attacks of a creature.
namespace creatures {

class BaseCreature;

enum class Preference { Closest, Farthest };

// Returns the closest or the farthest living monster in the room that an attack with this reach could hit, or null.
combat::ITargetable* FindMonsterInReach(BaseCreature& attacker, float reach, Preference preference);

// Returns the living monsters in the room for a volley, an attack that shoots at several monsters at once. The reach of
// a volley is a squared distance: with a reach of 4, it hits monsters that are closer than 2.
combat::Area::Targets FindMonstersForVolley(BaseCreature& attacker, float squaredReach);

bool IsAmong(const RoomMonsters::List& monsters, const combat::ITargetable& target);

}  // namespace creatures
