/*
 * Keeps carried items in cells, one type per inventory. A stack first fills up cells of its kind,
 * and the rest gets a new cell. For gear it also finds the strongest piece of a slot, and sells
 * what comes when it is full.
 */
#include "game/model/items/InventoryInfo.h"

#include <stdexcept>

namespace model {

void InventoryInfo::CramItemViolently(const std::shared_ptr<Item>& item) {
  if (item->Type() != type) {
    throw std::invalid_argument(
        fmt::format("Trying to put item of type {} in inventory of type {}. Please, check your CramItemViolently calls",
                    engine::NameOf(item->Type()), engine::NameOf(type)));
  }
  std::shared_ptr<Item> rest = item;
  if (dynamic_cast<const Stackable*>(item.get())) {
    const std::string kind = item->TypeID();
    for (const auto& cell : cells) {
      if (cell->Held()->TypeID() == kind) rest = cell->PlaceItem(rest);
      // Must stop before the next cell is offered a null item. With 95 of 100 held and 20 added,
      // 15 go on.
      if (!rest) return;
    }
  }
  const auto cell = std::make_shared<Cell>(type);
  cell->PlaceItem(rest);
  cells.Add(cell);
}

bool InventoryInfo::TakeByInstance(const Item& item) {
  for (const auto& cell : cells) {
    // Compares addresses, so an equal item elsewhere doesn't match.
    if (cell->Held().get() != &item) continue;
    cells.Remove(cell);
    return true;
  }
  return false;
}

void GearInventoryInfo::TryToPut(const std::shared_ptr<Gear>& gear) {
  if (IsFull()) return sell(*gear);
  CramItemViolently(gear);
}

std::shared_ptr<Gear> GearInventoryInfo::GetBestGearOfSlotType(config::GearTypeEnum slot) const {
  std::shared_ptr<Gear> best;
  for (const auto& cell : Cells()) {
    const auto gear = std::static_pointer_cast<Gear>(cell->Held());
    // Among equals the first one stays.
    if (gear->Slot == slot && (!best || gear->Power() > best->Power())) best = gear;
  }
  return best;
}

bool GearInventoryInfo::IsThatGearTop(const Gear& gear) const {
  const auto best = GetBestGearOfSlotType(gear.Slot);
  // A tie still counts as top.
  return !best || gear.Power() >= best->Power();
}

}  // namespace model
