/*
 * Collects targets around the attacker's current position; the attacker itself decides what counts
 * as one.
 */
#include "game/combat/ICombatant.h"

#include "game/combat/Attack.h"

namespace combat {

Area::Targets FindTargetsInReach(ICombatant& attacker, const Attack& attack) {
  Area::Targets found;
  attacker.AddTargetsNear(found, attacker.Position2D(), attack.Reach());
  return found;
}

}  // namespace combat
