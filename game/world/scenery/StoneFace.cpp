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
    AddRow(-Half, Half, bottom, height);
    bottom += height;
  }
}

void StoneFace::AddRow(float left, float right, float bottom, float height) {
  constexpr float gap = 0.02f;
  for (float x = left; x < right - 0.01f;) {
    const float width = NextBlockWidth(right - x);
    const float offset = OffsetStep * static_cast<float>(random.Next(-6, 7));
    const Box block{.centre = {x + width / 2, bottom + height / 2, BlockDepth / 2 + offset},
                    .size = {width - gap, height - gap, BlockDepth}};
    solids.push_back(OnlyFront(MakeBlock(block, BlockBevel, WallColour())));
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

// If you stand south of a cell and look at it, you see its south side just as the face was built. So the face is moved
// there first. Then the cell is turned clockwise until the face is on the right side: 90 degrees for the west.
std::vector<Solid> StoneFace::OnSide(float yaw) const {
  const Matrix toSouthSide = Matrix::FromTransform({0, 0, -Half}, {});
  const Matrix turn = Matrix::FromTransform({}, engine::Rotation::Euler(0, yaw, 0));
  std::vector<Solid> placed;
  for (const Solid& solid : solids) placed.push_back(solid.Transformed(turn * toSouthSide));
  return placed;
}

}  // namespace world
