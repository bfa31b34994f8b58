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

// Items of the same type and size are interchangeable.
struct TypeAndSize {
  TypeAndSize(world::ItemType type, engine::Vector2 size);

  world::ItemType Type;
  int X, Y;  // footprint in half units, longer side first because items can be rotated
  auto operator<=>(const TypeAndSize&) const = default;
};

// The item templates of a location.
//
// Rooms don't say which items they have. They have places, and each is for any item of a certain type and size. So the
// templates are grouped by type and size. Those for which no room has a place are left out.
class ItemsResourceHolder : public ResourceHolder {
 public:
  // A place gets an item of this size if the location has none of its own size. For that, at least one room must have a
  // place of this size, or these items are left out, too. `rooms_tool floors` checks that for obstacles.
  static constexpr engine::Vector2 FallbackSize{1, 1};

  engine::Routine Load();

  struct Group {
    int MostPlaces = 0;                               // how many places for them can exist at the same time
    std::vector<engine::Ref<world::RoomItem>> Items;  // the templates; empty if the location has none
  };
  const std::map<TypeAndSize, Group>& Groups() const { return groups; }

  // Returns a random template for a place; null if there is neither an item of its size nor one of the fallback size.
  world::RoomItem* GetItem(world::ItemType type, engine::Vector2 size) const;
  // Returns a random template, for example of a chest. Throws if the location has none.
  world::RoomItem& GetInteractiveItem(config::InteractiveType type) const;

 private:
  void CreateGroups();

  std::map<TypeAndSize, Group> groups;
};

}  // namespace level
