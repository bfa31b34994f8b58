#pragma once
#include <memory>
#include <vector>

#include "engine/render/drawing/DrawList.h"
#include "game/world/scenery/Stonework.h"

namespace world {

// A number that differs between neighbouring cells, to choose one of several models for each.
unsigned CellHash(engine::Vector2 cell);

// The water of a river, drawn cell by cell. Its waves continue from one cell to the next.
class Water {
 public:
  explicit Water(const Stonework& stonework);

  // `ground` is the height of the land on both sides. The water is a little lower.
  void Draw(engine::DrawList& list, engine::Vector2 position, float ground) const;
  // Draws the bank at the edge of a land cell. It faces north; `turn` turns it clockwise, in quarter turns.
  void DrawBank(engine::DrawList& list, engine::Vector2 position, float ground, int turn) const;

 private:
  // The surface of one cell, with humps and hollows. In Draw(), these move like waves.
  struct Surface {
    std::unique_ptr<engine::Model> model;
    engine::Vector3 highestPoint;  // in the model's space
  };
  std::vector<Surface> surfaces;
  engine::Model glint, bank;
};

}  // namespace world
