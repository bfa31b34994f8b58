#pragma once
#include <array>
#include <map>
#include <memory>

#include "game/model/Gear.h"

namespace model {

// A place for one piece of gear. Its sharpness belongs to the place, and stays when the gear is changed.
struct SlotInfo {
  std::shared_ptr<Gear> Item;  // may be none
  float QualityMultiplier = 1;

  float GetQualifiedImplicit() const { return Item ? Item->Implicit.Value * QualityMultiplier : 0; }
  std::array<float, 4> QualifiedAttributes() const;  // by attribute; the quality doesn't scale them
};

// What a hero wears.
class EquipmentInfo {
 public:
  EquipmentInfo();
  const std::map<config::GearTypeEnum, SlotInfo>& Cells() const { return cells; }
  SlotInfo& Cell(config::GearTypeEnum type) { return cells.at(type); }

 private:
  std::map<config::GearTypeEnum, SlotInfo> cells;  // one of every kind
};

}  // namespace model
