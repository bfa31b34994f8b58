#pragma once
#include "engine/core/Vector.h"

namespace foundation {
struct IPlaceable;
}
namespace combat {
struct Strike;
}

namespace creatures {

class BaseCreature;

// An attack hits a creature: it loses life, and may bleed, stagger or die. `source` is the attacker, or null. `push` is
// how far the hit pushes the creature, room-local.
void TakeHit(BaseCreature& creature, const combat::Strike& strike, foundation::IPlaceable* source,
             engine::Vector2 push);

}  // namespace creatures
