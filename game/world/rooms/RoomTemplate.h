#pragma once
#include <memory>

#include "engine/assets/ObjectReader.h"
#include "game/world/rooms/Room.h"

namespace world {

// Creates the template that copies of a room are made from, with its mesh, colliders, lamps, decorations and fixed
// items. `scene` is inactive. `findTemplate` finds the templates of decorations and items by path.
Room& MakeRoomTemplate(engine::Scene& scene, std::shared_ptr<const RoomFile> file,
                       const engine::FindTemplate& findTemplate);

// Same as above, but from a file. The engine loads room templates with it.
void ReadRoomTemplate(const std::filesystem::path& file, engine::Scene& scene,
                      const engine::FindTemplate& findTemplate);

}  // namespace world
