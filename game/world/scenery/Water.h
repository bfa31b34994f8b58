#pragma once
#include <memory>
#include <vector>

#include "engine/render/drawing/DrawList.h"
#include "game/world/scenery/Stonework.h"

namespace world {

unsigned CellHash(engine::Vector2 cell);  // hash that makes neighbouring cells look different

// The water of a river, drawn cell by cell, with waves that continue from one cell to the next.
class Water {
 public:
  explicit Water(const Stonework& stonework);

  void Draw(engine::DrawList& list, engine::Vector2 position, float height) const;  // height: of the banks
  // Draws the bank of a land cell. `turn`, in quarter turns, makes it face the river.
  void DrawBank(engine::DrawList& list, engine::Vector2 position, float height, int turn) const;

 private:
  struct Surface {
    std::unique_ptr<engine::Model> model;
    engine::Vector3 top;  // of its highest hump, in the model's space
  };
  std::vector<Surface> surfaces;
  engine::Model glint, bank;
};

}  // namespace world
