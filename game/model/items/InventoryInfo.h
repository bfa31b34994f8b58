#pragma once
#include <functional>
#include <memory>

#include "game/model/items/CellInfo.h"

namespace model {

// What a hero carries of one type of items, in the order in which it came.
class InventoryInfo {
 public:
  using Cell = CellInfo<Item>;

  InventoryInfo(Item::TypeEnum type, int capacity) : Capacity(capacity), type(type) {}

  const foundation::ModelItemList<std::shared_ptr<Cell>>& Cells() const { return cells; }
  int Count() const { return static_cast<int>(cells.Count()); }
  int FreeSpace() const { return Capacity - Count(); }
  bool IsFull() const { return FreeSpace() <= 0; }

  void CramItemViolently(const std::shared_ptr<Item>& item);  // also when it is full
  bool TakeByInstance(const Item& item);                      // false if it isn't here

  int Capacity;

 private:
  const Item::TypeEnum type;
  foundation::ModelItemList<std::shared_ptr<Cell>> cells;
};

// The gear that a hero carries. What he finds when it is full is sold on the spot.
class GearInventoryInfo : public InventoryInfo {
 public:
  GearInventoryInfo(int capacity, std::function<void(const Gear&)> sell)
      : InventoryInfo(Item::TypeEnum::Equipment, capacity), sell(std::move(sell)) {}

  void TryToPut(const std::shared_ptr<Gear>& gear);
  std::shared_ptr<Gear> GetBestGearOfSlotType(config::GearTypeEnum slot) const;  // may be none
  bool IsThatGearTop(const Gear& gear) const;                                    // no piece here beats it

 private:
  std::function<void(const Gear&)> sell;
};

}  // namespace model
