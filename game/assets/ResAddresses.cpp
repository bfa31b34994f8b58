/*
 * Builds the addresses and labels under which content is looked up, from enum names in lower case
 * and fixed patterns. Changing a pattern means renaming the content to match.
 */
#include "game/assets/ResAddresses.h"

#include "engine/core/Text.h"
#include "game/foundation/Log.h"

namespace assets {

namespace {

template <class E>
std::string TextOf(E value) {
  return engine::Lowered(engine::NameOf(value));
}

const char* MinimalRoomOf(config::LevelClass levelClass) {
  switch (levelClass) {
    case config::LevelClass::Mineshaft:
    // Both classes share one room.
    case config::LevelClass::Sound:
      return "mineshaft_room_end_MIN";
    case config::LevelClass::Catacomb:
      return "catacomb_room_end_MIN";
    case config::LevelClass::Sewers:
      return "sewers_deadend_room_MIN";
    case config::LevelClass::IceCave:
      return "icecave_room_end_MIN";
    default:
      return nullptr;
  }
}

}  // namespace

std::string ResAddresses::GetRoomAddress(std::string_view name) {
  return fmt::format("Rooms/{}.prefab", name);
}

std::string ResAddresses::GetMinimalRoomPath(config::LevelClass levelClass) {
  // Sewers gives "Rooms/sewers_deadend_room_MIN.prefab". A class without such a room is logged and
  // gives an empty string, which callers have to expect.
  if (const char* name = MinimalRoomOf(levelClass)) return GetRoomAddress(name);
  LOG_ERROR("minimalRoomPath does not have {} key!", engine::NameOf(levelClass));
  return {};
}

std::string ResAddresses::GetRoomsLabelAddress(config::LevelClass theme, bool isArena) {
  // A theme named "Sewers" gives "sewers_room_arena" for an arena and "sewers_room_prefabs"
  // otherwise.
  return TextOf(theme) + (isArena ? "_room_arena" : "_room_prefabs");
}

std::string ResAddresses::GetLevelItemsLabelAddress(config::LevelClass theme, world::ItemType itemType) {
  return fmt::format("{}_{}_item_prefabs", TextOf(theme), TextOf(itemType));
}

std::string ResAddresses::GetMonsterAddresses(config::MonsterClass monsterClass, config::MonsterType type) {
  return TextOf(monsterClass) + "_" + TextOf(type);
}

}  // namespace assets
