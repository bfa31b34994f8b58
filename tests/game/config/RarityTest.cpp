/*
 * Checks the limits of raising and lowering a rarity. Legendary is the top unless special rarities
 * are included, and then Gold is.
 */
#include "game/config/Rarity.h"

using config::Rarity;
using enum config::RarityEnum;

TEST(RarityTest, RarityStaysWithinTheKnownSteps) {
  constexpr bool includeSpecial = true;
  EXPECT_EQ(Rarity::Increase(Legendary), Legendary);
  EXPECT_EQ(Rarity::Increase(Legendary, includeSpecial), Gold);
  EXPECT_FALSE(Rarity::CanIncrease(Gold, includeSpecial));
  EXPECT_EQ(Rarity::Decrease(Gold), Legendary);
  EXPECT_FALSE(Rarity::CanDecrease(Common));
  // Special is not one of the steps, so it can't be moved in either direction.
  EXPECT_THROW(Rarity::Increase(Special, includeSpecial), std::logic_error);
  EXPECT_THROW(Rarity::Decrease(Special), std::logic_error);
  EXPECT_EQ(Rarity::GetRarities().size(), 4u);
  EXPECT_EQ(Rarity::GetRarities(includeSpecial).back(), Gold);
}
