/*
 * These tests pin the JSON text of saves, so that saves written earlier stay readable. Most of
 * them compare exact text and then read and write it once more, which shows that nothing is lost
 * or reordered on the way.
 */
#include "game/model/save/Save.h"

#include <gtest/gtest.h>

using namespace model::save;
using engine::FromJson;
using engine::ToJson;

TEST(SaveTest, EachKindOfItemHasItsOwnFormat) {
  const struct {
    Item item;
    const char* text;
  } cases[] = {
      {Gear{.id = "axe", .attributes = {0.75f, 0, 0, 0.25f}, .rarity = 3},
       R"({"itp":0,"iid":"axe","stw":[0.75,0.0,0.0,0.25],"rty":3})"},
      {Gear{.id = "cap"}, R"({"itp":0,"iid":"cap","stw":[],"rty":0})"},
      {Gem{.attribute = 2, .level = 4, .stack = 7}, R"({"itp":3,"art":2,"lvl":4,"cnt":7})"},
      {Crystals{.amount = 50}, R"({"itp":10,"amo":50})"},
  };
  // The number under "itp" decides which kind of item is read. Fractions such as 0.75 are exact in
  // binary, so the text can be compared literally.
  for (const auto& [item, text] : cases) {
    EXPECT_EQ(ToJson(item), text);
    EXPECT_EQ(ToJson(FromJson<Item>(text)), text);
  }
}

TEST(SaveTest, UnknownKindsOfItemsAreReadAsEmpty) {
  const auto stash = FromJson<Stash>(R"({"inv":[{"itp":5},{"itp":0,"iid":"axe"}]})");
  ASSERT_EQ(stash.inventory.size(), 2u);
  // The unknown item keeps its place as an empty entry, so the axe stays at index 1. An item
  // without any "itp" is an error instead.
  EXPECT_TRUE(std::holds_alternative<std::monostate>(stash.inventory[0]));
  EXPECT_EQ(std::get<Gear>(stash.inventory[1]).id, "axe");
  EXPECT_THROW(FromJson<Stash>(R"({"inv":[{"iid":"axe"}]})"), engine::JsonError);
}

TEST(SaveTest, UnknownWheelDataIsPreserved) {
  // "More" stands for data that the program doesn't know and must hand back untouched.
  const char* wheel = R"({"awr":[{"Type":2,"Amount":5,"More":[1.5,null]}],"fst":true,"frr":1,"udt":2026001})";
  EXPECT_EQ(ToJson(FromJson<FortuneWheelDto>(wheel)), wheel);
}

TEST(SaveTest, EmptySaveKeepsItsFormat) {
  LocalPlayerSave local;
  local.save.characterSelected = -1;
  local.save.playerTimers.Add("market", engine::DateTime(2026, 1, 2, 3));
  const std::string text = ToJson(local);
  for (const char* part : {R"("chs":[],"chr":-1,)", R"("ttr":null)", R"("timers":{"market":"2026-01-02T03:00:00Z"})",
                           R"("upd":"0001-01-01T00:00:00")", R"("purchases":null)"})
    EXPECT_NE(text.find(part), std::string::npos) << part << " in " << text;
  EXPECT_EQ(ToJson(FromJson<LocalPlayerSave>(text)), text);
}
