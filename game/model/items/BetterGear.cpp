#include "game/model/items/BetterGear.h"

#include "game/model/items/Bag.h"
#include "game/model/items/Equipment.h"

namespace model {

BetterGear::BetterGear(const Bag& bag, const Equipment& equipment) {
  for (const auto& cell : bag.Cells()) {
    const auto* gear = dynamic_cast<const Gear*>(cell->Held().get());
    if (!gear || !equipment.IsBeatenBy(*gear)) continue;
    const Gear*& strongest = best[gear->slot];
    if (!strongest || gear->Power() > strongest->Power()) strongest = gear;
  }
}

bool BetterGear::Has(const config::ICellContent* item) const {
  const auto* gear = dynamic_cast<const Gear*>(item);
  const auto found = gear ? best.find(gear->slot) : best.end();
  return found != best.end() && found->second == gear;
}

}  // namespace model
