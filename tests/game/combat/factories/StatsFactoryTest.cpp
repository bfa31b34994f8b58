/*
 * Tests StatsFactory on two kinds of data. The game's own tables show that the heroes, the
 * monsters of the dungeons and their bosses come out with attacks or skills and with usable stats.
 * A tiny table with one monster shows how its rows and the base values are combined for a
 * requested level.
 */
#include "game/combat/factories/StatsFactory.h"
#include "game/config/Locations.h"
#include "game/config/SkillDefinitions.h"

#include "game/combat/HeroStats.h"
#include "game/combat/MonsterStats.h"
#include "game/config/TableLookups.h"
#include "game/model/account/Hero.h"
#include "tests/game/config/SmallData.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

using combat::StatsFactory;
using config::ParameterEnum;

TEST(StatsFactoryTest, EveryHeroHasAttacksAndSkills) {
  const StatsFactory factory(GameTables());
  for (const char* id : {"dwarf_male", "drow_female"}) {
    TestContext context(GameTables());
    model::Hero hero(context, id, "Tester", {});
    for (const auto& [skill, group] : GameTables().playerAttacks.skillGroups) {
      // Takes the last key of the ordered levels, which is the highest one, so the hero owns the
      // class's skills fully levelled.
      const int highestLevel = group.levels.rbegin()->first;
      if (group.PlayerClass == hero.playerClass)
        hero.skills.push_back(std::make_shared<model::Skill>(skill, highestLevel));
    }
    const auto stats = factory.GetHero(hero);
    stats->UpdateValues();
    EXPECT_EQ(stats->skills.size(), 4 * 5u) << id << ": five for each element";
    EXPECT_FALSE(stats->attacks.empty()) << id;
    EXPECT_GT(stats->MaximumLife(), 0) << id;
  }
}

// Locations ask for some kinds that don't exist, and get the first one of the same type that does.
TEST(StatsFactoryTest, MonstersOfEveryDungeonCanFight) {
  const StatsFactory factory(GameTables());
  const config::TableLookups lookups(GameTables());
  for (const auto& [index, dungeon] : GameTables().dungeons) {
    // Clamping comes first because a kind without any monster would leave the list of IDs empty,
    // and front must not be called on that.
    for (const auto& kind : lookups.ClampMonsterSignatures(dungeon.monsterSignatures)) {
      const std::string id = lookups.GetMonsterIds(kind.type, kind.monsterClass).front();
      const auto monster = factory.GetMonster(id, dungeon.level);
      EXPECT_FALSE(monster->attacks.empty()) << id;
      // A zero in one of these would pass unnoticed through the factory, so they are compared one
      // by one.
      for (const float stat : {monster->MaximumLife(), monster->Flat(ParameterEnum::DamagePerSecond),
                               monster->Flat(ParameterEnum::AttackSpeed), float{monster->visionRange},
                               float{monster->radius}, monster->MovementSpeed(), monster->experience})
        EXPECT_GT(stat, 0) << id;
    }
    constexpr bool isBoss = true;
    EXPECT_FALSE(factory.CreateMonster(dungeon.boss, dungeon.level, isBoss)->skills.empty()) << dungeon.boss;
  }
}

// A row applies from its level up to the next row's, both for monsters and for the base values. A monster gets the
// level of its base values.
TEST(StatsFactoryTest, RowsApplyUntilTheNextHigherLevel) {
  const auto row = [](int level, float life) {
    return config::MonsterParametersRow{.Id = "rat", .Level = level, .LifeMultiplier = life, .AttackSpeed = 1};
  };
  const config::Tables tables = config::SmallTables([&](auto& data) {
    // Fill needs no namespace here, as the compiler finds it through the row types, which belong
    // to config.
    Fill(data.MonsterParameters, {row(2, 1), row(10, 2)});
    Fill(data.MonsterBaseParameters, {{.Level = 1, .Life = 10}, {.Level = 5, .Life = 50}, {.Level = 12, .Life = 120}});
  });
  const StatsFactory factory(tables);
  constexpr bool isBoss = false;

  // For a request of 40, the rat's row of level 10 and the base row of level 12 are the last ones
  // reached: 2 * 120 = 240. For 9 it is still the row of level 2, so the life is 1 * 50.
  const struct {
    int requested, level;
    float life;
  } cases[] = {{2, 1, 10}, {5, 5, 50}, {9, 5, 50}, {11, 5, 100}, {40, 12, 240}};
  for (const auto& [requested, level, life] : cases) {
    const auto monster = factory.CreateMonster("rat", requested, isBoss);
    EXPECT_EQ(monster->level, level) << requested;
    EXPECT_EQ(monster->MaximumLife(), life) << requested;
  }
  // Below the rat's first row there is nothing to fall back on, even though the base values do
  // start at level 1.
  EXPECT_THROW(factory.CreateMonster("rat", 1, isBoss), std::invalid_argument);
}
