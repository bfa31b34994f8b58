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
// You build a face as you see it when you stand in front of it: x runs from left (-Half) to right (Half), y upwards,
// and z into the wall, whose surface is at 0. When it is complete, OnNorth() or OnWest() puts it on that side of a
// cell.
class StoneFace : public PieceBuilder {
 public:
  static constexpr float blockDepth = 0.6f, blockBevel = 0.07f;

  // The surface is rough: each block sticks out, or is set back, by a random multiple of this distance.
  //
  // Where two faces overlap, blocks in the same plane would flicker. To avoid this, move one of the faces by a fraction
  // of the distance.
  static constexpr float offsetStep = 0.01f;

  using PieceBuilder::PieceBuilder;

  void AddRows(std::span<const float> heights);  // one row of blocks for each height, from the bottom up
  void AddRow(float left, float right, float bottom, float height);
  // `overhang` is how far the ledge continues beyond the left and right edges of the cell.
  void AddLedge(const Ledge& ledge, float overhang, engine::Colour colour);
  // Adds a flat rectangle, `depth` units behind the surface, or in front of it if `depth` is negative.
  void AddPanel(const engine::Rect& area, float depth, engine::Colour colour);

  std::vector<engine::Solid> OnNorth() const { return OnSide(180); }
  std::vector<engine::Solid> OnWest() const { return OnSide(90); }

 private:
  float NextBlockWidth(float remaining);
  std::vector<engine::Solid> OnSide(float yaw) const;  // 0 is the south, 90 the west, 180 the north
};

}  // namespace world
