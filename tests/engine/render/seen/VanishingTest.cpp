/*
 * Checks when an object in front of the hero fades out, and how quickly. GoneAfter puts the hero
 * in the draw list's focus, runs frames while asking Gone in each, and returns the last value,
 * from 0 for visible to 1 for gone.
 */
#include "engine/render/seen/Vanishing.h"

#include "tests/support/TestWorld.h"

namespace {

struct VanishingTest : testing::Test {
  VanishingTest() { list.camera.position = {0, 12, -8}; }

  // How far the object has faded out after this many frames. The hero is `heroAside` units to the right of the origin.
  float GoneAfter(int frames, float heroAside = 0) {
    list.focus = {heroAside, 0, 0};
    for (int i = 0; i < frames; ++i) {
      world.Frames();
      thing.Gone(list);
    }
    return thing.Gone(list);
  }

  TestWorld world;
  engine::DrawList list;
  engine::Vanishing& thing = world.Add("Thing").Add<engine::Vanishing>();
};

}  // namespace

TEST_F(VanishingTest, APostVanishesWholeAndComesBackInAFifthOfASecond) {
  thing.height = 4;
  thing.Owner().SetPosition({0, 0, -1});
  // With the hero 6 units aside nothing is hidden, so the object starts out fully visible.
  GoneAfter(1, 6);
  // A fifth of a second is 12 frames, so 6 are half the fade. The 7 that follow finish it with one
  // to spare.
  EXPECT_NEAR(GoneAfter(6), 0.5f, 0.01f);
  EXPECT_EQ(GoneAfter(7), 1);
  EXPECT_NEAR(GoneAfter(6, 6), 0.5f, 0.01f);
  EXPECT_EQ(GoneAfter(7, 6), 0);
}

TEST_F(VanishingTest, OnlyWhatHidesHimVanishes) {
  const struct {
    const char* why;
    engine::Vector3 place;
    float height;
    float gone;
  } cases[] = {
      {"before him", {0, 0, -1.5f}, 4, 1},   {"behind him", {0, 0, 1}, 4, 0}, {"beside him", {3, 0, -1}, 4, 0},
      {"seen over it", {0, 0, -1.5f}, 1, 0}, {"far away", {0, 0, -5}, 4, 0},
  };
  for (auto& [why, place, height, gone] : cases) {
    thing.height = height;
    thing.Owner().SetPosition(place);
    // The cases share one object, which keeps its fade. 13 frames are enough for a complete fade
    // in either direction, so the previous case leaves no trace.
    EXPECT_EQ(GoneAfter(13), gone) << why;
  }
}
