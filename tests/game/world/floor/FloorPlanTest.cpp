/*
 * Tests the planner that lines up rooms along a main way and attaches dead ends to them. A plan
 * starts with PrepareInitialRoom, grows by PrepareRoom and hands out its oldest room through
 * TakePreparedRoom, after which RemoveRect frees the space. Some tests let CheckFloors or
 * WalkFloor run whole floors from a seed, while the others take these steps themselves. The rooms
 * are drawn as text, so no game content is needed.
 */
#include "game/world/floor/FloorPlan.h"

#include <gtest/gtest.h>

#include "game/world/floor/FloorCheck.h"
#include "tests/support/DrawnRoom.h"

using namespace world;

namespace {

FloorPlan::Rooms SomeRooms() {
  const auto drawn = DrawnRooms();
  return {drawn.begin(), drawn.end()};
}

}  // namespace

TEST(FloorPlan, EverySeedGivesAFloor) {
  EXPECT_NO_THROW(CheckFloors(SomeRooms(), DrawnMinimalRoom(), 100));  // the build checks the real rooms
}

TEST(FloorPlan, GetsStuckWhereNoDeadEndFitsTheSpaceKeptForIt) {
  const std::string row = "#0000000000#";
  auto rooms = SomeRooms();
  // The wide room measures 12 by 8 cells. It replaces both dead ends at the start of the list,
  // since a smaller one that remained could still fit and the plan would succeed.
  rooms[0] = rooms[1] = DrawnRoom("room_end_wide", {"#####00#####", row, row, row, row, row, row, "############"});
  EXPECT_THROW(CheckFloors(rooms, DrawnMinimalRoom()), std::runtime_error);
}

TEST(FloorPlan, SameSeedGivesTheSameFloor) {
  const auto rooms = SomeRooms();
  EXPECT_EQ(WalkFloor(rooms, DrawnMinimalRoom(), 7), WalkFloor(rooms, DrawnMinimalRoom(), 7));
  // Without this check, a planner that ignores its seed would pass too.
  EXPECT_NE(WalkFloor(rooms, DrawnMinimalRoom(), 7), WalkFloor(rooms, DrawnMinimalRoom(), 8));
}

TEST(FloorPlan, NoRoomFollowsItself) {
  for (int seed = 0; seed < 20; ++seed) {
    std::istringstream way(WalkFloor(SomeRooms(), DrawnMinimalRoom(), seed));
    std::string before;
    for (std::string room; way >> room; before = room) {
      // Each word has the form name:rotation, and is cut at the colon. A word without a colon
      // would make resize throw.
      room.resize(room.find(':'));  // ignores the rotation: a turned room is still the same room
      EXPECT_NE(room, before) << "seed " << seed;
    }
  }
}

TEST(FloorPlan, StartsWithFourRoomsAndTheirDeadEnds) {
  engine::Random chance(1);
  FloorPlan plan(SomeRooms(), DrawnMinimalRoom(), chance);
  plan.PrepareInitialRoom();
  for (int i = 0; i < 3; ++i) plan.PrepareRoom();

  // Rooms on the main way are numbered in steps of 100, and their branches count up from them. Two
  // branches of room 100 get 101 and 102, then the next room is 200.
  int id = 0;
  for (auto& room : plan.PreparedRooms()) {
    EXPECT_EQ(room->ID, id);
    EXPECT_EQ(room->GetBranchChildren().size(), room->ToBranchChildrenRooms.size());
    for (const RoomInfo* branch : room->GetBranchChildren()) {
      EXPECT_EQ(branch->ID, ++id);
      EXPECT_EQ(branch->GetDepth(), 1);
    }
    id = room->ID + 100;
  }
  for (int i = 0; i < 3; ++i) plan.TakePreparedRoom();
  // One of the four rooms is left, but it can't be taken, because the next room has yet to be
  // attached to it.
  EXPECT_THROW(plan.TakePreparedRoom(), std::logic_error);
}

TEST(FloorPlan, TurnsBackBeforeItIsTooFarFromTheOrigin) {
  engine::Random chance(1);
  FloorPlan plan(SomeRooms(), DrawnMinimalRoom(), chance);
  plan.PrepareInitialRoom();
  for (int i = 0; i < 3; ++i) plan.PrepareRoom();
  for (int i = 0; i < 3000; ++i) {
    // One room is prepared for each one taken, so four stay ahead throughout the walk.
    plan.PrepareRoom();
    const auto room = plan.TakePreparedRoom();
    const float north = plan.CenterOf(*room).y;
    ASSERT_GE(north, 0) << "the boss room is to the south";
    ASSERT_LT(north, 5000);
    // The room and its branches occupy separate rectangles. Any that stayed behind would block the
    // way when it turns back.
    plan.RemoveRect(room->ID);
    for (const RoomInfo* branch : room->GetBranchChildren()) plan.RemoveRect(branch->ID);
  }
}

TEST(FloorPlan, DoorsMeet) {
  engine::Random chance(2);
  FloorPlan plan(SomeRooms(), DrawnMinimalRoom(), chance);
  plan.PrepareInitialRoom();
  for (int i = 0; i < 10; ++i) plan.PrepareRoom();  // no more: as none is removed, a long path would run into itself
  for (auto& room : plan.PreparedRooms()) {
    const DirectedEdge& way = room->ToNextMainWayRoom;
    // The last prepared room has no successor yet.
    if (!way.To) continue;
    EXPECT_EQ(way.ToDoor->Side, OppositeSide(way.FromDoor->Side));
    // Both sides describe the same point: the centre of a room plus the offset of its door.
    EXPECT_EQ(plan.CenterOf(*way.From) + way.FromDoor->LocalPosition,
              plan.CenterOf(*way.To) + way.ToDoor->LocalPosition);
  }
}
