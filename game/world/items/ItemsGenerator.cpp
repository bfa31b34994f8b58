#include "game/world/items/ItemsGenerator.h"

#include "engine/core/PerWorld.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/Player.h"
#include "game/foundation/Numbers.h"
#include "game/world/level/Level.h"
#include "game/world/pools/LocationLocalPool.h"

namespace world {

namespace {

constexpr int immediatelyRoomCount = 4;  // this many common rooms of a run are filled immediately
constexpr int itemsPerStep = 3;          // in later ones, there is a pause after this many items
constexpr float timeBetweenSpawn = 0.1f;

engine::PerWorld<RecentCombinations> recentCombinations;

engine::Rotation GetRandomRotation(const RoomItem& item, engine::Random& random) {
  const engine::Vector2 arc = item.RandomRotationArc();
  float angle = random.Range(arc.x, arc.y);
  if (item.RotationStep() > 0) angle = engine::Clamp(foundation::RoundToStep(angle, item.RotationStep()), arc.x, arc.y);
  return engine::Rotation::Euler(0, angle, 0);
}

}  // namespace

void ItemsGenerator::Spawn(const RoomInfo& roomInfo, int seed) {
  Room& room = *roomInfo.Room();
  const Filling filling{.roomID = roomInfo.ID,
                        .entranceDoor = roomInfo.EntranceDoorIndex(),
                        .immediately = IsImmediatelySpawn(room),
                        .random = engine::Random(seed)};
  if (room.Type() == Room::Types::Common && !IsHeroIn(room)) ++filledRooms;
  SpawnItems(room, *this, filling);
}

bool ItemsGenerator::IsHeroIn(const Room& room) const {
  const creatures::Player* hero = context.game.Player();
  return hero && hero->CurrentRoom() == &room;
}

bool ItemsGenerator::IsImmediatelySpawn(const Room& room) const {
  const bool isSpecial = room.Type() != Room::Types::Common;
  return isSpecial || IsHeroIn(room) || filledRooms < immediatelyRoomCount;
}

// The room hosts this routine, which therefore ends when the room returns to its pool. The run may end earlier, and the
// generator with it: then `self` is null after a pause.
engine::Routine ItemsGenerator::SpawnItems(Room& room, engine::Ref<ItemsGenerator> self, Filling filling) {
  int itemsSincePause = 0;
  for (size_t i = 0; i < room.items.size(); ++i) {
    self->SpawnOneItem(room, room.items[i], filling);
    if (filling.immediately || self->IsHeroIn(room)) continue;

    ++itemsSincePause;
    if (itemsSincePause < itemsPerStep) continue;
    itemsSincePause = 0;
    co_await engine::Seconds(timeBetweenSpawn);
    if (!self) co_return;
  }
  room.OnItemsSpawnEnded();
}

void ItemsGenerator::SpawnOneItem(Room& room, RoomItemPlaceholder& placeholder, Filling& filling) {
  if (placeholder.IsStatic()) {  // its item is always there, as a part of the room
    placeholder.SpawnedItem->OnGetFromPool();
    placeholder.SpawnedItem->SetCurrentRoom(&room);
    return;
  }

  RoomItem* item = GetItem(room, placeholder, filling);
  if (!item) return;
  item->Owner().SetParent(&room.Owner(), engine::Object::Keep::Local);
  item->Owner().SetLocalPosition(placeholder.position);
  item->Owner().SetLocalRotation(placeholder.rotation * GetRandomRotation(*item, filling.random));
  if (item->Type() == ItemType::Interactive) ++filling.interactiveItems;
  placeholder.SpawnedItem = item;
  item->SetCurrentRoom(&room);
}

RoomItem* ItemsGenerator::GetItem(Room& room, RoomItemPlaceholder& placeholder, Filling& filling) {
  const float luck = filling.random.NextFloat();  // drawn for every item, though only interactive ones need it
  std::optional<config::InteractiveType> interactive;
  if (placeholder.itemType == ItemType::Interactive) {
    interactive = ChooseInteractive(room, placeholder, filling, luck);
    if (!interactive) placeholder.itemType = ItemType::Obstacle;  // until the room returns to its pool
  }

  if (context.game.PropsThemes && !room.combination) {
    const ThemeInfo& theme = context.game.PropsThemes->Get(room.LevelTheme());
    room.combination = recentCombinations->GetNextCombination(theme, filling.random);
  }

  if (interactive) return context.pool->GetInteractiveRoomItem(*interactive);
  return context.pool->GetRoomItem(placeholder.itemType, placeholder.size);
}

std::optional<config::InteractiveType> ItemsGenerator::ChooseInteractive(const Room& room,
                                                                         const RoomItemPlaceholder& placeholder,
                                                                         const Filling& filling, float luck) const {
  // New players don't know interactive items yet.
  if (!context.gates.IsOpen(app::Gate::IsSpawnInteractiveItems)) return {};

  // Then a lesson waits until the player finds the first one. Meanwhile, the first placeholder of each room always has
  // a bonus entrance.
  if (context.gates.IsOpen(app::Gate::IsSpawnInteractiveBonusEntrance)) {
    if (room.IsBossRoom() || filling.interactiveItems > 0) return {};
    return config::InteractiveType::BonusEntrance;
  }

  // The first rooms of a run have no monsters, up to the one where the hero starts. Special rooms have the ID -1, so
  // they don't have interactive items either.
  if (filling.roomID <= level.PlayerInitRoomID) return {};
  if (!placeholder.FitsDoor(filling.entranceDoor)) return {};  // it is meant for heroes who come in elsewhere

  const auto& chances = context.game.Location()->Interactives;
  const auto chance = chances.find(placeholder.interactiveType);
  if (chance == chances.end() || luck >= chance->second) return {};
  return placeholder.interactiveType;
}

}  // namespace world
