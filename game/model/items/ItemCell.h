#pragma once
#include <algorithm>
#include <memory>
#include <utility>

#include "game/model/items/Stackable.h"

namespace model {

// An inventory cell that holds one item or stack of a given type.
template <class T>
class ItemCell {
 public:
  using Content = std::shared_ptr<T>;

  explicit ItemCell(Item::TypeEnum type) : type(type) {}
  ItemCell(const ItemCell&) = delete;

  Item::TypeEnum Type() const { return type; }
  const Content& Held() const { return heldItem.Value(); }  // may be null
  void SetHeld(Content item);
  // A stack is added to one of the same kind, up to its maximum. Anything else, even an empty stack, replaces the item.
  // Returns what doesn't fit: the previous item, the rest of a stack, or an item of the wrong type.
  Content PlaceItem(Content item);

  foundation::Observable<Content> heldItem;
  foundation::Observable<bool> isNewItem{false};

 private:
  Content MergeStack(Content item);

  const Item::TypeEnum type;
  engine::Connection viewedConnection;
};

template <class T>
void ItemCell<T>::SetHeld(Content item) {
  viewedConnection = {};
  heldItem.SetValue(item);
  const auto update = [this] { isNewItem.SetValue(Held() && !Held()->isViewedByPlayer); };
  if (item) viewedConnection = item->isViewedByPlayer.onChange.Connect(update);
  update();
}

template <class T>
auto ItemCell<T>::PlaceItem(Content item) -> Content {
  if (item && item->Type() != type) return item;
  const auto* stack = dynamic_cast<const Stackable*>(item.get());
  const auto* held = dynamic_cast<const Stackable*>(Held().get());
  if (stack && held && stack->Quantity() > 0 && stack->Kind() == held->Kind()) return MergeStack(item);
  Content previous = Held();
  SetHeld(std::move(item));
  return previous;
}

template <class T>
auto ItemCell<T>::MergeStack(Content item) -> Content {
  auto& held = dynamic_cast<Stackable&>(*Held());
  auto& added = dynamic_cast<Stackable&>(*item);
  const int moved = std::min(added.Quantity(), held.max - held.Quantity());  // negative if `held` is above its maximum
  held.SetQuantity(held.Quantity() + moved);
  if (moved == added.Quantity()) return nullptr;
  added.SetQuantity(added.Quantity() - moved);
  return item;
}

}  // namespace model
