/*
 * Loads the room templates of one level theme and finds them by address or by type. `Init` must
 * come before `Load`, which needs the context, and `Load` before either `GetRoom`, which throws
 * while there are no rooms. Both return templates, which the pool then copies.
 */
#include "game/level/pools/RoomsResourceHolder.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/scene/Description.h"
#include "game/assets/ResourceManager.h"
#include "game/level/pools/ResAddresses.h"
#include "game/world/rooms/Room.h"

namespace level {

using world::Room;
using world::RoomTypes;

namespace {

// For error messages, which name the type in lower case.
std::string NameOf(RoomTypes type) {
  return engine::Lowered(engine::NameOf(type));
}

}  // namespace

void RoomsResourceHolder::Describe(engine::Description<RoomsResourceHolder>& d) {
  d.AddField("levelClass", &RoomsResourceHolder::LevelClass);
}

// The rooms of a level theme take up to 40 MB once all of them have been drawn.
void RoomsResourceHolder::UnloadOtherThemes() const {
  for (const auto& [name, theme] : engine::Members<config::LevelClass>()) {
    if (theme != LevelClass) context->resources.UnloadTemplates(fmt::format("rooms/{}/", engine::Lowered(name)));
  }
}

engine::Routine RoomsResourceHolder::Load() {
  // Comes first, so that the templates of other themes are released before this theme's are
  // loaded.
  UnloadOtherThemes();
  engine::Routine loading =
      LoadTemplates(ResAddresses::GetRoomsLabelAddress(LevelClass, context->isArena), "room asset",
                    fmt::format("the rooms of the level theme \"{}\"", engine::NameOf(LevelClass)));
  co_await loading;
  // Cleared only after the loading has succeeded; if it throws, the earlier list stays as it was.
  rooms.clear();
  for (auto& original : loaded) rooms.push_back(original->Owner().Need<Room>());
  co_await engine::EndOfFrame();
}

RoomsResourceHolder::Rooms RoomsResourceHolder::RoomsOf(RoomTypes type) const {
  Rooms found;
  std::ranges::copy_if(rooms, std::back_inserter(found), [type](auto& room) {
    // Works one way only: with 2 maze rooms and 1 boss room, a maze has 3 to choose from, but a
    // boss still has 1. `RoomsResourcePool::PutRoom` relies on this when it files a returned boss
    // room as a maze.
    return room->Type() == type || (type == RoomTypes::Maze && room->Type() == RoomTypes::Boss);
  });
  return found;
}

Room& RoomsResourceHolder::GetRoom(const std::string& path) const {
  if (rooms.empty()) throw std::logic_error("Getting room before RoomsResourceHolder initialization");
  for (auto& room : rooms) {
    // The type is checked too, so a special room can't be fetched by its address; asking for one
    // ends in the exception below.
    if (room->resourcePath == path && room->Type() == RoomTypes::Common) return *room;
  }
  throw std::out_of_range(fmt::format("RoomsResourceHolder has no room [{}]", path));
}

Room& RoomsResourceHolder::GetRoom(RoomTypes type) const {
  if (rooms.empty())
    throw std::logic_error(fmt::format("Getting {} before RoomsResourceHolder initialization", NameOf(type)));
  const Rooms found = RoomsOf(type);
  if (found.empty()) throw std::runtime_error(fmt::format("Invalid {} rooms in RoomsResourceHolder", NameOf(type)));
  // `found` isn't empty here, so the modulo gives a valid index: with 3 rooms, the number 7 picks
  // room 1.
  return *found[static_cast<size_t>(context->gameRnd.Next()) % found.size()];
}

}  // namespace level
