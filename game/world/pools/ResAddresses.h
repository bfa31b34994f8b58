#pragma once
#include <string>
#include <string_view>

#include "game/config/LevelClass.h"
#include "game/config/MonsterType.h"
#include "game/world/items/ItemType.h"

namespace world {

// Resource addresses and labels of a location's content.
struct ResAddresses {
  static std::string GetRoomAddress(std::string_view name);
  static std::string GetMinimalRoomPath(config::LevelClass levelClass);  // empty if there is none, which is logged
  static std::string GetRoomsLabelAddress(config::LevelClass theme, bool isArena);
  static std::string GetLevelItemsLabelAddress(config::LevelClass theme, ItemType itemType);
  static std::string GetMonsterAddresses(config::MonsterClass monsterClass, config::MonsterType type);
};

}  // namespace world
