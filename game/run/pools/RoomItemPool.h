#pragma once
#include <compare>
#include <map>

#include "game/config/InteractiveType.h"
#include "game/run/pools/LocationPool.h"
#include "game/world/items/ItemType.h"

namespace world {
class InteractiveRoomItem;
class RoomItem;
}  // namespace world

namespace run {

// The items in the rooms of a location.
//
// Rooms don't say which items they have. They have places, and each is for any item of a certain type and size. So the
// items are grouped by type and size. Those for which no room has a place are left out. Tests override it to supply
// their own.
class RoomItemPool : public LocationPool {
 public:
  engine::Routine Load();  // call it when RoomPool has loaded

  // Returns null if the location has no such item.
  virtual world::RoomItem* GetItem(world::ItemType type, engine::Vector2 size);
  virtual world::InteractiveRoomItem& GetInteractiveItem(config::InteractiveType type);
  virtual void PutItem(world::RoomItem& item);  // any type of item

 private:
  // Items of the same type and size are interchangeable.
  struct TypeAndSize {
    TypeAndSize(world::ItemType type, engine::Vector2 size);

    world::ItemType type;
    int x, y;  // footprint in half units, longer side first because items can be rotated
    auto operator<=>(const TypeAndSize&) const = default;
  };
  struct Group {
    int mostPlaces = 0;                                   // how many places for them can exist at the same time
    std::vector<engine::Ref<world::RoomItem>> templates;  // empty if the location has none
    Copies<world::RoomItem> copies;
  };

  void CreateGroups();
  Group* FindGroup(world::ItemType type, engine::Vector2 size);
  const world::RoomItem& RandomInteractiveTemplate(config::InteractiveType type) const;

  std::map<TypeAndSize, Group> groups;
  std::map<config::InteractiveType, Copies<world::RoomItem>> interactiveItems;  // made when they are needed
};

}  // namespace run
