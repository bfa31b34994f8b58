/*
 * Compares the tiles that TilesOf makes from a floor mark with the ground of a room. Both tests
 * build a room from text, place it in the world and let HeightsAt interpolate the tiles at points
 * given by LocalToWorld. The list of heights that comes back shows gaps and overlaps as well as
 * wrong heights.
 */
#include "game/world/rooms/MarkTiles.h"

#include <gtest/gtest.h>

#include "engine/scene/Instantiate.h"
#include "game/world/rooms/Room.h"
#include "game/world/rooms/RoomTemplate.h"
#include "tests/support/TestRooms.h"
#include "tests/support/TestWorld.h"

using engine::FloorMark;
using engine::Vector2;
using namespace world;

namespace {

struct MarkTilesTest : testing::Test {
  Room& Place(const std::shared_ptr<RoomFile>& file, size_t rotation = 0) {
    Room& room = engine::Instantiate(MakeRoomTemplate(templates, file, {}).Owner()).Need<Room>();
    room.Place(file->rotations[rotation], {100, 50}, 2);
    return room;
  }

  TestWorld world;
  engine::Scene templates{"Templates"};
};

// Returns the heights in the world at which the mark is drawn at this point: one, unless tiles overlap or have a gap.
std::vector<float> HeightsAt(engine::Vector3 point, const std::vector<FloorMark>& tiles) {
  std::vector<float> heights;
  for (const FloorMark& tile : tiles) {
    const Vector2 size = tile.tileEnd - tile.tileStart;
    const Vector2 fromStart = Vector2{point.x, point.z} - Vector2{tile.position.x, tile.position.z} - tile.tileStart;
    const Vector2 share{fromStart.x / size.x, fromStart.y / size.y};
    // The range is half-open, so a point on the border between two adjoining tiles counts for one
    // of them, not both.
    if (share.x < 0 || share.x >= 1 || share.y < 0 || share.y >= 1) continue;
    // a and b belong to the start of the tile in y, c and d to its end. With shares of 0.5 and 0,
    // the height is halfway between a and b.
    const auto& [a, b, c, d] = tile.tileHeights;
    heights.push_back(tile.position.y +
                      engine::Lerp(engine::Lerp(a, b, share.x), engine::Lerp(c, d, share.x), share.y));
  }
  return heights;
}

}  // namespace

TEST_F(MarkTilesTest, MarkFollowsStairsAndRaisedFloors) {
  const auto file = RoomFromText("steps", {"######", "#1111#", "#1111#", "#0000#", "#0000#", "######"});
  const Cell stair{2, 3};
  file->Grid.floors[file->Grid.Index(stair)] = -1;
  file->Grid.StairAt(stair) = {.direction = {0, 1}, .state = StairInfo::State::Stair};
  for (size_t rotation = 0; rotation < 4; ++rotation) {
    const Room& room = Place(file, rotation);
    // The mark reaches from -3.7 to 2.3 in x and from -4.2 to 1.8 in y, so all points sampled
    // below are within its square.
    const FloorMark mark{.position = room.LocalToWorld({-0.7f, -1.2f}), .outerRadius = 3};
    const std::vector<FloorMark> tiles = TilesOf(mark, room);
    for (float x = -3.5f; x < 2; x += 0.4f) {
      for (float y = -4.1f; y < 1.7f; y += 0.4f) {
        const engine::Vector3 ground = room.LocalToWorld({x, y});
        const std::vector<float> heights = HeightsAt(ground, tiles);
        ASSERT_EQ(heights.size(), 1u) << x << ", " << y;
        EXPECT_NEAR(heights[0], ground.y, 0.07f) << x << ", " << y << " in rotation " << rotation;
      }
    }
  }
}

TEST_F(MarkTilesTest, MarkIsOnTopOfTheSillThatRemainsOfASunkenWall) {
  const Room& room = Place(RoomFromText("hall", {"####", "#00#", "#00#", "####"}));
  const std::vector<FloorMark> tiles = TilesOf({.position = room.LocalToWorld({0, -2}), .outerRadius = 3}, room);
  // The room is 12 units deep, so its southern wall cells end at y = -3: this point is just
  // inside, the next one just within the wall.
  EXPECT_EQ(HeightsAt(room.LocalToWorld({0.5f, -2.9f}), tiles), std::vector{2.0f});
  EXPECT_GT(HeightsAt(room.LocalToWorld({0.5f, -3.1f}), tiles).at(0), 2.3f);
}
