/*
 * Checks how clips are read from text and how the animator plays them. The clip tests write a
 * small file and look at the interpolated keys or at the error. The others put an animator with
 * the "creature" plan into a test world, change its parameters or triggers, let frames pass and
 * then read its state, length, events or pose. A change of parameters is followed by at least one
 * frame before the state is checked.
 */
#include "engine/animation/Animator.h"

#include <fstream>

#include "engine/assets/Models.h"
#include "engine/scene/Description.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestWorld.h"

using engine::Clip;
using engine::Vector3;

namespace {

Clip ReadClipFrom(const std::string& text) {
  const TempFolder folder;
  // The temporary stream closes at the end of this statement, so the text is on disk before
  // ReadClip opens the file.
  std::ofstream(folder.path / "clip.txt") << text;
  return engine::ReadClip(folder.path / "clip.txt");
}

// Records the footstep events of the clips in order, each number followed by a space. Clips reach
// Step by the name "HitFootSteps".
struct Feet : engine::Component {
  std::string steps;
  void Step(const std::string& number) { steps += number + " "; }
  static void Describe(engine::Description<Feet>& d) { d.AddFunction("HitFootSteps", &Feet::Step); }
};

}  // namespace

TEST(ClipTest, KeyframesAreInterpolatedWithTheirEasing) {
  const Clip clip = ReadClipFrom(R"(
    arm:
      0    turn 0 0 0
      .5   turn 90 0 0 shift 0 1 0  even
      1    turn 0 0 0 accelerating
  )");
  const Clip::Track& arm = clip.tracks.at(0);
  const auto tilt = [&](float time) { return arm.At(time).turn.EulerAngles().x; };
  EXPECT_NEAR(tilt(0.25f), 45, 0.01f);
  // The easing in a key applies to the way towards that key. Halfway from 90 to 0, accelerating
  // has covered 0.5 * 0.5 = 0.25 of the way: 90 - 22.5 = 67.5.
  EXPECT_NEAR(tilt(0.75f), 67.5f, 0.01f) << "slow at first";
  EXPECT_EQ(arm.At(1).shift, Vector3(0, 1, 0)) << "values missing in a key stay the same";
}

TEST(ClipTest, ErrorsNameTheBrokenLine) {
  try {
    ReadClipFrom("length 1\narm:\n  .5 turn 1 2");
    FAIL();
  } catch (const std::exception& error) {
    // The broken key is on the third line and has only two of the three numbers of a turn.
    EXPECT_NE(std::string(error.what()).find("clip.txt:3: expected a number at the end of the line"),
              std::string::npos);
  }
}

struct AnimatorTest : testing::Test {
  TestWorld world;
  engine::Object& object = world.Add("dwarf");
  Feet& feet = object.Add<Feet>();
  engine::Animator* animator = nullptr;

  AnimatorTest() {
    // The object is inactive while the animator is set up, so that its plan and clips are known
    // when activation starts the spawn animation.
    object.SetActive(false);
    animator = &object.Add<engine::Animator>();
    animator->plan = "creature";  // the state machine that chooses the clips
    animator->clips = {"dwarf", "biped"};
    object.SetActive(true);
  }
};

TEST_F(AnimatorTest, SpawnAnimationPlaysAtEachActivation) {
  EXPECT_EQ(animator->State(), "base.spawn");
  EXPECT_GT(animator->Length(), 0.3f);
  world.Seconds(1);
  EXPECT_EQ(animator->State(), "base.idle");
  object.SetActive(false);
  object.SetActive(true);
  EXPECT_EQ(animator->State(), "base.spawn");
}

TEST_F(AnimatorTest, ParametersAndTriggersChangeTheState) {
  world.Seconds(1);
  animator->Set("moving", true);
  world.Frames();
  EXPECT_EQ(animator->State(), "base.move");
  animator->Set("attack_speed", 0.5f);
  animator->SetTrigger("attack");
  world.Frames();
  EXPECT_EQ(animator->State(), "base.attack");
  // At a speed of 0.5, the state lasts 1 / 0.5 = 2 times as long as its clip.
  EXPECT_NEAR(animator->Length(), 2 * animator->FindClip("attack00")->length, 1e-4f);
}

TEST_F(AnimatorTest, LongFramesRaiseEveryEvent) {
  world.Seconds(1);
  animator->Set("moving", true);
  world.Frames();
  // Drops the steps from before the long frame, so that only those raised by Advance are compared.
  feet.steps.clear();
  const float cycle = animator->Length();
  animator->Advance(cycle * 2);
  EXPECT_EQ(feet.steps, "2 1 2 1 ") << "foot 1 has already taken its first step";
}

TEST_F(AnimatorTest, InterruptedBlendContinuesFromTheVisiblePose) {
  const engine::Model& dwarf = engine::Models::Shipped().Get("heroes/dwarf");
  const auto arm = static_cast<size_t>(FindPart(dwarf.Skeleton(), "armR"));
  std::vector<engine::PartPose> before, after;
  animator->Play("base.attack", 0.3f);  // with the axe over his head
  animator->Pose(dwarf, before);        // blends need a pose that was visible
  animator->Set("moving", true);
  world.Frames();
  // Replaces the first pose with the one visible just before the new attack. One frame later, the
  // arm may not have jumped far from it.
  animator->Pose(dwarf, before);
  animator->SetTrigger("attack");
  world.Frames();
  animator->Pose(dwarf, after);
  EXPECT_LT(engine::Angle(before[arm].turn, after[arm].turn), 60)
      << "the axe is still on its way down, not 150 degrees away";
}
