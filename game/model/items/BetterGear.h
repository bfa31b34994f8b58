#pragma once
#include <map>

#include "game/config/GearType.h"

namespace config {
struct ICellContent;
}

namespace model {

class Equipment;
class Gear;
class Bag;

// Gear in the bag that would be an upgrade: the strongest piece for each slot, if it beats the one worn. Computed once
// for a whole list of cells.
class BetterGear {
 public:
  BetterGear(const Bag& bag, const Equipment& equipment);
  bool Has(const config::ICellContent* item) const;
  bool Has(config::GearTypeEnum slot) const { return best.contains(slot); }

 private:
  std::map<config::GearTypeEnum, const Gear*> best;
};

}  // namespace model
