/*
 * Describes the monster by what it inherits from `BaseMonster`, without additions.
 */
#include "game/creatures/monsters/OrdinaryMonster.h"

#include "engine/scene/Description.h"

namespace creatures {

void OrdinaryMonster::Describe(engine::Description<OrdinaryMonster>& d) {
  d.Inherit<BaseMonster>();
}

}  // namespace creatures
