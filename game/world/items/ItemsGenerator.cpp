#include "game/world/items/ItemsGenerator.h"

#include "engine/core/PerWorld.h"
#include "game/app/Game.h"
#include "game/creatures/hero/Player.h"
#include "game/foundation/Numbers.h"
#include "game/world/items/InteractiveItems.h"
#include "game/world/items/PropsThemes.h"
#include "game/world/level/Level.h"
#include "game/world/pools/LocationLocalPool.h"

namespace world {

namespace {

constexpr int roomsAtStart = 4;    // this many rooms of a run are filled immediately, besides the special ones
constexpr size_t itemsAtOnce = 3;  // in later ones, there is a pause after this many items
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
  const bool isSpecial = !roomInfo.IsMain;
  if (!isSpecial) ++filledRooms;
  const bool isAtStart = filledRooms <= roomsAtStart;

  // The hero walks into each room of the main path that comes after their first one. IDs grow along the path, and those
  // of special rooms are negative.
  const bool walksIn = roomInfo.ID > level.PlayerInitRoomID;

  Filling filling{.immediately = isSpecial || isAtStart, .random = engine::Random(seed)};
  if (walksIn) filling.entranceDoor = roomInfo.EntranceDoorIndex();
  SpawnItems(*roomInfo.Room(), *this, filling);
}

// This routine belongs to the room, and is stopped when the room returns to its pool. It is static, because the run may
// end earlier, and the generator with it.
engine::Routine ItemsGenerator::SpawnItems(Room& room, engine::Ref<ItemsGenerator> self, Filling filling) {
  for (size_t i = 0; i < room.items.size(); ++i) {
    self->SpawnOneItem(room, room.items[i], filling);

    // If the hero arrives early, all other items follow without a pause: players must not see them appear.
    const bool mayPause = !filling.immediately && !self->IsHeroIn(room);
    const bool isTimeToPause = (i + 1) % itemsAtOnce == 0;
    if (mayPause && isTimeToPause) {
      co_await engine::Seconds(pauseTime);
      const bool hasRunEnded = !self;
      if (hasRunEnded) co_return;
    }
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

  // Only interactive items need luck. It is drawn for all items, so that the rotations below are the same in every
  // stage of the tutorial.
  const float luck = filling.random.NextFloat();
  if (!room.combination) ChooseProps(room, filling.random);

  RoomItem* item = TakeItem(room, placeholder, filling, luck);
  if (!item) return;
  item->Owner().SetParent(&room.Owner(), engine::Object::Keep::Local);
  item->Owner().SetLocalPosition(placeholder.position);
  item->Owner().SetLocalRotation(placeholder.rotation * GetRandomRotation(*item, filling.random));
  placeholder.SpawnedItem = item;
  item->SetCurrentRoom(&room);
}

// Takes an item that belongs at the placeholder out of the pool. Returns null if the location has none.
RoomItem* ItemsGenerator::TakeItem(const Room& room, RoomItemPlaceholder& placeholder, const Filling& filling,
                                   float luck) const {
  if (placeholder.itemType == ItemType::Interactive) {
    const auto interactive = ChooseInteractiveItem(context, room, placeholder, filling.entranceDoor, luck);
    if (interactive) return context.pool->GetInteractiveRoomItem(*interactive);
    // Creatures can leap over obstacles, but not over interactive items. So they need to know which one is here. The
    // room restores the type when it returns to its pool.
    placeholder.itemType = ItemType::Obstacle;
  }
  return context.pool->GetRoomItem(placeholder.itemType, placeholder.size);
}

// Chooses which props may appear together in the room. Nothing uses this choice yet.
void ItemsGenerator::ChooseProps(Room& room, engine::Random& random) const {
  if (!context.game.PropsThemes) return;
  const ThemeInfo& theme = context.game.PropsThemes->Get(room.LevelTheme());
  room.combination = recentCombinations->GetNextCombination(theme, random);
}

}  // namespace world
