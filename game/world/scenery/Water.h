#pragma once
#include <array>

#include "engine/render/drawing/DrawList.h"
#include "game/world/rooms/Side.h"
#include "game/world/scenery/Stonework.h"
#include "game/world/scenery/WaterSurface.h"

namespace world {

// The water of a river, drawn cell by cell. Waves run over it from one cell to the next.
class Water {
 public:
  explicit Water(const Stonework& stonework);

  // Draws the water of the cell with this centre. `ground` is the height of the land beside the river. The water is a
  // little lower.
  void Draw(engine::DrawList& list, engine::Vector2 centre, float ground) const;
  // Draws the bank at the edge of a land cell, on the side where the river is.
  void DrawBank(engine::DrawList& list, engine::Vector2 centre, float ground, Side side) const;

 private:
  const std::array<WaterSurface, 3> surfaces;  // different ones, so that neighbouring cells don't look alike
  const engine::Model glint, bank;
};

}  // namespace world
