/*
 * Checks the order of the dungeons in the game tables: how often something new turns up, and where
 * the two kings and the strongest monsters are. Evenings are groups of five consecutive dungeons.
 */
#include <set>

#include "game/config/Locations.h"
#include "tests/support/GameTables.h"

namespace {

constexpr int dungeonsPerEvening = 5;  // that players win in 25 minutes, with a visit to the Hall

// Heroes are about as strong as the monsters.
bool IsArenaOpenIn(const config::Location& dungeon) {
  return dungeon.level >= GameTables().arenaConfig.UnlockLevel;
}

}  // namespace

TEST(DungeonsTest, EachOfTheFirstTenEveningsShowsSomethingNew) {
  constexpr int evenings = 10;
  std::set<std::string> seen;
  for (int evening = 1; evening <= evenings; ++evening) {
    const size_t seenBefore = seen.size();
    for (int i = 0; i < dungeonsPerEvening; ++i) {
      // Evenings count from 1, dungeons from 0: evening 3 has the dungeons 10 to 14.
      const config::Location& dungeon = GameTables().dungeons.At((evening - 1) * dungeonsPerEvening + i);
      seen.insert({dungeon.localeID, dungeon.boss});
      // The set ignores what it already has, so the arena counts as new only on the first evening
      // that reaches its level.
      if (IsArenaOpenIn(dungeon)) seen.insert("arena");
    }
    EXPECT_GT(seen.size(), seenBefore) << "evening " << evening;
  }
}

TEST(DungeonsTest, TheRoadEndsWithTheStrongestMonstersAndTheCrownedKing) {
  const int last = static_cast<int>(GameTables().dungeons.Count()) - 1;
  EXPECT_EQ(GameTables().dungeons.At(last).level, GameTables().monsterLevels.highest);
  for (const auto& [index, dungeon] : GameTables().dungeons)
    EXPECT_EQ(dungeon.boss == "boss_marrow_crowned", index == last) << dungeon.id;
}

TEST(DungeonsTest, TheBuriedKingStaysAwayForFiveEvenings) {
  for (int i = 0; i < 5 * dungeonsPerEvening; ++i)
    EXPECT_NE(GameTables().dungeons.At(i).boss, "boss_marrow") << "dungeon " << i + 1;
}
