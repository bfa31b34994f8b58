#include "game/world/scenery/StoneStair.h"

#include <vector>

#include "engine/render/shapes/ModelSource.h"
#include "game/world/scenery/PieceBuilder.h"

namespace world {

namespace {

constexpr float cellSize = PieceBuilder::cell;

// A stair consists of layers of stone, one on top of the other. Each leaves a margin free along the lower floor, and
// the higher the layer, the wider the margin. So the edges of the layers form steps. Seen from the side:
//
//                  ____________
//             ____|____________
//        ____|_________________
//       |______________________
//    lower floor            upper floor
//
// StairInfo::RiseAt() returns the height at which creatures walk. It must match these numbers.
struct Layer {
  float margin;
  float top;
};
constexpr Layer layers[] = {
    {.margin = 0, .top = 0.2f},
    {.margin = 0.18f * cellSize, .top = 0.45f},
    {.margin = 0.36f * cellSize, .top = 0.7f},
    {.margin = 0.54f * cellSize, .top = 0.94f},
    {.margin = 0.72f * cellSize, .top = 1.02f},  // a thin slab, almost level with the upper floor
};

// Returns the stones that a layer consists of. Seen from above, with a frame around each cell, and dots for the margin:
//
//     Straight        Concave         Convex
//    +---------+     +---------+     +---------+---------+
//    | 1 1 2 2 |     | 2 1 1 1 |     | . . . . . . . . . |
//    | 1 1 2 2 |     | 2 1 1 1 |     | 1 1 1 1 1 1 1 1 . |
//    | 1 1 2 2 |     | 2 1 1 1 |     | 1 1 1 1 1 1 1 1 . |
//    | . . . . |     | . 1 1 1 |     | 1 1 1 1 1 1 1 1 . |
//    +---------+     +---------+     +---------+---------+
//                                              | 2 2 2 . |
//                                              | 2 2 2 . |
//                                              | 2 2 2 . |
//                                              | 2 2 2 . |
//                                              +---------+
std::vector<FloorArea> StonesOf(BarrierType type, float margin, engine::Random& random) {
  // The edges of the piece's own cell. For a convex piece, that is the one in the northeast.
  constexpr float west = -cellSize / 2, east = cellSize / 2, south = -cellSize / 2, north = cellSize / 2;
  switch (type) {
    case BarrierType::Straight: {
      const float split = west + random.Range(0.35f, 0.65f) * cellSize;
      return {{.west = west, .east = split, .south = south + margin, .north = north},
              {.west = split, .east = east, .south = south + margin, .north = north}};
    }
    case BarrierType::Concave: {
      const FloorArea first{.west = west + margin, .east = east, .south = south, .north = north};
      if (margin == 0) return {first};  // it fills the cell
      return {first, {.west = west, .east = west + margin, .south = south + margin, .north = north}};
    }
    case BarrierType::Convex:
      return {{.west = west - cellSize, .east = east - margin, .south = south, .north = north - margin},
              {.west = west, .east = east - margin, .south = south - cellSize, .north = south}};
  }
  return {};
}

}  // namespace

engine::Mesh StoneStair(config::Theme theme, BarrierType type, int variant) {
  PieceBuilder piece(PaletteOf(theme), variant);
  float bottom = 0;
  for (const auto [margin, top] : layers) {
    const float bevel = std::min(0.045f, (top - bottom) / 3);
    for (FloorArea stone : StonesOf(type, margin, piece.random)) {
      constexpr float joint = 0.03f;  // between two stones
      stone.west += joint / 2;
      stone.east -= joint / 2;
      stone.south += joint / 2;
      stone.north -= joint / 2;
      piece.AddBlock(stone, bottom, top, bevel, piece.FloorColour());
    }
    bottom = top;
  }
  constexpr engine::Shading shading{.variation = 0.02f, .atFeet = 1, .atHeight = 1};
  return engine::MeshOf(piece.solids, shading);
}

}  // namespace world
