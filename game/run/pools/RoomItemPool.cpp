#include "game/run/pools/RoomItemPool.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/core/Random.h"
#include "game/presentation/texts/StringFromEnum.h"
#include "game/run/pools/RoomPool.h"
#include "game/world/items/InteractiveRoomItem.h"
#include "game/world/rooms/Room.h"

namespace run {

using presentation::StringFromEnum;
using world::InteractiveRoomItem;
using world::ItemType;
using world::RoomItem;
using world::RoomItemPlaceholder;
using world::RoomTypes;

namespace {

constexpr size_t roomsAtATime = 3;  // only the hero's room, the one before it and the one after it exist

// If the location has no item of the size of a place, the place gets one of this size. But these items are left out,
// too, if no room has a place of exactly their size. `rooms_tool floors` checks that there is one for obstacles.
constexpr engine::Vector2 fallbackSize{1, 1};

int InHalfUnits(float side) {
  return static_cast<int>(std::nearbyint(2 * side));
}

}  // namespace

RoomItemPool::TypeAndSize::TypeAndSize(ItemType type, engine::Vector2 size)
    : type(type), x(InHalfUnits(std::max(size.x, size.y))), y(InHalfUnits(std::min(size.x, size.y))) {}

// Loading

engine::Routine RoomItemPool::Load() {
  CreateGroups();
  const config::Theme theme = Owner().Need<RoomPool>().Theme();
  for (const auto& [name, type] : engine::Members<ItemType>()) {
    const std::string label =
        fmt::format("{}_{}_item_prefabs", StringFromEnum::GetText(theme), StringFromEnum::GetText(type));
    engine::Routine loading = LoadTemplates(
        label, "asset", fmt::format("the items of the theme \"{}\" and type \"{}\"", engine::NameOf(theme), name));
    co_await loading;  // puts the templates into `loaded`
    for (auto& original : loaded) AddTemplate(original->Owner().Need<RoomItem>());
  }
  co_await engine::EndOfFrame();

  for (auto& [typeAndSize, group] : groups) {
    if (group.templates.empty()) continue;
    for (int i = 0; i < group.mostPlaces; ++i)
      group.copies.push_back(MakeCopy(*group.templates[static_cast<size_t>(i) % group.templates.size()]));
    co_await engine::EndOfFrame();
  }
}

// Creates a group for each type and size that the rooms have places for, and finds out how many copies it needs. In the
// worst case, the three rooms that exist are those with the most places. For example, if four rooms have 5, 2, 4 and 1
// places of a type and size, 5 + 4 + 2 can exist at the same time.
void RoomItemPool::CreateGroups() {
  const auto& rooms = Owner().Need<RoomPool>();
  RoomPool::Rooms templates = rooms.TemplatesOf(RoomTypes::Common);
  const bool isArena = templates.empty();
  if (isArena) templates = rooms.TemplatesOf(RoomTypes::Maze);

  std::map<TypeAndSize, std::vector<int>> placesByRoom;  // one number for each room that has such places
  for (const auto& room : templates) {
    std::map<TypeAndSize, int> places;
    for (const RoomItemPlaceholder& place : room->File().Items) ++places[{place.itemType, place.size}];
    for (const auto& [typeAndSize, count] : places) placesByRoom[typeAndSize].push_back(count);
  }
  for (auto& [typeAndSize, counts] : placesByRoom) {
    std::ranges::sort(counts, std::greater());
    if (counts.size() > roomsAtATime) counts.resize(roomsAtATime);
    groups[typeAndSize].mostPlaces = std::accumulate(counts.begin(), counts.end(), 0);
  }
}

void RoomItemPool::AddTemplate(RoomItem& item) {
  if (const auto* interactive = dynamic_cast<InteractiveRoomItem*>(&item)) {
    interactiveItems[interactive->Kind()].templates.push_back(item);
    return;
  }
  const auto group = groups.find({item.Type(), item.Size()});
  const bool fitsAnyPlace = group != groups.end();
  if (fitsAnyPlace) group->second.templates.push_back(item);
}

// During the run

RoomItem* RoomItemPool::GetItem(ItemType type, engine::Vector2 size) {
  Group* group = FindGroup(type, size);
  if (!group) group = FindGroup(type, fallbackSize);
  return group ? &TakeFrom(*group) : nullptr;
}

RoomItemPool::Group* RoomItemPool::FindGroup(ItemType type, engine::Vector2 size) {
  const auto group = groups.find({type, size});
  const bool hasItems = group != groups.end() && !group->second.templates.empty();
  return hasItems ? &group->second : nullptr;
}

InteractiveRoomItem& RoomItemPool::GetInteractiveItem(config::InteractiveType type) {
  Group& group = interactiveItems[type];
  if (group.templates.empty())
    throw std::runtime_error(fmt::format("The location has no item of type {}", engine::NameOf(type)));
  return dynamic_cast<InteractiveRoomItem&>(TakeFrom(group));
}

RoomItem& RoomItemPool::TakeFrom(Group& group) {
  RoomItem* item = TakeFirst(group.copies);
  if (!item) {
    const size_t chosen = static_cast<size_t>(Random().Next()) % group.templates.size();
    item = &MakeCopy(*group.templates[chosen]);
  }
  item->OnGetFromPool();
  return *item;
}

void RoomItemPool::PutItem(RoomItem& item) {
  item.OnPutToPool();
  item.Owner().SetParent(&Owner(), engine::Object::Keep::Local);
  const auto* interactive = dynamic_cast<InteractiveRoomItem*>(&item);
  Group& group = interactive ? interactiveItems[interactive->Kind()] : groups[{item.Type(), item.Size()}];
  group.copies.push_back(item);
}

}  // namespace run
