/*
 * Checks that a name too long for its space scrolls after a pause, together with a copy that
 * follows it, and that pressing it makes it faster. The constants below give the expected timing,
 * so the positions are calculated from them.
 */
#include "game/ui/controls/ScrollingName.h"

#include "tests/support/TestInterface.h"

namespace {

// A name in a space that is 150 units wide.
struct ScrollingNameTest : testing::Test {
  ScrollingNameTest() {
    // The line stays inactive until its sizes, text and field are set.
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
  ui::ScrollingName& running = line.Owner().Add<ui::ScrollingName>();
  static constexpr float pause = 3, gap = 40;          // seconds, and units between the text and its copy
  static constexpr float speed = 30, heldSpeed = 450;  // units per second
};

}  // namespace

TEST_F(ScrollingNameTest, OnlyLongTextScrolls) {
  ui.Seconds(pause - 0.1f);
  EXPECT_EQ(text.Position().x, 0) << "it pauses at the start";
  // Completes the pause of 3 seconds and adds 2 seconds of scrolling, which is 60 units.
  ui.Seconds(0.1f + 2);
  EXPECT_NEAR(text.Position().x, -2 * speed, 1);
  const engine::Object& copy = line.Owner().Child(1);
  EXPECT_NEAR(copy.Need<engine::Element>().Position().x, text.Position().x + text.ContentSize().x + gap, 1);
  text.SetText("Bob");
  ui.Seconds(5);
  EXPECT_EQ(text.Position().x, 0);
  EXPECT_FALSE(copy.Active());
}

TEST_F(ScrollingNameTest, PressedTextScrollsFasterAndPausesAtEachStart) {
  running.OnPointerDown({});
  // The press doesn't wait for the pause to end: 0.2 seconds at 450 units per second are 90 units.
  ui.Seconds(0.2);
  EXPECT_NEAR(text.Position().x, -0.2f * heldSpeed, 1);
  running.OnPointerUp({});
  // The position is negative, so adding it subtracts the way already covered.
  const float distanceLeft = text.ContentSize().x + gap + text.Position().x;
  // About 2.8 seconds of the first pause are left, so the text arrives early and has been resting
  // for some 1.2 seconds at the end. That is less than the next pause, so it is still at 0.
  ui.Seconds(pause + distanceLeft / speed + 1);  // the first pause wasn't over yet
  EXPECT_EQ(text.Position().x, 0);
}
