/*
 * Checks that accounts survive being saved and loaded, and that damaged saves or those of earlier
 * versions lose as little as possible. An account writes itself into a plain save structure. The
 * tests change that structure, fill it by hand or read it from JSON, and then construct another
 * account from it. Correction and migration happen during that construction, so the tests look at
 * the new account or at what it writes in turn. The context provides the tables and the time, and
 * remembers whether any data was unreadable. Two tests at the end of the middle part cover daily
 * entries and wallets.
 */
#include "game/config/Locations.h"
#include "game/model/account/Account.h"
#include "game/model/account/SaveMigration.h"

#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/model/save/Save.h"
#include "tests/bots/Possessions.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"
#include "tools/tables/Tables.h"

using config::RarityEnum;
using model::Account;
using model::Gem;

namespace {

std::string TextOf(const Account& account) {
  // The text contains the whole save, so comparing two texts compares every value that is saved.
  return engine::ToJson(account.Write());
}

// Turns this into a random hero that the game could produce, with gear and gems in the bag.
void Randomize(model::Hero& hero, engine::Random& random) {
  const model::ItemFactory items(GameTables());
  const int level = 1 + random.Next(50);
  // Comes first, so that the random changes below are made to a hero who already has the level and
  // typical gear.
  MakeTypicalHero(hero, level, GameTables());
  hero.SetCurrentDungeon(random.Next(level));
  hero.SetScrolls(random.Next(11));
  hero.ChangeGold(random.Next(100000), "gift");
  // The number of items is drawn once, when the loop starts, and not again for each item.
  for (int i = random.Next(30); i > 0; --i) {
    const auto rarity = static_cast<RarityEnum>(random.Next(4));
    // The gear fits the hero's level, class and sex, as the aim is a hero that the game could
    // produce.
    hero.Gain(items.GetRandomGear(items.GetRandomGearType(random), rarity, level, {hero.playerClass, hero.sex}, random),
              "gift");
  }
  for (int i = random.Next(10); i > 0; --i) {
    const auto gems = items.GetGem(static_cast<Gem::GemTypeEnum>(random.Next(7)), 1 + random.Next(9));
    gems->SetQuantity(1 + random.Next(200));
    hero.Gain(*gems, "gift");
    // The attempts are recorded for each gem type and level, so they make up another part of the
    // save to compare.
    hero.IncrementGemAttempts(gems->gemType, gems->Level());
  }
}

// Returns the first value of the old save that the new one has lost or changed, with its path: ".chs[0].prs.ldn: 3
// became 4". Empty if there is none. The new save may have more values.
std::string FindLoss(const engine::JsonValue& before, const engine::JsonValue& after) {
  // The first character tells what the value is: an object, a list or a plain value.
  const std::string source = before.Source();
  if (source.starts_with('{')) {
    engine::JsonObject members(before);
    while (const auto member = members.Next()) {
      const auto& [name, value] = *member;
      // Members are looked up by name, so their order doesn't matter, and members that only the
      // new save has are never visited.
      const auto kept = after.Member(name);
      const std::string loss = kept ? FindLoss(value, *kept) : " is missing";
      // The path grows from the inside out: the inner call returns ".ldn: 3 became 4", and this
      // puts ".prs" in front of it.
      if (!loss.empty()) return fmt::format(".{}{}", name, loss);
    }
    return {};
  }
  if (source.starts_with('[')) {
    engine::JsonList items(before), kept(after);
    // Items are compared by position, so lists of different lengths are reported as a whole. Equal
    // lengths also guarantee that both lists have a next item in the loop below.
    if (items.Count() != kept.Count()) return fmt::format(" had {} items, not {}", items.Count(), kept.Count());
    for (size_t i = 0; i < items.Count(); ++i) {
      const std::string loss = FindLoss(*items.Next(), *kept.Next());
      if (!loss.empty()) return fmt::format("[{}]{}", i, loss);
    }
    return {};
  }
  // Plain values are compared as they are written, so 1 and 1.0 would count as different.
  return source == after.Source() ? "" : fmt::format(": {} became {}", source, after.Source());
}

// Adds up the gear that is worn and the gear in the bag. The latter is rated by the equipment of
// the same hero, so the sum depends on both having been restored.
float PowerOf(const model::Hero& hero) {
  float power = 0;
  for (const auto& [type, slot] : hero.equipment.Cells()) power += slot.GetPowerValue();
  for (const auto& gear : hero.inventory.Gears()) power += hero.equipment.PowerOf(*gear);
  return power;
}

}  // namespace

