#pragma once
#include <string>
#include <vector>

#include "engine/core/Record.h"
#include "engine/core/Ref.h"
#include "engine/core/Rotation.h"
#include "game/config/InteractiveType.h"
#include "game/world/things/ItemType.h"

namespace world {

class RoomItem;

// A place in a room where a thing may stand.
struct RoomItemPlaceholder {
  engine::Vector3 position{1, 1, 1};  // in the room's own frame
  engine::Rotation rotation;
  engine::Vector2 size{0.5f, 0.5f};  // the footprint of what fits here
  ItemType itemType = ItemType::NonObstacle;
  config::InteractiveType interactiveType{};  // if the item type says so
  bool attachedToDoors = false;               // used only when the hero comes in by one of these
  std::vector<int> doorsAttached;
  std::string staticItem;  // template of a thing that belongs to the room itself; empty: the thing comes from a pool

  engine::Ref<RoomItem> SpawnedItem;  // what stands here now

  bool IsStatic() const { return !staticItem.empty(); }
  bool FitsDoor(int door) const;
  MEMBERS(position, rotation, size, itemType, interactiveType, attachedToDoors, doorsAttached, staticItem)
};

}  // namespace world
