#pragma once
#include <string>
#include <vector>

#include "engine/core/Vector.h"
#include "game/config/LevelClass.h"

namespace rooms {

// What one kind of location is filled with, by the names of decorations.
struct Props {
  std::vector<std::string> lights, heap, large;  // for corners
  std::vector<std::string> hanging;              // on walls between posts, and nothing stands below
  std::vector<std::string> onWalls;              // models, where walls are bare: they belong to the stone
  std::vector<std::string> scattered;            // where there is much floor; one walks over it
};
const Props& PropsOf(config::LevelClass theme);

// The template of a decoration: that of the location's kind, else the one that all share. Empty if there is neither.
std::string FindDecoration(config::LevelClass theme, const std::string& name);

// The ground that a thing takes from whoever walks, in its own frame; nothing for small things.
engine::Vector2 FootprintOf(const std::string& name);

}  // namespace rooms