TEST(AccountTest, AccountIsTheSameAfterSavingAndLoading) {
  TestContext context(GameTables());
  // The fixed seed makes a failing round appear again in the next run.
  engine::Random random(3);
  for (int i = 0; i < 500; ++i) {
    Account account(context);
    for (const char* id : {"dwarf_male", "drow_female"}) Randomize(account.AddHero(id, "Tester", {}), random);
    // The heroes take turns, so both the first and the second one get saved as the selected hero.
    account.SelectHero(i % 2 ? "dwarf_male" : "drow_female");
    account.SelectedHero().Record().tutorialStage = "Loading.AwaitingLevel2";
    account.autoOperationLootSetting.ChangeSetting(RarityEnum::Common,
                                                   model::AutoOperationLootSetting::ActionType::Sell);

    Account loaded(context, account.Write());
    // Loading only remembers who was selected. The player still has to choose a hero.
    EXPECT_FALSE(loaded.IsHeroSelected());
    ASSERT_EQ(loaded.LastSessionsHero(), account.SelectedHero().id);
    // Saving before a hero has been chosen must not erase the memory of the last one.
    ASSERT_EQ(Account(context, loaded.Write()).LastSessionsHero(), account.SelectedHero().id)
        << "the game was closed in the hero selection";
    // Brings the loaded account into the state of the saved one, in which a hero was selected,
    // before the two are compared.
    loaded.SelectHero(loaded.LastSessionsHero());
    ASSERT_EQ(TextOf(loaded), TextOf(account));
    ASSERT_EQ(PossessionsOf(loaded), PossessionsOf(account));
    for (size_t i = 0; i < 2; ++i) {
      model::Hero &before = *account.Heroes()[i], &after = *loaded.Heroes()[i];
      // Power isn't part of the comparison of texts, as it is calculated from the loaded items.
      // The tolerance allows for rounding in the sum.
      ASSERT_NEAR(PowerOf(after), PowerOf(before), 0.01f);
      constexpr auto slot = config::GearTypeEnum::Helmet;
      ASSERT_EQ(after.equipment.At(slot).Held()->tier.id, before.equipment.At(slot).Held()->tier.id);
    }
  }
  EXPECT_FALSE(context.modelContext.hasUnreadableData);
}

TEST(AccountTest, ExperienceWonWhileThePlayerIsAwayDoesntCountAsPlayed) {
  TestContext context(GameTables());
  // The save has a total of the experience won while away. What remains of the hero's experience
  // without it was won by playing.
  const auto playedExperience = [](const Account& account) {
    return account.Heroes()[0]->Experience() - account.Write().awayExperience;
  };
  Account account(context);
  model::Hero& hero = account.AddHero("dwarf_male", "Tester", {});
  hero.AddExperience(300);
  // Notes that 100 of the 300 were won while away. The experience itself doesn't change, so 300 -
  // 100 = 200 were played.
  hero.Record().awayExperience += 100;
  EXPECT_EQ(playedExperience(account), 200);
  const model::save::PlayerSave saved = account.Write();
  model::save::PlayerSave earlier = saved;
  earlier.characters[0].awayExperience = 0;  // earlier versions only have it for all heroes together
  // The earlier save still has the total of 100, so it must lead to the same 200 even though the
  // hero's own number is missing.
  for (const model::save::PlayerSave& each : {saved, earlier}) {
    Account loaded(context, each);
    EXPECT_EQ(playedExperience(loaded), 200);
  }
}

