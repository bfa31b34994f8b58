#pragma once

namespace creatures {

class BaseCreature;

// Lets a creature step back from another one until their centres are this far apart. If a wall is in the way, it slides
// along it. Call it every frame, after the creature has moved.
void KeepDistance(BaseCreature& creature, BaseCreature& other, float distance);

}  // namespace creatures
