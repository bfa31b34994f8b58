/*
 * Scrolls a grid that has cells just for the rows in view and a few spare ones, and checks which
 * number appears where. Show fills it with the numbers from 0 and counts the updates of cells, and
 * At reads the text at a point of the view. The column is the number modulo 3 and the row is the
 * number divided by 3, so expected positions can be worked out by hand.
 */
#include "game/ui/controls/ScrolledGrid.h"

#include <numeric>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "tests/support/TestInterface.h"

namespace {

// 3 columns in a view of 300 x 200 units. A row is 50 units high.
struct ScrolledGridTest : testing::Test {
  ScrolledGridTest() {
    engine::Object& root = ui.AddElement("view").Owner();
    root.Need<engine::Element>().SetSize({300, 200});
    engine::Object& content = root.AddChild("content");
    auto& element = content.Add<engine::Element>();
    element.SetSize({300, 10});
    element.SetAnchors({0.5f, 1});
    Set(element, "pivot", ".5 1");
    auto& scroll = root.Add<engine::ScrollRect>();
    Set(scroll, "content", "content");
    content.AddChild("cell").Add<engine::Label>().Owner().Add<engine::Button>();
    grid = &content.Add<ui::ScrolledGrid>();
    Set(*grid, "cell", "100 50");
  }
  void Show(int amount) {
    std::vector<int> numbers(static_cast<size_t>(amount));
    std::iota(numbers.begin(), numbers.end(), 0);
    grid->ShowEach<engine::Label>(std::move(numbers), [this](engine::Label& cell, int number) {
      ++updates;
      cell.SetText(std::to_string(number));
    });
    // The tests read positions right after Show, so the grid first gets its frames to lay out the
    // cells.
    ui.Frames();
  }
  // The text at a position in the view, measured from its top left.
  std::string At(engine::Vector2 position) const {
    // The view is centred on the screen at 640, 360, where y points up, so its top left is at 490,
    // 460. For example, 150, 75 lies in the second column and second row, which is number 4.
    const engine::Vector2 point{640 - 150 + position.x, 360 + 100 - position.y};
    // Spare cells may be inactive and still hold an old text, so those are passed over.
    for (auto& cell : grid->Owner().Children()) {
      const auto& label = cell->Need<engine::Label>();
      if (cell->Active() && label.Contains(point)) return label.Text();
    }
    return "";
  }

  TestInterface ui;
  ui::ScrolledGrid* grid;
  int updates = 0;
};

}  // namespace

TEST_F(ScrolledGridTest, OnlyVisibleCellsAreCreatedAndUpdated) {
  Show(900);
  EXPECT_EQ(grid->Owner().ChildCount(), 18) << "four visible rows and two spare ones";
  EXPECT_EQ(updates, 18);
  EXPECT_EQ(At({150, 75}), "4");

  grid->ScrollIntoView(500);
  ui.Frames();
  EXPECT_EQ(At({250, 175}), "500") << "at the bottom edge";
  EXPECT_EQ(grid->Owner().ChildCount(), 18);

  updates = 0;
  // Number 503 is in the row below 500. The grid moves up by one row, so 500 goes from 175 to 125,
  // and the cells for 501 to 503 are the ones filled anew.
  grid->ScrollIntoView(503);
  ui.Frames();
  EXPECT_EQ(updates, 3) << "one more row";
  EXPECT_EQ(At({250, 125}), "500");
  ASSERT_TRUE(grid->CellOf(503));
  EXPECT_EQ(grid->CellOf(4), nullptr);

  int pressed = -1;
  const auto connection = grid->onPress.Connect([&](int index) { pressed = index; });
  engine::Click(*grid->CellOf(503));
  EXPECT_EQ(pressed, 503);
}

TEST_F(ScrolledGridTest, GridStaysInViewWhenItShrinks) {
  Show(900);
  grid->ScrollIntoView(899);
  Show(14);
  // 14 numbers need five rows or 250 units, so the grid can be scrolled by at most 50 in a view of
  // 200. The last row then lies between 150 and 200.
  EXPECT_EQ(At({150, 175}), "13") << "the last of five rows";
  Show(2);
  EXPECT_EQ(At({50, 25}) + At({150, 25}) + At({250, 25}), "01");
  Show(0);
  EXPECT_EQ(At({50, 25}), "");
}

TEST_F(ScrolledGridTest, PaddingAppearsAboveTheFirstRow) {
  Set(*grid, "paddingMax", "0 120");  // right and top
  Show(30);
  EXPECT_EQ(At({50, 145}), "0");
  // Number 8 is in the third row, which ends at 120 + 150 = 270, so the grid scrolls by 70. The
  // first row moves from 120 to 50, and its middle from 145 to 75.
  grid->ScrollIntoView(8);
  ui.Frames();
  EXPECT_EQ(At({50, 75}), "0") << "although the grid has scrolled by more than a row";
  grid->ScrollIntoView(29);
  // Scrolling back to the first row has to bring the whole padding into view again, not just the
  // row itself.
  grid->ScrollIntoView(0);
  ui.Frames();
  EXPECT_EQ(At({50, 145}), "0") << "as before the first scrolling";
}
