#pragma once
#include <limits>

// Finds the monsters that are about to strike a heavy blow. Each of them announces it with a mark on the floor, which
// shows whom the blow will hit.
namespace creatures {

class BaseCreature;
class BaseMonster;
class DangerMark;

// Returns the one that the hero should deal with first, or null if there is none. Those whose blow would hit the hero
// come before the others, and early blows before late ones. With a `reach`, it only returns a monster that the hero can
// hit with an attack of this reach.
BaseMonster* FindHeavyAttacker(BaseCreature& hero, float reach = std::numeric_limits<float>::max());

// Returns the mark on which the hero is standing, so that the blow would hit them. Null if there is none. If there are
// several, returns that of the earliest blow.
const DangerMark* FindMarkUnder(BaseCreature& hero);

}  // namespace creatures
