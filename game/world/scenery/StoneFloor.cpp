#include "game/world/scenery/StoneFloor.h"

#include <array>

#include "engine/render/shapes/ModelSource.h"
#include "game/world/scenery/PieceBuilder.h"

namespace world {

using engine::Box;
using engine::Mesh;
using engine::Vector3;

namespace {

constexpr engine::Shading floorShading{.variation = 0.02f, .atFeet = 1, .atHeight = 1};

// Adds a slab that is slightly tilted, and slightly higher or lower than its neighbours.
void AddSlab(PieceBuilder& piece, const FloorArea& area) {
  constexpr float gap = 0.06f, thickness = 0.4f, tilt = 0.35f;
  const float roll = piece.random.Range(-tilt, tilt);
  const float pitch = piece.random.Range(-tilt, tilt);
  const float top = piece.random.Range(-0.035f, 0.015f);
  const Vector3 size{area.east - area.west - gap, thickness, area.north - area.south - gap};
  const Vector3 centre{(area.west + area.east) / 2, top - thickness / 2, (area.south + area.north) / 2};
  piece.solids.push_back(
      engine::Solid::Box(size, 0.045f)
          .Transformed(engine::Matrix::FromTransform(centre, engine::Rotation::Euler(pitch, 0, roll)))
          .Painted(piece.FloorColour())
          .Facing(engine::up));
}

// A stair consists of layers of stone. Each layer begins further up than the one below it, and ends with the stair.
// What isn't covered by the next layer is a step. Seen from the side:
//
//              __________
//         ____|__________
//    ____|_______________
//   |____________________
//
// Creatures walk at the height that HeightOnStair() in RoomGrid.cpp returns. It must match these numbers.
struct Layer {
  float begin;  // 0 at the lower end of the stair, 1 at the upper one
  float top;
};
constexpr Layer layers[] = {{0, 0.2f}, {0.18f, 0.45f}, {0.36f, 0.7f}, {0.54f, 0.94f}, {0.72f, 1.02f}};

// Returns the two blocks of a layer that begins `begin` units from the lower end of the stair.
std::array<FloorArea, 2> BlocksOf(BarrierType type, float begin, engine::Random& random) {
  constexpr float cell = PieceBuilder::Cell, half = PieceBuilder::Half;
  if (type == BarrierType::Straight) {  // side by side
    const float split = random.Range(0.35f, 0.65f) * cell - half;
    return {FloorArea{.west = -half, .east = split, .south = -half + begin, .north = half},
            FloorArea{.west = split, .east = half, .south = -half + begin, .north = half}};
  }

  if (type == BarrierType::Concave) {
    // The layer runs along the upper floor, which is in the north and in the east:
    //
    //    2 2 1
    //    . . 1
    //    . . 1
    //
    // Block 1 of the lowest layer fills the whole cell, so its block 2 is empty.
    const float corner = -half + begin;
    return {FloorArea{.west = corner, .east = half, .south = -half, .north = half},
            FloorArea{.west = -half, .east = corner, .south = corner, .north = half}};
  }

  // Convex: the layer runs around the upper floor (#), which is in the southwest, and through three cells:
  //
  //    . . . | . . .
  //    1 1 1 | 1 1 .    this cell
  //    1 1 1 | 1 1 .
  //    ------+------
  //          | 2 2 .
  //      #   | 2 2 .
  //          | 2 2 .
  const float corner = half - begin;
  return {FloorArea{.west = -half - cell, .east = corner, .south = -half, .north = corner},
          FloorArea{.west = -half, .east = corner, .south = -half - cell, .north = -half}};
}

void AddStepBlock(PieceBuilder& piece, const FloorArea& area, float bottom, float top) {
  constexpr float gap = 0.03f;
  const bool isEmpty = area.east - area.west <= gap || area.north - area.south <= gap;
  if (isEmpty) return;
  const FloorArea block{.west = area.west + gap / 2,
                        .east = area.east - gap / 2,
                        .south = area.south + gap / 2,
                        .north = area.north - gap / 2};
  const float bevel = std::min(0.045f, (top - bottom) / 3);
  piece.AddBlock(block, bottom, top, bevel, piece.FloorColour());
}

}  // namespace

Mesh StoneFloor::Slabs(int variant) const {
  constexpr float half = PieceBuilder::Half;
  PieceBuilder piece(colours, variant);
  switch (variant % 3) {
    case 0:  // four squares
      AddSlab(piece, {.west = -half, .east = 0, .south = -half, .north = 0});
      AddSlab(piece, {.west = 0, .east = half, .south = -half, .north = 0});
      AddSlab(piece, {.west = -half, .east = 0, .south = 0, .north = half});
      AddSlab(piece, {.west = 0, .east = half, .south = 0, .north = half});
      break;
    case 1:  // two halves
      AddSlab(piece, {.west = -half, .east = 0, .south = -half, .north = half});
      AddSlab(piece, {.west = 0, .east = half, .south = -half, .north = half});
      break;
    default:  // one large slab and three smaller ones
      AddSlab(piece, {.west = -half, .east = 0.5f, .south = -half, .north = 0.5f});
      AddSlab(piece, {.west = 0.5f, .east = half, .south = -half, .north = 0.5f});
      AddSlab(piece, {.west = -half, .east = 0, .south = 0.5f, .north = half});
      AddSlab(piece, {.west = 0, .east = half, .south = 0.5f, .north = half});
  }
  return engine::MeshOf(piece.solids, floorShading);
}

Mesh StoneFloor::Ground(float width, float depth) const {
  constexpr float top = -0.12f, bottom = -0.22f;
  PieceBuilder piece(colours, 0);
  const Box ground = Box::Between({-width / 2, bottom, -depth / 2}, {width / 2, top, depth / 2});
  piece.solids.push_back(PieceBuilder::MakeBlock(ground, 0, colours.gap).Facing(engine::up));
  return engine::MeshOf(piece.solids, floorShading);
}

Mesh StoneFloor::Stair(BarrierType type, int variant) const {
  PieceBuilder piece(colours, variant);
  float bottom = 0;
  for (const auto [begin, top] : layers) {
    for (const FloorArea& block : BlocksOf(type, begin * PieceBuilder::Cell, piece.random))
      AddStepBlock(piece, block, bottom, top);
    bottom = top;
  }
  return engine::MeshOf(piece.solids, floorShading);
}

}  // namespace world
