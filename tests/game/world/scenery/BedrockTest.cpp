/*
 * Checks where Bedrock puts blocks around rooms. The tests first call Surround with the rooms and
 * their height, then ask BlocksAround for the blocks near a position, and look at the centres of
 * these blocks.
 */
#include "game/world/scenery/Bedrock.h"

#include "tests/support/TestWorld.h"

using engine::Vector2;

// Two rooms at height 0, with the hero near the edge of one. Blocks are at the centres of cells of 3 units.
TEST(BedrockTest, BedrockFillsTheSpaceAroundTheRooms) {
  TestWorld world;
  auto& rock = world.Add("Rock").Add<world::Bedrock>();
  const engine::Rect heroRoom{0, 0, 24, 24}, nextRoom{24, 6, 12, 12};
  rock.Surround({heroRoom, nextRoom}, 0);
  const auto blocks = rock.BlocksAround({22, 12});
  const auto hasBlockAt = [&](Vector2 position) {
    // Exact comparison works here because the expected coordinates are multiples of 0.5, which a
    // float holds without rounding.
    return std::ranges::any_of(blocks, [&](const auto& block) { return block.position == position; });
  };
  EXPECT_TRUE(hasBlockAt({25.5f, 4.5f})) << "next to both rooms";
  EXPECT_TRUE(hasBlockAt({37.5f, 13.5f})) << "beyond the next room";
  EXPECT_FALSE(hasBlockAt({25.5f, 7.5f}));
  EXPECT_FALSE(hasBlockAt({22.5f, 13.5f}));
  for (const auto& block : blocks) EXPECT_FALSE(heroRoom.Contains(block.position) || nextRoom.Contains(block.position));
}

TEST(BedrockTest, BedrockEndsNearTheRooms) {
  TestWorld world;
  auto& rock = world.Add("Rock").Add<world::Bedrock>();
  constexpr float visibleDepth = 9;
  rock.Surround({{0, 0, 24, 24}}, 0);
  const auto blocks = rock.BlocksAround({-visibleDepth, 12});
  // Without any blocks, the loop below would check nothing and pass.
  EXPECT_FALSE(blocks.empty());
  for (const auto& block : blocks) EXPECT_GT(block.position.x, -visibleDepth);
}

// The boss room isn't aligned to the cells of the main path.
TEST(BedrockTest, BlocksAreAlignedToTheRoomOfTheHero) {
  TestWorld world;
  auto& rock = world.Add("Rock").Add<world::Bedrock>();
  const engine::Rect mainRoom{-12, -12, 24, 24}, bossRoom{-18, -118, 36, 36};
  rock.Surround({mainRoom, bossRoom}, 0);
  const auto blocks = rock.BlocksAround({0, -84});
  // The boss room covers y from -118 to -82, so the first row of blocks beyond it has its centres
  // at -80.5. Cells aligned to the main room would have centres at -82.5 and -79.5 instead.
  constexpr float northEdge = -82, halfCell = 1.5f;
  EXPECT_TRUE(std::ranges::any_of(blocks, [](const auto& block) {
    return block.position == Vector2(halfCell, northEdge + halfCell);
  })) << "without a gap or an overlap";
}
