/*
 * Checks which walls sink to keep the hero visible, and how far. A test shows its walls, sets the
 * camera or the focus in the shared draw list, and reads SunkShare through SunkAfter: 0 means
 * standing, 1 sunk. The view keeps its walls' state between calls, so each expectation builds on
 * the frames before it.
 */
#include "engine/render/seen/StoneView.h"

#include "engine/render/seen/OnWall.h"
#include "tests/support/TestWorld.h"

namespace {

// The hero is at the origin, and the camera looks down from the south.
struct StoneViewTest : testing::Test {
  StoneViewTest() { list.camera.position = {0, 12, -8}; }

  float SunkAfter(int frames, size_t wall) {
    for (int i = 0; i < frames; ++i) {
      world.Frames();
      // The result isn't needed, but the list passed here is how the view learns of the camera and
      // the focus, so it's asked in every frame.
      stone.SunkShare(wall, list);
    }
    return stone.SunkShare(wall, list);
  }

  const engine::StoneView::Wall walls[3] = {{{0, 0, -3}}, {{0, 0, 3}}, {{3, 0, 0}}};
  const engine::Model model{engine::Mesh{}};
  TestWorld world;
  engine::DrawList list;
  // Must come after `world`, which creates the room, as members are initialised in the order of
  // declaration.
  engine::Object& room = world.Add("Room");
  engine::StoneView& stone = room.Add<engine::StoneView>();
};

}  // namespace

TEST_F(StoneViewTest, OnlyWhatStandsBeforeTheHeroSinks) {
  stone.Show(model, walls);
  EXPECT_EQ(SunkAfter(60, 0), 1);
  EXPECT_EQ(SunkAfter(60, 1), 0);
  EXPECT_EQ(SunkAfter(60, 2), 0);
}

TEST_F(StoneViewTest, AWallSinksSmoothlyAndStaysWhileHeStepsBack) {
  stone.Show(model, walls);
  // The hero starts on the camera's side of the wall at z = -3, so it's still up when the focus
  // returns to the origin and the sinking begins.
  list.focus = {0, 0, -4};
  SunkAfter(1, 0);
  list.focus = {};
  // Measured 5 and 10 frames after the focus has returned. A wall that dropped at once would
  // already be at 1.
  const float early = SunkAfter(5, 0), later = SunkAfter(5, 0);
  EXPECT_GT(early, 0);
  EXPECT_GT(later, early);
  EXPECT_LT(later, 1);
  SunkAfter(60, 0);
  list.focus = {0, 0, -2.5f};
  EXPECT_EQ(SunkAfter(60, 0), 1) << "half a step away from the wall";
  list.focus = {0, 0, -4};
  EXPECT_EQ(SunkAfter(60, 0), 0) << "behind the wall";
}

TEST_F(StoneViewTest, AWallBesideHimSinksIfItsCornerCoversHim) {
  // One wall is to the hero's right and one to the left, both slightly beyond. The camera moves to
  // x = 8, so only the right one can get in the way.
  const engine::StoneView::Wall beside[] = {{{1.9f, 0, 1.5f}}, {{-2.1f, 0, 1.8f}}};
  list.camera.position = {8, 12, -8};
  stone.Show(model, beside);
  EXPECT_EQ(SunkAfter(60, 0), 1);
  EXPECT_EQ(SunkAfter(60, 1), 0);
}

TEST_F(StoneViewTest, AWallEndsInAStep) {
  const engine::StoneView::Wall row[] = {{{5, 0, -3}}, {{5, 0, 0}}, {{5, 0, 3}}, {{5, 0, 6}}};
  stone.Show(model, row);
  EXPECT_EQ(SunkAfter(60, 0), 1);
  // The step lies between a sunk wall and a standing one. It doesn't pull down the third wall in
  // turn.
  EXPECT_EQ(SunkAfter(60, 1), 0.5f);
  EXPECT_EQ(SunkAfter(60, 2), 0);
}

TEST_F(StoneViewTest, NoStretchStandsAloneAmongThoseThatHaveSunk) {
  // The row at x = 5 has two walls, so the second has only a sunk neighbour and sinks fully. At x
  // = -5 a third wall stands, so the one in the middle sinks just halfway.
  const engine::StoneView::Wall corner[] = {{{5, 0, -3}}, {{5, 0, 0}}, {{-5, 0, -3}}, {{-5, 0, 0}}, {{-5, 0, 3}}};
  stone.Show(model, corner);
  EXPECT_EQ(SunkAfter(60, 1), 1);
  EXPECT_EQ(SunkAfter(60, 3), 0.5f);
}

TEST_F(StoneViewTest, WhatLeansOnAWallSinksWithIt) {
  const engine::StoneView::Wall row[] = {{{5, 0, -3}}, {{5, 0, 0}}, {{5, 0, 3}}};
  stone.Show(model, row);
  // Only the first wall is asked about, yet the others settle too: the cases below expect the
  // second one to be halfway down.
  SunkAfter(60, 0);
  const struct {
    const char* why;
    float z, sunk;
  } cases[] = {{"on the wall that has sunk", -3, 2},
               {"between that one and the next", -1.5f, 2},
               {"on the step", 0, 1},
               {"on the wall that stands", 3, 0}};
  for (const auto& [why, z, sunk] : cases) {
    engine::Object& post = room.AddChild("Post");
    post.SetPosition({3.4f, 0, z});
    post.SetRotation(engine::Rotation::Look(engine::right));
    auto& onWall = post.Add<engine::OnWall>();
    // Full depth is 2, so the step gives 0.5 x 2 = 1. Where two walls meet, at z = -1.5, the one
    // that has sunk further decides.
    onWall.drop = 2;
    EXPECT_FLOAT_EQ(onWall.Sunk(list), sunk) << why;
  }
}
