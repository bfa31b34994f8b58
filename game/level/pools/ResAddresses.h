#pragma once
#include <string>
#include <string_view>

#include "game/config/LevelClass.h"
#include "game/config/MonsterType.h"
#include "game/world/items/ItemType.h"

namespace level {

// The addresses of a location's content. A label is an address that stands for several templates, and the minimal
// room is the smallest one with a single door.
struct ResAddresses {
  static std::string GetRoomAddress(std::string_view name);
  static std::string GetMinimalRoomPath(config::LevelClass levelClass);
  static std::string GetRoomsLabelAddress(config::LevelClass theme, bool isArena);
  static std::string GetLevelItemsLabelAddress(config::LevelClass theme, world::ItemType itemType);
  static std::string GetMonsterAddresses(config::MonsterClass monsterClass, config::MonsterType type);
};

}  // namespace level
