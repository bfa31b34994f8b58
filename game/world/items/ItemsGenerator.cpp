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

constexpr int roomsAtStart = 4;    // this many rooms of a run are filled immediately, besides the special ones
constexpr int itemsAtOnce = 3;     // in later ones, there is a pause after this many items
constexpr float pauseTime = 0.1f;  // seconds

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
  const bool isSpecial = room.Type() != Room::Types::Common;
  const bool isAtStart = filledRooms < roomsAtStart;
  if (!isSpecial) ++filledRooms;
  const Filling filling{
      .immediately = isSpecial || isAtStart,
      .isAfterFirst = !isSpecial && roomInfo.ID > level.PlayerInitRoomID,  // IDs grow from room to room
      .entranceDoor = roomInfo.EntranceDoorIndex(),
      .random = engine::Random(seed)};
  SpawnItems(room, *this, filling);
}

// This routine belongs to the room, and is stopped when the room returns to its pool. It is static, because the run may
// end earlier, and the generator with it.
engine::Routine ItemsGenerator::SpawnItems(Room& room, engine::Ref<ItemsGenerator> self, Filling filling) {
  int itemsSincePause = 0;
  for (size_t i = 0; i < room.items.size(); ++i) {
    self->SpawnOneItem(room, room.items[i], filling);

    // If the hero arrives early, all other items follow immediately: players must not see them appear.
    if (filling.immediately || self->IsHeroIn(room)) continue;
    ++itemsSincePause;
    if (itemsSincePause < itemsAtOnce) continue;
    itemsSincePause = 0;
    co_await engine::Seconds(pauseTime);
    const bool hasRunEnded = !self;
    if (hasRunEnded) co_return;
  }
  room.OnItemsSpawnEnded();
}

bool ItemsGenerator::IsHeroIn(const Room& room) const {
  const creatures::Player* hero = context.game.Player();
  return hero && hero->CurrentRoom() == &room;
}

void ItemsGenerator::SpawnOneItem(Room& room, RoomItemPlaceholder& placeholder, Filling& filling) {
  if (placeholder.IsStatic()) {  // its item is always there, as a part of the room
    placeholder.SpawnedItem->OnGetFromPool();
    placeholder.SpawnedItem->SetCurrentRoom(&room);
    return;
  }

  // Every item draws this number, even if it doesn't need it. How an item is turned depends on all earlier draws.
  const float luck = filling.random.NextFloat();
  RoomItem* item = nullptr;
  if (const auto interactive = ChooseInteractive(room, placeholder, filling, luck)) {
    item = context.pool->GetInteractiveRoomItem(*interactive);
    filling.hasInteractiveItem = true;
  } else {
    // The placeholder remains an obstacle until Room::OnPutToPool().
    if (placeholder.itemType == ItemType::Interactive) placeholder.itemType = ItemType::Obstacle;
    item = context.pool->GetRoomItem(placeholder.itemType, placeholder.size);
  }
  if (!room.combination) ChooseProps(room, filling.random);
  if (!item) return;

  item->Owner().SetParent(&room.Owner(), engine::Object::Keep::Local);
  item->Owner().SetLocalPosition(placeholder.position);
  item->Owner().SetLocalRotation(placeholder.rotation * GetRandomRotation(*item, filling.random));
  placeholder.SpawnedItem = item;
  item->SetCurrentRoom(&room);
}

std::optional<config::InteractiveType> ItemsGenerator::ChooseInteractive(const Room& room,
                                                                         const RoomItemPlaceholder& placeholder,
                                                                         const Filling& filling, float luck) const {
  if (placeholder.itemType != ItemType::Interactive) return {};

  const bool hasLessonBegun = context.gates.IsOpen(app::Gate::IsSpawnInteractiveItems);
  if (!hasLessonBegun) return {};

  const bool isInLesson = context.gates.IsOpen(app::Gate::IsSpawnInteractiveBonusEntrance);
  if (isInLesson) {
    if (room.IsBossRoom() || filling.hasInteractiveItem) return {};
    return config::InteractiveType::BonusEntrance;
  }

  if (!filling.isAfterFirst) return {};
  if (!placeholder.FitsDoor(filling.entranceDoor)) return {};  // it is meant for heroes who come in elsewhere
  const auto& chances = context.game.Location()->Interactives;
  const auto chance = chances.find(placeholder.interactiveType);
  if (chance == chances.end() || luck >= chance->second) return {};
  return placeholder.interactiveType;
}

// Chooses which props may appear together in the room. So far, this has no effect.
void ItemsGenerator::ChooseProps(Room& room, engine::Random& random) const {
  if (!context.game.PropsThemes) return;
  const ThemeInfo& theme = context.game.PropsThemes->Get(room.LevelTheme());
  room.combination = recentCombinations->GetNextCombination(theme, random);
}

}  // namespace world
