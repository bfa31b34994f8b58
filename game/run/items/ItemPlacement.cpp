#include "game/run/items/ItemPlacement.h"

#include "engine/core/PerWorld.h"
#include "game/app/Session.h"
#include "game/foundation/Numbers.h"
#include "game/run/RunContext.h"
#include "game/run/items/InteractiveItems.h"
#include "game/run/items/PropsThemes.h"
#include "game/run/pools/RoomItemPool.h"
#include "game/world/rooms/Room.h"

namespace run {

using world::ItemType;
using world::Room;
using world::RoomItem;
using world::RoomItemSlot;

namespace {

engine::PerWorld<RecentCombinations> recentCombinations;

// Chooses which props may appear together in the room. Nothing uses this choice yet.
void ChooseProps(Room& room, engine::Random& random) {
  if (const auto* themes = app::FindInSession<PropsThemes>())
    room.combination = recentCombinations->GetNextCombination(themes->Get(room.Theme()), random);
}

engine::Rotation GetRandomRotation(const RoomItem& item, engine::Random& random) {
  const engine::Vector2 arc = item.RandomRotationArc();
  float angle = random.Range(arc.x, arc.y);
  if (item.RotationStep() > 0) angle = engine::Clamp(foundation::RoundToStep(angle, item.RotationStep()), arc.x, arc.y);
  return engine::Rotation::Euler(0, angle, 0);
}

}  // namespace

void SpawnRoomItem(const RunContext& context, Room& room, RoomItemSlot& slot, std::optional<int> entranceDoor,
                   engine::Random& random) {
  if (slot.IsStatic()) {  // its item is always there, as a part of the room
    slot.spawnedItem->OnGetFromPool();
    slot.spawnedItem->SetCurrentRoom(&room);
    return;
  }

  if (!room.combination) ChooseProps(room, random);

  std::optional<config::InteractiveType> interactive;
  if (slot.itemType == ItemType::Interactive) {
    interactive = ChooseInteractiveItem(context, room, slot, entranceDoor, random.NextFloat());
    // Often, there is an obstacle instead. The slot has to say so, because creatures can leap over an obstacle.
    // The room restores the type when it returns to its pool.
    if (!interactive) slot.itemType = ItemType::Obstacle;
  }
  RoomItem* item =
      interactive ? &context.items->GetInteractiveItem(*interactive) : context.items->GetItem(slot.itemType, slot.size);
  if (!item) return;

  item->Owner().SetParent(&room.Owner(), engine::Object::Keep::Local);
  item->Owner().SetLocalPosition(slot.position);
  item->Owner().SetLocalRotation(slot.rotation * GetRandomRotation(*item, random));
  slot.spawnedItem = item;
  item->SetCurrentRoom(&room);
}

}  // namespace run
