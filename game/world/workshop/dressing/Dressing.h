#pragma once
#include "engine/render/shapes/Mesh.h"
#include "game/world/workshop/Mason.h"

namespace world {

// What people and years have left in one kind of location, beside its stone: the way from door to door, and whatever
// lies about. It is only looked at: who walks there steps over it, or keeps as far from its wall anyway.
class Dressing {
 public:
  static constexpr float CrossingReach = 1;  // from its centre

  explicit Dressing(config::LevelClass theme);

  // The way lies flat on a floor at y = 0: rails, a carpet, a gutter, a frozen stream.
  engine::Mesh Way(float from, int variant) const;  // towards +z, from there to half a cell from the centre
  engine::Mesh Crossing(int variant) const;         // where it turns or branches
  engine::Mesh End(int variant) const;              // where it came from +z and doesn't go on

  engine::Mesh Patch(int variant) const;  // beside the way, in the open
  engine::Mesh Drift(int variant) const;  // has gathered at the foot of a wall towards +z
  engine::Mesh Store(int variant) const;  // somebody has put it there, and often left a light burning

  // On the rock of a wall, among the stones of its top. Beside a fire nothing large lies.
  void Strew(Mason& mason, engine::Vector3 middle, bool hasFire) const;

 private:
  struct Kind;

  const StonePalette& colours;
  const Kind& kind;
};

}  // namespace world
