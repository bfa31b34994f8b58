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

constexpr size_t roomsAtATime = 3;  // the hero's room and its neighbours
constexpr engine::Vector2 interactiveSize{2, 2};

int InHalfUnits(float side) {
  return static_cast<int>(std::nearbyint(2 * side));
}

}  // namespace

ItemKind::ItemKind(ItemType type, engine::Vector2 size)
    : Type(type), X(InHalfUnits(std::max(size.x, size.y))), Y(InHalfUnits(std::min(size.x, size.y))) {}

engine::Routine ItemsResourceHolder::Load() {
  FindKindsInRooms();
  const config::LevelClass theme = Owner().Need<RoomsResourceHolder>().LevelClass;
  for (const auto& [name, type] : engine::Members<ItemType>()) {
    engine::Routine loading =
        LoadTemplates(ResAddresses::GetLevelItemsLabelAddress(theme, type), "asset",
                      fmt::format("the items of the level theme \"{}\" and type \"{}\"", engine::NameOf(theme), name));
    co_await loading;
    for (auto& original : loaded) {
      auto& item = original->Owner().Need<RoomItem>();
      const auto group = groups.find({type, item.Size()});
      const bool hasPlace = group != groups.end();
      if (hasPlace) group->second.Items.push_back(item);
    }
  }
  co_await engine::EndOfFrame();
}

// Creates a group for each kind of item that the rooms have places for, and calculates its count.
//
// Only three rooms exist at a time. In the worst case for a kind of item, these are the three with the most places for
// it, and all places are taken. For example, if four rooms have 5, 2, 4 and 1 places, the count is 5 + 4 + 2 = 11.
void ItemsResourceHolder::FindKindsInRooms() {
  const auto& rooms = Owner().Need<RoomsResourceHolder>();
  RoomsResourceHolder::Rooms countedRooms = rooms.RoomsOf(RoomTypes::Common);
  if (countedRooms.empty()) countedRooms = rooms.RoomsOf(RoomTypes::Maze);  // an arena has no common rooms

  std::map<ItemKind, std::vector<int>> placesByRoom;  // one number for each room
  for (size_t room = 0; room < countedRooms.size(); ++room) {
    for (const RoomItemPlaceholder& placeholder : countedRooms[room]->File().Items) {
      std::vector<int>& places = placesByRoom[{placeholder.itemType, placeholder.size}];
      places.resize(countedRooms.size());
      ++places[room];
    }
  }
  groups.clear();
  for (auto& [kind, places] : placesByRoom) {
    std::ranges::sort(places, std::greater());
    places.resize(std::min(places.size(), roomsAtATime));
    groups[kind].Count = std::accumulate(places.begin(), places.end(), 0);
  }
}

RoomItem* ItemsResourceHolder::GetItem(ItemType type, engine::Vector2 size) const {
  if (groups.empty()) throw std::logic_error("Getting item before ItemsResourceHolder initialization");
  for (const ItemKind& kind : {ItemKind(type, size), ItemKind(type, FallbackSize)}) {
    const auto group = groups.find(kind);
    if (group == groups.end() || group->second.Items.empty()) continue;
    const auto& items = group->second.Items;
    return items[static_cast<size_t>(GameRnd().Next()) % items.size()].Get();
  }
  return nullptr;
}

// Each item of that type draws a number, and the lowest one wins. A single draw as above would be simpler, but change
// all later random numbers of a run.
RoomItem& ItemsResourceHolder::GetItem(config::InteractiveType type) const {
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
