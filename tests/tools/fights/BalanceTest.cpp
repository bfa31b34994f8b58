#include "tools/fights/Balance.h"

#include "tests/support/GameTables.h"

// Checks the parts of the balance that players notice: how long fights last, how much health they cost, and that they
// can be won.
TEST(FightBalanceTest, FightsAreWinnableAndOfReasonableLength) {
  constexpr int fightsPerBoss = 5, fightsPerPack = 1;
  for (const char* hero : {"dwarf_male", "drow_female"}) {
    for (const int level : {1, 8, 16, 24, 26, 32, 40, 50}) {
      const fights::TypicalHero typical(GameTables(), hero, level);
      const fights::Result boss = fights::AgainstBosses(GameTables(), typical.hero, fightsPerBoss);
      EXPECT_GE(boss.Chance(), 0.5f) << hero << " " << level;
      EXPECT_GE(boss.seconds, 11) << hero << " " << level;
      EXPECT_LE(boss.seconds, 25) << hero << " " << level;
      if (level >= 16) {
        EXPECT_GE(boss.cost, 0.43f) << hero << " " << level;
      }

      const fights::Result pack = fights::AgainstPacks(GameTables(), typical.hero, fightsPerPack);
      EXPECT_EQ(pack.won, pack.fights) << hero << " " << level;
      EXPECT_GE(pack.seconds, 4) << hero << " " << level;
      EXPECT_LE(pack.seconds, 13) << hero << " " << level;
      EXPECT_LE(pack.cost, 0.25f) << hero << " " << level;
    }
  }
}
