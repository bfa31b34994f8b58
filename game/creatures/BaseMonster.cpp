/*
 * Exposes the fields inherited from BaseCreature to the engine, then a monster's own two.
 */
#include "game/creatures/BaseMonster.h"

#include "engine/scene/Description.h"

namespace creatures {

void BaseMonster::Describe(engine::Description<BaseMonster>& d) {
  d.Inherit<BaseCreature>();
  d.Field("monsterClass", &BaseMonster::monsterClass);
  d.Field("type", &BaseMonster::type);
}

}  // namespace creatures
