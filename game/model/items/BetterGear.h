#pragma once
#include <map>
#include <memory>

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
  std::shared_ptr<Gear> Find(config::GearTypeEnum slot) const;  // null if there is none
  int CountNew() const;                                         // pieces that the player hasn't viewed yet

 private:
  std::map<config::GearTypeEnum, std::shared_ptr<Gear>> best;
};

}  // namespace model
