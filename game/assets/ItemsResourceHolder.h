#pragma once
#include <compare>
#include <map>
#include <vector>

#include "game/assets/ResourceHolder.h"
#include "game/world/InteractiveType.h"
#include "game/world/ItemType.h"

namespace world {
class RoomItem;
}

namespace assets {

// Things that can stand in each other's place.
struct ItemKind {
  ItemKind(world::ItemType type, engine::Vector2 size);

  world::ItemType Type;
  int X, Y;  // the footprint in half units, the longer side first: a thing may be turned
  auto operator<=>(const ItemKind&) const = default;
};

// The things that stand in the rooms of a location, as far as its rooms have places for them.
class ItemsResourceHolder : public ResourceHolder {
 public:
  engine::Routine SynchronizeAssets();

  struct Group {
    int Count = 0;  // of places that may be filled at the same time
    std::vector<engine::Ref<world::RoomItem>> Items;
  };
  const std::map<ItemKind, Group>& Groups() const { return groups; }

  // At random; where nothing has the size, one of 1 x 1. None if there is no such thing either.
  world::RoomItem* GetItem(world::ItemType type, engine::Vector2 size) const;
  world::RoomItem& GetItem(world::InteractiveType type) const;

 private:
  void CalculateItemCounts();

  std::map<ItemKind, Group> groups;
};

}  // namespace assets
