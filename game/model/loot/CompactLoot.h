#pragma once
#include "game/model/loot/LootPiece.h"

namespace model {

// Adds to the gold that is already in the list, or appends an entry if there is none.
void AddGold(Loot& loot, int amount);

// Returns the same loot with fewer entries: all gold in one, and stacks of the same kind filled up to their limit.
// Both lists share their stacks, and moving items between them changes their quantities. So only use the result
// afterwards.
Loot CompactLoot(const Loot& loot);

}  // namespace model
