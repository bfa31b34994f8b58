#pragma once
#include <array>

#include "engine/render/drawing/DrawList.h"
#include "game/world/scenery/Stonework.h"
#include "game/world/scenery/WaterSurface.h"

namespace world {

// The water of a river, drawn cell by cell. Waves run over it from one cell to the next.
class Water {
 public:
  explicit Water(const Stonework& stonework);

  // `cell` is the centre of a cell, and `ground` the height of the land on both sides. The water is a little lower.
  void Draw(engine::DrawList& list, engine::Vector2 cell, float ground) const;
  // Draws the bank at the edge of a land cell. It faces north; `turn` turns it clockwise, in quarter turns.
  void DrawBank(engine::DrawList& list, engine::Vector2 cell, float ground, int turn) const;

 private:
  const std::array<WaterSurface, 3> surfaces;  // different ones, so that neighbouring cells don't look alike
  const engine::Model glint, bank;
};

}  // namespace world
