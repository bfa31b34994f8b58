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

constexpr float timeBetweenSpawn = 0.1f;
constexpr int itemsPerStep = 3;
constexpr int immediatelyRoomCount = 4;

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
  SpawnItems(room, *this, {roomInfo.ID, roomInfo.EntranceDoorIndex(), engine::Random(seed)}, IsImmediatelySpawn(room));
}

// The room hosts the coroutine, which therefore ends when the room returns to its pool.
engine::Routine ItemsGenerator::SpawnItems(Room& room, engine::Ref<ItemsGenerator> self, Filling filling,
                                           bool immediately) {
  int placed = 0;
  for (size_t i = 0; i < room.items.size(); ++i) {
    self->SpawnOneItem(room, room.items[i], filling);
    if (immediately || self->IsHeroIn(room) || ++placed < itemsPerStep) continue;
    placed = 0;
    co_await engine::Seconds(timeBetweenSpawn);
    if (!self) co_return;
  }
  room.OnItemsSpawnEnded();
}

bool ItemsGenerator::IsHeroIn(const Room& room) const {
  const creatures::Player* hero = context.game.Player();
  return hero && hero->CurrentRoom() == &room;
}

bool ItemsGenerator::IsImmediatelySpawn(const Room& room) {
  if (IsHeroIn(room) || Has(room.Type(), Room::Types::Bonus) || room.Type() == Room::Types::Boss) return true;
  if (immediatelyRoomCounter == immediatelyRoomCount) return false;
  ++immediatelyRoomCounter;
  return true;
}

void ItemsGenerator::SpawnOneItem(Room& room, RoomItemPlaceholder& placeholder, Filling& filling) {
  if (placeholder.IsStatic()) {
    placeholder.SpawnedItem->OnGetFromPool();
  } else {
    RoomItem* item = GetItem(room, placeholder, filling);
    if (!item) return;
    item->Owner().SetParent(&room.Owner(), engine::Object::Keep::Local);
    item->Owner().SetLocalPosition(placeholder.position);
    item->Owner().SetLocalRotation(placeholder.rotation * GetRandomRotation(*item, filling.random));
    if (item->Type() == ItemType::Interactive) ++filling.interactives;
    placeholder.SpawnedItem = item;
  }
  placeholder.SpawnedItem->SetCurrentRoom(&room);
}

RoomItem* ItemsGenerator::GetItem(Room& room, RoomItemPlaceholder& placeholder, Filling& filling) {
  const bool becomesObstacle = BecomesObstacle(room, placeholder, filling);
  if (placeholder.itemType == ItemType::Interactive && becomesObstacle) placeholder.itemType = ItemType::Obstacle;

  if (context.game.PropsThemes && !room.combination) {
    const auto& theme = context.game.PropsThemes->Get(room.LevelTheme());
    room.combination = recentCombinations->GetNextCombination(theme, filling.random);
  }

  LocationLocalPool& pool = *context.pool;
  if (placeholder.itemType != ItemType::Interactive) return pool.GetRoomItem(placeholder.itemType, placeholder.size);
  return pool.GetInteractiveRoomItem(context.gates.IsOpen(app::Gate::IsSpawnInteractiveBonusEntrance)
                                         ? config::InteractiveType::BonusEntrance
                                         : placeholder.interactiveType);
}

// Draws exactly one random number for every placeholder, whatever its kind.
bool ItemsGenerator::BecomesObstacle(const Room& room, const RoomItemPlaceholder& placeholder, Filling& filling) const {
  const auto& chances = context.game.Location()->Interactives;
  const auto chance = chances.find(placeholder.interactiveType);
  const bool appears = filling.random.NextFloat() < (chance == chances.end() ? 0 : chance->second);

  if (!context.gates.IsOpen(app::Gate::IsSpawnInteractiveItems)) return true;
  if (room.IsBossRoom() && placeholder.interactiveType != config::InteractiveType::Chest) return true;
  if (context.gates.IsOpen(app::Gate::IsSpawnInteractiveBonusEntrance))
    return room.IsBossRoom() || filling.interactives > 0;

  const bool special = Has(room.Type(), Room::Types::Bonus) || Has(room.Type(), Room::Types::Maze);
  return !appears || !placeholder.FitsDoor(filling.door) || filling.roomID <= level.PlayerInitRoomID || special;
}

}  // namespace world
