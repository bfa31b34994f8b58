/*
 * Checks when an object that hides the hero or the opponent from the camera becomes transparent.
 * TransparencyAfter moves the hero, runs frames and asks for the transparency in each, because
 * asking is what advances the fade. The object and its fade carry over from one call to the next
 * within a test, so the order of the calls matters.
 */
#include "engine/render/components/FadeWhenOccluding.h"

#include "engine/render/components/SinkWithWall.h"
#include "tests/support/TestWorld.h"

namespace {

struct FadeWhenOccludingTest : testing::Test {
  // The camera is above the hero and behind them at negative z, so an object with a slightly
  // negative z can stand in between.
  FadeWhenOccludingTest() { list.camera.position = {0, 12, -8}; }

  // The object's transparency after this many frames. The hero is at (heroX, 0, 0).
  float TransparencyAfter(int frames, float heroX = 0) {
    list.focus = {heroX, 0, 0};
    for (int i = 0; i < frames; ++i) {
      world.Frames();
      object.Transparency(list);  // advances the fade, as drawing does
    }
    // Asking again in the same frame doesn't advance the fade.
    return object.Transparency(list);
  }

  TestWorld world;
  engine::DrawList list;
  engine::FadeWhenOccluding& object = world.Add("Thing").Add<engine::FadeWhenOccluding>();
};

}  // namespace

TEST_F(FadeWhenOccludingTest, ObjectFadesOutAndInWithinAFifthOfASecond) {
  object.height = 4;
  object.Owner().SetPosition({0, 0, -1});
  constexpr float besideObject = 6;    // where the hero is in view
  TransparencyAfter(1, besideObject);  // the first frame never fades
  // A full fade takes 12 frames, so 6 give one half. The 7 that follow are one more than needed,
  // as are the 13 used in other tests.
  EXPECT_NEAR(TransparencyAfter(6), 0.5f, 0.01f);
  EXPECT_EQ(TransparencyAfter(7), 1);
  EXPECT_NEAR(TransparencyAfter(6, besideObject), 0.5f, 0.01f);
  EXPECT_EQ(TransparencyAfter(7, besideObject), 0);
}

TEST_F(FadeWhenOccludingTest, OnlyObjectsHidingTheHeroFade) {
  const struct {
    const char* why;
    engine::Vector3 position;
    float height;
    float transparency;
  } cases[] = {
      {"in front of the hero", {0, 0, -1.5f}, 4, 1},
      {"behind the hero", {0, 0, 1}, 4, 0},
      {"beside the hero", {3, 0, -1}, 4, 0},
      {"low enough to see over", {0, 0, -1.5f}, 1, 0},
      {"far away", {0, 0, -5}, 4, 0},
  };
  for (auto& [why, position, height, transparency] : cases) {
    object.height = height;
    object.Owner().SetPosition(position);
    EXPECT_EQ(TransparencyAfter(13), transparency) << why;
  }
}

TEST_F(FadeWhenOccludingTest, ObjectOnAWallStaysVisibleIfItIsLowEnoughOnceTheWallHasSunk) {
  object.height = 2;
  object.Owner().SetPosition({0, 2, -2.5f});
  EXPECT_EQ(TransparencyAfter(13), 1) << "on something that doesn't sink";
  // The line from the camera to the hero is 12 * 2.5 / 8 = 3.75 high at z = -2.5. The object's top
  // is at 4, but at 2.2 once it has sunk. At z = -1 the line is only 1.5 high, so there it still
  // hides the hero.
  object.Owner().Add<engine::SinkWithWall>().drop = 1.8f;
  EXPECT_EQ(TransparencyAfter(13), 0);
  object.Owner().SetPosition({0, 2, -1});
  EXPECT_EQ(TransparencyAfter(13), 1) << "close to the hero";
}

TEST_F(FadeWhenOccludingTest, ObjectBesideTheOpponentStaysVisible) {
  object.height = 4;
  object.Owner().SetPosition({2.5f, 0, 3});
  // This is relative to the hero, who is at the origin here.
  list.toSecondFocus = {0, 0, 5};
  EXPECT_EQ(TransparencyAfter(13), 0);
}

TEST_F(FadeWhenOccludingTest, ObjectStaysHiddenForAWhileDuringAFight) {
  const engine::Vector3 behindObject{0, 0, 5}, beforeObject{2, 0, 0}, noOpponent;
  object.height = 4;
  object.Owner().SetPosition({0, 0, 3});
  list.toSecondFocus = behindObject;
  EXPECT_EQ(TransparencyAfter(13), 1);
  list.toSecondFocus = beforeObject;
  // Nothing is hidden any more, yet the object stays transparent for more than 4 seconds and is
  // back before 6 have passed.
  EXPECT_EQ(TransparencyAfter(4 * 60), 1);
  EXPECT_EQ(TransparencyAfter(2 * 60), 0);

  list.toSecondFocus = behindObject;
  EXPECT_EQ(TransparencyAfter(13), 1);
  list.toSecondFocus = noOpponent;
  EXPECT_EQ(TransparencyAfter(13), 0) << "the fight is over";
  list.toSecondFocus = beforeObject;
  // The end of the fight also ended the waiting time, so it doesn't carry over.
  EXPECT_EQ(TransparencyAfter(13), 0) << "the next fight doesn't hide it again";
}

TEST_F(FadeWhenOccludingTest, CreaturesStayVisible) {
  object.isCreature = true;
  object.height = 3;
  object.Owner().SetPosition({0, 0, -1.5f});
  // A creature in the way fades only to one half, however long it stays there.
  EXPECT_EQ(TransparencyAfter(13), 0.5f);
  object.Owner().SetPosition({1.6f, 0, -1});  // beside the hero, as their opponent
  list.toSecondFocus = {1.6f, 0, -0.9f};
  EXPECT_EQ(TransparencyAfter(13), 0);
}