TEST(AccountTest, OnlyItemsMissingFromTheTablesAreLost) {
  TestContext context(GameTables());
  Account account(context);
  Randomize(account.AddHero("dwarf_male", "Tester", {}), context.random);
  model::save::PlayerSave saved = account.Write();
  model::save::Hero& hero = saved.characters.at(0);
  // One item that no table knows and one copy of gear that the hero wears. The second must survive
  // its neighbour.
  hero.stash.inventory = {model::save::Gear{.id = "gone"}, hero.stash.equipment.at(0).gear.value()};
  // Each of these is wrong in another way: an unknown gem level, an unknown attribute, unknown
  // resource types and an empty stack. None of them may be kept.
  hero.stash.resources = {model::save::Gem{.attribute = 1, .level = 999, .stack = 1},
                          model::save::Gem{.attribute = 77, .level = 1, .stack = 1},
                          model::save::Resource{.type = 78, .stack = 1}, model::save::Resource{.stack = -79},
                          model::save::Resource{.stack = 0}};
  hero.skills.push_back({.id = "forgotten", .level = 1, .index = -1});
  // Far beyond the last dungeon, so it is lowered to the last one in the tables. Dungeons are
  // counted from 0, hence the - 1 below.
  hero.progress.dungeon.max = 100000;
  // Each loss must be logged with something that identifies the item.
  for (const char* lost : {"gone", "999", "77", "78", "-79", "stack size 0", "forgotten"}) ExpectLog(lost);

  const Account loaded(context, saved);
  const model::Hero& read = *loaded.Heroes().at(0);
  EXPECT_EQ(read.inventory.Count(), 1);
  EXPECT_EQ(read.resources.Count(), 0);
  EXPECT_EQ(read.skills.size(), hero.skills.size() - 1) << "all but the forgotten one";
  EXPECT_EQ(read.AvailableDungeon(), static_cast<int>(GameTables().dungeons.Count()) - 1);
  // Tells the rest of the program that the save contained more than could be read.
  EXPECT_TRUE(context.modelContext.hasUnreadableData);
}

TEST(AccountTest, WrongValuesDontAffectOtherData) {
  using model::save::PlayerSave;
  // Each case damages one thing and says how much must be left. Cases in which nothing is logged
  // have a null text.
  const struct {
    const char* why;
    // A plain function pointer is enough, because the lambdas in the table capture nothing.
    void (*damage)(PlayerSave&);
    const char* logged;
    size_t heroes;
    int pieces;  // of gear that the dwarf still has, out of 8 worn and 1 in the bag
  } cases[] = {
      {"no such hero is selected", [](auto& saved) { saved.characterSelected = 2; }, nullptr, 2, 9},
      {"a hero is unknown", [](auto& saved) { saved.characters[1].id = "troll_male"; }, "troll_male", 1, 9},
      {"a hero appears twice", [](auto& saved) { saved.characters[1].id = "dwarf_male"; }, "duplicate", 1, 9},
      {"a slot is unknown", [](auto& saved) { saved.characters[0].stash.equipment[0].type = 99; }, "a slot", 2, 8},
      {"a slot has the wrong type", [](auto& saved) { saved.characters[0].stash.equipment[0].type = 1; },
       "doesn't fit this slot", 2, 8},
      {"gear is among the gems",
       [](auto& saved) { std::swap(saved.characters[0].stash.inventory, saved.characters[0].stash.resources); },
       "an item", 2, 8},
      {"gear has more values than there are attributes",
       [](auto& saved) { saved.characters[0].stash.equipment[0].gear->attributes.resize(9, 0.1f); }, nullptr, 2, 9},
  };
  TestContext context(GameTables());
  Account account(context);
  for (const char* id : {"dwarf_male", "drow_female"})
    MakeTypicalHero(account.AddHero(id, "Tester", {}), 45, GameTables());
  model::Hero& dwarf = *account.Heroes()[0];
  // The ninth piece, a copy of the worn helmet in the bag. It is the one that gets lost when the
  // bag and the gems are swapped: 9 - 1 = 8.
  dwarf.Gain(dwarf.equipment.At(config::GearTypeEnum::Helmet).Held()->Copy(), "gift");
  account.SelectHero("drow_female");
  for (const auto& [why, damage, logged, heroes, pieces] : cases) {
    // Written anew for each case, so that the damage of one case doesn't carry over to the next.
    PlayerSave saved = account.Write();
    damage(saved);
    if (logged) ExpectLog(logged);
    const Account loaded(context, saved);
    ASSERT_EQ(loaded.Heroes().size(), heroes) << why;
    // The selected hero may be out of range or lost. Another one that exists must then take their
    // place, or the next session would look for nobody.
    EXPECT_TRUE(loaded.HasHero(loaded.LastSessionsHero())) << why;
    const model::Hero& read = *loaded.Heroes()[0];
    EXPECT_EQ(read.Level(), 45) << why;
    const auto isWorn = [](const auto& slot) { return slot.second.Held() != nullptr; };
    // Worn and carried gear are counted together, so a piece may move to the bag without being
    // counted as lost.
    EXPECT_EQ(read.inventory.Count() + std::ranges::count_if(read.equipment.Cells(), isWorn), pieces) << why;
    EXPECT_NO_THROW(loaded.Write()) << why;
  }
}

