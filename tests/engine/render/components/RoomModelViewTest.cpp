/*
 * Checks how far the walls of a room sink so that they don't cover the hero or the opponent. Each
 * test shows some walls, sets the camera, the focus or the opponent in the shared draw list, and
 * lets SunkAfter alternate world frames with MoveWalls. The result is a fraction, 0 for a standing
 * wall and 1 for one that has sunk completely. Walls keep their state between calls, so the order
 * of the expectations within a test matters.
 */
#include "engine/render/components/RoomModelView.h"

#include "engine/render/components/SinkWithWall.h"
#include "tests/support/TestWorld.h"

namespace {

// The hero is at the origin, and the camera looks down from the south. Walls are squares of 3 x 3 units.
struct RoomModelViewTest : testing::Test {
  RoomModelViewTest() { list.camera.position = {0, 12, -8}; }

  // MoveWalls moves the whole room, not just the wall that is asked about. A later call for
  // another wall therefore starts from a room that has already settled.
  float SunkAfter(int frames, size_t wall) {
    for (int i = 0; i < frames; ++i) {
      world.Frames();
      view.MoveWalls(list);
    }
    return view.SinkFraction(wall);
  }

  const engine::RoomWall walls[3] = {{{0, 0, -3}}, {{0, 0, 3}}, {{3, 0, 0}}};
  const engine::Model model{engine::Mesh{}};
  TestWorld world;
  engine::DrawList list;
  // The room and its view are made from `world`, so they have to be declared after it: members are
  // initialised in this order.
  engine::Object& room = world.Add("Room");
  engine::RoomModelView& view = room.Add<engine::RoomModelView>();
};

}  // namespace

TEST_F(RoomModelViewTest, OnlyWallsInFrontOfTheHeroSink) {
  view.Show(model, walls);
  EXPECT_EQ(SunkAfter(60, 0), 1);
  EXPECT_EQ(SunkAfter(60, 1), 0);
  EXPECT_EQ(SunkAfter(60, 2), 0);
}

TEST_F(RoomModelViewTest, WallSinksSmoothlyAndStaysSunkNearTheHero) {
  view.Show(model, walls);
  // At z = -4 the hero is on the camera's side of the first wall, at z = -3. The first frame thus
  // passes with the wall up, and its sinking can be watched from the start.
  list.focus = {0, 0, -4};
  SunkAfter(1, 0);
  list.focus = {};
  // The two calls run from left to right, so `early` is taken 5 frames after the focus has moved
  // and `later` after 10. Both must be short of the end.
  const float early = SunkAfter(5, 0), later = SunkAfter(5, 0);
  EXPECT_GT(early, 0);
  EXPECT_GT(later, early);
  EXPECT_LT(later, 1);
  SunkAfter(60, 0);
  list.focus = {0, 0, -2.5f};
  EXPECT_EQ(SunkAfter(60, 0), 1) << "half a unit from the wall";
  list.focus = {0, 0, -4};
  EXPECT_EQ(SunkAfter(60, 0), 0) << "on the camera's side of the wall";
}

TEST_F(RoomModelViewTest, WallBesideACreatureSinksIfItsCornerCoversThem) {
  // Walls reach 1.5 units from their centres, so these begin half a unit to the hero's right and
  // left, and stretch from z = 0 to 3.
  const engine::RoomWall besideHero[] = {{{2, 0, 1.5f}}, {{-2, 0, 1.5f}}};
  list.camera.position = {8, 12, -8};
  view.Show(model, besideHero);
  EXPECT_EQ(SunkAfter(60, 0), 1) << "the camera looks from its side";
  EXPECT_EQ(SunkAfter(60, 1), 0);

  const engine::Vector3 toOpponent{-3, 0, 3};  // away from the camera
  const engine::RoomWall besideOpponent[] = {{besideHero[0].position + toOpponent},
                                             {besideHero[1].position + toOpponent}};
  view.Show(model, besideOpponent);
  // Both walls have been shifted along with the opponent, so neither covers the hero. The first
  // one sinks only once the list says where the opponent is.
  EXPECT_EQ(SunkAfter(60, 0), 0);
  list.toSecondFocus = toOpponent;
  EXPECT_EQ(SunkAfter(60, 0), 1);
  EXPECT_EQ(SunkAfter(60, 1), 0);
}

