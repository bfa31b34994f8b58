/*
 * Checks rooms from their file to their use in the world: positions and doors in all four
 * rotations, bounds, obstacles, hidden areas, and the writing and reading of room files. Tests of
 * placed rooms go through Place, which makes a template in a scene of its own, instantiates it and
 * places the copy at (100, 50) and height 2. The file tests need only a temporary folder and use
 * Corridor as their usual content.
 */
#include "game/world/rooms/Room.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/data/Files.h"
#include "engine/scene/Instantiate.h"
#include "game/foundation/geometry/Ground.h"
#include "game/foundation/geometry/Intersections.h"
#include "game/world/rooms/ObstacleShadow.h"
#include "game/world/rooms/RoomObstacles.h"
#include "game/world/rooms/RoomTemplate.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestRooms.h"
#include "tests/support/TestWorld.h"

using namespace world;

namespace {

struct RoomTest : testing::Test {
  Room& Place(std::shared_ptr<const RoomFile> file, int rotation = 0) {
    Room& copy = engine::Instantiate(MakeRoomTemplate(templates, file, {}).Owner()).Need<Room>();
    copy.Place(file->rotations[static_cast<size_t>(rotation)], {100, 50}, 2);
    return copy;
  }

  TestWorld world;
  engine::Scene templates{"Templates"};
};

// 12 units wide and 18 deep, with a door in the north and a step across the middle.
std::shared_ptr<RoomFile> Corridor() {
  return RoomFromText("corridor", {"#00#", "#00#", "#11#", "#11#", "#00#", "####"});
}

}  // namespace

TEST_F(RoomTest, PositionsRotateWithTheRoom) {
  for (int k = 0; k < 4; ++k) {
    const Room& room = Place(Corridor(), k);
    const engine::Vector3 worldPosition = room.Owner().ToWorld().TransformPoint({1.5f, 0, 6});
    EXPECT_EQ(room.LocalToWorld({1.5f, 6}), worldPosition) << k;
    EXPECT_EQ(room.WorldToLocal(worldPosition), (engine::Vector2{1.5f, 6})) << k;

    const Door& door = room.CurrentRotation().doors.at(0);
    // (0, 9) is the middle of the north edge before rotation, as the room is 18 deep. The door's
    // LocalPosition already includes the rotation, so adding the room's position is enough.
    EXPECT_EQ(room.LocalToWorld({0, 9}), (engine::Vector3{100 + door.LocalPosition.x, 2, 50 + door.LocalPosition.y}));
    // This relies on the order of the values of Side: they begin with the north, and each quarter
    // turn leads to the next, so two turns give the south.
    EXPECT_EQ(door.Side, static_cast<Side>(k));
  }
}

TEST_F(RoomTest, RoomContainsItsWallsAndASmallMargin) {
  const Room& room = Place(Corridor(), 1);  // turned sideways: 18 wide and 12 deep
  // Half of the width is 9, so the wall ends at x = 109. The margin is between 0.04 and 0.06.
  EXPECT_TRUE(room.Contains({109.04f, 50}));
  EXPECT_FALSE(room.Contains({109.06f, 50}));
  EXPECT_FALSE(room.Contains({100, 56.06f}));
}

TEST_F(RoomTest, FullAndLeapableObstaclesAreListedSeparately) {
  auto file = Corridor();
  // This wall is as deep as the room and covers its western cells, from x = -6 to -3.
  file->WallColliders.push_back({{-4.5f, 1.5f, 0}, {3, 4, 18}});
  file->Items.push_back({.position = {0, 0, 0}, .size = {1, 2}, .itemType = ItemType::Obstacle});
  file->Items.push_back({.position = {0, 0, 6}, .size = {2, 2}, .itemType = ItemType::Interactive});
  Room& room = Place(file);
  RoomObstacles& obstacles = room.Obstacles();

  constexpr float bodyRadius = 0.5f;
  EXPECT_EQ(obstacles.GetFullObstacleAreas(bodyRadius).size(), 2u) << "the wall, and the chest, which is in both lists";
  EXPECT_EQ(obstacles.GetLeapableObstacleAreas(bodyRadius).size(), 4u) << "both items, and both ends of the step";
  // Removing the items would leave only the wall if the areas were computed again, so a result of
  // 2 shows that the earlier list is still in use.
  room.items.clear();
  EXPECT_EQ(obstacles.GetFullObstacleAreas(bodyRadius).size(), 2u) << "cached until ClearCache is called";
}

