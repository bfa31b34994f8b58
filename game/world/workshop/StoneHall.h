#pragma once
#include "engine/render/seen/Drawn.h"

namespace world {

// The stone around the hero outside the dungeon: a floor about its object, and a wall at the far side, at +z.
//   <StoneHall width="11" depth="8" height="3"/>
class StoneHall : public engine::Drawn {
 public:
  int width = 11, depth = 8;  // of the floor, in cells of 3 units
  int height = 3;             // of the wall, in rows of 4 units

  static void Describe(engine::Description<StoneHall>& d);
  void OnCreate() override;
  void Draw(engine::DrawList& list) override;

 private:
  engine::Mesh Cut() const;

  const engine::Model* model = nullptr;  // all halls of its size share it
};

}  // namespace world