TEST(AccountTest, HeroRaisedByNewTablesGetsTheSkillPoints) {
  TestContext context(GameTables());
  Account account(context);
  model::Hero& hero = account.AddHero("dwarf_male", "Tester", {});
  // The experience that the table lists for level 10.
  hero.AddExperience(static_cast<int>(GameTables().levelingExperience.At(10)));

  config::TablesDocument document = tables::ReadTables(engine::ContentFolder() / "tables");
  // With all totals halved, the same experience is enough for a higher level.
  for (config::LevelingRow& row : *document.Leveling) row.Total /= 2;
  const config::Tables newTables = config::MakeTables(std::move(document));
  TestContext newContext(newTables);
  const Account loaded(newContext, account.Write());
  const model::Hero& raised = *loaded.Heroes()[0];
  EXPECT_GT(raised.Level(), hero.Level());
  // A hero gets one point for each level after the first, and the points for the new levels are
  // added to those already saved.
  EXPECT_EQ(raised.SkillPoints(), raised.Level() - 1);
  // Saving and loading again with the same tables must not hand out the points for those levels a
  // second time.
  EXPECT_EQ(Account(newContext, loaded.Write()).Heroes()[0]->SkillPoints(), raised.SkillPoints()) << "only once";
}

TEST(AccountTest, ImpossibleNumbersInASaveAreCorrected) {
  TestContext context(GameTables());
  Account account(context);
  Randomize(account.AddHero("dwarf_male", "Tester", {}), context.random);
  model::save::PlayerSave saved = account.Write();
  model::save::Hero& hero = saved.characters.at(0);
  // Three amounts that can't be negative: crystals, gold and skill points. Without a correction,
  // the sum below would be -3 and not 0.
  saved.hard = hero.shop.soft = hero.skillPoints = -1;
  // The levels are moved to the nearest possible ones: 0 becomes 1, and 1000 becomes the maximum
  // of that skill.
  hero.skills.at(0).level = 0;
  hero.skills.at(1).level = 1000;
  hero.stash.capacity = 0;

  const Account loaded(context, saved);
  const model::Hero& read = *loaded.Heroes().at(0);
  EXPECT_EQ(loaded.Crystals() + read.Gold() + read.SkillPoints(), 0);
  EXPECT_EQ(read.skills.at(0)->Level(), 1);
  EXPECT_TRUE(read.IsMaxUpgrade(read.skills.at(1)->id));
  EXPECT_GT(read.inventory.capacity, 0) << "otherwise all loot would be sold";
}

