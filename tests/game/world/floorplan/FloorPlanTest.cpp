/*
 * Tests the dungeon planner by walking its main path and looking at the branches beside it.
 * PlanFirstRoom must come first, PlanNextRoom extends the path, TakeRoom hands out the oldest
 * planned room, and RemoveRect gives its space back. Seeds and room sets go through
 * CheckFloorPlans and WalkMainPath, whereas numbering, position and doors are checked on a plan
 * that is advanced step by step. A fixed random seed keeps those walks repeatable.
 */
#include "game/world/floorplan/FloorPlan.h"

#include <gtest/gtest.h>

#include "game/world/floorplan/FloorPlanCheck.h"
#include "tests/support/TestRooms.h"

using namespace world;

namespace {

FloorPlan::Rooms SomeRooms() {
  const auto rooms = TestRooms();
  return {rooms.begin(), rooms.end()};
}

}  // namespace

TEST(FloorPlanTest, EverySeedGivesADungeon) {
  EXPECT_NO_THROW(CheckFloorPlans(SomeRooms(), MinimalTestRoom(), 100));  // `rooms_tool floors` checks the real rooms
}

TEST(FloorPlanTest, PlanFailsIfBranchesAreTooWide) {
  const std::string row = "#0000000000#";
  auto rooms = SomeRooms();
  // Rooms with a single door are the dead ends. All of them have to go, or the planner could pick
  // a narrow one and avoid the failure.
  std::erase_if(rooms, [](const auto& room) { return room->Doors.size() == 1; });
  // The new dead end is 12 cells wide and 8 high, with a door of two cells in its first row.
  rooms.push_back(RoomFromText("room_end_wide", {"#####00#####", row, row, row, row, row, row, "############"}));
  EXPECT_THROW(CheckFloorPlans(rooms, MinimalTestRoom()), std::runtime_error);
}

TEST(FloorPlanTest, SameSeedGivesTheSameDungeon) {
  const auto rooms = SomeRooms();
  EXPECT_EQ(WalkMainPath(rooms, MinimalTestRoom(), 7), WalkMainPath(rooms, MinimalTestRoom(), 7));
  // Two different seeds must differ, otherwise the line above would also hold for a constant path.
  EXPECT_NE(WalkMainPath(rooms, MinimalTestRoom(), 7), WalkMainPath(rooms, MinimalTestRoom(), 8));
}

TEST(FloorPlanTest, NoRoomFollowsItself) {
  for (int seed = 0; seed < 20; ++seed) {
    std::istringstream path(WalkMainPath(SomeRooms(), MinimalTestRoom(), seed));
    std::string before;
    for (std::string room; path >> room; before = room) {
      // Words look like name:rotation. The colon has to be there, because resize throws if find
      // returns npos.
      room.resize(room.find(':'));  // ignores the rotation: a turned room is still the same room
      EXPECT_NE(room, before) << "seed " << seed;
    }
  }
}

TEST(FloorPlanTest, DungeonStartsWithFourRoomsAndTheirBranches) {
  engine::Random random(1);
  FloorPlan plan(SomeRooms(), MinimalTestRoom(), random);
  plan.PlanFirstRoom();
  // Together with the first room, this makes four.
  for (int i = 0; i < 3; ++i) plan.PlanNextRoom();

  int id = 0;  // 0, 100, 200 and 300 on the main path; the branches of room 100 are 101, 102 and so on
  for (auto& room : plan.PlannedRooms()) {
    EXPECT_EQ(room->id, id);
    EXPECT_EQ(room->AllBranches().size(), room->toBranches.size());
    for (const RoomNode* branch : room->AllBranches()) {
      // Raises the number before comparing, so the first branch of room 200 must be 201.
      EXPECT_EQ(branch->id, ++id);
      EXPECT_EQ(branch->GetDepth(), 1);
    }
    // Goes on from the room's own number, not from its last branch, so the number of branches
    // doesn't shift the next room.
    id = room->id + 100;
  }
  for (int i = 0; i < 3; ++i) plan.TakeRoom();
  EXPECT_THROW(plan.TakeRoom(), std::logic_error) << "the next room will be attached to the last one";
}

TEST(FloorPlanTest, MainPathStaysInAStripNorthOfTheOrigin) {
  engine::Random random(1);
  FloorPlan plan(SomeRooms(), MinimalTestRoom(), random);
  plan.PlanFirstRoom();
  for (int i = 0; i < 3; ++i) plan.PlanNextRoom();
  for (int i = 0; i < 3000; ++i) {
    // Planning before taking keeps the number of planned rooms at four, so TakeRoom has a
    // successor to rely on.
    plan.PlanNextRoom();
    const auto room = plan.TakeRoom();
    const float north = plan.CenterOf(*room).y;
    ASSERT_GE(north, 0) << "the boss room is to the south";
    ASSERT_LT(north, 5000) << "the path turns south at 4000";
    // Space is freed for the room and for each branch separately. In 3000 rooms the path comes
    // back to places it has used, and old rectangles would be in its way.
    plan.RemoveRect(room->id);
    for (const RoomNode* branch : room->AllBranches()) plan.RemoveRect(branch->id);
  }
}

TEST(FloorPlanTest, DoorsOfAdjacentRoomsMeet) {
  engine::Random random(2);
  FloorPlan plan(SomeRooms(), MinimalTestRoom(), random);
  plan.PlanFirstRoom();
  for (int i = 0; i < 10; ++i) plan.PlanNextRoom();  // no more: as none is removed, a long path would run into itself
  for (auto& room : plan.PlannedRooms()) {
    const DirectedEdge& edge = room->toNextMainRoom;
    // The path ends at the last planned room, whose edge leads nowhere so far.
    if (!edge.to) continue;
    EXPECT_EQ(edge.toDoor->Side, OppositeSide(edge.fromDoor->Side));
    // Compares exact positions: seen from either room, the shared door must be at the same point
    // of the plan.
    EXPECT_EQ(plan.CenterOf(*edge.from) + edge.fromDoor->LocalPosition,
              plan.CenterOf(*edge.to) + edge.toDoor->LocalPosition);
  }
}
