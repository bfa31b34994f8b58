#pragma once

namespace creatures {

class BaseCreature;

// Heals the creature over a short time.
void DrinkPotion(BaseCreature& creature);

}  // namespace creatures
