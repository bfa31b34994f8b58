/*
 * Keeps inactive item copies in lists by type and size, with separate lists for interactive items,
 * and copies a template when a list has run dry. `MakeCopies` has to run first, because it finds
 * the holder of the templates; until then, both getters throw. Items that are put back rejoin the
 * lists for reuse.
 */
#include "game/level/pools/ItemsResourcePool.h"

#include "game/world/items/InteractiveRoomItem.h"

namespace level {

using world::InteractiveRoomItem;
using world::ItemType;
using world::RoomItem;

engine::Routine ItemsResourcePool::MakeCopies() {
  resourceHolder = Owner().Need<ItemsResourceHolder>();
  for (const auto& [typeAndSize, group] : resourceHolder->Groups()) {
    if (group.Items.empty() || typeAndSize.Type == ItemType::Interactive) continue;
    // The templates take turns: 2 templates and 5 places give templates 0, 1, 0, 1, 0. The check
    // for an empty group above keeps the modulo from dividing by zero.
    for (int i = 0; i < group.MostPlaces; ++i)
      items[typeAndSize].push_back(MakeCopy(*group.Items[static_cast<size_t>(i) % group.Items.size()], Owner()));
    co_await engine::EndOfFrame();
  }
}

const ItemsResourceHolder& ItemsResourcePool::Originals() const {
  if (resourceHolder) return *resourceHolder;
  throw std::logic_error("Getting item before ItemsResourcePool initialization");
}

RoomItem* ItemsResourcePool::GetItem(ItemType type, engine::Vector2 size) {
  const ItemsResourceHolder& originals = Originals();
  const TypeAndSize wanted(type, size), fallback(type, ItemsResourceHolder::FallbackSize);
  // The fallback is chosen only if the wanted size has no list at all. A list that exists but is
  // empty leads to the originals below.
  const TypeAndSize& available = items.contains(wanted) ? wanted : fallback;
  if (RoomItem* copy = TakeFirst(items[available])) return copy;

  // All copies of this type and size are in use.
  const RoomItem* original = originals.GetItem(type, size);
  return original ? &MakeCopy(*original, Owner()) : nullptr;
}

InteractiveRoomItem& ItemsResourcePool::GetInteractiveItem(config::InteractiveType type) {
  const ItemsResourceHolder& originals = Originals();
  RoomItem* copy = TakeFirst(interactiveItems[type]);
  return dynamic_cast<InteractiveRoomItem&>(copy ? *copy : MakeCopy(originals.GetInteractiveItem(type), Owner()));
}

void ItemsResourcePool::PutItem(RoomItem& item) {
  item.Owner().SetParent(&Owner(), engine::Object::Keep::Local);
  // The list is chosen by what the item itself reports, not by the size that was asked for when it
  // was taken out.
  if (auto* interactive = dynamic_cast<InteractiveRoomItem*>(&item))
    interactiveItems[interactive->Kind()].push_back(item);
  else
    items[{item.Type(), item.Size()}].push_back(item);
}

}  // namespace level
