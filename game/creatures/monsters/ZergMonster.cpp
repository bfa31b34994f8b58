/*
 * Describes the monster with what `BaseMonster` describes, and adds nothing.
 */
#include "game/creatures/monsters/ZergMonster.h"

#include "engine/scene/Description.h"

namespace creatures {

void ZergMonster::Describe(engine::Description<ZergMonster>& d) {
  d.Inherit<BaseMonster>();
}

}  // namespace creatures
