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

// Gear in the bag that would be an upgrade: the strongest piece for each slot, if it beats the one worn. Computed once
// for a whole list of cells.
class BetterGear {
 public:
  BetterGear(const InventoryInfo& bag, const EquipmentInfo& equipment);
  bool Has(const config::ICellItemView* item) const;
  bool Has(config::GearTypeEnum slot) const { return best.contains(slot); }

 private:
  std::map<config::GearTypeEnum, const Gear*> best;
};

}  // namespace model
