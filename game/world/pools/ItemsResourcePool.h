#pragma once
#include "game/world/pools/ItemsResourceHolder.h"
#include "game/world/pools/Waiting.h"

namespace world {

class InteractiveRoomItem;

// Things that wait to be placed, so that a room is furnished without making any. What it hands out still sleeps, and so
// must what it takes back.
class ItemsResourcePool : public engine::Component {
 public:
  engine::Routine PreloadPrefabs();

  RoomItem* GetItem(ItemType type, engine::Vector2 size);  // none if the location has no such thing
  InteractiveRoomItem& GetInteractiveItem(config::InteractiveType type);
  void PutItem(RoomItem& item);

 private:
  const ItemsResourceHolder& Originals() const;

  engine::Ref<ItemsResourceHolder> resourceHolder;
  std::map<ItemKind, Waiting<RoomItem>> items;
  std::map<config::InteractiveType, Waiting<RoomItem>> interactiveItems;  // made when they are first asked for
};

}  // namespace world
