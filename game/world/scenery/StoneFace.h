#pragma once
#include <span>

#include "game/world/scenery/PieceBuilder.h"

namespace world {

// A bar of stone that runs along a face, for example at its foot. All sizes are in units.
struct Ledge {
  float bottom, top;
  float outwards;  // how far it sticks out of the face
  float inwards;   // how far it reaches into the wall
  float bevel;
};

// The visible side of a wall or a cliff: rows of stone blocks, with ledges along them. It is as wide as a cell.
//
// You build a face as you see it when you stand in front of it: x runs from left to right, y upwards, and z into the
// wall. Its surface is at z = 0. Then OnNorth() or OnWest() returns it on that side of the cell, facing outwards.
class StoneFace : public PieceBuilder {
 public:
  // The surface is rough: each block sticks out, or is set back, by a random multiple of this. Surfaces in the same
  // plane flicker. So if two faces overlap, one of them must be moved by a fraction of it.
  static constexpr float OffsetStep = 0.01f;

  using PieceBuilder::PieceBuilder;

  void AddRows(std::span<const float> heights);  // one row of blocks for each height, from the bottom up
  void AddRow(float left, float right, float bottom, float height);
  // `overhang` is how far the ledge continues beyond the left and right edges of the cell.
  void AddLedge(const Ledge& ledge, float overhang, engine::Colour colour);
  // Adds a flat rectangle, `z` units behind the surface.
  void AddPanel(const engine::Rect& area, float z, engine::Colour colour);

  std::vector<engine::Solid> OnNorth() const { return TurnedFromSouth(180); }
  std::vector<engine::Solid> OnWest() const { return TurnedFromSouth(90); }

 private:
  float NextBlockWidth(float remaining);
  std::vector<engine::Solid> TurnedFromSouth(float yaw) const;
};

// These build the northwest corner (#) of a cell, with a face on its north side and one on its west side:
//
//          north
//        #-------+
//   west | cell  |
//        +-------+
void AddCornerRows(PieceBuilder& piece, std::span<const float> heights);
void AddCornerLedge(PieceBuilder& piece, const Ledge& ledge, float overhang, engine::Colour colour);

}  // namespace world
