#pragma once
#include <memory>

#include "engine/assets/ObjectReader.h"
#include "game/world/rooms/Room.h"

namespace world {

// Makes the template of a room, from which its copies are made: the room itself, its mesh, its colliders, its lamps and
// the things that belong to it. The scene sleeps; the decorations' templates are found by their paths.
Room& MakeRoomTemplate(engine::Scene& scene, std::shared_ptr<const RoomFile> file,
                       const engine::FindTemplate& findTemplate);

// The same from the room's file, as the engine reads templates.
void ReadRoomTemplate(const std::filesystem::path& file, engine::Scene& scene,
                      const engine::FindTemplate& findTemplate);

}  // namespace world
