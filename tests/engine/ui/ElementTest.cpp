/*
 * Checks where elements are placed, how the canvas scales with the window and how rows arrange
 * their children. Anchors, sizes and positions are set in canvas units, and the results are read
 * from the element itself, from its corners in pixels or from its object after a frame. The
 * window's size is shared by all tests, so those that change it set it back to 1280 by 720 at the
 * end.
 */
#include "engine/ui/Element.h"

#include "engine/render/device/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RowOrColumn.h"
#include "tests/support/TestInterface.h"

using engine::Element;
using engine::Rect;
using engine::Vector2;
using engine::Vector3;

namespace {

// An element that counts how often a layout asks for its content size.
struct Sign : Element {
  // The comma operator counts the query first and then returns the size. The counter is mutable
  // because this method is const.
  Vector2 ContentSize() const override { return ++sizeQueries, content; }
  void SetContent(Vector2 value) { Change(content, value); }
  Vector2 content{40, 20};
  mutable int sizeQueries = 0;
};

}  // namespace

TEST(ElementTest, PositionIsKnownBeforeTheFirstFrameAndWhileInactive) {
  TestInterface ui;
  Element& panel = ui.AddElement("panel");
  panel.SetAnchorMin({0, 0});
  panel.SetAnchorMax({1, 0.5f});
  panel.SetSize({-100, 0});  // 50 narrower on each side
  Element& corner = ui.AddElement("corner", &panel);
  corner.SetAnchors({1, 1});
  Set(corner, "pivot", "1 1");
  corner.SetSize({20, 10});
  corner.Owner().SetActive(false);

  // Anchored to the full width and the lower half of 1280 by 720, the panel measures 1280 - 100 =
  // 1180 by 360. The rectangle is relative to its centre.
  EXPECT_EQ(panel.Local(), (Rect{-590, -180, 1180, 360}));
  // The panel's upper right corner is at (1230, 360). The small element hangs there by its own
  // upper right corner and so reaches 20 to the left and 10 down.
  EXPECT_EQ(corner.Corners()[0], (Vector3{1210, 350, 0}));
  EXPECT_EQ(corner.Corners()[2], (Vector3{1230, 360, 0}));

  engine::Screen::Resize({2560, 1440});
  EXPECT_EQ(corner.Corners()[2], (Vector3{2460, 720, 0})) << "positions are in pixels";
  EXPECT_EQ(corner.Local().Size(), (Vector2{20, 10})) << "sizes are in canvas units";
  engine::Screen::Resize({1280, 720});
}

TEST(ElementTest, CanvasIsNeverSmallerThanTheDesignSize) {
  TestInterface ui;
  // The smaller of the two ratios to 1280 by 720 sets the scale. A window of 960 by 720 has 0.75
  // and 1, so its canvas is 960 / 0.75 = 1280 by 720 / 0.75 = 960 units.
  const struct {
    Vector2 pixels, units;  // sizes of the window and of the canvas
  } cases[] = {{{2560, 1440}, {1280, 720}}, {{1920, 720}, {1920, 720}}, {{960, 720}, {1280, 960}}};
  for (const auto& [pixels, units] : cases) {
    engine::Screen::Resize(pixels);
    EXPECT_EQ(ui.canvas->Area().Size(), units);
    // The painter works out its size from the pixels on its own and has to agree with the canvas.
    engine::Painter painter;
    painter.Start(pixels);
    EXPECT_EQ(painter.Size(), units);
  }
  engine::Screen::Resize({1280, 720});
}

TEST(ElementTest, ObjectStaysWithItsElement) {
  TestInterface ui;
  Element& parent = ui.AddElement("parent");
  Element& sign = ui.AddElement("sign", &parent);
  sign.SetPosition({60, 40});
  ui.Frames();
  // The parent is in the centre of the window, so this is (640 + 60, 360 + 40).
  EXPECT_EQ(sign.Owner().Position(), (Vector3{700, 400, 0}));
  sign.Owner().SetPosition({1, 2, 0});
  ui.Frames();
  EXPECT_EQ(sign.Owner().Position(), (Vector3{700, 400, 0})) << "only the element decides where it is";
  parent.SetPosition({100, 0});
  ui.Frames();
  EXPECT_EQ(sign.Owner().Position(), (Vector3{800, 400, 0}));
}

