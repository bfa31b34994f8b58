#pragma once
#include <compare>
#include <map>
#include <vector>

#include "game/config/InteractiveType.h"
#include "game/world/pools/ResourceHolder.h"
#include "game/world/things/ItemType.h"

namespace world {

class RoomItem;

// Things that can stand in each other's place.
struct ItemKind {
  ItemKind(ItemType type, engine::Vector2 size);

  ItemType Type;
  int X, Y;  // the footprint in half units, the longer side first: a thing may be turned
  auto operator<=>(const ItemKind&) const = default;
};

// The things that stand in the rooms of a location, as far as its rooms have places for them.
class ItemsResourceHolder : public ResourceHolder {
 public:
  engine::Routine SynchronizeAssets();

  struct Group {
    int Count = 0;  // of places that may be filled at the same time
    std::vector<engine::Ref<RoomItem>> Items;
  };
  const std::map<ItemKind, Group>& Groups() const { return groups; }

  // At random; where nothing has the size, one of 1 x 1. None if there is no such thing either.
  RoomItem* GetItem(ItemType type, engine::Vector2 size) const;
  RoomItem& GetItem(config::InteractiveType type) const;

 private:
  void CalculateItemCounts();

  std::map<ItemKind, Group> groups;
};

}  // namespace world
