#include "game/level/items/ItemPlacement.h"

#include "engine/core/PerWorld.h"
#include "game/app/Session.h"
#include "game/foundation/Numbers.h"
#include "game/level/LevelContext.h"
#include "game/level/items/InteractiveItems.h"
#include "game/level/items/PropsThemes.h"
#include "game/level/pools/LocationLocalPool.h"
#include "game/world/rooms/Room.h"

namespace level {

using world::ItemType;
using world::Room;
using world::RoomItem;
using world::RoomItemPlaceholder;

namespace {

engine::PerWorld<RecentCombinations> recentCombinations;

// Chooses which props may appear together in the room. Nothing uses this choice yet.
void ChooseProps(Room& room, engine::Random& random) {
  if (const auto* themes = app::FindInSession<PropsThemes>())
    room.combination = recentCombinations->GetNextCombination(themes->Get(room.LevelTheme()), random);
}

engine::Rotation GetRandomRotation(const RoomItem& item, engine::Random& random) {
  const engine::Vector2 arc = item.RandomRotationArc();
  float angle = random.Range(arc.x, arc.y);
  if (item.RotationStep() > 0) angle = engine::Clamp(foundation::RoundToStep(angle, item.RotationStep()), arc.x, arc.y);
  return engine::Rotation::Euler(0, angle, 0);
}

}  // namespace

void SpawnItem(const LevelContext& context, Room& room, RoomItemPlaceholder& placeholder,
               std::optional<int> entranceDoor, engine::Random& random) {
  if (placeholder.IsStatic()) {  // its item is always there, as a part of the room
    placeholder.SpawnedItem->OnGetFromPool();
    placeholder.SpawnedItem->SetCurrentRoom(&room);
    return;
  }

  // Only interactive items need it. But if the others didn't draw a number, seeds would give other rooms than before.
  const float roll = random.NextFloat();
  if (!room.combination) ChooseProps(room, random);

  std::optional<config::InteractiveType> interactive;
  if (placeholder.itemType == ItemType::Interactive) {
    interactive = ChooseInteractiveItem(context, room, placeholder, entranceDoor, roll);
    // Often, there is an obstacle instead. The placeholder has to say so, because creatures can leap over an obstacle.
    // The room restores the type when it returns to its pool.
    if (!interactive) placeholder.itemType = ItemType::Obstacle;
  }
  RoomItem* item = interactive ? context.pool->GetInteractiveRoomItem(*interactive)
                               : context.pool->GetRoomItem(placeholder.itemType, placeholder.size);
  if (!item) return;

  item->Owner().SetParent(&room.Owner(), engine::Object::Keep::Local);
  item->Owner().SetLocalPosition(placeholder.position);
  item->Owner().SetLocalRotation(placeholder.rotation * GetRandomRotation(*item, random));
  placeholder.SpawnedItem = item;
  item->SetCurrentRoom(&room);
}

}  // namespace level
