#include "game/world/scenery/StoneFace.h"

namespace world {

using engine::Box;
using engine::Matrix;
using engine::Solid;
using engine::Vector3;

namespace {

constexpr float blockDepth = 0.6f, blockBevel = 0.07f;

// Leaves out the sides that nobody can see, because they are in the wall.
Solid OnlyFront(Solid solid) {
  return std::move(solid).Facing(-engine::forward);
}

}  // namespace

void StoneFace::AddRows(std::span<const float> heights) {
  float bottom = 0;
  for (const float height : heights) {
    AddRow(-Half, Half, bottom, height);
    bottom += height;
  }
}

void StoneFace::AddRow(float left, float right, float bottom, float height) {
  constexpr float gap = 0.02f;
  for (float x = left; x < right - 0.01f;) {
    const float width = NextBlockWidth(right - x);
    const float offset = OffsetStep * static_cast<float>(random.Next(-6, 7));
    const Box block{.centre = {x + width / 2, bottom + height / 2, blockDepth / 2 + offset},
                    .size = {width - gap, height - gap, blockDepth}};
    solids.push_back(OnlyFront(MakeBlock(block, blockBevel, WallColour())));
    x += width;
  }
}

// Widths are random, but no block may be so narrow that it looks like a splinter.
float StoneFace::NextBlockWidth(float remaining) {
  constexpr float narrowest = 0.9f, widest = 1.5f;
  if (remaining < widest) return remaining;  // the last block
  const bool mayLeaveSplinter = remaining < widest + narrowest;
  if (mayLeaveSplinter) return remaining * random.Range(0.42f, 0.58f);  // about half; the last block gets the rest
  return random.Range(narrowest, widest);
}

void StoneFace::AddLedge(const Ledge& ledge, float overhang, engine::Colour colour) {
  AddBlock(Box::Between({-Half - overhang, ledge.bottom, -ledge.outwards}, {Half + overhang, ledge.top, ledge.inwards}),
           ledge.bevel, colour);
}

void StoneFace::AddPanel(const engine::Rect& area, float z, engine::Colour colour) {
  constexpr float thickness = 0.1f;  // any value will do, as only the front of the box remains
  const engine::Vector2 middle = area.Centre();
  const Box box{.centre = {middle.x, middle.y, z + thickness / 2}, .size = {area.width, area.height, thickness}};
  solids.push_back(OnlyFront(MakeBlock(box, 0, colour)));
}

// As it was built, the face is seen from the south (-z). So it is first moved to the south side of the cell. Then it is
// turned clockwise around the centre of the cell: a quarter turn to the west side, or a half turn to the north side.
std::vector<Solid> StoneFace::TurnedFromSouth(float yaw) const {
  const Matrix toSouthSide = Matrix::FromTransform({0, 0, -Half}, {});
  const Matrix turn = Matrix::FromTransform({}, engine::Rotation::Euler(0, yaw, 0));
  std::vector<Solid> turned;
  for (const Solid& solid : solids) turned.push_back(solid.Transformed(turn * toSouthSide));
  return turned;
}

// In each row, the block at the corner belongs to both faces. It is long on one face and short on the other,
// alternating from row to row:
//
//    +-------+--- - -
//    | block | north face
//    +-------+--- - -
//    | west  |
//      face
void AddCornerRows(PieceBuilder& piece, std::span<const float> heights) {
  constexpr float half = PieceBuilder::Half;
  float bottom = 0;
  bool isLongOnNorth = piece.random.Next(2) == 0;
  for (const float height : heights) {
    const float length = piece.random.Range(1.0f, 1.4f);
    const float lengthOnNorth = isLongOnNorth ? length : blockDepth;
    const float lengthOnWest = isLongOnNorth ? blockDepth : length;

    // The other blocks leave space for it: at the right end of the north face, as you see it when you stand in front of
    // it, and at the left end of the west face.
    StoneFace north(piece.colours, piece.random.Next());
    StoneFace west(piece.colours, piece.random.Next());
    north.AddRow(-half, half - lengthOnNorth, bottom, height);
    west.AddRow(-half + lengthOnWest, half, bottom, height);
    piece.Add(north.OnNorth());
    piece.Add(west.OnWest());

    // There are gaps around the block, and it sticks out a little.
    constexpr float gapBeside = 0.03f, gapAbove = 0.02f, outwards = 0.01f;
    const FloorArea block{.west = -half - outwards,
                          .east = -half + lengthOnNorth - gapBeside,
                          .south = half - lengthOnWest + gapBeside,
                          .north = half + outwards};
    piece.AddBlock(block, bottom + gapAbove, bottom + height - gapAbove, blockBevel, piece.WallColour());
    bottom += height;
    isLongOnNorth = !isLongOnNorth;
  }
}

// Consists of two bars. Both reach the corner, so they overlap there.
void AddCornerLedge(PieceBuilder& piece, const Ledge& ledge, float overhang, engine::Colour colour) {
  constexpr float half = PieceBuilder::Half;
  const FloorArea alongNorth{.west = -half - ledge.outwards,
                             .east = half + overhang,
                             .south = half - ledge.inwards,
                             .north = half + ledge.outwards};
  piece.AddBlock(alongNorth, ledge.bottom, ledge.top, ledge.bevel, colour);

  // In the same plane, they would flicker. So this one is a little lower and doesn't stick out as far.
  constexpr float step = 0.01f;
  const FloorArea alongWest{
      .west = -half - ledge.outwards + step, .east = -half + ledge.inwards, .south = -half - overhang, .north = half};
  piece.AddBlock(alongWest, ledge.bottom, ledge.top - step, ledge.bevel, colour);
}

}  // namespace world
