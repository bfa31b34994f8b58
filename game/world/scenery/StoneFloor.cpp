/*
 * Builds floor meshes in the coordinates of the piece, with y = 0 near walking height. Slabs()
 * chooses one of three layouts for a cell, and AddSlab() turns each rectangle of it into a tilted
 * stone. Ground() makes a single sheet that lies lower than any slab, so it appears only where the
 * slabs leave room.
 */
#include "game/world/scenery/StoneFloor.h"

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
  // Half the gap comes off each side, so two neighbours end up 0.06 apart, also across the border
  // between two cells.
  constexpr float gap = 0.06f, thickness = 0.4f, tilt = 0.35f;
  const float roll = piece.random.Range(-tilt, tilt);
  const float pitch = piece.random.Range(-tilt, tilt);
  // Even a slab at -0.035 with both tilts at their limit stays above the top of Ground(), at
  // -0.12.
  const float top = piece.random.Range(-0.035f, 0.015f);
  const Vector3 size{area.east - area.west - gap, thickness, area.north - area.south - gap};
  const Vector3 centre{(area.west + area.east) / 2, top - thickness / 2, (area.south + area.north) / 2};
  piece.solids.push_back(
      engine::Solid::Box(size, 0.045f)
          .Transformed(engine::Matrix::FromTransform(centre, engine::Rotation::Euler(pitch, 0, roll)))
          .Painted(piece.FloorColour())
          .Facing(engine::up));
}

}  // namespace

Mesh StoneFloor::Slabs(int variant) const {
  constexpr float half = PieceBuilder::half;
  PieceBuilder piece(colours, variant);
  // Every layout has to fill the cell from -half to half, as neighbouring cells are laid without
  // knowing about each other. Variants 1 and 4 both give two halves.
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
  // The top must stay below the lowest slab corner, or the ground would show through the stones.
  constexpr float top = -0.12f, bottom = -0.22f;
  PieceBuilder piece(colours, 0);
  const Box ground = Box::Between({-width / 2, bottom, -depth / 2}, {width / 2, top, depth / 2});
  piece.solids.push_back(PieceBuilder::MakeBlock(ground, 0, colours.gap).Facing(engine::up));
  return engine::MeshOf(piece.solids, floorShading);
}

}  // namespace world
