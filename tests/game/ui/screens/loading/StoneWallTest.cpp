/*
 * Paints a stone wall with a lamp and checks that the result depends on the latest size alone and
 * reaches the upper edge.
 */
#include "game/ui/screens/loading/StoneWall.h"

#include <algorithm>

#include "tests/support/TestInterface.h"

namespace {

// Both an element, so it can be placed on the wall, and a lamp with a light.
struct Lamp : engine::Element, ui::WallLamp {};

// A wall with a lamp in a corner that had these sizes, one after the other.
engine::Painter PaintWall(std::initializer_list<engine::Vector2> sizes) {
  TestInterface ui;
  auto& wall = ui.AddElement<ui::StoneWall>("wall");
  auto& lamp = ui.AddElement<Lamp>("lamp", &wall);
  lamp.light = {1, 1, 1};
  lamp.SetAnchors({0, 0});
  engine::Painter painter;
  for (const engine::Vector2 size : sizes) {
    wall.SetSize(size);
    painter.Start(size);
    wall.Paint(painter);
  }
  return painter;
}

}  // namespace

TEST(StoneWallTest, FillsWindowsOfAnyShape) {
  constexpr engine::Vector2 usual{1280, 720}, tall{1280, 1422};
  const engine::Painter wall = PaintWall({tall});
  // The second wall was painted at the usual size first, so anything kept from then would make it
  // differ.
  EXPECT_TRUE(wall.ShowsSame(PaintWall({usual, tall}))) << "stones and light follow the size";

  const auto highest = std::ranges::max(wall.Vertices(), {}, [](const auto& vertex) { return vertex.position.y; });
  // Positions are measured from the centre, so the upper edge is at 1422 / 2 = 711.
  EXPECT_GT(highest.position.y, tall.y / 2) << "the window cuts off part of the highest row";
}
