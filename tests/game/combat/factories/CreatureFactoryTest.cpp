/*
 * Checks that CreatureFactory turns configured rows into heroes and monsters that are able to
 * fight. Two tests walk through the real game tables, so they also fail on bad data, such as a
 * monster without attacks or a stat of zero. The last one uses a small set of made-up rows to pin
 * down which row applies at a given level.
 */
#include "game/combat/factories/CreatureFactory.h"
#include "game/config/Locations.h"
#include "game/config/SkillDefinitions.h"

#include "game/combat/Monster.h"
#include "game/combat/PlayerModel.h"
#include "game/config/StuffManager.h"
#include "game/model/account/Character.h"
#include "tests/game/config/SmallData.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

using combat::CreatureFactory;
using config::ParameterEnum;

TEST(CreatureFactoryTest, EveryHeroHasAttacksAndSkills) {
  const CreatureFactory factory(GameTables());
  for (const char* id : {"dwarf_male", "drow_female"}) {
    TestContext context(GameTables());
    model::Character hero(context, id, "Tester", {});
    for (const auto& [skill, group] : GameTables().PlayerAttacks.SkillGroups) {
      // The levels are ordered by number, so the last entry is the highest. The hero learns each
      // skill of the class at that level.
      const int highestLevel = group.Levels.rbegin()->first;
      if (group.PlayerClass == hero.Class) hero.Skills.push_back(std::make_shared<model::Skill>(skill, highestLevel));
    }
    const auto model = factory.GetPlayer(hero);
    model->UpdateValues();
    // The exact count means that adding or removing a skill group for one of these classes in the
    // tables requires a change here.
    EXPECT_EQ(model->Skills.size(), 4 * 5u) << id << ": five for each element";
    EXPECT_FALSE(model->Attacks.empty()) << id;
    EXPECT_GT(model->MaximumLife(), 0) << id;
  }
}

// Locations ask for some kinds that don't exist, and get the first one of the same type that does.
TEST(CreatureFactoryTest, MonstersOfEveryDungeonCanFight) {
  const CreatureFactory factory(GameTables());
  const config::StuffManager manager(GameTables());
  for (const auto& [index, dungeon] : GameTables().Dungeons) {
    for (const auto& kind : manager.ClampMonsterSignatures(dungeon.MonsterSignatures)) {
      // Calling front needs at least one ID, hence the clamping of the signatures to existing
      // kinds beforehand.
      const std::string id = manager.GetMonsterIds(kind.Type, kind.Class).front();
      const auto monster = factory.GetMonster(id, dungeon.Level);
      EXPECT_FALSE(monster->Attacks.empty()) << id;
      for (const float stat : {monster->MaximumLife(), monster->Flat(ParameterEnum::DamagePerSecond),
                               monster->Flat(ParameterEnum::AttackSpeed), float{monster->VisionRange},
                               float{monster->Radius}, monster->MovementSpeed(), monster->Experience})
        EXPECT_GT(stat, 0) << id;
    }
    // A boss must have skills, while the check for ordinary monsters above asks only for attacks.
    constexpr bool isBoss = true;
    EXPECT_FALSE(factory.CreateMonster(dungeon.Boss, dungeon.Level, isBoss)->Skills.empty()) << dungeon.Boss;
  }
}

// A row applies from its level up to the next row's, both for monsters and for the base values. A monster gets the
// level of its base values.
TEST(CreatureFactoryTest, RowsApplyUntilTheNextHigherLevel) {
  const auto row = [](int level, float life) {
    return config::MonsterParametersMap{.Id = "rat", .Level = level, .LifeMultiplier = life, .AttackSpeed = 1};
  };
  const config::StuffTables stuff = config::SmallTables([&](auto& data) {
    Fill(data.MonsterParameters, {row(2, 1), row(10, 2)});
    Fill(data.MonsterBaseParameters, {{.Level = 1, .Life = 10}, {.Level = 5, .Life = 50}, {.Level = 12, .Life = 120}});
  });
  const CreatureFactory factory(stuff);
  constexpr bool isBoss = false;

  // The two tables are searched separately. For a request of 11, the rat's row of level 10 doubles
  // the life of 50 from the base row of level 5, which gives 100 at level 5.
  const struct {
    int requested, level;
    float life;
  } cases[] = {{2, 1, 10}, {5, 5, 50}, {9, 5, 50}, {11, 5, 100}, {40, 12, 240}};
  for (const auto& [requested, level, life] : cases) {
    const auto monster = factory.CreateMonster("rat", requested, isBoss);
    EXPECT_EQ(monster->Level, level) << requested;
    EXPECT_EQ(monster->MaximumLife(), life) << requested;
  }
  // There is a base row for level 1, but the rat's first row starts at 2, so nothing applies.
  EXPECT_THROW(factory.CreateMonster("rat", 1, isBoss), std::invalid_argument);
}
