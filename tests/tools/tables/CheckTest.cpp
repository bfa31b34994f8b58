/*
 * Checks the game's tables, and checks the checker. The shipped tables must have no faults; then
 * each case breaks one thing in a copy and expects a message about it. Because the starting point
 * has no faults, such a message can only come from the change. Further tests cover files named in
 * tables, tables made from lists in another order, and changes that would break existing saves.
 */
#include "tools/tables/Check.h"

#include <gmock/gmock.h>

#include "engine/data/Folders.h"
#include "tools/tables/Rows.h"
#include "tools/tables/Tables.h"

namespace {

using testing::Contains;
using testing::HasSubstr;
using namespace config;

// Read once and shared, and const because every test relies on the shipped state. Tests that
// change something work on a copy.
const TablesDocument& GameTables() {
  static const TablesDocument tables = tables::ReadTables(engine::ContentFolder() / "tables");
  return tables;
}

// Only the tables vary between calls. Texts and lists stay as shipped and are read once, so a
// changed key shows up as a missing text and a changed number as a departure from the curves.
std::vector<std::string> FaultsOf(const TablesDocument& tables) {
  static const engine::Terms terms = engine::ReadTerms(engine::ContentFolder() / "terms/English");
  static const tables::Lists lists(engine::ContentFolder() / "tables/lists");
  return tables::Check(tables, lists.curves, terms);
}

TEST(TablesTest, ShippedTablesHaveNoErrors) {
  EXPECT_THAT(FaultsOf(GameTables()), testing::IsEmpty());
}

// The fault is a part of the expected message, so it can leave out numbers that change whenever
// the game is rebalanced. breakIt is a plain function pointer, so the lambdas below can't capture
// anything.
struct Case {
  const char* fault;
  void (*breakIt)(TablesDocument&);
};

// Names like `Meele` are misspelt in the document that game servers send.
const Case cases[] = {
    {"Tower is absent", [](auto& t) { t.Tower.reset(); }},
    {"FortuneWheelParameters needs at least one row", [](auto& t) { t.FortuneWheelParameters->clear(); }},
    {"ShopCurrency needs at least one row", [](auto& t) { t.ShopCurrency->clear(); }},
    {"LinkedMods DamagePerSecond occurs twice", [](auto& t) { t.LinkedMods->push_back(t.LinkedMods->front()); }},
    {"The game rejects the tables: ", [](auto& t) { t.Gems->push_back(t.Gems->back()); }},
    {"MonsterParameters goblin_melee 1: LifeMultiplier is 0, not above 0",
     [](auto& t) { t.MonsterParameters->front().LifeMultiplier = 0; }},
    {"DoubleGems 10: it must be better than the two", [](auto& t) { t.DoubleGems->back().Attribute1 = 200; }},
    {"SocketingPrice 1: UnlockSoftPrice is -5, not above 0",
     [](auto& t) { t.SocketingPrice->front().UnlockSoftPrice = -5; }},
    {"Leveling 50: Total must start at 0 and rise", [](auto& t) { t.Leveling->back().Total = 5; }},
    {"MonsterBaseParameters: 5 rows for level 60", [](auto& t) { t.MonsterBaseParameters->pop_back(); }},
    {"dungeon_1600: there are no monsters of level 61", [](auto& t) { t.Dungeons->back().Level = 61; }},

    {"BossID \"boss_mallow\" is not in", [](auto& t) { t.Dungeons->front().BossID = "boss_mallow"; }},
    {"NameKey \"gear_dwarf_hat\": there is no text gear_dwarf_hat",
     [](auto& t) { t.EquipmentTiers->front().NameKey = "gear_dwarf_hat"; }},
    {"dungeon_001: none of its monsters is Zerg",
     [](auto& t) {
       // Each of the three has to go, because a Zerg in any of them would satisfy the check.
       auto& dungeon = t.Dungeons->front();
       dungeon.Monsters0 = dungeon.Monsters1 = dungeon.Monsters2 = "None";
     }},
    {"goblin_melee: never appears",
     [](auto& t) {
       // Changes each row with this Id, since one that kept its class could still appear
       // somewhere.
       for (auto& monster : *t.MonsterParameters) {
         if (monster.Id == "goblin_melee") monster.Class = MonsterClass::Rat;
       }
     }},
    {"Boss boss_tallow: its class must be Special",
     [](auto& t) {
       for (auto& monster : *t.MonsterParameters) monster.Class = MonsterClass::Undead;
     }},
    {"only ranged monsters can be interrupted", [](auto& t) { t.MonsterAttacks->front().Interuptable = true; }},
    {"it must hit between its start and its end", [](auto& t) { t.MonsterAttacks->front().DamageDelay = 9; }},
    {"Pack 6 0 1 3: a room has 5 places", [](auto& t) { t.MobPackGenegation->front().Meele = 6; }},
    {"Pack 5 0 0 1: too strong for a first fight",
     [](auto& t) { t.MobPackGenegation->front() = {.Meele = 5, .Zerg = 1}; }},
    {"KillingSpree 12: there are never so many monsters together", [](auto& t) { t.KillingSpree->back().Kills = 12; }},

    {"PlayerAttacks dwarf_static_r: it reaches 1.8, but the game would raise this to 2",
     [](auto& t) { t.PlayerAttacks->front().AreaParam0 = 1.8f; }},
    {"Dwarf: some attack can't be followed by any other",
     [](auto& t) {
       // Attacks are chained by their poses. With no attack left that starts from Left, one that
       // ends there has no successor.
       for (auto& animation : *t.PlayerAttackAnimations) {
         if (animation.StartPose == ComboPose::Left) animation.StartPose = ComboPose::Right;
       }
     }},
    {"dwarf_air_3: DashDuring cannot aim",
     [](auto& t) {
       // Makes all skills targetable, including dwarf_air_3, whose DashDuring doesn't allow that.
       for (auto& skill : *t.PlayerSkillGroups) skill.Targetable = true;
     }},
    {"dwarf_fire_1: its levels have gaps",
     [](auto& t) { std::erase_if(*t.PlayerSkills, [](const auto& skill) { return skill.SkillLevel == 4; }); }},
    {"too much damage in its 8 hits",
     [](auto& t) {
       // Doubles the damage of all skills. Only the message about one with 8 hits is looked for,
       // though others may be reported too.
       for (auto& skill : *t.PlayerSkills) skill.DamageAmount *= 2;
     }},
    {"dwarf_air_3 1: it would miss enemies on its way",
     [](auto& t) {
       for (auto& skill : *t.PlayerSkills) skill.Range *= 1.5f;
     }},
    {"dwarf_air_4 1: to jump, it needs a SpreadingRange, a SpreadingCount and a SpreadingLength",
     [](auto& t) {
       // A jump needs all three values, so clearing just one is a fault. SkillsCanBeVolleys clears
       // the range as well, which is allowed.
       for (auto& skill : *t.PlayerSkills) skill.SpreadingLength = 0;
     }},
    {"a burn needs a row for each level",
     [](auto& t) { std::erase_if(*t.MonsterSkillEffects, [](const auto& effect) { return effect.SkillLevel == 9; }); }},
    {"Amount 0 would remove all MovementSpeed",
     [](auto& t) {
       // The amount works as a factor here: 0 leaves nothing of the speed.
       for (auto& effect : *t.PlayerSkillEffects) effect.Amount = 0;
     }},
    {"dwarf_air_2 25: it lasts until the skill can be used again",
     [](auto& t) {
       // With 70% of the cooldown, the effect of dwarf_air_2 at level 25 no longer ends before the
       // skill is ready again.
       for (auto& skill : *t.PlayerSkills) skill.Cooldown *= .7f;
     }},
    {"Life has the wrong type", [](auto& t) { t.ParameterTypes->front().Type = ParameterTypeEnum::Composite; }},
    {"Haste must be below 100",
     [](auto& t) {
       for (auto& cap : *t.ParameterPercentMax) cap.Value = 100;
     }},

    {"0 models of Helmet at level 1 for Dwarf", [](auto& t) { t.EquipmentTiers->front().IsSpecial = true; }},
    {"the tutorial needs its first socket to unlock at level 25",
     [](auto& t) { t.SocketUnlockLevel->front().Slot1 = 24; }},
    {"there are no gems of level 11", [](auto& t) { t.RewardChest->front().Level = 11; }},
    {"Sharpening 16: it costs", [](auto& t) { t.Sharpening->back().Souls *= 20; }},
    {"the last one can be won again and again, so it must not have a chest",
     [](auto& t) { t.Dungeons->back().BossChestName = "king_gems"; }},
    {"dungeon_1600: easier than the one before", [](auto& t) { t.Dungeons->back().Level = 1; }},
    {"tower_40: ChestName is empty", [](auto& t) { t.TowerRewards->back().ChestName = ""; }},
    {"maze fights need the Mineshaft", [](auto& t) { t.MazeBosses->front().LevelClass = Theme::IceCave; }},
    {"TokensParameters: Maze is missing", [](auto& t) { t.TokensParameters->erase(t.TokensParameters->begin()); }},
    {"PrivacyPolicy -5: its version must not be negative", [](auto& t) { t.PrivacyPolicy->front().Version = -5; }},
    {"InvasionPortalsRewards: Third is missing", [](auto& t) { t.InvasionPortalsRewards->pop_back(); }},
    {"tutorial_first_item is missing", [](auto& t) { t.ShopProducts->erase(t.ShopProducts->begin()); }},
    {"ShopProducts frame_unique: SoftPrice is 1000, but heroes can make it from frame_rare for 400 gold",
     [](auto& t) {
       // Keeps the rarity and resets the fields that aren't named here, so upgrading costs less
       // than intended. The shop's price of 1000 then compares badly with the 400 for making the
       // frame.
       for (auto& upgrade : *t.ResourceTierUpgrade) upgrade = {.Rarity = upgrade.Rarity, .Result = 1};
     }},
    {"11 on a wheel of 12", [](auto& t) { t.WheelAwards->pop_back(); }},
    {"Advertisments: shop_refresh_ad is missing", [](auto& t) { t.Advertisments->front().ID = "shop_refresh"; }},
    {"can only complete 3 others",
     [](auto& t) {
       // Four quests in all, one of which asks for 4 completed ones. It can't count itself, so 4 -
       // 1 = 3 remain.
       t.DailyQuests->resize(4);
       t.DailyQuests->back() = {.TaskId = TaskIDs::CompleteNDailies, .N = 4, .DayOfWeek = "0"};
     }},
    {"LevelUp 51: nobody can reach it",
     [](auto& t) { t.AchievementsLevels->push_back({TaskIDs::LevelUp, 51, TaskRewardType::Crystals, 1}); }},
    {"Achievements PurchaseOfCurrency: TaskId \"PurchaseOfCurrency\" is not in AchievementsLevels",
     [](auto& t) { t.Achievements->push_back({TaskIDs::PurchaseOfCurrency, "task_10"}); }},
    {"PromotionsList weekend: ProductIds \"crystals_7\" is not in ShopCurrency",
     [](auto& t) {
       // The first product exists and the second doesn't, so the message must name the wrong one
       // of the two.
       t.PromotionsList->front()->Promotions->push_back({.Id = "weekend", .ProductIds = {"crystals_06", "crystals_7"}});
     }},
    {"2 of them, the shop shows 3", [](auto& t) { t.CompanionBuffs->pop_back(); }},

    {"Hours to the highest level: ",
     [](auto& t) {
       // Doubling keeps 0 at 0 and the order of the levels, so the rule about a rising Total is
       // still met and the playing time is what stands out.
       for (auto& level : *t.Leveling) level.Total *= 2;
     }},
    {"Seconds of Dwarf against a boss of level ",
     [](auto& t) {
       // Fights last longer with 1.5 times the life, which moves their length away from the
       // intended curve.
       for (auto& monster : *t.MonsterBaseParameters) monster.Life *= 1.5f;
     }},
    {"Share of gold for sharpening and skills up to level ",
     [](auto& t) {
       // Tripling only the gold of sharpening shifts its share of what heroes spend.
       for (auto& step : *t.Sharpening) step.Gold *= 3;
     }},
};

TEST(TablesTest, ErrorsThatWouldBreakTheGameAreFound) {
  for (const Case& broken : cases) {
    // A new copy for each case, so that no case sees the damage of the one before it.
    TablesDocument tables = GameTables();
    broken.breakIt(tables);
    // One change can cause several faults, so the expected one only has to be among them.
    EXPECT_THAT(FaultsOf(tables), Contains(HasSubstr(broken.fault)));
  }
}

TEST(TablesTest, SkillsCanBeVolleys) {
  TablesDocument tables = GameTables();
  for (auto& skill : *tables.PlayerSkills) {
    // Clearing both the range and the length turns jumping skills into volleys. Clearing only the
    // length is one of the faults above.
    skill.SpreadingRange = 0;
    skill.SpreadingLength = 0;  // now, those with a SpreadingCount don't jump
  }
  EXPECT_THAT(FaultsOf(tables), testing::IsEmpty());
}

TEST(TablesTest, FilesAndSoundsNamedInTablesExist) {
  // CheckFiles is separate from Check: it takes the tables as plain rows of text and looks up the
  // names in the content folder.
  const auto faultsOf = [](const TablesDocument& tables) {
    tables::Faults faults;
    tables::CheckFiles(tables::PlainTables(tables), engine::ContentFolder(), faults);
    return faults.Texts();
  };
  EXPECT_THAT(faultsOf(GameTables()), testing::IsEmpty());

  TablesDocument tables = GameTables();
  tables.PlayerSkillGroups->front().UIID = "dwarf_ice_1";
  tables.MonsterSkillGroups->front().SfxID = "ice";
  // Exactly these two, in this order: a wrong name must not lead to further messages.
  EXPECT_THAT(faultsOf(tables),
              testing::ElementsAre(HasSubstr("UIID \"dwarf_ice_1\": there is no icons/dwarf_ice_1.svg"),
                                   HasSubstr(": SfxID \"ice\" is not in sounds/uses.txt")));
}

// Builds the tables of places and monsters from the lists and puts all their rows into one set.
// The order of the rows is lost on purpose, so two results are equal if they have the same rows
// anywhere.
std::set<std::vector<std::string>> DungeonAndMonsterRows(const tables::Lists& lists) {
  TablesDocument tables;
  tables::MakePlaces(lists, tables);
  tables::MakeMonsters(lists, tables);
  std::set<std::vector<std::string>> rows;
  for (const tables::PlainTable& table : tables::PlainTables(tables)) rows.insert(table.rows.begin(), table.rows.end());
  return rows;
}

TEST(TablesTest, OrderOfBossesDoesNotMatter) {
  // Not shared with other tests, because the bosses are reversed below.
  tables::Lists lists(engine::ContentFolder() / "tables/lists");
  const auto rows = DungeonAndMonsterRows(lists);
  // The first set of rows is already complete, so it doesn't change with the list.
  std::ranges::reverse(lists.bosses);
  EXPECT_TRUE(DungeonAndMonsterRows(lists) == rows);
}

TEST(TablesTest, ChangesThatWouldBreakSavesAreFound) {
  // Compared with themselves, tables can't have changed. The old tables come first and the new
  // ones second.
  EXPECT_THAT(tables::CheckSaveCompatibility(GameTables(), GameTables()), testing::IsEmpty());

  TablesDocument tables = GameTables();
  // Three kinds of change: a value that saved items depend on, a removed row and a new order.
  tables.EquipmentTiers->front().ItemLvl = 2;
  tables.Gems->pop_back();
  // Indices start at 0, so these are dungeon_005 and dungeon_006. Both are reported, as each is
  // now at the other's place although neither row has changed.
  std::swap(tables.Dungeons->at(4), tables.Dungeons->at(5));
  EXPECT_THAT(tables::CheckSaveCompatibility(GameTables(), tables),
              testing::ElementsAre(HasSubstr("EquipmentTiers UnisexDwarfHelmet1a1 Helmet 1"), HasSubstr("Gems 10"),
                                   HasSubstr("dungeon_005"), HasSubstr("dungeon_006")));
}

}  // namespace
