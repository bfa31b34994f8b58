#include "game/level/pools/ItemsResourceHolder.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/core/Random.h"
#include "game/level/pools/ResAddresses.h"
#include "game/level/pools/RoomsResourceHolder.h"
#include "game/world/rooms/Room.h"

namespace level {

using world::InteractiveRoomItem;
using world::ItemType;
using world::RoomItem;
using world::RoomItemPlaceholder;
using world::RoomTypes;

namespace {

constexpr size_t roomsAtATime = 3;  // only the hero's room, the one before it and the one after it exist
constexpr engine::Vector2 interactiveSize{2, 2};

int InHalfUnits(float side) {
  return static_cast<int>(std::nearbyint(2 * side));
}

}  // namespace

TypeAndSize::TypeAndSize(ItemType type, engine::Vector2 size)
    : Type(type), X(InHalfUnits(std::max(size.x, size.y))), Y(InHalfUnits(std::min(size.x, size.y))) {}

engine::Routine ItemsResourceHolder::Load() {
  CreateGroups();
  const config::LevelClass theme = Owner().Need<RoomsResourceHolder>().LevelClass;
  for (const auto& [name, type] : engine::Members<ItemType>()) {
    engine::Routine loading =
        LoadTemplates(ResAddresses::GetLevelItemsLabelAddress(theme, type), "asset",
                      fmt::format("the items of the level theme \"{}\" and type \"{}\"", engine::NameOf(theme), name));
    co_await loading;
    for (auto& original : loaded) {  // by `LoadTemplates`
      auto& item = original->Owner().Need<RoomItem>();
      const auto group = groups.find({type, item.Size()});
      const bool hasPlace = group != groups.end();
      if (hasPlace) group->second.Items.push_back(item);
    }
  }
  co_await engine::EndOfFrame();
}

// Creates a group for each type and size that the rooms have places for.
//
// In the worst case, the three rooms that exist are those with the most places for this type and size. For example, if
// four rooms have 5, 2, 4 and 1 places, `MostPlaces` is 5 + 4 + 2 = 11. Places of another size that fall back to this
// group aren't counted. The pool makes more copies when they are needed.
void ItemsResourceHolder::CreateGroups() {
  const auto& rooms = Owner().Need<RoomsResourceHolder>();
  RoomsResourceHolder::Rooms countedRooms = rooms.RoomsOf(RoomTypes::Common);
  if (countedRooms.empty()) countedRooms = rooms.RoomsOf(RoomTypes::Maze);  // an arena has no common rooms

  std::map<TypeAndSize, std::vector<int>> placesByRoom;  // one number for each room that has such places
  for (const auto& room : countedRooms) {
    std::map<TypeAndSize, int> places;
    for (const RoomItemPlaceholder& place : room->File().Items) ++places[{place.itemType, place.size}];
    for (const auto& [typeAndSize, count] : places) placesByRoom[typeAndSize].push_back(count);
  }
  groups.clear();
  for (auto& [typeAndSize, counts] : placesByRoom) {
    std::ranges::sort(counts, std::greater());
    counts.resize(std::min(counts.size(), roomsAtATime));
    groups[typeAndSize].MostPlaces = std::accumulate(counts.begin(), counts.end(), 0);
  }
}

RoomItem* ItemsResourceHolder::GetItem(ItemType type, engine::Vector2 size) const {
  if (groups.empty()) throw std::logic_error("Getting item before ItemsResourceHolder initialization");
  for (const TypeAndSize& wanted : {TypeAndSize(type, size), TypeAndSize(type, FallbackSize)}) {
    const auto group = groups.find(wanted);
    if (group == groups.end() || group->second.Items.empty()) continue;
    const auto& items = group->second.Items;
    return items[static_cast<size_t>(GameRnd().Next()) % items.size()].Get();
  }
  return nullptr;
}

// Each item of that type draws a number, and the lowest one wins. A single draw as above would be simpler, but change
// all later random numbers of a run.
RoomItem& ItemsResourceHolder::GetInteractiveItem(config::InteractiveType type) const {
  RoomItem* chosen = nullptr;
  int lowest = INT_MAX;
  if (const auto group = groups.find({ItemType::Interactive, interactiveSize}); group != groups.end()) {
    for (auto& item : group->second.Items) {
      if (dynamic_cast<InteractiveRoomItem&>(*item).Kind() != type) continue;
      const int drawn = GameRnd().Next();
      if (drawn >= lowest) continue;
      chosen = item.Get();
      lowest = drawn;
    }
  }
  if (chosen) return *chosen;
  throw std::runtime_error(fmt::format("The location has no item of type {}", engine::NameOf(type)));
}

}  // namespace level
