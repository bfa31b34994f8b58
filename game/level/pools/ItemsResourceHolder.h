#pragma once
#include <compare>
#include <map>
#include <vector>

#include "game/config/InteractiveType.h"
#include "game/level/pools/ResourceHolder.h"
#include "game/world/items/ItemType.h"
namespace world {
class RoomItem;
}

namespace level {

// Items of the same kind are interchangeable.
struct ItemKind {
  ItemKind(world::ItemType type, engine::Vector2 size);

  world::ItemType Type;
  int X, Y;  // footprint in half units, longer side first because items can be rotated
  auto operator<=>(const ItemKind&) const = default;
};

// The item templates of a location, grouped by kind. It only has the kinds that the rooms have places for.
class ItemsResourceHolder : public ResourceHolder {
 public:
  // A place gets an item of this size if there is none of its own size. These items, too, are only loaded if a room has
  // a place for them. So at least one room must have one. `rooms_tool floors` checks that for obstacles.
  static constexpr engine::Vector2 FallbackSize{1, 1};

  engine::Routine Load();

  struct Group {
    int Count = 0;                                    // how many copies can be in use at the same time
    std::vector<engine::Ref<world::RoomItem>> Items;  // the templates; empty if the location has none of this kind
  };
  const std::map<ItemKind, Group>& Groups() const { return groups; }

  // Both return a random template. The first one returns null if there is neither an item of that size nor one of the
  // fallback size.
  world::RoomItem* GetItem(world::ItemType type, engine::Vector2 size) const;
  world::RoomItem& GetItem(config::InteractiveType type) const;

 private:
  void FindKindsInRooms();

  std::map<ItemKind, Group> groups;
};

}  // namespace level
