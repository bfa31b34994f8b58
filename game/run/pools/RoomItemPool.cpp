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
constexpr engine::Vector2 interactiveSize{2, 2};

// A place gets an item of this size if the location has none of its own size. For that, at least one room must have a
// place of this size, or these items are left out, too. `rooms_tool floors` checks that for obstacles.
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
    co_await loading;
    for (auto& original : loaded) {  // by `LoadTemplates`
      auto& item = original->Owner().Need<RoomItem>();
      const auto group = groups.find({type, item.Size()});
      const bool hasPlace = group != groups.end();
      if (hasPlace) group->second.templates.push_back(item);
    }
  }
  co_await engine::EndOfFrame();

  for (auto& [typeAndSize, group] : groups) {
    if (group.templates.empty() || typeAndSize.type == ItemType::Interactive) continue;
    for (int i = 0; i < group.mostPlaces; ++i)
      group.copies.push_back(MakeCopy(*group.templates[static_cast<size_t>(i) % group.templates.size()]));
    co_await engine::EndOfFrame();
  }
}

// Creates a group for each type and size that the rooms have places for.
//
// In the worst case, the three rooms that exist are those with the most places for this type and size. For example, if
// four rooms have 5, 2, 4 and 1 places, `mostPlaces` is 5 + 4 + 2 = 11. Places of another size that fall back to this
// group aren't counted.
void RoomItemPool::CreateGroups() {
  const auto& rooms = Owner().Need<RoomPool>();
  RoomPool::Rooms countedRooms = rooms.TemplatesOf(RoomTypes::Common);
  if (countedRooms.empty()) countedRooms = rooms.TemplatesOf(RoomTypes::Maze);  // an arena has no common rooms

  std::map<TypeAndSize, std::vector<int>> placesByRoom;  // one number for each room that has such places
  for (const auto& room : countedRooms) {
    std::map<TypeAndSize, int> places;
    for (const RoomItemPlaceholder& place : room->File().Items) ++places[{place.itemType, place.size}];
    for (const auto& [typeAndSize, count] : places) placesByRoom[typeAndSize].push_back(count);
  }
  for (auto& [typeAndSize, counts] : placesByRoom) {
    std::ranges::sort(counts, std::greater());
    counts.resize(std::min(counts.size(), roomsAtATime));
    groups[typeAndSize].mostPlaces = std::accumulate(counts.begin(), counts.end(), 0);
  }
}

// Items for places

RoomItemPool::Group* RoomItemPool::FindGroup(ItemType type, engine::Vector2 size) {
  if (groups.empty()) throw std::logic_error("Getting item before RoomItemPool initialization");
  for (const TypeAndSize& wanted : {TypeAndSize(type, size), TypeAndSize(type, fallbackSize)}) {
    const auto group = groups.find(wanted);
    if (group != groups.end() && !group->second.templates.empty()) return &group->second;
  }
  return nullptr;
}

RoomItem* RoomItemPool::GetItem(ItemType type, engine::Vector2 size) {
  Group* group = FindGroup(type, size);
  if (!group) return nullptr;
  RoomItem* item = TakeFirst(group->copies);
  if (!item) {
    const auto& templates = group->templates;
    item = &MakeCopy(*templates[static_cast<size_t>(Random().Next()) % templates.size()]);
  }
  item->OnGetFromPool();
  return item;
}

void RoomItemPool::PutItem(RoomItem& item) {
  item.OnPutToPool();
  item.Owner().SetParent(&Owner(), engine::Object::Keep::Local);
  if (auto* interactive = dynamic_cast<InteractiveRoomItem*>(&item))
    interactiveItems[interactive->Kind()].push_back(item);
  else
    groups[{item.Type(), item.Size()}].copies.push_back(item);
}

// Interactive items, such as chests

InteractiveRoomItem& RoomItemPool::GetInteractiveItem(config::InteractiveType type) {
  RoomItem* copy = TakeFirst(interactiveItems[type]);
  RoomItem& item = copy ? *copy : MakeCopy(RandomInteractiveTemplate(type));
  item.OnGetFromPool();
  return dynamic_cast<InteractiveRoomItem&>(item);
}

const RoomItem& RoomItemPool::RandomInteractiveTemplate(config::InteractiveType type) const {
  std::vector<engine::Ref<RoomItem>> fitting;
  if (const auto group = groups.find({ItemType::Interactive, interactiveSize}); group != groups.end()) {
    std::ranges::copy_if(group->second.templates, std::back_inserter(fitting),
                         [type](auto& item) { return dynamic_cast<const InteractiveRoomItem&>(*item).Kind() == type; });
  }
  if (fitting.empty())
    throw std::runtime_error(fmt::format("The location has no item of type {}", engine::NameOf(type)));
  return *fitting[static_cast<size_t>(Random().Next()) % fitting.size()];
}

}  // namespace run
