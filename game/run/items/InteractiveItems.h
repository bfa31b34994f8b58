#pragma once
#include <optional>

#include "game/config/InteractiveType.h"

namespace world {
class Room;
struct RoomItemPlaceholder;
}  // namespace world

namespace run {

struct RunContext;

// Chooses the interactive item for a placeholder. Interactive items are those that the hero can use, such as chests.
// Often, an obstacle should appear instead, and this returns nullopt. The choice depends on how far the player is in
// the lesson about interactive items:
//
//   Lesson       Interactive items
//   not begun    none
//   in progress  the entrance of a bonus room, once in each room; none in boss rooms
//   completed    at random, the one that the placeholder is meant for; only in rooms that the hero walks into
//
// `entranceDoor` is the index of the door that the hero walks in by. It is nullopt where the run starts, and in special
// rooms, which the hero reaches without walking. `roll` is a random number from 0 to 1. The item appears if it is
// below the chance for this type.
std::optional<config::InteractiveType> ChooseInteractiveItem(const RunContext& context, const world::Room& room,
                                                             const world::RoomItemPlaceholder& placeholder,
                                                             std::optional<int> entranceDoor, float roll);

}  // namespace run
