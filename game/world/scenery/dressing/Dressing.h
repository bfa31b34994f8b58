#pragma once
#include "engine/render/shapes/Mesh.h"
#include "game/world/scenery/PieceBuilder.h"

namespace world {

// The decoration of a theme, apart from its stone: the path from door to door, and whatever people and time have left
// behind. It never blocks the way: creatures step over it, or it is too close to a wall for them to reach.
class Dressing {
 public:
  static constexpr float crossingReach = 1;  // from the centre of the cell

  explicit Dressing(config::Theme theme);

  // The path lies flat on a floor at y = 0: rails, a carpet, a gutter, a frozen stream.
  engine::Mesh Path(float from, int variant) const;  // towards +z, starting `from` units from the centre
  engine::Mesh Crossing(int variant) const;          // where the path turns or branches
  engine::Mesh End(int variant) const;               // where a path from +z ends

  bool HasPatches() const;
  engine::Mesh Patch(int variant) const;         // beside the path, in the open
  engine::Mesh WallLitter(int variant) const;    // small things that gather at the foot of a wall at +z
  engine::Mesh WallSupplies(int variant) const;  // things that somebody put there, often with a light

  // Adds litter to the rock on top of a wall. Next to a fire, there is nothing large.
  void AddLitter(PieceBuilder& builder, engine::Vector3 middle, bool hasFire) const;

 private:
  struct ThemePieces;

  const StonePalette& colours;
  const ThemePieces& pieces;
};

}  // namespace world
