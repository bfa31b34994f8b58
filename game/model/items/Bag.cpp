/*
 * Stores items in cells and keeps the count of new ones up to date. Stackable items first fill
 * cells that hold the same kind, and what remains gets a cell of its own. Each cell added here
 * reports when its item becomes new or is viewed, and adding or removing a cell recounts as well.
 */
#include "game/model/items/Bag.h"

#include <algorithm>
#include <stdexcept>

#include "game/foundation/Numbers.h"

namespace model {

namespace {

// Lets the inventory know when its item becomes new or is viewed.
struct ObservedCell : Bag::Cell {
  using Bag::Cell::ItemCell;
  engine::Connection newItem;
};

// Null if the cell is empty, its item can't be stacked or the kind differs.
Stackable* StackIn(const Bag::Cell& cell, const StackKind& kind) {
  auto* stack = dynamic_cast<Stackable*>(cell.Held().get());
  return stack && stack->Kind() == kind ? stack : nullptr;
}

}  // namespace

void Bag::CheckType(const Item& item) const {
  if (item.Type() == type) return;
  throw std::invalid_argument(fmt::format("Can't put an item of type {} into an inventory of type {}",
                                          engine::NameOf(item.Type()), engine::NameOf(type)));
}

void Bag::Put(const std::shared_ptr<Item>& item) {
  CheckType(*item);
  std::shared_ptr<Item> rest = item;
  if (const auto* stack = dynamic_cast<const Stackable*>(item.get())) {
    const StackKind kind = stack->Kind();
    for (const auto& cell : cells) {
      // What the cell hands back is offered to the next matching stack. Null means that everything
      // found a place.
      if (StackIn(*cell, kind)) rest = cell->PlaceItem(rest);
      if (!rest) return;
    }
  }
  PutSeparately(rest);
}

void Bag::PutSeparately(const std::shared_ptr<Item>& item) {
  CheckType(*item);
  const auto cell = std::make_shared<ObservedCell>(type);
  cell->SetHeld(item);
  cell->newItem = cell->isNewItem.onChange.Connect([this] { CountNewItems(); });
  cells.Add(cell);
  // Needed even with the connection, because the item may already have been new before it was
  // connected.
  CountNewItems();
}

// Takes the pointer by value: callers pass an element of the list itself, which would be gone once
// it is removed.
void Bag::Remove(std::shared_ptr<Cell> cell) {
  cells.Remove(cell);
  CountNewItems();
}

bool Bag::TakeByInstance(const Item& item) {
  const auto found = std::ranges::find(cells, &item, [](const auto& cell) { return cell->Held().get(); });
  if (found == cells.end()) return false;
  Remove(*found);
  return true;
}

int Bag::Peek(const Stackable& sample) const {
  const StackKind kind = sample.Kind();
  int amount = 0;
  for (const auto& cell : cells) {
    if (const Stackable* stack = StackIn(*cell, kind)) amount = foundation::Sum(amount, stack->Quantity());
  }
  return amount;
}

bool Bag::Contains(const std::vector<std::shared_ptr<Resource>>& stacks) const {
  return std::ranges::all_of(stacks, [this](const auto& stack) { return Peek(*stack) >= stack->Quantity(); });
}

// The sample may itself be one of the stacks removed.
void Bag::TakeStack(const Stackable& sample, int amount) {
  // Copied up front, because the sample may not outlive the loop.
  const StackKind kind = sample.Kind();
  // Runs backwards so that a removal doesn't shift the cells still to be visited. Taking 4 from
  // stacks of 5 and 3 removes the last one and leaves 4 in the first.
  for (size_t i = cells.Count(); i-- > 0 && amount > 0;) {
    Stackable* stack = StackIn(*cells[i], kind);
    if (!stack) continue;
    const int taken = std::min(amount, stack->Quantity());
    amount -= taken;
    if (taken < stack->Quantity())
      stack->SetQuantity(stack->Quantity() - taken);
    else
      Remove(cells[i]);
  }
}

void Bag::CountNewItems() {
  const auto isNew = [](const auto& cell) { return cell->isNewItem.Value(); };
  newItems.SetValue(static_cast<int>(std::ranges::count_if(cells, isNew)));
}

// Gear

std::vector<std::shared_ptr<Gear>> GearBag::Gears() const {
  std::vector<std::shared_ptr<Gear>> gears;
  // CheckType has only let equipment in, so the cast needs no check at run time.
  for (const auto& cell : Cells()) gears.push_back(std::static_pointer_cast<Gear>(cell->Held()));
  return gears;
}

void GearBag::SetViewed(config::GearTypeEnum slot) {
  for (const auto& gear : Gears()) {
    if (gear->slot == slot) gear->isViewedByPlayer.SetValue(true);
  }
}

}  // namespace model
