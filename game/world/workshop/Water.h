#pragma once
#include <memory>
#include <vector>

#include "engine/render/drawing/DrawList.h"
#include "game/world/workshop/Stonework.h"

namespace world {

unsigned NumberOf(engine::Vector2 cell);  // by which neighbouring cells come to look different

// The water of a river, cell by cell. It rises and falls in waves that go on from one cell to the next.
class Water {
 public:
  explicit Water(const Stonework& stonework);

  void Draw(engine::DrawList& list, engine::Vector2 place, float height) const;  // of the banks
  // Of the land behind a cell at the river, towards which it is turned.
  void DrawBank(engine::DrawList& list, engine::Vector2 place, float height, int turn) const;

 private:
  std::vector<std::unique_ptr<engine::Model>> surfaces;
  engine::Model bank;
};

}  // namespace world
