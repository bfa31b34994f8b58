/*
 * Checks that the stones of Bedrock fill the space around rooms but not the rooms themselves, and
 * that they end within 9 units of a room. Surround sets the rooms before StonesAround is asked for
 * a position.
 */
#include "game/world/workshop/Bedrock.h"

#include "tests/support/TestWorld.h"

using engine::Vector2;

// Two rooms side by side, with the hero near the edge of one.
TEST(Bedrock, FillsWhatTheRoomsLeaveFree) {
  TestWorld world;
  auto& rock = world.Add("Rock").Add<world::Bedrock>();
  const engine::Rect own{0, 0, 24, 24}, next{24, 6, 12, 12};
  rock.Surround({own, next}, 0);
  const auto stones = rock.StonesAround({22, 12});
  const auto liesAt = [&](Vector2 place) {
    return std::ranges::any_of(stones, [&](const auto& stone) { return stone.place == place; });
  };
  // This stone is in the cell from (24, 3) to (27, 6), which touches the right edge of one room
  // and the lower edge of the other.
  EXPECT_TRUE(liesAt({25.5f, 4.5f})) << "next to both rooms";
  EXPECT_TRUE(liesAt({37.5f, 13.5f})) << "beyond the next room";
  EXPECT_FALSE(liesAt({25.5f, 7.5f}));
  EXPECT_FALSE(liesAt({22.5f, 13.5f}));
  for (const auto& stone : stones) EXPECT_FALSE(own.Contains(stone.place) || next.Contains(stone.place));
}

TEST(Bedrock, LosesItselfInTheDark) {
  TestWorld world;
  auto& rock = world.Add("Rock").Add<world::Bedrock>();
  rock.Surround({{0, 0, 24, 24}}, 0);
  for (const auto& stone : rock.StonesAround({-9, 12})) EXPECT_GT(stone.place.x, -9);
}
