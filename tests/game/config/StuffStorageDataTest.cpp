/*
 * Checks how the tables' document is read from JSON and written back, including absent tables,
 * null rows and enums.
 */
#include "game/config/StuffStorageData.h"

#include "engine/data/Json.h"

using config::StuffStorageData;

TEST(StuffStorageDataTest, MissingTablesDifferFromEmptyOnes) {
  // A null row stays in the list as an empty entry, so the second row keeps index 1. Fields that a
  // row leaves out get their defaults, such as EnableArena.
  const auto data = engine::FromJson<StuffStorageData>(R"({"Gems":[],"UniqueConstants":[null,{"LootSellingNerf":1}]})");
  EXPECT_TRUE(data.Gems && data.Gems->empty());
  EXPECT_FALSE(data.DoubleGems);
  EXPECT_TRUE(data.DailyNotifications && data.DailyNotifications->empty()) << "this table is optional";
  EXPECT_FALSE(data.UniqueConstants->at(0));
  EXPECT_TRUE(data.UniqueConstants->at(1)->EnableArena);
}

TEST(StuffStorageDataTest, EnumsAreReadFromNumbersOrNames) {
  // Both spellings of a value must give the same member, including the negative number.
  const auto data = engine::FromJson<StuffStorageData>(
      R"({"ItemRarity":[{"Rarity":1},{"Rarity":"Rare"}],"Dungeons":[{"LevelClass":-1},{"LevelClass":"Sound"}]})");
  EXPECT_EQ(data.ItemRarity->at(0).Rarity, config::RarityEnum::Rare);
  EXPECT_EQ(data.ItemRarity->at(1).Rarity, config::RarityEnum::Rare);
  EXPECT_EQ(data.Dungeons->at(0).LevelClass, config::Theme::Sound);
  EXPECT_EQ(data.Dungeons->at(1).LevelClass, config::Theme::Sound);
}

TEST(StuffStorageDataTest, EveryTableRoundTrips) {
  // A default document has no rows, so each colon belongs to one table's name. Adding a table
  // changes the count.
  const std::string text = engine::ToJson(StuffStorageData{});
  EXPECT_EQ(std::ranges::count(text, ':'), 82) << "the number of tables";
  EXPECT_EQ(engine::ToJson(engine::FromJson<StuffStorageData>(text)), text);
}
