/*
 * Runs the operations of the workshop on a hero with the real tables: crafting, sharpening,
 * selling, recycling and the work with gems. Most tests give the hero exactly what an operation
 * needs and then look for leftovers in the bags and the gold. The recurring rule is that a failed
 * operation takes nothing, apart from a gem upgrade that fails by bad luck and still costs its
 * gold. The last test applies this rule to thousands of random operations.
 */
#include "game/config/SkillDefinitions.h"
#include "game/model/items/Workshop.h"

#include <functional>
#include <set>

#include "engine/data/Folders.h"
#include "game/foundation/Weights.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/loot/LootPiece.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/Task.h"
#include "game/shop/Payments.h"
#include "tests/bots/Possessions.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"
#include "tools/tables/Tables.h"

using config::GearTypeEnum;
using config::RarityEnum;
using model::Gem;
using model::Resource;
using model::Workshop;

namespace {

// The order of the members matters: the account needs the context, the hero lives in the account,
// and the workshop works on the hero.
struct WorkshopTest : testing::Test {
  // Runs after all members are initialized, so the hero to select already exists.
  WorkshopTest() { account.SelectHero("dwarf_male"); }

  void Give(Resource::ResourceEnum type, RarityEnum rarity, int amount) {
    hero.Gain(*items.GetResource(type, rarity, amount), "gift");
  }
  void Give(Gem::GemTypeEnum type, int level, int amount) {
    const auto gems = items.GetGem(type, level);
    gems->SetQuantity(amount);
    hero.Gain(*gems, "gift");
  }
  // The gem made here only describes the kind to look for; its quantity plays no role.
  int Count(Gem::GemTypeEnum type, int level) { return hero.resources.Peek(*items.GetGem(type, level)); }

  TestContext context{GameTables()};
  model::ItemFactory items{GameTables()};
  model::Account account{context};
  model::Hero& hero = account.AddHero("dwarf_male", "Tester", {});
  Workshop workshop{hero};
};

}  // namespace

TEST_F(WorkshopTest, CraftingGearNeedsItsFullPrice) {
  // The cost has two parts, stacks of materials and gold, and the test hands them over one after
  // the other.
  const auto cost = model::ItemPrices(GameTables()).GetCraftingCost(GearTypeEnum::Ring, RarityEnum::Rare, 7);
  EXPECT_THROW(workshop.CraftItem(GearTypeEnum::Ring, RarityEnum::Rare, 7), std::runtime_error);
  for (const auto& stack : cost.stacks) hero.Gain(*stack, "gift");
  EXPECT_THROW(workshop.CraftItem(GearTypeEnum::Ring, RarityEnum::Rare, 7), std::runtime_error) << "no gold yet";
  // The attempt without gold had all its materials at hand and must not have used up any stack.
  EXPECT_EQ(hero.resources.Count(), static_cast<int>(cost.stacks.size()));

  hero.ChangeGold(cost.gold, "gift");
  const auto ring = workshop.CraftItem(GearTypeEnum::Ring, RarityEnum::Rare, 7);
  EXPECT_EQ(ring->Level(), 7);
  // The ring is both returned and put into the bag, as the same object.
  EXPECT_EQ(hero.inventory.Gears().at(0), ring);
  EXPECT_EQ(hero.resources.Count(), 0);
  EXPECT_EQ(hero.Gold(), 0);
}