// In older saves, the tutorial stage ("ttr") and the daily entries ("dec", "led") belong to the account. They move to
// the selected hero.
TEST(AccountTest, OlderSavesAreMigrated) {
  TestContext context(GameTables());
  const auto saved = engine::FromJson<model::save::PlayerSave>(
      R"({"chs":[{"cid":"dwarf_male","lsl":1,"stg":"Shop.AddGold"},{"cid":"drow_female","lsl":4,"exp":10,"eol":3}],
          "chr":1,"hrd":7,"ttr":"Maze.Enter","dec":5,"led":638000000000000000})");
  const Account account(context, saved);
  const auto written = account.Write();
  EXPECT_EQ(written.characters.at(0).tutorialStage, "Shop.AddGoldWithoutOfflineResult")
      << "the saved step no longer exists";
  // The daily entries of the account go to the selected hero alone. The other one begins with 1.
  EXPECT_EQ(written.characters.at(0).dailyEntryCounter, 1);
  // The second hero is selected in this save and has no stage of their own, so the stage of the
  // account becomes theirs.
  EXPECT_EQ(written.characters.at(1).tutorialStage, "Maze.Enter");
  EXPECT_EQ(written.characters.at(1).dailyEntryCounter, 5);
  EXPECT_EQ(written.characters.at(1).lastEntryDate, 638000000000000000);
  EXPECT_EQ(account.Heroes().at(1)->Level(), 4) << "the level that was shown counts";
  EXPECT_EQ(account.LastSessionsHero(), "drow_female");
}

// Players from before there was a tutorial must not lose access to anything, and no lesson may take their items.
TEST(AccountTest, PlayersFromBeforeTheTutorialSkipItUpToTheirLevel) {
  TestContext context(GameTables());
  // The dwarf has the level and the drow is new, so what is skipped must follow from the more
  // advanced hero. Just below the first level of the maze, the tutorial goes on with the maze.
  // From that level on it goes on with the tower, and from the first level of the tower with what
  // comes after.
  const struct {
    int level;
    const char *drowStage, *globalStage;
  } cases[] = {
      {1, "", ""},
      {model::Maze::FirstLevel() - 1, "", "Maze.AwaitOfflineResult"},
      {model::Maze::FirstLevel(), "", "Tower.AwaitOfflineResult"},
      {model::Tower::FirstLevel(), "", "AwaitingOfflineResult"},
      {model::Tower::FirstLevel(), "Loading.AwaitingLevel3", ""},  // in the middle of the tutorial
  };
  for (const auto& [level, drowStage, globalStage] : cases) {
    model::save::PlayerSave saved{.version = model::saveVersion,  // so that the experience is that of today's levels
                                  .characters = {{.id = "dwarf_male"}, {.id = "drow_female"}}};
    saved.characters[0].experience = static_cast<int64_t>(GameTables().levelingExperience.At(level));
    // A hero with a stage shows that the player already knows the tutorial, so nothing is skipped
    // in the last case, whatever the level.
    saved.characters[1].tutorialStage = drowStage;
    EXPECT_EQ(Account(context, saved).Write().tutorialStageGlobal, globalStage)
        << "level " << level << " " << drowStage;
  }
}

