#include "game/combat/MovementHelper.h"

#include "game/creatures/BaseCreature.h"
#include "game/creatures/DynamicAgent.h"

namespace combat {

engine::Vector2 MovementHelper::GetMovementTarget(creatures::BaseCreature& creature, AttackPart::TargetingTypes,
                                                  float range, bool) {
  const creatures::DynamicAgent* agent = creature.Movement().AttachedAgent();
  const engine::Vector2 place = creature.LocalPosition();
  return agent ? agent->ClampPosition(place + agent->Direction() * range) : place;
}

}  // namespace combat
