/*
 * Converts small documents to Tables and checks what the conversion adds to the rows: links
 * between tables, merged tables, derived values, defaults and errors that say where the data is
 * wrong. SmallTables runs a test's callback on a valid document before converting it, so each
 * callback sets only the tables that matter to its test. Most results are then looked up by key or
 * position in the finished Tables.
 */
#include "game/config/AttackDefinitions.h"
#include "game/config/Locations.h"
#include "game/config/RewardChestItem.h"
#include "game/config/SkillDefinitions.h"
#include "game/config/Tables.h"

#include "tests/game/config/SmallData.h"

using namespace config;

TEST(TablesTest, ReferencesMayPointToLaterTables) {
  const Tables tables = SmallTables([](auto& data) {
    // The chest names are split at commas and trimmed: "a , b" gives two chests, a blank text
    // none. The name "a" has no row in RewardChest but still gets a chest.
    Fill(data.Dungeons, {{.Monsters0 = "None", .BossChestName = "a , b"}, {.Monsters0 = "None", .BossChestName = " "}});
    Fill(data.MazeBosses, {{.ChestName = "b"}, {.ChestName = ""}});
    Fill(data.RewardChest, {{.Key = "b", .Level = 7}});
    Fill(data.PlayerSkillGroups, {{.SkillGroupID = "leap", .AnimationID = "jump", .ResourceID = "nowhere"}});
    Fill(data.PlayerAttackAnimations, {{.AnimationID = "jump", .Time = 2}});
  });
  const auto& chests = tables.dungeons.At(0).bossChests;
  ASSERT_EQ(chests.size(), 2u);
  EXPECT_EQ(chests[1]->Level(), 7);
  // Both places refer to the same chest, not to equal copies.
  EXPECT_EQ(chests[1], tables.mazeBosses[0].rewardChests[0]);
  EXPECT_TRUE(tables.dungeons.At(1).bossChests.empty());
  // A boss has a single chest name, which isn't split. So the empty text is a key like any other
  // here, unlike in the dungeon above.
  EXPECT_EQ(tables.mazeBosses[1].rewardChests[0], tables.rewardChest.Find(""))
      << "there is a chest for every name, even an empty one";

  const PlayerSkillGroup& leap = tables.playerAttacks.skillGroups.At("leap");
  EXPECT_EQ(leap.animation, tables.playerAttacks.animations.Find("jump"));
  EXPECT_EQ(leap.animation->Time, 2);
  // No row describes "nowhere". The link still leads to an object, which is marked as not
  // assigned, so it can be followed without a check for null.
  EXPECT_FALSE(leap.visuals->isAssigned);
}

TEST(TablesTest, DungeonsListEveryTypeOfTheirMonsters) {
  const Tables tables = SmallTables([](auto& data) {
    // Reading stops at "None", so "Spider" is not used. If it were, there would be two signatures
    // for each type instead of one.
    Fill(data.Dungeons,
         {{.Level = 4, .Monsters0 = "ice_beasts", .Monsters1 = "None", .Monsters2 = "Spider", .BossChestName = ""}});
  });
  const auto& signatures = tables.dungeons.At(0).monsterSignatures;
  EXPECT_EQ(signatures.size(), engine::Members<MonsterType>().size()) << "\"None\" ends the list of classes";
  const auto zerg = std::ranges::find(signatures, MonsterType::Zerg, &MonsterSignature::type);
  ASSERT_NE(zerg, signatures.end());
  EXPECT_EQ(zerg->monsterClass, MonsterClass::IceBeasts);
  // The signatures take over the level of their dungeon.
  EXPECT_EQ(zerg->level, 4);
}