// There used to be 800 dungeons. A stage of an achievement proves that the hero has won the last one.
TEST(AccountTest, HeroesWhoHaveWonTheLastDungeonGoOnWithTheNext) {
  TestContext context(GameTables());
  // The last of 800 dungeons has the number 799, because counting starts at 0.
  constexpr int stagesFor720 = 14, stagesFor800 = 15, last = 799;
  const struct {
    // Paid and unclaimed stages count together: 14 + 1 = 15 proves the victory just like 15 + 0. A
    // sum of 15 + 99 is more than there can be, so it proves nothing and the hero stays where they
    // are.
    int paid, unclaimed, current;  // dungeons are counted from 0
    int available, next;
  } cases[] = {
      {stagesFor800, 0, last, last + 1, last + 1},
      {stagesFor720, 1, last, last + 1, last + 1},  // hasn't collected the reward yet
      {stagesFor800, 0, 5, last + 1, 5},            // is in an earlier dungeon again
      {stagesFor720, 0, last, last, last},          // hasn't won the last one yet
      {stagesFor800, 99, last, last, last},         // damaged
  };
  for (const auto& [paid, unclaimed, current, available, next] : cases) {
    model::save::PlayerSave saved{.version = model::saveVersion, .characters = {{.id = "dwarf_male"}}};
    model::save::Progress& progress = saved.characters[0].progress;
    progress.dungeon = {.max = last, .current = current};
    progress.achievements = {
        {.id = static_cast<int>(config::TaskIDs::KillingNewBossInDungeon), .paid = paid, .unclaimed = unclaimed}};
    const Account account(context, saved);
    EXPECT_EQ(account.Heroes()[0]->AvailableDungeon(), available);
    // Only a hero who stood at the last dungeon is moved on. One who had gone back to dungeon 5
    // stays there, although dungeon 800 is now available to them.
    EXPECT_EQ(account.Heroes()[0]->CurrentDungeon(), next);
  }
}

TEST(AccountTest, ConsecutiveDaysAreCounted) {
  TestContext context(GameTables());
  Account account(context);
  const model::Hero& hero = account.AddHero("dwarf_male", "Tester", {});
  // The next day adds one and the same day changes nothing. A gap, as from day 3 to day 6, starts
  // again at 1, and so does a clock that was set back, as from day 6 to day 5.
  const struct {
    int day, counted;
  } cases[] = {{1, 1}, {2, 2}, {2, 2}, {3, 3}, {6, 1}, {5, 1}};
  for (const auto& [day, counted] : cases) {
    context.now = engine::DateTime(2026, 5, day, 23);
    // Selecting the hero is what counts as an entry, so it is repeated after each change of the
    // time.
    account.SelectHero(hero.id);
    EXPECT_EQ(hero.DailyEntryCounter(), counted) << "on day " << day;
  }
}

TEST(AccountTest, WalletsCantBeOverdrawnAndDontOverflow) {
  TestContext context(GameTables());
  Account account(context);
  model::Hero& hero = account.AddHero("dwarf_male", "Tester", {});
  for (model::Wallet* wallet : {&account.wallet, &hero.wallet}) {
    wallet->Change(5, "gift");
    EXPECT_THROW(wallet->Change(-6, "shop"), std::out_of_range);
    // The rejected change must not have taken anything.
    EXPECT_EQ(wallet->Amount(), 5);
    // The wallet already has 5, so the sum would exceed the largest 32-bit integer. The amount
    // stops there instead of wrapping around to a negative one.
    wallet->Change(2147483647, "gift");
    EXPECT_EQ(wallet->Amount(), 2147483647);
  }
}

// Players still have saves like this one, so every future version must load it.
TEST(AccountTest, SaveOfAnEarlierVersionLoadsCompletely) {
  TestContext context(GameTables());
  const std::string text =
      engine::Files(std::filesystem::path(PROJECT_FOLDER) / "tests/game/model/account").Read("FullSave.json");
  const auto saved = engine::FromJson<model::save::PlayerSave>(text);
  Account account(context, saved);
  EXPECT_FALSE(context.modelContext.hasUnreadableData);
  ASSERT_EQ(account.Heroes().size(), 2u);
  const model::Hero& dwarf = *account.Heroes()[0];
  EXPECT_EQ(dwarf.name, "Brunhild");
  EXPECT_EQ(dwarf.Level(), 48);
  EXPECT_EQ(dwarf.inventory.Count(), 8);
  EXPECT_EQ(dwarf.marketStock.offers.size(), 1u);
  EXPECT_EQ(account.Heroes()[1]->CurrentDungeon(), 276);
  account.SelectHero("drow_female");

  auto written = account.Write();
  // The migration changes the values below on purpose, so they are replaced by the old ones.
  // Everything else has to match.
  written.version = saved.version;
  written.tutorialStageGlobal = saved.tutorialStageGlobal;
  for (size_t i = 0; i < 2; ++i) {  // values that grow when an old hero is migrated
    model::save::Hero& hero = written.characters[i];
    const model::save::Hero& before = saved.characters[i];
    hero.experience = before.experience;
    hero.skillPoints = before.skillPoints;
    hero.skills = before.skills;
    hero.stash.equipment = before.stash.equipment;
  }
  // Compares with the original text and not with the structure read from it. This way, a value
  // that the structure has no place for is found as well.
  const engine::JsonDocument before(text), after(engine::ToJson(written));
  EXPECT_EQ(FindLoss(before.Root(), after.Root()), "");
}

