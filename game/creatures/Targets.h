#pragma once
#include "game/combat/Area.h"
#include "game/world/rooms/Room.h"

namespace combat {
class Attack;
}

// Whom one finds in a room: living monsters within a distance, in the room's own frame.
namespace creatures {

class BaseCreature;

// An opponent of the arena, alive or dead, makes all others count for nothing. None if nobody is near enough.
world::ITargetable* GetNextTargetInDistance(BaseCreature& seeker, float distance, bool closest);

// Those near enough for an attack that shoots at several. Its reach is taken for the square of the distance.
combat::Area::Targets GetTargetsInDistance(BaseCreature& seeker, float squaredDistance);

// Whom the attack could hit from where its sender stands, things that break included.
combat::Area::Targets GetPossibleTargets(BaseCreature& attacker, const combat::Attack& attack);

bool IsAmong(const world::Room::MonsterList& monsters, const world::ITargetable& one);

bool HasPossibleTargetsInSkillRange(BaseCreature& seeker, const combat::Attack& skill);

}  // namespace creatures