// Otherwise, players with an older copy of their save could try again until they are lucky.
TEST_F(WorkshopTest, SameSaveLeadsToTheSameLuck) {
  constexpr int attempts = 8, gemLevel = 10;
  const auto gearCost = model::ItemPrices(GameTables()).GetCraftingCost(GearTypeEnum::Weapon, RarityEnum::Rare, 1);
  for (int i = 0; i < attempts; ++i) {
    for (const auto& stack : gearCost.stacks) hero.Gain(*stack, "gift");
  }
  hero.ChangeGold(1'000'000'000, "gift");
  Give(Gem::GemTypeEnum::Strength, gemLevel - 1, attempts);

  // The save is captured once, when the lambda is made, so both calls start from the same state.
  // They share one context, so luck that depended on what the context went through before would
  // differ in the second run.
  const auto tryEverything = [this, saved = account.Write()] {
    model::Account restored(context, saved);
    Workshop again(*restored.Heroes().front());
    std::vector<std::string> results;
    for (int i = 0; i < attempts; ++i) {
      const auto gear = again.CraftItem(GearTypeEnum::Weapon, RarityEnum::Rare, 1);
      const bool isImproved = again.UpgradeGem(Gem::GemTypeEnum::Strength, gemLevel) != nullptr;
      // Joins both kinds of luck: the power of the crafted gear and whether the gem was improved.
      results.push_back(fmt::format("{} {}", restored.Heroes().front()->equipment.PowerOf(*gear), isImproved));
    }
    return results;
  };
  const std::vector<std::string> results = tryEverything();
  EXPECT_EQ(tryEverything(), results);
  // Without this, the comparison above would also pass if each attempt had the same result.
  EXPECT_GT(std::set(results.begin(), results.end()).size(), 1u);
}

TEST_F(WorkshopTest, WorkCountsForQuests) {
  using enum model::Deed;
  std::vector<model::Deed> deeds;
  // Granting materials, gems and gold must not count as a deed, which is why the list below has
  // exactly four entries.
  const auto connection = hero.onDeed.Connect([&](model::Deed deed, int) { deeds.push_back(deed); });
  workshop.AddResourcesToCraftItem(GearTypeEnum::Ring, RarityEnum::Common, 1);
  workshop.CraftItem(GearTypeEnum::Ring, RarityEnum::Common, 1);
  workshop.AddResourcesToSharpenSlot(GearTypeEnum::Weapon);
  workshop.SharpenSlot(GearTypeEnum::Weapon);
  workshop.RecycleItem(hero.inventory.Gears().at(0));
  Give(Gem::GemTypeEnum::Strength, 1, 100);
  hero.ChangeGold(1'000'000, "gift");
  workshop.UpgradeGem(Gem::GemTypeEnum::Strength, 2);
  EXPECT_EQ(deeds, (std::vector{Craft, Sharpen, Recycle, ImproveGem}));
}

TEST_F(WorkshopTest, TutorialGrantsOnlyMissingMaterials) {
  // The grant has to fill up these 5 gold instead of adding the full price, or some would be left
  // at the end. The second round of the loop must add nothing for the same reason.
  hero.ChangeGold(5, "gift");
  for (int i = 0; i < 2; ++i)  // a restart repeats the lesson
    workshop.AddResourcesToCraftItem(GearTypeEnum::Weapon, RarityEnum::Legendary, 15);
  workshop.CraftItem(GearTypeEnum::Weapon, RarityEnum::Legendary, 15);
  EXPECT_EQ(hero.resources.Count(), 0);
  EXPECT_EQ(hero.Gold(), 0);
}

TEST_F(WorkshopTest, ItemCanBeSoldOnlyOnce) {
  const auto ring =
      items.GetRandomGear(GearTypeEnum::Ring, RarityEnum::Rare, 7, {hero.playerClass, hero.sex}, context.random);
  hero.Gain(ring, "gift");
  // The hero starts without gold, so the returned price must be all the gold there is.
  const int price = workshop.SellItem(ring);
  EXPECT_EQ(hero.Gold(), price);
  // The pointer still refers to a valid ring, but the ring has left the bag, and that is what both
  // operations must notice.
  EXPECT_THROW(workshop.SellItem(ring), std::invalid_argument);
  EXPECT_THROW(workshop.RecycleItem(ring), std::invalid_argument);
  EXPECT_EQ(hero.Gold(), price);
}

TEST_F(WorkshopTest, GearWithoutAPriceStaysInTheBag) {
  const auto ring =
      items.GetRandomGear(GearTypeEnum::Ring, RarityEnum::Rare, 7, {hero.playerClass, hero.sex}, context.random);
  ring->SetLevel(0);  // the prices begin with level 1
  hero.Gain(ring, "gift");
  // This is a different exception from the one for gear that isn't in the bag: the ring is there,
  // but no price can be found for it, so it must stay.
  EXPECT_THROW(workshop.SellItem(ring), std::runtime_error);
  EXPECT_THROW(workshop.RecycleItem(ring), std::runtime_error);
  EXPECT_EQ(hero.inventory.Gears(), std::vector{ring});
}

TEST_F(WorkshopTest, FailingListenerDoesntLoseGear) {
  // A new hero already wears a helmet, which has to come back to the bag.
  const auto worn = hero.equipment.At(GearTypeEnum::Helmet).Held();
  const auto better =
      items.GetRandomGear(GearTypeEnum::Helmet, RarityEnum::Rare, 7, {hero.playerClass, hero.sex}, context.random);
  hero.Gain(better, "gift");
  // Throws in the middle of the swap, when a piece that is neither worn nor in the bag could get
  // lost.
  const auto broken = hero.equipment.onChanged.Connect([] { throw std::runtime_error("The view is broken"); });
  ExpectLog("The view is broken");
  // The exception of the listener is logged and doesn't reach the caller, so the swap is
  // completed.
  workshop.Wear(better);
  EXPECT_EQ(hero.equipment.At(GearTypeEnum::Helmet).Held(), better);
  EXPECT_EQ(hero.inventory.Gears(), std::vector{worn});
}

TEST_F(WorkshopTest, UnequippedGearIsntMarkedAsNew) {
  workshop.TakeOff(GearTypeEnum::Helmet);
  EXPECT_EQ(hero.inventory.Count(), 1);
  EXPECT_EQ(hero.inventory.newItems, 0);
}

TEST_F(WorkshopTest, RecycledMaterialsShareOneStackOfEachKind) {
  const auto ring = items.GetGear(GearTypeEnum::Ring, RarityEnum::Common, 1, {hero.playerClass, hero.sex});
  // The ring was never in the bag: found gear is recycled directly, unlike in RecycleItem.
  workshop.RecycleFound(*ring, "loot");
  const int kinds = hero.resources.Count();
  EXPECT_GT(kinds, 0);
  // The same ring yields the same kinds again, which must join the stacks that are already there.
  workshop.RecycleFound(*ring, "loot");
  EXPECT_EQ(hero.resources.Count(), kinds);
}

TEST_F(WorkshopTest, FailedGemUpgradeKeepsTheGemAndRaisesTheChance) {
  constexpr auto type = Gem::GemTypeEnum::Strength;
  const int level = GameTables().gemsMaxLevel;
  const config::GemsRow& row = GameTables().gems.At(level);
  // There is just one gem to upgrade, so the loop can only go on if a failure gives it back.
  Give(type, level - 1, 1);
  hero.IncrementGemAttempts(type, 1);  // doesn't count for other levels
  hero.ChangeGold(1'000'000'000, "gift");
  int failures = 0;
  // Ends at the first success. It can't run forever, because the chance reaches 1 after row.Count
  // failures.
  while (!workshop.UpgradeGem(type, level)) {
    ASSERT_EQ(Count(type, level - 1), 1);
    ++failures;
    // Until then, each failure adds AddChance: after two failures the chance is Chance + 2 *
    // AddChance.
    const bool isCertain = failures == row.Count;
    EXPECT_FLOAT_EQ(workshop.UpgradeGemChance(type, level),
                    isCertain ? 1 : row.Chance + row.AddChance * static_cast<float>(failures));
  }
  EXPECT_GT(failures, 0) << "no failure: try another seed";
  // The successful attempt is paid, too, hence one more than the failures.
  EXPECT_EQ(hero.Gold(), 1'000'000'000 - (failures + 1) * row.Cost) << "every attempt costs gold";
  EXPECT_EQ(Count(type, level - 1), 0);
  EXPECT_EQ(Count(type, level), 1);
  EXPECT_EQ(hero.GetGemAttempts(type, level - 1), 0);
}

TEST(GemUpgradeTest, GemUpgradeNeedsAllItsGems) {
  config::TablesDocument document = tables::ReadTables(engine::ContentFolder() / "tables");
  // Keeps just the level of each row and resets the fields not named here to their defaults. A
  // chance of 1 rules out bad luck, so only the number of gems decides.
  for (config::GemsRow& row : *document.Gems) row = {.Level = row.Level, .JemNeeds = 2, .Chance = 1};
  const config::Tables tables = config::MakeTables(std::move(document));
  TestContext context(tables);
  model::Account account(context);
  model::Hero& hero = account.AddHero("dwarf_male", "Tester", {});
  const auto small = model::ItemFactory(tables).GetGem(Gem::GemTypeEnum::Strength, 1);
  // Besides the gem itself, each upgrade takes two gems of level 1. The second one upgrades the result of the first.
  for (const auto& [level, needed] : {std::pair(2, 3), {3, 2}}) {
    // Tries each number of gems that is too small, starting with none. A failed attempt must not
    // use up gems, or the hero would never reach the needed number.
    for (int owned = 0; owned < needed; ++owned) {
      EXPECT_THROW(Workshop(hero).UpgradeGem(small->gemType, level), std::runtime_error)
          << "level " << level << " from " << owned;
      hero.Gain(*small, "gift");
    }
    // The first upgrade uses three gems of level 1. The second uses its result, of level 2, and
    // two more of level 1.
    EXPECT_EQ(Workshop(hero).UpgradeGem(small->gemType, level)->Level(), level);
    EXPECT_EQ(hero.resources.Peek(*small), 0);
  }
}

TEST_F(WorkshopTest, GemsAreMergedAsLongAsTheGoldLasts) {
  Give(Gem::GemTypeEnum::Strength, 1, 5);
  Give(Gem::GemTypeEnum::Vitality, 1, 4);
  const int price = GameTables().doubleGems.At(1).Cost;
  // Five strength and four vitality gems would make four pairs, but the gold lasts for three and
  // leaves 1.
  hero.ChangeGold(3 * price + 1, "gift");
  EXPECT_EQ(workshop.CombineAllGems(*items.GetGem(Gem::GemTypeEnum::Strength, 1))->Quantity(), 3);
  EXPECT_EQ(hero.Gold(), 1);
  EXPECT_EQ(Count(Gem::GemTypeEnum::VitalityStrength, 1), 3);
  EXPECT_EQ(Count(Gem::GemTypeEnum::Vitality, 1), 1);

  // Makes five double gems together with the three from before. Each upgrade uses two, so two
  // upgrades leave one of level 1.
  Give(Gem::GemTypeEnum::VitalityStrength, 1, 2);
  hero.ChangeGold(2 * GameTables().doubleGems.At(2).Cost, "gift");
  int improved = 0;  // for quests
  const auto connection = hero.onDeed.Connect([&](model::Deed, int amount) { improved += amount; });
  EXPECT_EQ(workshop.UpgradeAllGems(Gem::GemTypeEnum::VitalityStrength, 2)->Quantity(), 2);
  EXPECT_EQ(hero.Gold(), 1);
  EXPECT_EQ(Count(Gem::GemTypeEnum::VitalityStrength, 1), 1);
  EXPECT_EQ(Count(Gem::GemTypeEnum::VitalityStrength, 2), 2);
  // Adds up the amounts, so it doesn't matter whether the two upgrades are reported together or
  // one by one.
  EXPECT_EQ(improved, 2);
  EXPECT_THROW(workshop.CombineGem(*items.GetGem(Gem::GemTypeEnum::Vitality, 1)), std::invalid_argument)
      << "vitality can't be combined with itself";
  EXPECT_THROW(workshop.CombineGem(*items.GetGem(Gem::GemTypeEnum::Strength, 2)), std::invalid_argument)
      << "only gems of level 1 can be combined";
}

TEST_F(WorkshopTest, ReplacedGemReturnsToTheBag) {
  constexpr auto slot = GearTypeEnum::Helmet;
  Give(Gem::GemTypeEnum::Strength, 2, 1);
  Give(Gem::GemTypeEnum::Vitality, 1, 1);
  const auto strength = items.GetGem(Gem::GemTypeEnum::Strength, 2),
             vitality = items.GetGem(Gem::GemTypeEnum::Vitality, 1);
  EXPECT_THROW(workshop.AddGemInSocket(slot, *strength, 0), std::invalid_argument) << "the socket is locked";
  // Exactly the price of the first socket.
  hero.ChangeGold(GameTables().socketingPrice.At(1), "gift");
  workshop.UnlockSocket(slot);
  workshop.AddGemInSocket(slot, *strength, 0);
  // The gem is here to be used up now, so the refused attempt above had left it in the bag.
  EXPECT_EQ(Count(Gem::GemTypeEnum::Strength, 2), 0);
  workshop.AddGemInSocket(slot, *vitality, 0);
  EXPECT_EQ(Count(Gem::GemTypeEnum::Strength, 2), 1);
  EXPECT_EQ(workshop.RemoveGemFromItem(slot, 0)->gemType, Gem::GemTypeEnum::Vitality);
}

// Gold and materials are scarce. Many operations fail halfway, and payments wait until the player has the gold, gives
// up, or has run out of something else.
TEST_F(WorkshopTest, EveryGainAndLossIsReported) {
  hero.AddExperience(1'000'000);  // brings levels and skill points
  // Starts with what the account really owns. From here on, only reported gains and losses change
  // the ledger, so a change without a report shows up as a difference.
  std::map<std::string, int> ledger = PossessionsOf(account);
  const auto connection = context.analytics.onResource.Connect([&](std::string_view kind, int amount, auto&&...) {
    // Kinds that are used up are removed, because a map with a zero entry isn't equal to one
    // without it.
    if ((ledger[std::string(kind)] += amount) == 0) ledger.erase(std::string(kind));
  });
  engine::Random random(7);
  // The first argument only supplies the type. The value is drawn from 0 to count - 1, so the enum
  // must be numbered from 0 without gaps.
  const auto anyOf = [&](auto first, int count) { return static_cast<decltype(first)>(random.Next(count)); };
  const auto slot = [&] { return anyOf(GearTypeEnum{}, 8); };
  const auto rarity = [&] { return anyOf(RarityEnum{}, 4); };
  const auto gemType = [&] { return anyOf(Gem::GemTypeEnum{}, 7); };
  const auto level = [&] { return 1 + random.Next(3); };
  const auto gem = [&] { return items.GetGem(gemType(), level()); };
  const auto gear = [&] {
    const auto gears = hero.inventory.Gears();
    // With an empty bag the operation counts as failed, like any other that can't be carried out.
    if (gears.empty()) throw std::runtime_error("no gear");
    return gears.at(static_cast<size_t>(random.Next(static_cast<int>(gears.size()))));
  };
  // Consumes a piece of gear, and expects that a second tap has no effect.
  const auto useGearOnce = [&](auto operation) {
    const auto chosen = gear();
    operation(chosen);
    EXPECT_THROW(operation(chosen), std::invalid_argument);
  };
  shop::Payments payments;
  const model::ItemPrices itemPrices(GameTables());
  const auto pay = [&](int price, std::function<void()> action) {
    payments.Charge({"work", hero.wallet, price, std::move(action)});
  };
  const auto fireSkills = GameTables().playerAttacks.GetSkills(hero.playerClass, config::DamageType::Fire);
  // Needs at least five fire skills for the class of the hero.
  const auto skill = [&] { return fireSkills.at(static_cast<size_t>(random.Next(5)))->GroupID(); };
  // A failure names an operation by its index in this list. Adding or removing an entry changes
  // the whole random sequence, as the index is drawn from the size of the list.
  const std::vector<std::function<void()>> operations = {
      [&] { payments.ClearWaiting(); },
      [&] { payments.ChargeWaiting(); },
      [&] { hero.UnlockSkill(skill()); },
      [&] { hero.UpgradeSkill(skill()); },
      [&] { hero.ChangeGold(random.Next(3000), "gift"); },
      [&] { Give(anyOf(Resource::ResourceEnum{}, 5), rarity(), 1 + random.Next(9)); },
      [&] { Give(gemType(), level(), 1 + random.Next(4)); },
      [&] { account.ChangeCrystals(random.Next(20) - 10, "gift"); },
      [&] {
        // The rarity of this setting and that of the gear found next are drawn separately, so the
        // setting doesn't always apply to the piece.
        account.autoOperationLootSetting.ChangeSetting(rarity(),
                                                       anyOf(model::AutoOperationLootSetting::ActionType{}, 3));
        const auto found = items.GetRandomGear(slot(), rarity(), level(), {hero.playerClass, hero.sex}, context.random);
        model::GearLoot(found).GiveTo(account, "loot");
      },
      [&] { useGearOnce([&](const auto& chosen) { workshop.Wear(chosen); }); },
      [&] { workshop.TakeOff(slot()); },
      [&] { useGearOnce([&](const auto& chosen) { workshop.SellItem(chosen); }); },
      [&] { useGearOnce([&](const auto& chosen) { workshop.RecycleItem(chosen); }); },
      [&] {
        const auto [type, gearRarity, gearLevel] = std::tuple(slot(), rarity(), level());
        // The action may run in a later round, after these variables are gone, so it copies them.
        // The rest is captured by reference and outlives the payments.
        pay(itemPrices.GetCraftingCost(type, gearRarity, gearLevel).gold,
            [&, type, gearRarity, gearLevel] { workshop.CraftItem(type, gearRarity, gearLevel); });
      },
      [&] { workshop.UpgradeResource(Resource(anyOf(Resource::ResourceEnum{}, 5)), rarity(), random.Next(4)); },
      [&] {
        // Drawn once and kept, because a second call of slot() could give the price of one slot
        // and sharpen another.
        const auto type = slot();
        pay(itemPrices.GetSharpening(hero.equipment.At(type)).gold, [&, type] { workshop.SharpenSlot(type); });
      },
      [&] {
        const auto type = slot();
        pay(itemPrices.SocketPrice(hero.equipment.At(type)), [&, type] { workshop.UnlockSocket(type); });
      },
      [&] { workshop.AddGemInSocket(slot(), *gem(), static_cast<size_t>(random.Next(4))); },
      [&] { workshop.RemoveGemFromItem(slot(), static_cast<size_t>(random.Next(4))); },
      [&] {
        const auto [type, newLevel] = std::tuple(gemType(), level());
        pay(itemPrices.GetGemUpgradeCost(type, newLevel).gold,
            [&, type, newLevel] { workshop.UpgradeGem(type, newLevel); });
      },
      [&] { workshop.UpgradeAllGems(gemType(), level()); },
      [&] { workshop.CombineGem(*gem()); },
      [&] { workshop.CombineAllGems(*gem()); },
  };
  int successes = 0;
  for (int i = 0; i < 10000; ++i) {
    const size_t index = static_cast<size_t>(random.Next(static_cast<int>(operations.size())));
    // Copied before the operation, to compare with afterwards.
    const auto before = ledger;
    // Reset in each round, or an earlier operation could hide that this one didn't mark the save
    // as changed.
    context.modelContext.isChanged = false;
    try {
      operations[index]();
      ++successes;
    } catch (const std::exception&) {
      // A failed operation must not have reported a lasting change. The next check then shows that
      // the account itself hasn't changed either.
      ASSERT_EQ(ledger, before) << "failed operation " << index << " has changed something";
    }
    ASSERT_EQ(PossessionsOf(account), ledger) << "after operation " << index;
    // The flag is only required if possessions have changed; operations that change something else
    // may set it, too.
    ASSERT_TRUE(context.modelContext.isChanged || ledger == before) << "operation " << index << " isn't saved";
    if (i % 100 == 0) {
      // Loads the save into a second account, so whatever isn't written or read correctly is
      // missing from its possessions.
      ASSERT_EQ(PossessionsOf(model::Account(context, account.Write())), ledger) << "saved and loaded";
    }
  }
  // More than half must succeed, or the test would mainly check refusals.
  EXPECT_GT(successes, 5000);
}
