/*
 * Gives each gear type its slot, and lists a slot's attributes by type.
 */
#include "game/model/EquipmentInfo.h"

#include "engine/core/Enumeration.h"

namespace model {

std::array<float, 4> SlotInfo::QualifiedAttributes() const {
  std::array<float, 4> values{};
  if (!Item) return values;
  for (auto [name, type] : engine::Members<config::AttributeEnum>()) {
    // The type serves as the index, so it must lie within 0 to 3. Attributes the item lacks stay
    // 0, and of duplicates the first counts.
    const auto first = std::ranges::find(Item->Attributes, type, &Attribute::Type);
    if (first != Item->Attributes.end()) values[static_cast<size_t>(type)] = first->Value;
  }
  return values;
}

EquipmentInfo::EquipmentInfo() {
  // Cell uses at, which throws for a type without an entry.
  for (auto [name, type] : engine::Members<config::GearTypeEnum>()) cells.emplace(type, SlotInfo{});
}

}  // namespace model
