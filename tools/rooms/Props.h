#pragma once
#include <string>
#include <vector>

#include "engine/core/Vector.h"
#include "game/config/Theme.h"

namespace rooms {

// The decorations of a theme, by name. A name that occurs twice is chosen twice as often.
struct Props {
  std::vector<std::string> lights, heap, large;  // for corners
  std::vector<std::string> hanging;              // on walls, between posts; nothing is placed below
  std::vector<std::string> onWalls;              // models for bare walls, which become part of the stone mesh
  std::vector<std::string> scattered;            // on wide floors; creatures walk over it
};
const Props& PropsOf(config::Theme theme);

// The path of a decoration's template: the one for this theme, otherwise the shared one. Empty if there is neither.
std::string FindDecoration(config::Theme theme, const std::string& name);

// The area that a decoration blocks, in its own space; zero for small ones.
engine::Vector2 FootprintOf(const std::string& name);

}  // namespace rooms
