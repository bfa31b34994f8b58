/*
 * Checks how a text that is too long for its line scrolls, with a copy following it, and how a
 * press speeds it up. The expected positions are worked out from the time that has passed.
 */
#include "game/ui/controls/RunningLine.h"

#include "tests/support/TestInterface.h"

namespace {

// A name in a space that is 150 units wide.
struct RunningLineTest : testing::Test {
  RunningLineTest() {
    line.Owner().SetActive(false);
    line.SetSize({150, 26});
    text.SetAnchorMin({0, 0});
    text.SetAnchorMax({0, 1});
    text.SetPivot({0, 0.5f});
    text.SetText("Широкоплечий Шим");
    text.SetFontSize(20);
    running.Class().FindField("text")->Read(running, "Text");
    line.Owner().SetActive(true);
  }

  TestInterface ui;
  engine::Element& line = ui.AddElement("line");
  engine::Label& text = ui.AddElement<engine::Label>("Text", &line);
  ui::RunningLine& running = line.Owner().Add<ui::RunningLine>();
};

}  // namespace

TEST_F(RunningLineTest, OnlyLongTextScrolls) {
  ui.Seconds(2.9);
  EXPECT_EQ(text.Position().x, 0) << "it pauses at the start";
  ui.Seconds(2.1);
  // Five seconds have passed: 3 of pause, then 2 at 30 units per second. The copy follows 40 units
  // behind the end of the text.
  EXPECT_NEAR(text.Position().x, -60, 1);
  EXPECT_NEAR(line.Owner().Child(1).Need<engine::Element>().Position().x - text.Position().x, text.ContentSize().x + 40,
              1);
  text.SetText("Bob");
  ui.Seconds(5);
  EXPECT_EQ(text.Position().x, 0);
  EXPECT_FALSE(line.Owner().Child(1).Active());
}

TEST_F(RunningLineTest, PressedTextScrollsFasterAndPausesAtEachStart) {
  running.OnPointerDown({});
  ui.Seconds(0.2);
  EXPECT_NEAR(text.Position().x, -90, 1);
  // The whole way is the width plus 40 units, and 90 are done, which leaves the width minus 50 at
  // 450 units per second. The text is then back at its start and pauses there.
  ui.Seconds((text.ContentSize().x - 50) / 450);
  running.OnPointerUp({});
  ui.Seconds(0.1);
  EXPECT_EQ(text.Position().x, 0);
}
