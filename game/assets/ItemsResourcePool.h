#pragma once
#include <deque>

#include "game/assets/ItemsResourceHolder.h"

namespace world {
class InteractiveRoomItem;
}

namespace assets {

// Things that wait to be placed, so that a room is furnished without making any. What it hands out still sleeps, and so
// must what it takes back.
class ItemsResourcePool : public engine::Component {
 public:
  engine::Routine PreloadPrefabs();
  engine::Event<> OnPrefabsPreloaded;

  world::RoomItem* GetItem(world::ItemType type, engine::Vector2 size);  // none if the location has no such thing
  world::InteractiveRoomItem& GetInteractiveItem(world::InteractiveType type);
  void PutItem(world::RoomItem& item);

 private:
  using Waiting = std::deque<engine::Ref<world::RoomItem>>;

  world::RoomItem& MakeCopy(const world::RoomItem& original);
  static world::RoomItem* TakeFirst(Waiting& waiting);
  const ItemsResourceHolder& Originals() const;

  engine::Ref<ItemsResourceHolder> resourceHolder;
  std::map<ItemKind, Waiting> items;
  std::map<world::InteractiveType, Waiting> interactiveItems;  // made when they are first asked for
};

}  // namespace assets
