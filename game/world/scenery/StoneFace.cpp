#include "game/world/scenery/StoneFace.h"

namespace world {

using engine::Box;
using engine::Matrix;
using engine::Solid;
using engine::Vector3;

namespace {

constexpr float blockDepth = 0.6f, blockBevel = 0.07f;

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
    solids.push_back(MakeBlock(block, blockBevel, WallColour()).Facing(-engine::forward));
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
  constexpr float thickness = 0.1f;  // any: only the front of the box is kept
  const engine::Vector2 middle = area.Centre();
  const Box box{.centre = {middle.x, middle.y, z + thickness / 2}, .size = {area.width, area.height, thickness}};
  solids.push_back(MakeBlock(box, 0, colour).Facing(-engine::forward));
}

std::vector<Solid> StoneFace::OnFront() const {
  return Turned(180);
}
std::vector<Solid> StoneFace::OnLeft() const {
  return Turned(90);
}

// Moves the face to the side of the cell at -z, where you look at it in the direction of +z. Then turns it around the
// centre of the cell.
std::vector<Solid> StoneFace::Turned(float yaw) const {
  const Matrix toEdge = Matrix::FromTransform({0, 0, -Half}, {});
  const Matrix turn = Matrix::FromTransform({}, engine::Rotation::Euler(0, yaw, 0));
  std::vector<Solid> turned;
  for (const Solid& solid : solids) turned.push_back(solid.Transformed(turn * toEdge));
  return turned;
}

// Each row has one block that belongs to both faces. It is long on one face and short on the other, alternating from
// row to row.
void AddCornerRows(PieceBuilder& piece, std::span<const float> heights) {
  constexpr float half = PieceBuilder::Half;
  float bottom = 0;
  bool isLongOnFront = piece.random.Next(2) == 0;
  for (const float height : heights) {
    const float length = piece.random.Range(1.0f, 1.4f);
    const float lengthOnFront = isLongOnFront ? length : blockDepth;
    const float lengthOnLeft = isLongOnFront ? blockDepth : length;

    // If you look at the front, the corner is at its right end. If you look at the left side, it is at the left end.
    StoneFace front(piece.colours, piece.random.Next());
    StoneFace left(piece.colours, piece.random.Next());
    front.AddRow(-half, half - lengthOnFront, bottom, height);
    left.AddRow(-half + lengthOnLeft, half, bottom, height);
    piece.Add(front.OnFront());
    piece.Add(left.OnLeft());

    constexpr float gap = 0.03f, outwards = 0.01f;
    piece.AddBlock(Box::Between({-half - outwards, bottom + 0.02f, half - lengthOnLeft + gap},
                                {-half + lengthOnFront - gap, bottom + height - 0.02f, half + outwards}),
                   blockBevel, piece.WallColour());
    bottom += height;
    isLongOnFront = !isLongOnFront;
  }
}

void AddCornerLedge(PieceBuilder& piece, const Ledge& ledge, float overhang, engine::Colour colour) {
  constexpr float half = PieceBuilder::Half;
  const float front = half + ledge.outwards, left = -half - ledge.outwards;
  piece.AddBlock(Box::Between({left, ledge.bottom, half - ledge.inwards}, {half + overhang, ledge.top, front}),
                 ledge.bevel, colour);
  // The bars overlap at the corner. The second one is a little lower and further in, because surfaces in the same plane
  // would flicker.
  constexpr float step = 0.01f;
  piece.AddBlock(
      Box::Between({left + step, ledge.bottom, -half - overhang}, {-half + ledge.inwards, ledge.top - step, half}),
      ledge.bevel, colour);
}

}  // namespace world
