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

// Widths are random, but no block is so narrow that it looks like a splinter.
float StoneFace::NextBlockWidth(float remaining) {
  constexpr float narrowest = 0.9f, widest = 1.5f;
  const bool isLast = remaining < widest;
  if (isLast) return remaining;
  const bool isLastButOne = remaining < widest + narrowest;
  if (isLastButOne) return remaining * random.Range(0.42f, 0.58f);  // the last two are about equally wide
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

// The face is first moved to the south side of the cell. There, it looks as it was built. Then it is turned around the
// centre of the cell, to the west side or further to the north.
std::vector<Solid> StoneFace::OnWest() const {
  return TurnedFromSouth(90);
}
std::vector<Solid> StoneFace::OnNorth() const {
  return TurnedFromSouth(180);
}

std::vector<Solid> StoneFace::TurnedFromSouth(float yaw) const {
  const Matrix toSouth = Matrix::FromTransform({0, 0, -Half}, {});
  const Matrix turn = Matrix::FromTransform({}, engine::Rotation::Euler(0, yaw, 0));
  std::vector<Solid> turned;
  for (const Solid& solid : solids) turned.push_back(solid.Transformed(turn * toSouth));
  return turned;
}

// Each row has one block at the corner that belongs to both faces. It is long on one face and short on the other,
// alternating from row to row. Seen from above:
//
//    +-------+--- - -
//    | block | north        The block is `lengthOnNorth` wide
//    +-------+--- - -       and `lengthOnWest` deep.
//    | west  |
void AddCornerRows(PieceBuilder& piece, std::span<const float> heights) {
  constexpr float half = PieceBuilder::Half;
  float bottom = 0;
  bool isLongOnNorth = piece.random.Next(2) == 0;
  for (const float height : heights) {
    const float length = piece.random.Range(1.0f, 1.4f);
    const float lengthOnNorth = isLongOnNorth ? length : blockDepth;
    const float lengthOnWest = isLongOnNorth ? blockDepth : length;

    // The rows leave space for the block. If you look at the north side, the corner is at the right end of the row. If
    // you look at the west side, it is at the left end.
    StoneFace north(piece.colours, piece.random.Next());
    StoneFace west(piece.colours, piece.random.Next());
    north.AddRow(-half, half - lengthOnNorth, bottom, height);
    west.AddRow(-half + lengthOnWest, half, bottom, height);
    piece.Add(north.OnNorth());
    piece.Add(west.OnWest());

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

void AddCornerLedge(PieceBuilder& piece, const Ledge& ledge, float overhang, engine::Colour colour) {
  constexpr float half = PieceBuilder::Half;
  const FloorArea alongNorth{.west = -half - ledge.outwards,
                             .east = half + overhang,
                             .south = half - ledge.inwards,
                             .north = half + ledge.outwards};
  piece.AddBlock(alongNorth, ledge.bottom, ledge.top, ledge.bevel, colour);

  // This bar ends inside the other one. It is a little lower and further in, because surfaces in the same plane would
  // flicker.
  constexpr float step = 0.01f;
  const FloorArea alongWest{
      .west = -half - ledge.outwards + step, .east = -half + ledge.inwards, .south = -half - overhang, .north = half};
  piece.AddBlock(alongWest, ledge.bottom, ledge.top - step, ledge.bevel, colour);
}

}  // namespace world
