/*
 * Builds the strings under which a location's rooms, items and monsters are found. They must match
 * the names of the assets exactly, so a changed format needs renamed assets too.
 */
#include "game/level/pools/ResAddresses.h"

#include "game/presentation/texts/StringFromEnum.h"

namespace level {

using presentation::StringFromEnum;
using world::ItemType;

std::string ResAddresses::GetRoomAddress(std::string_view name) {
  return fmt::format("Rooms/{}.prefab", name);
}

std::string ResAddresses::GetMinimalRoomPath(config::LevelClass levelClass) {
  // For the mineshaft, this gives "Rooms/mineshaft_room_end_MIN.prefab". Both endings contain
  // "MIN" and "end", which `RoomsResourcePool` looks for in a room's name when it decides how many
  // copies to make.
  const char* room = levelClass == config::LevelClass::Sewers ? "deadend_room_MIN" : "room_end_MIN";
  return GetRoomAddress(fmt::format("{}_{}", StringFromEnum::GetText(levelClass), room));
}

std::string ResAddresses::GetRoomsLabelAddress(config::LevelClass theme, bool isArena) {
  // A label has neither the folder nor the extension of a room address, because it stands for a
  // group of templates.
  return StringFromEnum::GetText(theme) + (isArena ? "_room_arena" : "_room_prefabs");
}

std::string ResAddresses::GetLevelItemsLabelAddress(config::LevelClass theme, ItemType itemType) {
  return fmt::format("{}_{}_item_prefabs", StringFromEnum::GetText(theme), StringFromEnum::GetText(itemType));
}

std::string ResAddresses::GetMonsterAddresses(config::MonsterClass monsterClass, config::MonsterType type) {
  return StringFromEnum::GetText(monsterClass) + "_" + StringFromEnum::GetText(type);
}

}  // namespace level
