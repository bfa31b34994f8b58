#include "tools/tables/Curves.h"

#include <gmock/gmock.h>

#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "tests/support/TempFolder.h"

namespace {

tables::Numbers ShippedNumbers() {
  return tables::ReadNumbers(engine::ContentFolder() / "tables/lists/Numbers.txt");
}

constexpr std::string_view firstLevels = R"(Level Difficulty Minutes Experience
1 .4 3 0
2 .5 3 60
3 1 5 -
)";

constexpr std::string_view curves = R"(Curve From To Change
BossLife 1 1 1
BossLife 25 27 .08
BossLife 50 50 -.15
MonsterAttacks 1 1 1
SkillWeakness 1 1 1.35
FightLength 1 1 1
SkillDamage 1 1 1
WhirlDamage 1 1 1
KillsPerMinute 1 1 16
)";

TEST(CurvesTest, ChangesAddUpAndStay) {
  TempFolder folder;
  engine::Files files(folder.path);
  files.Replace("FirstLevels.txt", firstLevels);
  files.Replace("Curves.txt", curves);
  const tables::Curves loaded(ShippedNumbers(), folder.path);
  const auto bossLife = [&](int level) { return loaded.At(tables::Curve::BossLife, level); };
  EXPECT_FLOAT_EQ(bossLife(24), 1);
  EXPECT_FLOAT_EQ(bossLife(26), 1.16f);
  EXPECT_FLOAT_EQ(bossLife(49), 1.24f);
  EXPECT_FLOAT_EQ(bossLife(60), 1.09f);
}

TEST(CurvesTest, MistakesAreReportedWithTheirLine) {
  // Each case replaces a text in one of the lists.
  const struct {
    const char *text, *changed, *error;
  } cases[] = {
      {"\n2 .5", "\n3 .5", "FirstLevels.txt:3: this must be level 2"},
      {"2 .5", "2 .3", "FirstLevels.txt:3: Difficulty must be above 0, and never fall"},
      {" 60", " 0", "FirstLevels.txt:3: Experience must be higher than at the level before"},
      {"25 27", "27 25", "Curves.txt:3: From and To must be levels between 1 and 60, the lower one first"},
      {"-.15", "-2", "Curves.txt:4: BossLife is -0.76 at level 50, but must stay above 0"},
      {"-.15", "-.5", "Curves.txt:4: the life of bosses doesn't rise from level 49 to 50"},
      {"FightLength", "#", "Curves.txt: FightLength needs a row for level 1"},
  };
  for (const auto& [text, changed, error] : cases) {
    TempFolder folder;
    engine::Files files(folder.path);
    files.Replace("FirstLevels.txt", engine::Replaced(std::string(firstLevels), text, changed));
    files.Replace("Curves.txt", engine::Replaced(std::string(curves), text, changed));
    std::string found;
    try {
      tables::Curves(ShippedNumbers(), folder.path);
    } catch (const std::exception& problem) {
      found = problem.what();
    }
    EXPECT_EQ(found, error);
  }
}

}  // namespace
