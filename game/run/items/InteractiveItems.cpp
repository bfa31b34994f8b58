/*
 * Narrows the choice step by step: two gates decide whether the lesson rules apply, then the door,
 * the placeholder and the location's chances have their say. SpawnRoomItem puts an obstacle
 * wherever this returns nothing.
 */
#include "game/run/items/InteractiveItems.h"

#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/config/Locations.h"
#include "game/run/RunContext.h"
#include "game/world/rooms/Room.h"

namespace run {

using config::InteractiveType;
using world::Room;
using world::RoomItemPlaceholder;

std::optional<InteractiveType> ChooseInteractiveItem(const RunContext& context, const Room& room,
                                                     const RoomItemPlaceholder& placeholder,
                                                     std::optional<int> entranceDoor, float roll) {
  // This gate opens when the lesson begins, and stays open.
  const bool hasLessonBegun = context.gates.IsOpen(app::Feature::InteractiveItems);
  if (!hasLessonBegun) return {};

  // This one is open only during the lesson.
  const bool isInLesson = context.gates.Applies(app::LessonRule::BonusEntranceAppears);
  // During the lesson, the roll, the entrance door and the placeholder's own type don't matter.
  if (isInLesson) {
    const bool isFirstInRoom = room.InteractiveItems().empty();
    if (room.IsBossRoom() || !isFirstInRoom) return {};
    return InteractiveType::BonusEntrance;
  }

  const bool isWalkedInto = entranceDoor.has_value();
  if (!isWalkedInto) return {};
  if (!placeholder.IsUsedWhenEntering(*entranceDoor)) return {};
  const InteractiveType type = placeholder.interactiveType;
  const auto& chances = context.game.Location()->interactives;
  const auto chance = chances.find(type);
  // A type that the location doesn't list never appears. With a chance of 0.25, a roll of 0.2
  // gives the item, but a roll of 0.25 doesn't.
  if (chance == chances.end() || roll >= chance->second) return {};
  return type;
}

}  // namespace run
