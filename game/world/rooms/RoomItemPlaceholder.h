#pragma once
#include <string>
#include <vector>

#include "engine/core/Record.h"
#include "engine/core/Rotation.h"
#include "game/config/InteractiveType.h"
#include "game/world/items/ItemType.h"

namespace world {

// A place in a room for an item.
struct RoomItemPlaceholder {
  engine::Vector3 position{1, 1, 1};  // in the room's frame
  engine::Rotation rotation;
  engine::Vector2 size{0.5f, 0.5f};  // footprint of the items that fit here
  ItemType itemType = ItemType::NonObstacle;
  config::InteractiveType interactiveType{};  // only for ItemType::Interactive
  bool dependsOnEntrance = false;             // if so, it is only used when the hero comes in by one of these doors
  std::vector<int> entrances;                 // their indices
  std::string staticItem;  // template of an item that is a fixed part of the room; if empty, the item comes from a pool

  bool IsStatic() const { return !staticItem.empty(); }
  bool IsUsedWhenEntering(int door) const;
  MEMBERS(position, rotation, size, itemType, interactiveType, dependsOnEntrance, entrances, staticItem)
};

}  // namespace world
