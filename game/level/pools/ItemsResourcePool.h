#pragma once
#include "game/level/pools/InactiveCopies.h"
#include "game/level/pools/ItemsResourceHolder.h"

namespace world {
class InteractiveRoomItem;
}

namespace level {

// A pool of preloaded items, so that no objects are created while a room is being furnished. Items are inactive when
// they are taken out, and must be inactive when they are put back.
class ItemsResourcePool : public engine::Component {
 public:
  engine::Routine MakeCopies();

  world::RoomItem* GetItem(world::ItemType type, engine::Vector2 size);  // null if the location has no such item
  world::InteractiveRoomItem& GetInteractiveItem(config::InteractiveType type);
  void PutItem(world::RoomItem& item);

 private:
  const ItemsResourceHolder& Originals() const;

  engine::Ref<ItemsResourceHolder> resourceHolder;
  std::map<TypeAndSize, InactiveCopies<world::RoomItem>> items;
  std::map<config::InteractiveType, InactiveCopies<world::RoomItem>> interactiveItems;  // created on demand
};

}  // namespace level