TEST(TablesTest, DungeonsDisplayTheirNumberAndTowerFloorsTheirLevel) {
  const Tables tables = SmallTables([](auto& data) {
    Fill(data.Dungeons, {{.Level = 4, .Monsters0 = "None", .BossChestName = ""}});
    Fill(data.TowerDungeons, {{.MonstersMelee = "None"}, {.Level = 9, .MonstersMelee = "None", .LocaleID = "own"}});
  });
  // The number is the position counted from 1, so the first dungeon shows 1 in spite of its level
  // 4.
  EXPECT_EQ(tables.dungeons.At(0).LevelToDisplay(), 1);
  const TowerLocation& floor = tables.towerFloors.At(1);
  EXPECT_EQ(floor.LevelToDisplay(), 9);
  // Floors count from 1 as well: the row at index 1 is floor 2.
  EXPECT_EQ(floor.towerFloor, 2);
  EXPECT_EQ(floor.localeID, "uilabel_dungeoninfoview_towerlocationname") << "the same for every floor";
}

TEST(TablesTest, HeroAttacksHaveAMinimumReach) {
  const Tables tables = SmallTables([](auto& data) {
    // The minimum is 2. "near" has no range, so the radius of its circle grows from 1 to 2. "far"
    // has one, which grows from 1.5 to 2 while its radius stays 1. "farther" already reaches 3 and
    // keeps it.
    Fill(data.PlayerAttacks, {{.AttackID = "near", .AreaType = AreaTypeEnum::Circle, .AreaParam0 = 1},
                              {.AttackID = "far", .Range = 1.5f, .AreaType = AreaTypeEnum::Circle, .AreaParam0 = 1},
                              {.AttackID = "farther", .Range = 3}});
  });
  const auto& attacks = tables.playerAttacks.autoAttacks;
  EXPECT_EQ(attacks.At("near").AreaParam0, 2);
  EXPECT_EQ(attacks.At("far").Range, 2);
  EXPECT_EQ(attacks.At("far").AreaParam0, 1);
  EXPECT_EQ(attacks.At("farther").Range, 3);
}

TEST(TablesTest, SkillLevelsAreMergedFromTwoTables) {
  const Tables tables = SmallTables([](auto& data) {
    // Level 3 is only in this table and has no row in PlayerSkills. It still appears among the
    // levels, but without being assigned.
    Fill(data.PlayerSkillLeveling, {{"leap", 2, 5, 100}, {"leap", 3, 8, 200}});
    Fill(data.PlayerSkills, {{.SkillGroupID = "leap", .SkillLevel = 2, .DamageAmount = 1},
                             {.SkillGroupID = "leap", .SkillLevel = 2, .DamageAmount = 4}});
  });
  const auto& levels = tables.playerAttacks.skillGroups.At("leap").levels;
  EXPECT_EQ(levels.at(2).DamageAmount, 4) << "the later row wins";
  // The price comes from the other table: level 2 combines the damage 4 of one with the price 100
  // of the other.
  EXPECT_EQ(levels.at(2).unlockPrice, 100);
  EXPECT_FALSE(levels.at(3).isAssigned);
}

TEST(TablesTest, HeroesDontGetTheEffectsOfMonsters) {
  const Tables tables = SmallTables([](auto& data) {
    Fill(data.CreatureSkillEffectGroups, {{.EffectGroupID = "slow"}});
    Fill(data.MonsterSkillEffects, {{.SkillGroupID = "bite", .EffectGroupID = "slow", .SkillLevel = 1}});
  });
  EXPECT_TRUE(tables.monsterAttacks.skillEffectGroups.At("slow").effects.Contains("bite"));
  // Both sides get the group "slow", since its row is shared. Only the contents differ: the row
  // from MonsterSkillEffects goes to the monsters.
  EXPECT_TRUE(tables.playerAttacks.skillEffectGroups.At("slow").effects.Empty());
}

