/*
 * Checks how JSON text becomes a TablesDocument and back: which tables and rows may be absent, how
 * enum fields are read, and that text survives being read and written again.
 */
#include "game/config/TablesDocument.h"

#include "engine/data/Json.h"

using config::TablesDocument;

TEST(TablesDocumentTest, MissingTablesDifferFromEmptyOnes) {
  const auto document =
      engine::FromJson<TablesDocument>(R"({"Gems":[],"UniqueConstants":[null,{"LootSellingNerf":1}]})");
  EXPECT_TRUE(document.Gems && document.Gems->empty());
  EXPECT_FALSE(document.DoubleGems);
  EXPECT_TRUE(document.DailyNotifications && document.DailyNotifications->empty()) << "this table is optional";
  // A null row keeps its place as an empty optional, so the row after it is still number 1. That
  // row leaves out EnableArena and gets the default.
  EXPECT_FALSE(document.UniqueConstants->at(0));
  EXPECT_TRUE(document.UniqueConstants->at(1)->EnableArena);
}

TEST(TablesDocumentTest, EnumsAreReadFromNumbersOrNames) {
  const auto document = engine::FromJson<TablesDocument>(
      R"({"ItemRarity":[{"Rarity":1},{"Rarity":"Rare"}],"Dungeons":[{"LevelClass":-1},{"LevelClass":"Sound"}]})");
  EXPECT_EQ(document.ItemRarity->at(0).Rarity, config::RarityEnum::Rare);
  EXPECT_EQ(document.ItemRarity->at(1).Rarity, config::RarityEnum::Rare);
  EXPECT_EQ(document.Dungeons->at(0).LevelClass, config::Theme::Sound);
  EXPECT_EQ(document.Dungeons->at(1).LevelClass, config::Theme::Sound);
}

TEST(TablesDocumentTest, EveryTableRoundTrips) {
  const std::string text = engine::ToJson(TablesDocument{});
  // Without rows, the only colons are those after the table names, so a new table changes this
  // number.
  EXPECT_EQ(std::ranges::count(text, ':'), 82) << "the number of tables";
  EXPECT_EQ(engine::ToJson(engine::FromJson<TablesDocument>(text)), text);
}
