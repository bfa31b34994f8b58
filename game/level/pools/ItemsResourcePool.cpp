#include "game/level/pools/ItemsResourcePool.h"

#include "game/world/items/InteractiveRoomItem.h"

namespace level {

using world::InteractiveRoomItem;
using world::ItemType;
using world::RoomItem;

engine::Routine ItemsResourcePool::MakeCopies() {
  resourceHolder = Owner().Need<ItemsResourceHolder>();
  for (const auto& [kind, group] : resourceHolder->Groups()) {
    if (group.Items.empty() || kind.Type == ItemType::Interactive) continue;
    for (int i = 0; i < group.Count; ++i)
      items[kind].push_back(MakeCopy(*group.Items[static_cast<size_t>(i) % group.Items.size()], Owner()));
    co_await engine::EndOfFrame();
  }
}

const ItemsResourceHolder& ItemsResourcePool::Originals() const {
  if (resourceHolder) return *resourceHolder;
  throw std::logic_error("Getting item before ItemsResourcePool initialization");
}

RoomItem* ItemsResourcePool::GetItem(ItemType type, engine::Vector2 size) {
  const ItemsResourceHolder& originals = Originals();
  const ItemKind wanted(type, size), fallback(type, ItemsResourceHolder::FallbackSize);
  const ItemKind& kind = items.contains(wanted) ? wanted : fallback;
  if (RoomItem* copy = TakeFirst(items[kind])) return copy;

  // All copies of this kind are in use.
  const RoomItem* original = originals.GetItem(type, size);
  return original ? &MakeCopy(*original, Owner()) : nullptr;
}

InteractiveRoomItem& ItemsResourcePool::GetInteractiveItem(config::InteractiveType type) {
  const ItemsResourceHolder& originals = Originals();
  RoomItem* copy = TakeFirst(interactiveItems[type]);
  return dynamic_cast<InteractiveRoomItem&>(copy ? *copy : MakeCopy(originals.GetItem(type), Owner()));
}

void ItemsResourcePool::PutItem(RoomItem& item) {
  item.Owner().SetParent(&Owner(), engine::Object::Keep::Local);
  if (auto* interactive = dynamic_cast<InteractiveRoomItem*>(&item))
    interactiveItems[interactive->Kind()].push_back(item);
  else
    items[{item.Type(), item.Size()}].push_back(item);
}

}  // namespace level
