/*
 * Checks the text of a timer and that its row is hidden at zero.
 */
#include "game/ui/controls/TimerView.h"

#include "engine/scene/Description.h"
#include "tests/support/TestInterface.h"

TEST(TimerViewTest, TimerShowsTheRemainingTimeAndThenHides) {
  TestInterface screen;
  engine::Object& row = screen.AddElement("timer").Owner();
  auto& label = screen.AddElement<engine::Label>("Text", row.Get<engine::Element>());
  auto& timer = row.Add<ui::TimerView>();
  timer.Class().FindField("text")->Read(timer, "Text");
  timer.Class().FindField("timeFormat")->Read(timer, "TwoNumbersOnly");

  timer.RefreshTimer(std::chrono::minutes(61));
  EXPECT_EQ(label.Text(), "1h 1m");
  timer.RefreshTimer(std::chrono::seconds(0));
  EXPECT_FALSE(row.Active());
  // The timer has switched its own row off, so a new time must switch it on again as well as
  // change the text.
  timer.RefreshTimer(std::chrono::seconds(5));
  EXPECT_TRUE(row.Active());
  EXPECT_EQ(label.Text(), "5s");
}
