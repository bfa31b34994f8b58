#include "game/world/scenery/Bedrock.h"

#include "tests/support/TestWorld.h"

using engine::Vector2;

// Two rooms at height 0, with the hero near the edge of one. Stones are at the centres of cells of 3 units.
TEST(BedrockTest, BedrockFillsTheSpaceAroundTheRooms) {
  TestWorld world;
  auto& rock = world.Add("Rock").Add<world::Bedrock>();
  const engine::Rect heroRoom{0, 0, 24, 24}, nextRoom{24, 6, 12, 12};
  rock.Surround({heroRoom, nextRoom}, 0);
  const auto stones = rock.StonesAround({22, 12});
  const auto hasStoneAt = [&](Vector2 position) {
    return std::ranges::any_of(stones, [&](const auto& stone) { return stone.position == position; });
  };
  EXPECT_TRUE(hasStoneAt({25.5f, 4.5f})) << "next to both rooms";
  EXPECT_TRUE(hasStoneAt({37.5f, 13.5f})) << "beyond the next room";
  EXPECT_FALSE(hasStoneAt({25.5f, 7.5f}));
  EXPECT_FALSE(hasStoneAt({22.5f, 13.5f}));
  for (const auto& stone : stones) EXPECT_FALSE(heroRoom.Contains(stone.position) || nextRoom.Contains(stone.position));
}

TEST(BedrockTest, BedrockEndsNearTheRooms) {
  TestWorld world;
  auto& rock = world.Add("Rock").Add<world::Bedrock>();
  constexpr float visibleDepth = 9;
  rock.Surround({{0, 0, 24, 24}}, 0);
  const auto stones = rock.StonesAround({-visibleDepth, 12});
  EXPECT_FALSE(stones.empty());
  for (const auto& stone : stones) EXPECT_GT(stone.position.x, -visibleDepth);
}
