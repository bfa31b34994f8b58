#pragma once

namespace creatures {

class BaseCreature;

// Heals whoever drinks it, over a moment.
void DrinkPotion(BaseCreature& creature);

}  // namespace creatures
