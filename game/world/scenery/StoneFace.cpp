#include "game/world/scenery/StoneFace.h"

namespace world {

using engine::Box;
using engine::Matrix;
using engine::Solid;
using engine::Vector3;

namespace {

// Leaves out the sides that nobody can see, because they are in the wall.
Solid OnlyFront(Solid solid) {
  return std::move(solid).Facing(-engine::forward);
}

}  // namespace

void StoneFace::AddRows(std::span<const float> heights) {
  float bottom = 0;
  for (const float height : heights) {
    AddRow(-half, half, bottom, height);
    bottom += height;
  }
}

void StoneFace::AddRow(float left, float right, float bottom, float height) {
  constexpr float gap = 0.02f;
  for (float x = left; x < right - 0.01f;) {
    const float width = NextBlockWidth(right - x);
    const float offset = offsetStep * static_cast<float>(random.Next(-6, 7));
    const Box block{.centre = {x + width / 2, bottom + height / 2, blockDepth / 2 + offset},
                    .size = {width - gap, height - gap, blockDepth}};
    solids.push_back(OnlyFront(MakeBlock(block, blockBevel, WallColour())));
    x += width;
  }
}

// Widths are random. But if the last block simply got the rest of the row, it could be as narrow as a splinter. So the
// last two blocks share the rest about evenly. They may be narrower than the others.
float StoneFace::NextBlockWidth(float remaining) {
  constexpr float min = 0.9f, max = 1.5f;  // for all but the last two blocks
  const bool isLast = remaining < max;
  if (isLast) return remaining;
  const bool isLastButOne = remaining < max + min;
  if (isLastButOne) return remaining * random.Range(0.42f, 0.58f);
  return random.Range(min, max);
}

void StoneFace::AddLedge(const Ledge& ledge, float overhang, engine::Colour colour) {
  AddBlock(Box::Between({-half - overhang, ledge.bottom, -ledge.outwards}, {half + overhang, ledge.top, ledge.inwards}),
           ledge.bevel, colour);
}

void StoneFace::AddPanel(const engine::Rect& area, float depth, engine::Colour colour) {
  constexpr float thickness = 0.1f;  // any value will do, as only the front of the box remains
  const engine::Vector2 middle = area.Centre();
  const Box box{.centre = {middle.x, middle.y, depth + thickness / 2}, .size = {area.width, area.height, thickness}};
  solids.push_back(OnlyFront(MakeBlock(box, 0, colour)));
}

// A face (F) is built through the centre of its cell (+). Then it is moved to the south side, and from there turned
// clockwise to the right one. Seen from above, with north at the top:
//
//   as built     moved     turned by 90 degrees
//                . . .     F . .
//    F + F       . + .     F + .
//                F F F     F . .
std::vector<Solid> StoneFace::OnSide(float yaw) const {
  const Matrix toSouthSide = Matrix::FromTransform({0, 0, -half}, {});
  const Matrix turn = Matrix::FromTransform({}, engine::Rotation::Euler(0, yaw, 0));
  std::vector<Solid> placed;
  for (const Solid& solid : solids) placed.push_back(solid.Transformed(turn * toSouthSide));
  return placed;
}

}  // namespace world
