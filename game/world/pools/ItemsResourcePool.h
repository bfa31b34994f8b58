#pragma once
#include "game/world/pools/InactiveCopies.h"
#include "game/world/pools/ItemsResourceHolder.h"

namespace world {

class InteractiveRoomItem;

// A pool of preloaded items, so that no objects are created while a room is being furnished. Items are inactive when
// they are taken out, and must be inactive when they are put back.
class ItemsResourcePool : public engine::Component {
 public:
  engine::Routine MakeCopies();

  RoomItem* GetItem(ItemType type, engine::Vector2 size);  // null if the location has no such item
  InteractiveRoomItem& GetInteractiveItem(config::InteractiveType type);
  void PutItem(RoomItem& item);

 private:
  const ItemsResourceHolder& Originals() const;

  engine::Ref<ItemsResourceHolder> resourceHolder;
  std::map<ItemKind, InactiveCopies<RoomItem>> items;
  std::map<config::InteractiveType, InactiveCopies<RoomItem>> interactiveItems;  // created on demand
};

}  // namespace world
