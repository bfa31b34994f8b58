/*
 * Picks the strongest upgrade per slot in one pass over the bag. The result isn't updated when the
 * bag or the equipment changes later.
 */
#include "game/model/items/BetterGear.h"

#include <algorithm>

#include "game/model/items/Bag.h"
#include "game/model/items/Equipment.h"

namespace model {

BetterGear::BetterGear(const Bag& bag, const Equipment& equipment) {
  for (const auto& cell : bag.Cells()) {
    const auto gear = std::dynamic_pointer_cast<Gear>(cell->Held());
    if (!gear || !equipment.IsBeatenBy(*gear)) continue;
    std::shared_ptr<Gear>& strongest = best[gear->slot];
    // Of two equally strong pieces, the one added to the bag first stays.
    if (!strongest || equipment.PowerOf(*gear) > equipment.PowerOf(*strongest)) strongest = gear;
  }
}

bool BetterGear::Has(const config::ICellContent* item) const {
  const auto* gear = dynamic_cast<const Gear*>(item);
  // Compares addresses, so an identical second piece isn't marked as better.
  return gear && Find(gear->slot).get() == gear;
}

std::shared_ptr<Gear> BetterGear::Find(config::GearTypeEnum slot) const {
  const auto found = best.find(slot);
  return found == best.end() ? nullptr : found->second;
}

int BetterGear::CountNew() const {
  const auto isNew = [](const auto& entry) { return !entry.second->isViewedByPlayer; };
  return static_cast<int>(std::ranges::count_if(best, isNew));
}

}  // namespace model
