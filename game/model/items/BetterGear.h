#pragma once
#include <map>

#include "game/config/GearType.h"

namespace config {
struct ICellItemView;
}

namespace model {

class EquipmentInfo;
class Gear;
class InventoryInfo;

// The pieces of a bag that a hero had better wear: the strongest for each slot, if it is stronger than what he has on.
// Worked out once for all cells of a list.
class BetterGear {
 public:
  BetterGear(const InventoryInfo& bag, const EquipmentInfo& worn);
  bool Has(const config::ICellItemView* thing) const;
  bool Has(config::GearTypeEnum slot) const { return best.contains(slot); }

 private:
  std::map<config::GearTypeEnum, const Gear*> best;
};

}  // namespace model
