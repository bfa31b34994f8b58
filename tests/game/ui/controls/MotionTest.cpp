/*
 * Plays motions on a label and checks its place and colour at chosen moments, as well as when the
 * callback runs. Add configures a motion by field names, and time only passes through ui.Seconds,
 * so each expected value follows from the sum of the waits.
 */
#include "game/ui/controls/Motion.h"

#include "engine/scene/Description.h"
#include "engine/ui/Label.h"
#include "tests/support/TestInterface.h"

using ui::Motion;

namespace {

struct MotionTest : testing::Test {
  // Every motion takes 0.5 seconds and is called "come". The label is inactive while the fields
  // are set, so the motion doesn't become active half configured.
  Motion& Add(const char* property, const char* from, const char* to, const char* delay = "0") {
    label.Owner().SetActive(false);
    Motion& motion = label.Owner().Add<Motion>();
    for (auto [field, text] : {std::pair{"property", property},
                               {"from", from},
                               {"to", to},
                               {"time", "0.5"},
                               {"delay", delay},
                               {"name", "come"}})
      motion.Class().FindField(field)->Read(motion, text);
    label.Owner().SetActive(true);
    return motion;
  }
  TestInterface ui;
  engine::Label& label = ui.AddElement<engine::Label>("label");
};

}  // namespace

TEST_F(MotionTest, MotionAnimatesFromStartToEnd) {
  Motion& motion = Add("Place", "0 0", "100 0", "0.2");
  int ended = 0;
  motion.Play([&] { ++ended; });
  EXPECT_EQ(label.Position().x, 0);
  ui.Seconds(0.2);
  EXPECT_EQ(label.Position().x, 0) << "the delay isn't over";
  // Now 0.45 seconds have passed, 0.2 of them as delay, so the motion is halfway through its time.
  // An even pace would give 50, while easing out has already covered about 75.
  ui.Seconds(0.25);
  EXPECT_NEAR(label.Position().x, 75, 6) << "easing out";
  ui.Seconds(0.3);
  EXPECT_EQ(label.Position().x, 100);
  EXPECT_EQ(ended, 1);
}

TEST_F(MotionTest, CallbackRunsOnceTheLastMotionOfAGroupHasEnded) {
  Add("Place", "0 -16", "0 0");
  Add("Colour", "#FF0000", "#00FF00", "0.5");
  int ended = 0;
  Motion::PlayAll(ui.canvas->Owner(), "come", [&] { ++ended; });
  EXPECT_EQ(label.Position(), (engine::Vector2{0, -16}));
  // The first motion ends after 0.5 seconds, the second after 0.5 + 0.5 = 1. At 0.7 the label has
  // arrived but the callback must still wait, and at 1.2 both are over.
  ui.Seconds(0.7);
  EXPECT_EQ(label.Position(), (engine::Vector2{0, 0}));
  EXPECT_EQ(ended, 0);
  ui.Seconds(0.5);
  EXPECT_EQ(label.Tint(), engine::Colour::FromHex("#00FF00"));
  EXPECT_EQ(ended, 1);
  Motion::PlayAll(ui.canvas->Owner(), "go", [&] { ++ended; });
  EXPECT_EQ(ended, 2) << "ends immediately if there is no such motion";
}