TEST_F(RoomModelViewTest, WallStaysSunkForAWhileWhenTheOpponentChanges) {
  const engine::RoomWall inFrontOfOneEnemy[] = {{{0, 0, 3}}};
  const engine::Vector3 behindWall{0, 0, 5}, besideHero{2, 0, 0};
  view.Show(model, inFrontOfOneEnemy);
  list.toSecondFocus = behindWall;
  EXPECT_EQ(SunkAfter(60, 0), 1);
  list.toSecondFocus = besideHero;
  // The wall covers nobody any more, but a second later it's still down. Another 360 frames
  // outlast the delay and the rise.
  EXPECT_EQ(SunkAfter(60, 0), 1);
  EXPECT_EQ(SunkAfter(360, 0), 0) << "nobody has been behind it for 6 seconds";

  list.toSecondFocus = behindWall;
  SunkAfter(60, 0);
  // A zero vector stands for no opponent. The wall then comes up within 60 frames, without the
  // delay that follows a change of opponent.
  list.toSecondFocus = {};
  EXPECT_EQ(SunkAfter(60, 0), 0) << "the fight is over";
}

TEST_F(RoomModelViewTest, WallBesideTheHeroStaysUpIfTheOpponentIsFarAway) {
  const engine::RoomWall besideHero[] = {{{4, 0, 0.5f}}};
  view.Show(model, besideHero);
  list.toSecondFocus = {0, 0, 6};
  EXPECT_EQ(SunkAfter(60, 0), 0);
}

TEST_F(RoomModelViewTest, WallNextToASunkOneSinksHalfway) {
  const engine::RoomWall row[] = {{{5, 0, -3}}, {{5, 0, 0}}, {{5, 0, 3}}, {{5, 0, 6}}};
  view.Show(model, row);
  EXPECT_EQ(SunkAfter(60, 0), 1);
  // The second wall is the step between a sunk neighbour and a standing one. The half isn't passed
  // on, so the third wall stays up.
  EXPECT_EQ(SunkAfter(60, 1), 0.5f);
  EXPECT_EQ(SunkAfter(60, 2), 0);
}

TEST_F(RoomModelViewTest, WallSinksIfAllItsNeighboursSink) {
  // The row at x = 5 ends after its second wall, while the one at x = -5 has a third wall that
  // stands. Only this makes walls 1 and 3 differ.
  const engine::RoomWall twoRows[] = {{{5, 0, -3}}, {{5, 0, 0}}, {{-5, 0, -3}}, {{-5, 0, 0}}, {{-5, 0, 3}}};
  view.Show(model, twoRows);
  EXPECT_EQ(SunkAfter(60, 1), 1) << "its only neighbour sinks";
  EXPECT_EQ(SunkAfter(60, 3), 0.5f) << "one of its two neighbours doesn't sink";
}

TEST_F(RoomModelViewTest, ObjectsOnAWallSinkWithIt) {
  const engine::RoomWall row[] = {{{5, 0, -3}}, {{5, 0, 0}}, {{5, 0, 3}}};
  view.Show(model, row);
  // Lets the row settle at 1, 0.5 and 0. No frames pass after this, so each post is measured
  // against the same walls.
  SunkAfter(60, 0);
  const struct {
    const char* why;
    float z, sunk;
  } cases[] = {{"on the wall that has sunk", -3, 2},
               {"between that one and the next", -1.5f, 2},
               {"on the wall that has sunk halfway", 0, 1},
               {"on the wall that hasn't sunk", 3, 0}};
  for (const auto& [why, z, sunk] : cases) {
    engine::Object& post = room.AddChild("Post");
    post.SetPosition({3.4f, 0, z});  // just in front of the wall, which begins at 3.5
    post.SetRotation(engine::Rotation::Look(engine::right));
    auto& onWall = post.Add<engine::SinkWithWall>();
    // The depth is the wall's fraction times `drop`, so half sunk gives 0.5 x 2 = 1. At z = -1.5,
    // where the first two walls meet, the deeper one counts.
    onWall.drop = 2;
    EXPECT_FLOAT_EQ(onWall.SinkDepth(list), sunk) << why;
  }
}
