#include "game/world/scenery/StoneStair.h"

#include <array>

#include "engine/render/shapes/ModelSource.h"
#include "game/world/scenery/PieceBuilder.h"

namespace world {

namespace {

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
  float margin;  // as a fraction of the cell
  float top;
};
constexpr Layer layers[] = {{0, 0.2f}, {0.18f, 0.45f}, {0.36f, 0.7f}, {0.54f, 0.94f}, {0.72f, 1.02f}};

// Returns the two blocks that a layer consists of. Seen from above, with the margin (.) and the upper floor (#):
//
//   Straight     Concave        Convex
//                               . . . . . . . .
//   # # # #      # # # # #      1 1 1 1 1 1 1 .
//   1 1 2 2      2 1 1 1 #      1 1 1 1 1 1 1 .
//   1 1 2 2      2 1 1 1 #      1 1 1 1 1 1 1 .
//   1 1 2 2      2 1 1 1 #      # # # # 2 2 2 .
//   . . . .      . 1 1 1 #      # # # # 2 2 2 .
//                               # # # # 2 2 2 .
//                               # # # # 2 2 2 .
//
// A cell is 4 x 4 characters large here. That of the convex piece is at the top right.
std::array<FloorArea, 2> BlocksOf(BarrierType type, float margin, engine::Random& random) {
  constexpr float cell = PieceBuilder::Cell;
  constexpr float west = -cell / 2, east = cell / 2, south = -cell / 2, north = cell / 2;
  if (type == BarrierType::Straight) {
    const float split = west + random.Range(0.35f, 0.65f) * cell;
    return {FloorArea{.west = west, .east = split, .south = south + margin, .north = north},
            FloorArea{.west = split, .east = east, .south = south + margin, .north = north}};
  }
  if (type == BarrierType::Concave) {
    return {FloorArea{.west = west + margin, .east = east, .south = south, .north = north},
            FloorArea{.west = west, .east = west + margin, .south = south + margin, .north = north}};
  }
  return {FloorArea{.west = west - cell, .east = east - margin, .south = south, .north = north - margin},
          FloorArea{.west = west, .east = east - margin, .south = south - cell, .north = south}};
}

}  // namespace

engine::Mesh StoneStair(config::LevelClass theme, BarrierType type, int variant) {
  PieceBuilder piece(PaletteOf(theme), variant);
  float bottom = 0;
  for (const auto [margin, top] : layers) {
    for (const FloorArea& area : BlocksOf(type, margin * PieceBuilder::Cell, piece.random)) {
      constexpr float gap = 0.03f;
      const FloorArea block{.west = area.west + gap / 2,
                            .east = area.east - gap / 2,
                            .south = area.south + gap / 2,
                            .north = area.north - gap / 2};
      const bool isEmpty = block.east <= block.west;  // block 2 of a concave piece, if there is no margin
      if (isEmpty) continue;
      const float bevel = std::min(0.045f, (top - bottom) / 3);
      piece.AddBlock(block, bottom, top, bevel, piece.FloorColour());
    }
    bottom = top;
  }
  constexpr engine::Shading shading{.variation = 0.02f, .atFeet = 1, .atHeight = 1};
  return engine::MeshOf(piece.solids, shading);
}

}  // namespace world
