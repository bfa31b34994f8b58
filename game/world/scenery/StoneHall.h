#pragma once
#include "engine/render/components/Drawable.h"

namespace world {

// The stone scenery around the hero outside the dungeon: a floor centred on its object, and a wall at the far end, at
// +z.
//   <StoneHall width="11" depth="8" height="3"/>
class StoneHall : public engine::Drawable {
 public:
  int width = 11, depth = 8;  // floor size, in cells of 3 units
  int height = 3;             // of the wall, in rows of 4 units

  static void Describe(engine::Description<StoneHall>& d);
  void OnCreate() override;
  void Draw(engine::DrawList& list) override;

 private:
  engine::Mesh BuildMesh() const;

  const engine::Model* model = nullptr;  // shared by all halls of the same size
};

}  // namespace world
