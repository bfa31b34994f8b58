#pragma once
#include "engine/render/shapes/Model.h"

namespace world {

// The surface of a river in one cell: a square with humps and hollows. Its points have heights from -1 to 1, which are
// scaled down when it is drawn. Its edges have the height 0, so that neighbouring cells fit together.
struct WaterSurface {
  engine::Model model;
  engine::Vector3 highestPoint;
};
WaterSurface MakeWaterSurface(int seed);

}  // namespace world
