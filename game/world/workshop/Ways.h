#pragma once
#include "engine/render/shapes/Mesh.h"
#include "game/config/LevelClass.h"

namespace world {

// What leads through the rooms of one kind of location, from door to door: rails, a carpet, a gutter, a frozen stream.
// It lies flat on a floor at y = 0, and one walks over it.
class Ways {
 public:
  static constexpr float CrossingReach = 1;  // from its centre

  explicit Ways(config::LevelClass theme) : theme(theme) {}

  // Towards +z, from there to half a cell from the centre.
  engine::Mesh Piece(float from, int variant) const;
  engine::Mesh Crossing(int variant) const;  // where it turns or branches
  engine::Mesh End(int variant) const;       // where it came from +z and doesn't go on

 private:
  config::LevelClass theme;
};

}  // namespace world