TEST(LayoutTest, RowDistributesSpaceAmongActiveChildren) {
  TestInterface ui;
  Element& row = ui.AddElement("row");
  row.SetSize({300, 50});
  auto& layout = row.Owner().Add<engine::Row>();
  Set(layout, "spacing", "10 0");
  Element* cells[3];
  for (Element*& cell : cells) {
    cell = &ui.AddElement("cell", &row);
    cell->SetSize({40, 40});
  }
  const auto leftEdges = [&] {
    ui.Frames();
    std::vector<float> edges;
    for (Element* cell : cells) edges.push_back(cell->LocalIn(row).x);
    return edges;
  };
  // Three cells of 40 and two gaps of 10 take 140 units, so the first begins at -70.
  EXPECT_EQ(leftEdges(), (std::vector<float>{-70, -20, 30})) << "centred";

  // Takes all the space that is left: 300 - 2 * 40 - 2 * 10 = 200.
  cells[1]->SetFlexible({1, 0});
  EXPECT_EQ(leftEdges(), (std::vector<float>{-150, -100, 110}));
  EXPECT_EQ(cells[1]->Local().width, 200);

  cells[0]->Owner().SetActive(false);
  EXPECT_EQ(leftEdges()[1], -150) << "inactive elements take no space";

  // The first cell returns, but a disabled layout no longer moves anything. Otherwise the second
  // cell would go back to -100.
  layout.SetEnabled(false);
  cells[0]->Owner().SetActive(true);
  EXPECT_EQ(leftEdges()[1], -150);
}

TEST(LayoutTest, LayoutIsOnlyUpdatedAfterChanges) {
  TestInterface ui;
  Element& outer = ui.AddElement("outer");
  outer.SetSize({300, 50});
  outer.Owner().Add<engine::Row>();
  Element& inner = ui.AddElement("inner", &outer);
  inner.Owner().Add<engine::Row>();
  Sign& sign = ui.AddElement<Sign>("sign", &inner);
  Element& last = ui.AddElement("last", &outer);
  last.SetSize({60, 20});
  // The left edge. The row is centred, so a sign of 40 and `last` with its 60 extend from -50 to 50.
  const auto lastEdge = [&] {
    ui.Frames(3);
    return last.LocalIn(outer).x;
  };
  EXPECT_EQ(lastEdge(), -10);
  const int sizeQueries = sign.sizeQueries;
  ui.Frames(10);
  EXPECT_EQ(sign.sizeQueries, sizeQueries) << "nothing has changed";

  // The content is now 100 + 60 = 160 wide and starts at -80, which puts the last element at -80 +
  // 100 = 20.
  sign.SetContent({100, 20});
  EXPECT_EQ(lastEdge(), 20) << "the outer row follows changes in an inner row";
  last.Owner().SetLocalPosition({7, 7, 0});
  EXPECT_EQ(lastEdge(), 20) << "the layout undoes manual changes";
  last.Owner().SetSiblingIndex(0);
  EXPECT_EQ(lastEdge(), -80);
  sign.Owner().SetActive(false);
  // The inner row has no active child now and stays 100 wide. The new width of 200 counts only
  // when the sign is back: (200 + 60) / 2 = 130 to the left of the centre.
  sign.SetContent({200, 20});
  EXPECT_EQ(lastEdge(), -80) << "an empty row keeps its size";
  sign.Owner().SetActive(true);
  EXPECT_EQ(lastEdge(), -130) << "changes made while hidden count once it is visible";

  // The outer row now stretches with the canvas. Positions within it are measured from its centre
  // and don't change, while the pixels do: 1680 / 2 - 130 = 710.
  outer.SetAnchorMin({0, 0.5f});
  outer.SetAnchorMax({1, 0.5f});
  outer.SetSize({0, 50});
  EXPECT_EQ(lastEdge(), -130);
  EXPECT_EQ(outer.Local().width, 1280);
  engine::Screen::Resize({1680, 720});
  EXPECT_EQ(lastEdge(), -130);
  EXPECT_EQ(last.Corners()[0].x, 710) << "it stays centred on a wider screen";
  engine::Screen::Resize({1280, 720});
}
