#pragma once
#include <memory>
#include <vector>

#include "game/model/items/CellInfo.h"

namespace model {

// What a hero carries of one type of items, in the order in which it came. The capacity binds only who asks for it.
class InventoryInfo {
 public:
  using Cell = CellInfo<Item>;

  InventoryInfo(Item::TypeEnum type, int capacity) : Capacity(capacity), type(type) {}

  const foundation::ModelItemList<std::shared_ptr<Cell>>& Cells() const { return cells; }
  int Count() const { return static_cast<int>(cells.Count()); }
  int FreeSpace() const { return Capacity - Count(); }
  bool IsFull() const { return FreeSpace() <= 0; }

  void CramItemViolently(const std::shared_ptr<Item>& item);  // also when it is full
  void Add(const std::shared_ptr<Item>& item);                // as a stack of its own
  bool TakeByInstance(const Item& item);                      // false if it isn't here

  // Of the stacks alike
  int Peek(const Stackable& sample) const;  // how many there are
  bool Contains(const std::vector<std::shared_ptr<Resource>>& stacks) const;
  void TakeStack(const Stackable& sample, int amount);  // the last ones first; no more than there are

  foundation::ModelItem<int> NewItems{0, foundation::Notify::Changes};  // how many nobody has looked at

  int Capacity;

 private:
  void Expect(const Item& item) const;
  void Remove(std::shared_ptr<Cell> cell);
  void CountNewItems();

  const Item::TypeEnum type;
  foundation::ModelItemList<std::shared_ptr<Cell>> cells;
};

// The gear that a hero carries.
class GearInventoryInfo : public InventoryInfo {
 public:
  explicit GearInventoryInfo(int capacity) : InventoryInfo(Item::TypeEnum::Equipment, capacity) {}

  std::vector<std::shared_ptr<Gear>> Gears() const;
  std::shared_ptr<Gear> GetBestGearOfSlotType(config::GearTypeEnum slot) const;  // may be none
  void SetViewed(config::GearTypeEnum slot);
};

}  // namespace model