TEST(TablesTest, EnchantmentTablesAreMergedByLevel) {
  const Tables tables = SmallTables([](auto& data) {
    Fill(data.EnchentmentAdditive, {{.Level = 5, .GoldQuantity = 3}});
    Fill(data.EnchentmentComposite, {{.Level = 5}});
    Fill(data.EnchentmentNumeric, {{.Level = 5, .Life = 40}});
    // The highest level is in the middle, so taking the last row would give 3 and counting the
    // rows would give 3 too.
    Fill(data.Gems, {{.Level = 1}, {.Level = 5}, {.Level = 3}});
  });
  const auto& values = tables.enchantmentsValues.At(5);
  // The rows of level 5 from all three tables end up in one set of values. Columns left at their
  // defaults are counted as well.
  EXPECT_EQ(values.Count(), 19u) << "every column that the game uses";
  EXPECT_EQ(values.At(ParameterEnum::GoldQuantity), 3);
  EXPECT_EQ(values.At(ParameterEnum::Life), 40);
  EXPECT_EQ(tables.gemsMaxLevel, 5);
}

TEST(TablesTest, MissingSingleRecordsUseDefaults) {
  const Tables tables = SmallTables([](auto& data) {
    // One table is missing and the other has only a null row. Both lead to a record with default
    // values instead of an error.
    data.UniqueConstants.reset();
    Fill(data.ArenaConfig, {std::nullopt});
  });
  EXPECT_TRUE(tables.uniqueConstants.EnableArena);
  EXPECT_EQ(tables.arenaConfig.UnlockLevel, 12);
  EXPECT_FALSE(tables.promotionsList.Promotions);
}

TEST(TablesTest, LatestPrivacyPolicyApplies) {
  Tables tables;
  EXPECT_EQ(tables.GetLatestPrivacyPolicy().Version, -1) << "falls back to the game's own policy";
  // The highest version is neither the first nor the last one added, so the order of adding can't
  // produce the right answer by chance.
  for (const int version : {2, 7, 4}) tables.privacyPolicyVersions.Add(version, {.Version = version});
  EXPECT_EQ(tables.GetLatestPrivacyPolicy().Version, 7);
}

TEST(TablesTest, ErrorsNameTableAndRow) {
  struct Case {
    const char* error;
    std::function<void(TablesDocument&)> change;
  };
  // Rows count from 0, and for duplicates the later row is named. The key of MonsterBaseParameters
  // includes the monster type: {3} and {3, Range} can stand side by side, and only the third row,
  // {3} again, clashes. Errors about a whole table have no row number.
  const Case cases[] = {
      {"Leveling[1]: An entry with the same key exists already: 3",
       [](auto& data) { Fill(data.Leveling, {{.Level = 3}, {.Level = 3}}); }},
      {"Advertisments[1]: An entry with the same key exists already: a",
       [](auto& data) { Fill(data.Advertisments, {{.ID = "a"}, {.ID = "a"}}); }},
      {"MonsterBaseParameters[2]: An entry with the same key exists already",
       [](auto& data) { Fill(data.MonsterBaseParameters, {{3}, {3, MonsterType::Range}, {3}}); }},
      {"Dungeons[0]: Cannot convert Elves monster from Dungeons",
       [](auto& data) { Fill(data.Dungeons, {{.Monsters0 = "Elves", .BossChestName = ""}}); }},
      {"TowerRewards[0]: the chest names are missing", [](auto& data) { Fill(data.TowerRewards, {{}}); }},
      {"MonsterSkills[0]: Unsupported area type PolygonArea",
       [](auto& data) { Fill(data.MonsterSkills, {{.AreaType = AreaTypeEnum::PolygonArea}}); }},
      {"OfflineModeParameters: the table is empty", [](auto& data) { data.OfflineModeParameters->clear(); }},
      {"Sharpening: There are no steps", [](auto& data) { data.Sharpening->clear(); }},
      {"EquipmentPrices: the table is missing", [](auto& data) { data.EquipmentPrices.reset(); }},
  };
  for (const Case& example : cases) {
    try {
      SmallTables(example.change);
      // Reached only if the conversion didn't throw. It records the failure without leaving the
      // loop, so the other cases still run.
      ADD_FAILURE() << "no error, but expected " << example.error;
    } catch (const std::exception& error) {
      // Compares the whole message, so a change of wording in the conversion must be repeated in
      // the cases above.
      EXPECT_STREQ(error.what(), example.error);
    }
  }
}
