#pragma once
#include <memory>
#include <vector>

#include "game/model/items/ItemCell.h"

namespace model {

// A hero's items of one type, in the order they were added. It takes items even if it is full, so callers have to check
// that first if it matters.
class Bag {
 public:
  using Cell = ItemCell<Item>;

  Bag(Item::TypeEnum type, int capacity) : capacity(capacity), type(type) {}

  const foundation::ObservableList<std::shared_ptr<Cell>>& Cells() const { return cells; }
  int Count() const { return static_cast<int>(cells.Count()); }
  int FreeSpace() const { return capacity - Count(); }
  bool IsFull() const { return FreeSpace() <= 0; }

  void Put(const std::shared_ptr<Item>& item);            // joins a stack of the same kind if there is one
  void PutSeparately(const std::shared_ptr<Item>& item);  // always as a new stack
  bool TakeByInstance(const Item& item);                  // false if it isn't here

  // All stacks of the same kind as the sample
  int Peek(const Stackable& sample) const;  // total quantity
  bool Contains(const std::vector<std::shared_ptr<Resource>>& stacks) const;
  void TakeStack(const Stackable& sample, int amount);  // starts with the last stack; takes no more than there is

  foundation::Observable<int> newItems{0, foundation::Notify::Changes};  // number of items not viewed yet

  int capacity;

 private:
  void CheckType(const Item& item) const;
  void Remove(std::shared_ptr<Cell> cell);
  void CountNewItems();

  const Item::TypeEnum type;
  foundation::ObservableList<std::shared_ptr<Cell>> cells;
};

class GearBag : public Bag {
 public:
  explicit GearBag(int capacity) : Bag(Item::TypeEnum::Equipment, capacity) {}

  std::vector<std::shared_ptr<Gear>> Gears() const;
  void SetViewed(config::GearTypeEnum slot);
};

}  // namespace model
