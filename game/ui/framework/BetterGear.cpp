/*
 * Finds the strongest gear in the bag for each slot where it beats what is worn. The constructor
 * does the search, so Has() answers for the state at that time, and by identity rather than by
 * power.
 */
#include "game/ui/framework/BetterGear.h"

#include "game/model/items/EquipmentInfo.h"
#include "game/model/items/InventoryInfo.h"

namespace ui {

BetterGear::BetterGear(const model::InventoryInfo& bag, const model::EquipmentInfo& worn) {
  std::map<config::GearTypeEnum, float> power;
  for (const auto& [slot, cell] : worn.Cells()) power[slot] = cell.Held() ? cell.Held()->Power() : 0;
  for (const auto& cell : bag.Cells()) {
    const auto* gear = dynamic_cast<const model::Gear*>(cell->Held().get());
    // With 10 worn and 12, 15 and 15 in the bag, the first 15 wins. An empty slot counts as 0.
    if (!gear || gear->Power() <= power[gear->Slot]) continue;
    power[gear->Slot] = gear->Power();
    best[gear->Slot] = gear;
  }
}

bool BetterGear::Has(const config::ICellItemView* thing) const {
  const auto* gear = dynamic_cast<const model::Gear*>(thing);
  const auto found = gear ? best.find(gear->Slot) : best.end();
  return found != best.end() && found->second == gear;
}

}  // namespace ui