// In earlier versions, levels needed different amounts of experience, and dungeons had different monsters. If that
// raises a hero's level, their skills and gear are raised as well. Otherwise, they would die to the first monsters.
TEST(AccountTest, HeroesKeepTheirLevelFromEarlierVersions) {
  constexpr int oldest = 597666, second = 597667, third = 597668;  // versions of the save
  TestContext context(GameTables());
  const struct {
    const char* why;
    // The level is the one expected after loading, and gained tells how many of its levels the
    // migration has added.
    int version, experience, dungeon, level, gained;
  } cases[] = {
      {"a new hero", oldest, 0, 0, 1, 0},
      {"level 15 takes less experience now", oldest, 63990, 0, 16, 1},
      {"level 48 takes more", oldest, 10000000, 580, 48, 0},
      {"a level 26 hero among level 31 monsters", oldest, 526990, 205, 31, 5},
      {"maximum level", oldest, 2000000000, 799, 50, 0},
      {"level 25 takes more than in the second version", second, 359439, 50, 25, 0},
      {"a level 6 hero among level 7 monsters", second, 2000, 3, 7, 1},
      {"a level 4 hero who was already among level 6 monsters", third, 350, 2, 4, 0},
      {"level 19 takes less than in the third version", third, 146249, 50, 20, 1},
      {"the end of level 40, where level 42 has begun now", third, 5504249, 50, 41, 1},
      {"level 49, where level 50 has begun now", third, 22764249, 50, 50, 1},
  };
  for (const auto& [why, version, experience, dungeon, level, gained] : cases) {
    model::save::Hero old{.id = "dwarf_male", .skills = {{"dwarf_fire_1", 7, 0}}, .experience = experience};
    // The highest dungeon decides which monsters the hero meets, and thereby the level they need
    // at least.
    old.progress.dungeon.max = dungeon;
    old.expOnCurrentLevel = 100000;  // must be ignored, because the level used to begin at a different total
    old.stash.equipment = {{.type = 0, .quality = 6, .gear = model::save::Gear{.id = "UnisexDwarfHelmet2b20"}}};
    const Account account(context, {.version = version, .characters = {old}});
    model::Hero& hero = *account.Heroes().at(0);
    const model::GearSlot& helmet = hero.equipment.At(config::GearTypeEnum::Helmet);
    EXPECT_EQ(hero.Level(), level) << why;
    EXPECT_EQ(hero.SkillPoints(), gained) << why;
    // Both divisions round down. A hero who gains 5 levels gets skill level 7 + 2 = 9 and
    // sharpness 6 + 1 = 7, while a single level raises neither.
    EXPECT_EQ(hero.skills.at(0)->Level(), 7 + gained / 2) << why << ": one more for every two levels";
    EXPECT_EQ(helmet.sharpness, 6 + gained / 3) << why << ": one more for every three levels";
    // The helmet starts at level 20 and rises by every level gained, so 5 levels make it 25.
    EXPECT_EQ(helmet.Held()->Level(), 20 + gained) << why;

    // The account was written in today's version, so reading it again must not raise anything
    // further.
    const Account again(context, account.Write());
    EXPECT_EQ(TextOf(again), TextOf(account)) << why << ": the migration only runs once";
  }
}
