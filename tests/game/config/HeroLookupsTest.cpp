/*
 * Tests the lookups from experience to level, from class and sex to hero, and from progress to
 * dungeons. Each test fills only the tables it needs and lets Stuff build the rest.
 */
#include "game/config/HeroLookups.h"

#include "tests/game/config/SmallData.h"
#include "tests/support/ExpectLog.h"

using namespace config;

namespace {

// Members are initialised in the order of their declaration, so tables has to stay above heroes,
// which is constructed from it.
struct Stuff {
  explicit Stuff(const std::function<void(TablesDocument&)>& change) : tables(SmallTables(change)) {}

  Tables tables;
  HeroLookups heroes{tables};
};

}  // namespace

TEST(HeroLookupsTest, ExperienceDeterminesTheLevel) {
  const Stuff stuff([](auto& data) { Fill(data.Leveling, {{1, 0}, {2, 100}, {3, 300}}); });
  const std::pair<float, int> levels[] = {{0, 1}, {99.5f, 1}, {100, 2}, {1000, 3}};
  for (const auto& [experience, level] : levels) EXPECT_EQ(stuff.heroes.GetPlayerLevel(experience), level);
  EXPECT_TRUE(stuff.heroes.IsMaxExperience(300));
  // 150 lies a quarter of the way from 100 to 300, the starts of levels 2 and 3. Past the last
  // level the progress stays at 1.
  EXPECT_EQ(stuff.heroes.GetPlayerLevelProgress(150), 0.25f);
  EXPECT_EQ(stuff.heroes.GetPlayerLevelProgress(1000), 1);
  ExpectLog("Negative experience -5");
  EXPECT_EQ(stuff.heroes.GetPlayerLevel(-5), 1);
}

TEST(HeroLookupsTest, HeroIdsFollowFromClassAndSex) {
  const Stuff stuff([](auto& data) {
    Fill(data.PlayerParameters, {{.Id = "drow_female", .Class = PlayerClass::Drow, .Sex = PlayerSex::Female},
                                 {.Id = "dwarf_male", .Class = PlayerClass::Dwarf},
                                 {.Id = "dwarf_female", .Class = PlayerClass::Dwarf}});
  });
  EXPECT_EQ(HeroLookups::GetPlayerID(PlayerClass::Drow, PlayerSex::Female), "drow_female");
  // Three classes times three sexes, built without looking at the rows.
  EXPECT_EQ(HeroLookups::GetAllPlayersIDs().size(), 3 * 3u) << "also those without a hero";
  EXPECT_EQ(stuff.heroes.GetPlayerGender("drow_female"), PlayerSex::Female);
  EXPECT_THROW(stuff.heroes.GetPlayerClass("orc_male"), std::runtime_error);
  EXPECT_THROW(stuff.heroes.GetPlayerClassAvailability(PlayerClass::Dwarf), std::runtime_error)
      << "there are two dwarves";
}

TEST(HeroLookupsTest, DungeonsAreSplitIntoCompletedCurrentAndAvailable) {
  const Stuff stuff([](auto& data) { Fill(data.Dungeons, {EmptyDungeon("a"), EmptyDungeon("b")}); });
  using Ids = std::vector<std::string>;
  EXPECT_EQ(stuff.heroes.GetCompletedDungeonsIDs(1), Ids{"a"});
  // The current dungeon is the first one not completed, and it also counts as available.
  EXPECT_EQ(stuff.heroes.GetCurrentDungeonID(1), "b");
  EXPECT_EQ(stuff.heroes.GetAvailableDungeonsIDs(1), Ids{"b"});
  EXPECT_EQ(stuff.heroes.GetAvailableDungeonsIDs(2), Ids{});
}
