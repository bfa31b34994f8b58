/*
 * Fills a list with ShowEach several times and checks which rows are visible, in which order and
 * how many exist in the end.
 */
#include "game/ui/controls/ShowEach.h"

#include "engine/ui/Label.h"
#include "tests/support/TestInterface.h"

TEST(ShowEachTest, EachItemGetsARowBelowTheHeading) {
  TestInterface ui;
  engine::Object& list = ui.canvas->Owner().AddChild("list");
  list.AddChild("heading").Add<engine::Label>().SetText("Bag:");
  const engine::Ref<engine::Label> pattern = list.AddChild("row").Add<engine::Label>();
  const auto shown = [&](const std::vector<std::string>& items) {
    ui::ShowEach(pattern, items, [](engine::Label& row, const std::string& item) { row.SetText(item); });
    std::string all;
    // Rows left over from a longer list are inactive and add nothing to the text.
    for (auto& child : list.Children()) all += child->Active() ? child->Need<engine::Label>().Text() + " " : "";
    return all;
  };
  EXPECT_EQ(shown({"axe", "ring", "boots"}), "Bag: axe ring boots ");
  EXPECT_EQ(shown({}), "Bag: ");
  EXPECT_EQ(shown({"bow", "quiver"}), "Bag: bow quiver ");
  // The heading and three rows. The pattern serves as the first row itself, so just two copies
  // were added.
  EXPECT_EQ(list.ChildCount(), 4) << "rows are reused";
}
