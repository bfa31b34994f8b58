#include "game/level/pools/ResAddresses.h"

#include "game/foundation/Log.h"
#include "game/presentation/texts/StringFromEnum.h"

namespace level {

using presentation::StringFromEnum;
using world::ItemType;

namespace {

const char* MinimalRoomOf(config::LevelClass levelClass) {
  switch (levelClass) {
    case config::LevelClass::Mineshaft:
      return "mineshaft_room_end_MIN";
    case config::LevelClass::Catacomb:
      return "catacomb_room_end_MIN";
    case config::LevelClass::Sewers:
      return "sewers_deadend_room_MIN";
    case config::LevelClass::IceCave:
      return "icecave_room_end_MIN";
    case config::LevelClass::EmberDelve:
      return "emberdelve_room_end_MIN";
    case config::LevelClass::Ossuary:
      return "ossuary_room_end_MIN";
    case config::LevelClass::SunkenMarket:
      return "sunkenmarket_room_end_MIN";
    case config::LevelClass::OldMineshaft:
      return "oldmineshaft_room_end_MIN";
    case config::LevelClass::Plains:
      return "plains_room_end_MIN";
    default:
      return nullptr;
  }
}

}  // namespace

std::string ResAddresses::GetRoomAddress(std::string_view name) {
  return fmt::format("Rooms/{}.prefab", name);
}

std::string ResAddresses::GetMinimalRoomPath(config::LevelClass levelClass) {
  if (const char* name = MinimalRoomOf(levelClass)) return GetRoomAddress(name);
  LOG_ERROR("{} has no minimal room", engine::NameOf(levelClass));
  return {};
}

std::string ResAddresses::GetRoomsLabelAddress(config::LevelClass theme, bool isArena) {
  return StringFromEnum::GetText(theme) + (isArena ? "_room_arena" : "_room_prefabs");
}

std::string ResAddresses::GetLevelItemsLabelAddress(config::LevelClass theme, ItemType itemType) {
  return fmt::format("{}_{}_item_prefabs", StringFromEnum::GetText(theme), StringFromEnum::GetText(itemType));
}

std::string ResAddresses::GetMonsterAddresses(config::MonsterClass monsterClass, config::MonsterType type) {
  return StringFromEnum::GetText(monsterClass) + "_" + StringFromEnum::GetText(type);
}

}  // namespace level
