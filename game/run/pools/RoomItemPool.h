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

// The items in the rooms of a location, such as barrels and chests.
//
// Rooms don't say which items they have, but where there is a place for one, and for which type and size. For example,
// a place for something destructible of 1 x 1 gets a barrel or a crate. So the pool groups its items by type and size.
// It leaves out items that don't fit any place.
//
// Items that the hero can use, such as chests, are different: the run asks for a certain kind, whatever the place.
//
// Tests override the virtual functions to supply items of their own.
class RoomItemPool : public LocationPool {
 public:
  engine::Routine Load();  // call it when RoomPool has loaded

  // An item for a place of this type and size. Null if the location has none.
  virtual world::RoomItem* GetItem(world::ItemType type, engine::Vector2 size);
  virtual world::InteractiveRoomItem& GetInteractiveItem(config::InteractiveType type);
  virtual void PutItem(world::RoomItem& item);  // any type of item

 private:
  struct TypeAndSize {
    TypeAndSize(world::ItemType type, engine::Vector2 size);

    world::ItemType type;
    int x, y;  // footprint in half units, longer side first because items can be rotated
    auto operator<=>(const TypeAndSize&) const = default;
  };
  // Items that can replace each other
  struct Group {
    int mostPlaces = 0;  // how many places for them can exist at the same time
    std::vector<engine::Ref<world::RoomItem>> templates;
    Copies<world::RoomItem> copies;
  };

  void CreateGroups();
  void AddTemplate(world::RoomItem& item);
  Group* FindGroup(world::ItemType type, engine::Vector2 size);
  world::RoomItem& TakeFrom(Group& group);

  std::map<TypeAndSize, Group> groups;                        // only those that rooms have places for
  std::map<config::InteractiveType, Group> interactiveItems;  // copies are made when they are needed
};

}  // namespace run
