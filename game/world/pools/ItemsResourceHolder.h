#pragma once
#include <compare>
#include <map>
#include <vector>

#include "game/config/InteractiveType.h"
#include "game/world/items/ItemType.h"
#include "game/world/pools/ResourceHolder.h"

namespace world {

class RoomItem;

// Items of the same kind are interchangeable.
struct ItemKind {
  ItemKind(ItemType type, engine::Vector2 size);

  ItemType Type;
  int X, Y;  // footprint in half units, longer side first because items can be rotated
  auto operator<=>(const ItemKind&) const = default;
};

// The item templates of a location, limited to the kinds that its rooms have places for.
class ItemsResourceHolder : public ResourceHolder {
 public:
  // If no item has the right size, one of this size is used. But items are only loaded for the sizes of places in the
  // rooms, so at least one room must have a place of this size. `rooms_tool floors` checks that for obstacles.
  static constexpr engine::Vector2 FallbackSize{1, 1};

  engine::Routine SynchronizeAssets();

  struct Group {
    int Count = 0;  // how many may be in use at the same time
    std::vector<engine::Ref<RoomItem>> Items;
  };
  const std::map<ItemKind, Group>& Groups() const { return groups; }

  // Returns a random item of that size or, if there is none, of the fallback size. May be null.
  RoomItem* GetItem(ItemType type, engine::Vector2 size) const;
  RoomItem& GetItem(config::InteractiveType type) const;

 private:
  void CalculateItemCounts();

  std::map<ItemKind, Group> groups;
};

}  // namespace world
