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
// You build a face as you see it when you look at it: x runs from left to right, y upwards, and z into the wall. The
// front of the blocks is at z = 0. OnNorth() and OnWest() then return its solids at their place on the cell.
class StoneFace : public PieceBuilder {
 public:
  // Each block sticks out, or is set back, by a random multiple of this. So if two faces overlap, move one of them by a
  // fraction of it, and their blocks are never in the same plane, where they would flicker.
  static constexpr float OffsetStep = 0.01f;

  using PieceBuilder::PieceBuilder;

  void AddRows(std::span<const float> heights);  // one row of blocks for each height, from the bottom up
  void AddRow(float left, float right, float bottom, float height);
  // `overhang` is how far the ledge continues beyond the left and right edges of the cell.
  void AddLedge(const Ledge& ledge, float overhang, engine::Colour colour);
  // Adds a flat rectangle, `z` units behind the front.
  void AddPanel(const engine::Rect& area, float z, engine::Colour colour);

  std::vector<engine::Solid> OnNorth() const;  // on the north side of the cell, which faces +z
  std::vector<engine::Solid> OnWest() const;   // on the west side, which faces -x

 private:
  float NextBlockWidth(float remaining);
  std::vector<engine::Solid> TurnedFromSouth(float yaw) const;
};

// These build a corner where two faces meet, one on the north side of the cell and one on the west side. Seen from
// above:
//
//          north
//        #-------+       z
//        |       |       ^
//   west | cell  |       |
//        +-------+       +--> x
void AddCornerRows(PieceBuilder& piece, std::span<const float> heights);
void AddCornerLedge(PieceBuilder& piece, const Ledge& ledge, float overhang, engine::Colour colour);

}  // namespace world
