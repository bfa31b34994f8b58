#pragma once
#include "game/world/workshop/Mason.h"

namespace world {

// What lies about on the rock of one kind of location.
void AddLitter(Mason& mason, config::LevelClass theme, engine::Vector3 middle, bool isSmall);

}  // namespace world