TEST_F(RoomTest, AreaBehindAnObstacleIsHidden) {
  for (const float yaw : {0.0f, 90.0f, 180.0f, 270.0f}) {  // in all directions, including across the +x axis
    const auto rotated = [&](engine::Vector2 position) { return foundation::Rotate(position, yaw); };
    // Seen from the origin, the near corners (2, 1) and (2, -1) limit the shadow, at about 27
    // degrees to either side. Without rotation, its angles therefore include zero, where they
    // would wrap around.
    const ObstacleArea pillar{rotated({4, 1}), rotated({2, 1}), rotated({2, -1}), rotated({4, -1})};
    const ObstacleArea shadow = GetObstacleShadow({}, pillar, 8);
    const auto isHidden = [&](engine::Vector2 point) {
      return foundation::IsPointInsidePolygon2D(shadow, rotated(point));
    };
    EXPECT_TRUE(isHidden({6, 0})) << yaw;
    EXPECT_TRUE(isHidden({7.9f, 1})) << yaw;
    // The line through the near corner (2, 1) reaches y = 3 at x = 6, so 2.5 is hidden. The line
    // through the far corner (4, 1) would reach only 1.5. At (4, 3), the limit is 2, so that point
    // is visible.
    EXPECT_TRUE(isHidden({6, 2.5f})) << yaw;  // just behind the near corner
    EXPECT_FALSE(isHidden({1, 0})) << yaw;
    EXPECT_FALSE(isHidden({4, 3})) << yaw;
    EXPECT_FALSE(isHidden({-4, 0})) << yaw;
  }
}

TEST_F(RoomTest, RoomFileRoundTrips) {
  auto file = Corridor();
  file->Spawns.push_back({.position = {1, 2},
                          .positions = {{1, 1}, {2, 2}},
                          .zergPositions = {{3, 3}},
                          .dependsOnEntrance = true,
                          .entrances = {0}});
  // Three vertices make one triangle, which is the count expected after reading.
  file->Model = std::make_unique<engine::Model>(engine::Mesh{std::vector<engine::Vertex>(3)});
  const TempFolder folder;
  const auto path = folder.path / "corridor.room";
  WriteRoomFile(*file, path);
  const auto read = ReadRoomFile(path);

  EXPECT_EQ(read->Name, "corridor");
  EXPECT_EQ(read->Grid.floors, file->Grid.floors);
  EXPECT_EQ(read->Grid.walls, file->Grid.walls);
  EXPECT_EQ(read->Spawns.at(0).positions.at(1), (engine::Vector2{2, 2}));
  EXPECT_EQ(read->rotations[2].doors.at(0).Side, Side::South);
  EXPECT_EQ(read->Model->TriangleCount(), 1u);
}

// The content may be rebuilt while the game is running.
TEST(RoomFileTest, RoomStaysIntactWhenItsFileIsReplaced) {
  const TempFolder folder;
  const auto path = folder.path / "corridor.room";
  WriteRoomFile(*Corridor(), path);
  const auto room = ReadRoomFile(path);
  // This has to be a copy of its own: a mere view of the source would change along with it, and
  // the comparison would always succeed.
  const std::string content(room->source->Content());
  WriteRoomFile(*RoomFromText("cell", {"#00#", "####"}), path);
  EXPECT_TRUE(room->source->Content() == content);
}

TEST(RoomFileTest, DamagedRoomFilesAreRejected) {
  const TempFolder folder;
  const auto path = folder.path / "corridor.room";
  WriteRoomFile(*Corridor(), path);
  const std::string valid = engine::Files(folder.path).Read("corridor.room");
  // Writes the content over the room file and tries to read it. An error counts as a rejection
  // only if its message names the file; exceptions of other types end the test as a failure.
  const auto isRejected = [&](const std::string& content) {
    // The temporary stream is closed at the end of this statement, so the content is completely
    // written before it is read. Binary mode keeps line ends as they are.
    std::ofstream(path, std::ios::binary) << content;
    try {
      ReadRoomFile(path);
      return false;
    } catch (const std::runtime_error& error) {
      return std::string_view(error.what()).find("corridor.room") != std::string_view::npos;
    }
  };
  // The unchanged content must pass first. Otherwise a mistake in the helper could make every
  // damaged file look rejected.
  ASSERT_FALSE(isRejected(valid));
  for (size_t index = 0; index < valid.size(); ++index) {
    std::string flipped = valid;
    // One bit changes per byte, and which one depends on the index: byte 10 gets bit 2 flipped, a
    // mask of 4. The shortened files go from empty to one byte less than the whole.
    flipped[index] ^= static_cast<char>(1 << index % 8);
    ASSERT_TRUE(isRejected(flipped)) << index;
    ASSERT_TRUE(isRejected(valid.substr(0, index))) << index;
  }
}
