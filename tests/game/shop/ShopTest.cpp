/*
 * Checks the market, the currency packs and purchases for real money against a simulated store and
 * a clock that the tests move by hand. A purchase is charged at once, waits in payments for
 * missing currency, or goes to the store, where Wait lets it be settled and delivered. Open
 * rebuilds the store and the shop around the same savedGame and folder, so whatever outlives it is
 * kept there. Purchases are pending in the store and granted in the account, and tests set these
 * lists against each other to show that nothing is lost or delivered twice.
 */
#include "game/shop/Shop.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/core/Time.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/data/Settings.h"
#include "game/app/Gates.h"
#include "game/model/account/SavedGame.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/Task.h"
#include "game/shop/Payments.h"
#include "game/shop/UsdPrices.h"
#include "services/LocalStore.h"
#include "tests/bots/Possessions.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/GameTables.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestContext.h"
#include "tests/support/TestWorld.h"
#include "tools/tables/Tables.h"

using config::CurrencyEnum;
using config::ProductFamily;
using services::SimulatedResult;

namespace {

constexpr const char* declinedTerm = "tollanpurchasefailurereasonmessage_paymentdeclined";

// A level 30 hero in the shop, with a store where anything can go wrong.
struct ShopTest : testing::Test {
  ShopTest() {
    // A session that hasn't parsed a save is never saved, and then its purchases stay pending in
    // the store. UnsavedPurchaseIsDeliveredAgain skips this call to show it.
    savedGame.ParseSave();
    model::Hero& hero = savedGame.Account().AddHero("dwarf_male", "Tester", {});
    savedGame.Account().SelectHero("dwarf_male");
    hero.SetExperience(GameTables().levelingExperience.At(30));
    Open();
  }

  // Opens the shop as the start of a session does.
  void Open() {
    // The old shop works with the store that emplace destroys next, so it has to go first.
    shop.reset();
    store.emplace(
        engine::Files(folder.path), [](const std::string& product) { return shop::GetUsdPrice(GameTables(), product); },
        [this] {
          // This runs on each call, so the store sees the current spending and the current test
          // clock instead of the values at the time it was opened.
          const model::save::AccountRecord account = savedGame.Account().Record();
          return services::LocalStore::Purse{
              .firstAllowance = account.firstAllowance, .spent = account.spentInStore, .now = context.now};
        });
    // The fixture's allowance applies again after each Open, whereas a value that a test writes to
    // store->allowance lasts only until the next one.
    store->allowance = allowance;
    shop.emplace(savedGame, payments, *store, gates);
    // Purchases still pending in the store are delivered here, which is why tests can check the
    // balance right after Open, without Wait.
    shop->purchases.BeginDelivery();
  }
  // Each round is one second for the store and the purchases: the store settles its requests, then
  // the shop handles the outcome. It leaves context.now alone, so even Wait(60) brings no restock
  // and ends no promotion.
  void Wait(int seconds = 1) {
    for (int i = 0; i < seconds; ++i) {
      store->Update();
      shop->purchases.Update(1);
    }
  }
  // Moves the clock in a single jump and updates the market once, at the new time. A negative span
  // turns the clock back.
  void Sleep(engine::TimeSpan span) {
    context.now = context.now + span;
    // The shop can be closed here, as in RestocksGetCheaperAsSoonAsTheLuckEnds, and then the next
    // Open has to catch up.
    if (shop) shop->market.Update();
  }
  model::Hero& Hero() { return savedGame.Hero(); }
  // The packs are fetched anew on each call, so the quantity includes a running promotion and can
  // differ before and after a purchase.
  shop::CurrencyPack Crystals() { return shop->GetCrystalPacks().front(); }

  TestWorld world;
  TempFolder folder;
  engine::Settings settings{folder.path};
  TestContext context{GameTables()};
  model::SavedGame savedGame{GameTables(), context, context.random, context.analytics, engine::Files(folder.path)};
  app::Gates gates;
  shop::Payments payments;
  double allowance = 10'000;
  std::optional<services::LocalStore> store;
  // Declared after everything it is built from, because members are destroyed in reverse order and
  // the shop has to go before the store, the payments and the saved game.
  std::optional<shop::Shop> shop;
};

}  // namespace

// The market

TEST_F(ShopTest, EachMarketItemIsSoldOnceForItsPrice) {
  savedGame.Account().ChangeCrystals(1'000'000, "gift");
  Hero().ChangeGold(100'000'000, "gift");
  const auto goods = shop->market.GetProducts();
  ASSERT_EQ(goods.size(), 6u);
  for (const model::MarketOffer& offer : goods) {
    auto before = PossessionsOf(savedGame.Account());
    shop->Buy(offer);
    // The old possessions are turned into the expected ones: only the currency of the offer and
    // the kind of its item may change, and any other difference fails the comparison.
    before[offer.currency == CurrencyEnum::Soft ? "gold" : "crystals"] -= offer.LowestPrice();
    before[offer.item->TypeID()] += GameTables().shopProducts.At(offer.id).Quantity;
    EXPECT_EQ(PossessionsOf(savedGame.Account()), before);
    if (const auto* shown = dynamic_cast<const model::Gear*>(offer.item.get())) {
      const model::Gear& bought = *Hero().inventory.Gears().back();
      EXPECT_EQ(bought.tier.id, shown->tier.id);
      EXPECT_EQ(bought.Level(), shown->Level());
      EXPECT_EQ(Hero().equipment.PowerOf(bought), Hero().equipment.PowerOf(*shown));
    }
    // The second attempt has to throw without taking the price or adding an item, so the expected
    // possessions stay the same.
    EXPECT_THROW(shop->Buy(offer), std::runtime_error);
    EXPECT_EQ(PossessionsOf(savedGame.Account()), before);
  }
  EXPECT_EQ(shop->market.ShopRefreshPrice(), 0) << "restocking is free if everything is sold";
}

TEST_F(ShopTest, MarketIsTheSameAfterARestart) {
  savedGame.Account().ChangeCrystals(1'000'000, "gift");
  Hero().ChangeGold(100'000'000, "gift");
  shop->RefreshMarket();
  shop->Buy(shop->market.GetProducts().front());
  // The account goes through its saved form here and no shop is opened on it, so the stock, the
  // prices, the sold marks and the luck all have to be part of the save.
  const model::Account restarted(context, savedGame.Account().Write());
  const model::MarketStock& market = restarted.Heroes().front()->marketStock;
  EXPECT_EQ(market.luckCounter, 1);
  ASSERT_EQ(market.offers.size(), 6u);
  for (size_t i = 0; i < 6; ++i) {
    const model::MarketOffer &before = Hero().marketStock.offers[i], &after = market.offers[i];
    EXPECT_EQ(after.item->TypeID(), before.item->TypeID());
    EXPECT_EQ(after.LowestPrice(), before.LowestPrice()) << after.id;
    EXPECT_EQ(after.wasSold, before.wasSold) << after.id;
  }
}

TEST_F(ShopTest, WaitingPurchaseIsDroppedWhenTheStockChanges) {
  const model::MarketOffer offer = shop->market.GetProducts().front();
  shop->Buy(offer);
  // The purchase is still waiting for money at this point. Once there is plenty, ChargeWaiting
  // would sell an item that is no longer on display if the new stock didn't invalidate it.
  shop->market.ReplaceItems();
  savedGame.Account().ChangeCrystals(100'000, "gift");
  Hero().ChangeGold(100'000'000, "gift");
  const auto before = PossessionsOf(savedGame.Account());
  payments.ChargeWaiting();
  EXPECT_EQ(PossessionsOf(savedGame.Account()), before);
}

TEST_F(ShopTest, MarketKeepsItsStockWhileThePlayerPaysForIt) {
  // This has to stay a reference to the live stock, because the last check looks for the offer
  // after the restock.
  const auto& goods = shop->market.GetProducts();
  const model::MarketOffer offer = *std::ranges::find(goods, CurrencyEnum::Hard, &model::MarketOffer::currency);
  const std::string kind = offer.item->TypeID();
  const int before = PossessionsOf(savedGame.Account())[kind];
  shop->Buy(offer);
  // The market purchase is waiting for crystals, and this one asks the store for the missing
  // amount. The open request is what holds back the restock.
  shop->Buy(shop->OfferCrystals(offer.LowestPrice()));
  // Seven hours exceed the six between restocks, so new goods are due before the store has
  // answered. Wait then brings the crystals, which pay for the waiting item.
  Sleep(std::chrono::hours(7));
  Wait();
  EXPECT_GT(PossessionsOf(savedGame.Account())[kind], before);
  Sleep(std::chrono::minutes(2));
  EXPECT_EQ(std::ranges::count(goods, offer.item, &model::MarketOffer::item), 0) << "the restock is only postponed";
}

TEST_F(ShopTest, LevelUpOnlyRaisesThePriceOfTheNextRestock) {
  const int price = shop->market.ShopRefreshPrice();
  shop->RefreshMarket();
  Hero().SetExperience(GameTables().levelingExperience.At(40));
  EXPECT_GT(shop->market.ShopRefreshPrice(), price);
  // Tops the gold up to exactly the price from before the level up. The waiting restock must
  // charge that amount and not the higher current one, or it couldn't be paid.
  Hero().ChangeGold(price - Hero().Gold(), "gift");
  payments.ChargeWaiting();
  EXPECT_EQ(Hero().Gold(), 0) << "the player has got exactly what was missing";
  // One paid restock adds a quarter to the basic luck of 1.
  EXPECT_EQ(shop->market.LuckFactor(), 1.25f);
}

TEST_F(ShopTest, MarketRestocksEverySixHoursAndLuckEndsAtMidnight) {
  Sleep(std::chrono::minutes(1));  // it was noon, and there are new goods a minute later
  const auto first = shop->market.GetProducts().front().item;
  Hero().ChangeGold(100'000'000, "gift");
  const int price = shop->market.ShopRefreshPrice();
  EXPECT_GT(price, 0);
  for (int i = 0; i < 4; ++i) shop->RefreshMarket();
  const auto second = shop->market.GetProducts().front().item;
  EXPECT_NE(second, first);
  Open();
  EXPECT_EQ(shop->market.GetProducts().front().item, second) << "a restart isn't a free restock";
  // Four restocks have raised the luck from 1 to 2, and the price of the next restock has doubled
  // with it.
  EXPECT_EQ(shop->market.ShopRefreshPrice(), 2 * price);

  // The goods date from 12:01, so this stops at 18:00:59, one second before the next restock. The
  // six hours after that lead to 00:01, when the luck has ended too.
  Sleep(std::chrono::hours(6) - std::chrono::seconds(1));
  EXPECT_EQ(shop->market.GetProducts().front().item, second);
  Sleep(std::chrono::seconds(1));
  EXPECT_NE(shop->market.GetProducts().front().item, second);
  EXPECT_TRUE(shop->market.HasNewItems());
  EXPECT_EQ(shop->market.LuckFactor(), 2) << "1, and a quarter for each of the four restocks";
  Sleep(std::chrono::hours(6));
  EXPECT_EQ(shop->market.LuckFactor(), 1);
  EXPECT_EQ(shop->market.ShopRefreshPrice(), price);
}

TEST_F(ShopTest, RestocksGetCheaperAsSoonAsTheLuckEnds) {
  const int price = shop->market.ShopRefreshPrice();
  Hero().ChangeGold(100'000'000, "gift");
  for (int i = 0; i < 4; ++i) shop->RefreshMarket();
  // While the shop is closed, Sleep can't update the market. Everything due since noon is left to
  // Open, which runs at 00:00:30.
  shop.reset();
  Sleep(std::chrono::hours(12) + std::chrono::seconds(30));
  Open();  // just after midnight, so the goods are replaced before the luck ends
  EXPECT_EQ(shop->market.ShopRefreshPrice(), 2 * price);
  // It is 00:01:30 now, and without the luck the price falls from twice the basic one back to it.
  Sleep(std::chrono::minutes(1));
  EXPECT_EQ(shop->market.ShopRefreshPrice(), price);
}

TEST_F(ShopTest, WrongClockDoesntBlockTheMarket) {
  // The market is updated while the clock is three days ahead and then again after it is set
  // right. Times kept from the first update would leave about three days to wait, so the remaining
  // time has to be limited to one period and the extra minute.
  Sleep(std::chrono::days(3));
  Sleep(-std::chrono::days(3));
  EXPECT_LE(shop->market.LeftTime(), std::chrono::hours(6) + std::chrono::minutes(1));
  EXPECT_LE(shop->market.LuckLeftTime(), std::chrono::hours(24) + std::chrono::minutes(1));
}

TEST_F(ShopTest, MarketSellsNothingForHigherLevels) {
  gates.Set(app::Feature::Gems, true);  // the table has gems for level 35
  // The goods are drawn at random, so a single stock would prove little. A hundred make it likely
  // that a forbidden offer shows up.
  for (int i = 0; i < 100; ++i) {
    shop->market.ReplaceItems();
    for (const model::MarketOffer& offer : shop->market.GetProducts())
      EXPECT_LE(GameTables().shopProducts.At(offer.id).MinPlayerLevel, Hero().Level()) << offer.id;
  }
}

TEST_F(ShopTest, MarketSellsEveryKindOfMaterial) {
  gates.Set(app::Feature::Gems, true);
  std::set<std::string> kinds;
  // Enough draws for the rare kinds to turn up as well. Gem types and resource types are collected
  // by name in one set, since they are different enums.
  for (int i = 0; i < 400; ++i) {
    shop->market.ReplaceItems();
    for (const auto& offer : shop->market.GetProducts()) {
      if (const auto* gem = dynamic_cast<const model::Gem*>(offer.item.get()))
        kinds.emplace(engine::NameOf(gem->gemType));
      else if (const auto* resource = dynamic_cast<const model::Resource*>(offer.item.get()))
        kinds.emplace(engine::NameOf(resource->resourceType));
    }
  }
  for (const char* kind : {"Clothes", "Leather", "Wood", "Metal", "Soul", "Frame", "VitalityStrength",
                           "VitalityIntelligence", "VitalityDexterity"})
    EXPECT_TRUE(kinds.contains(kind)) << kind;
}

TEST_F(ShopTest, MarketSellsNeitherGemsBeforeTheirLessonNorShardsForSharpGear) {
  gates.Set(app::Feature::Gems, false);
  // Shards are of no use once each slot has the maximum sharpness, so the Souls family has to
  // disappear from the offers. A single slot below it would be a reason to sell them.
  for (const auto& [type, slot] : Hero().equipment.Cells())
    Hero().equipment.At(type).sharpness = GameTables().sharpening.MaxSharpness();
  for (int i = 0; i < 100; ++i) {
    shop->market.ReplaceItems();
    for (const auto& offer : shop->market.GetProducts()) {
      const auto family = GameTables().shopProducts.At(offer.id).ProductFamily;
      const bool isGem = family == ProductFamily::SingleGem || family == ProductFamily::DoubleGem;
      EXPECT_FALSE(isGem || family == ProductFamily::Souls) << offer.id;
    }
  }
}

TEST_F(ShopTest, LuckBringsDiscounts) {
  const auto discounts = [this] {
    int count = 0;
    for (int i = 0; i < 200; ++i) {
      shop->market.ReplaceItems();
      // The comparison adds 1 for a discounted offer and 0 for one at its full price.
      for (const auto& offer : shop->market.GetProducts()) count += offer.LowestPrice() < offer.price;
    }
    return count;
  };
  const int before = discounts();
  // Written directly to spare the test the paid restocks. The count below goes through
  // ReplaceItems 200 times, so the luck has to outlast a change of goods.
  Hero().marketStock.luckCounter = 16;  // the maximum
  EXPECT_GT(discounts(), 2 * before);
}

TEST_F(ShopTest, GoldPacksHaveTheirBaseAmountAtUnknownLevels) {
  // Level 1000 has no row in the table of multipliers. That is logged, and the pack keeps its base
  // amount instead of the lookup failing.
  ExpectLog("ShopCurrenciesMultiplier has no level 1000");
  EXPECT_EQ(shop::GetGoldPacks(GameTables(), 1000).front().quantity, GameTables().goldPacks.front().Amount);
}

TEST_F(ShopTest, ShoppingCountsForQuests) {
  using enum model::Deed;
  savedGame.Account().ChangeCrystals(1'000'000, "gift");
  Hero().ChangeGold(100'000'000, "gift");
  std::vector<model::Deed> deeds;
  const auto connection = Hero().onDeed.Connect([&](model::Deed deed, int) { deeds.push_back(deed); });
  shop->Buy(shop->market.GetProducts().front());
  shop->Buy(shop->GetGoldPacks().front());
  shop->RefreshMarket();
  shop->Buy(Crystals());
  Wait();
  // One deed for each action, whichever way it was paid: the market item, the gold pack, the
  // restock and the crystals from the store. Buy means the deed here, because of the using
  // declaration above.
  EXPECT_EQ(deeds, (std::vector{Buy, Buy, RefreshMarket, Buy}));
}

TEST_F(ShopTest, MissingGoldCostsAsMuchAsInPacks) {
  for (const shop::CurrencyPack& pack : shop->GetGoldPacks())
    EXPECT_EQ(shop->OfferGold(pack.quantity + 1).price, pack.price + 1) << pack.id;
}

// For real money

TEST_F(ShopTest, BuyingMissingGoldCompletesTheWaitingPayment) {
  std::vector<std::string> reasons;
  const auto connection = context.analytics.onResource.Connect(
      [&](std::string_view, int, const online::Reason& reason, const auto&) { reasons.emplace_back(reason.name); });
  int sharpened = 0;
  // The callback takes the 700 gold itself, so it may only run once the wallet holds that much.
  payments.Charge({"sharp_item", Hero().wallet, 700, [&] {
                     Hero().ChangeGold(-700, "sharp_item");
                     ++sharpened;
                   }});
  shop->Buy(shop->OfferGold(700));  // crystals are missing, too
  EXPECT_EQ(sharpened, 0);
  // A single missing crystal is covered by the first pack, as the balance below shows.
  shop->Buy(shop->OfferCrystals(1));
  // The delivery sets off a chain: the crystals pay for the waiting gold, and the gold pays for
  // the waiting sharpening.
  Wait();
  EXPECT_EQ(sharpened, 1);
  EXPECT_EQ(Hero().Gold(), 0);
  EXPECT_EQ(savedGame.Account().Crystals(), Crystals().quantity - shop->OfferGold(700).price);
  EXPECT_EQ(reasons,
            (std::vector<std::string>{"insufficient_offer", "insufficient_offer", "insufficient_offer", "sharp_item"}))
      << "crystals are bought and spent on the gold";
}

TEST_F(ShopTest, OnlyPaidPurchasesAreDelivered) {
  std::vector<std::string> refused;
  const auto connection = shop->purchases.onRefused.Connect([&](const std::string& why) { refused.push_back(why); });
  for (const SimulatedResult result : {SimulatedResult::No, SimulatedResult::Never}) {
    store->result = result;
    shop->Buy(Crystals());
    // A minute is enough for the shop to give up on a store that never answers, so the player can
    // go on.
    Wait(60);
    EXPECT_FALSE(shop->purchases.IsPlayerWaiting());
    EXPECT_EQ(savedGame.Account().Crystals(), 0);
  }
  EXPECT_TRUE(refused.empty()) << "no message for players who declined";
  store->result = SimulatedResult::Yes;
  shop->Buy(Crystals());
  // The result counts both when a purchase starts and when it is settled. The one started under
  // Yes is declined during Wait, while the next one is refused by Buy itself, without any Wait.
  store->result = SimulatedResult::Fail;
  Wait();
  shop->Buy(Crystals());
  EXPECT_EQ(refused, (std::vector<std::string>{declinedTerm, "store_not_initialized"}));
}

TEST_F(ShopTest, StoreAllowanceGrowsEachWeek) {
  std::vector<std::string> refused;
  const auto connection = shop->purchases.onRefused.Connect([&](const std::string& why) { refused.push_back(why); });
  // The first week has 5 to spend: 9.99 is too much, 4.99 fits, and the remaining 0.01 can't pay
  // 0.99.
  store->allowance = 5;
  const auto buy = [this](size_t pack) {
    const int before = savedGame.Account().Crystals();
    shop->Buy(shop->GetCrystalPacks().at(pack));
    Wait();
    return savedGame.Account().Crystals() > before;
  };
  EXPECT_FALSE(buy(2)) << "9.99";
  EXPECT_TRUE(buy(1)) << "4.99";
  EXPECT_FALSE(buy(0)) << "0.99";
  EXPECT_EQ(refused, std::vector<std::string>(2, declinedTerm));
  // Two more weeks make 15 in all. Less the 4.99 spent, 10.01 are left, enough for 9.99 but not
  // for another 0.99 after it.
  Sleep(std::chrono::days(14));
  EXPECT_TRUE(buy(2)) << "the allowance accumulates";
  EXPECT_FALSE(buy(0));
  // Back in the first week only 5 have been granted, against 14.98 spent. The balance is held at 0
  // instead of going negative.
  Sleep(-std::chrono::days(14));
  EXPECT_EQ(store->Balance(), 0) << "the clock was ahead, so more was spent than is available now";
}

TEST_F(ShopTest, LateStoreResponseBlocksNothingAndStillCounts) {
  store->result = SimulatedResult::Never;
  shop->Buy(Crystals());
  Wait(60);
  EXPECT_FALSE(shop->purchases.IsPlayerWaiting());
  // The shop has stopped waiting, but the request is still open in the store, so the next update
  // settles it and the crystals arrive after all.
  store->result = SimulatedResult::Yes;
  Wait();
  EXPECT_EQ(savedGame.Account().Crystals(), Crystals().quantity);
}

TEST_F(ShopTest, PurchaseIsPaidOnceEvenIfItCantBeSaved) {
  std::filesystem::create_directory(folder.path / "Purchases.new");  // where the store would write
  shop->Buy(Crystals());
  EXPECT_THROW(store->Update(), engine::FileError);
  // The payment went through before the save failed, so it must not be settled again. A repeated
  // one would leave two pending purchases instead of one.
  EXPECT_NO_THROW(store->Update());
  EXPECT_EQ(store->PendingPurchases().size(), 1u);
}

TEST_F(ShopTest, NewDataFolderBringsNoNewPlayMoney) {
  const double before = store->Balance();
  shop->Buy(Crystals());
  Wait();
  const double balance = store->Balance();
  EXPECT_LT(balance, before);
  // The store loses its own file here, but the account still has the amount in spentInStore, and
  // the new store reads it from there.
  std::filesystem::remove(folder.path / "Purchases");
  Open();
  EXPECT_EQ(store->Balance(), balance);
}

TEST_F(ShopTest, SaveOfAnotherComputerCantSpendTheSameBonesAgain) {
  const shop::CurrencyPack pack = Crystals();
  allowance = *shop::GetUsdPrice(GameTables(), pack.id);  // enough for one a week
  Open();
  // The record is a view of the live account: although it is const, changes made through it reach
  // savedGame, and it shows purchases granted later.
  const model::save::AccountRecord account = savedGame.Account().Record();
  // Makes the account look like a save that doesn't know the purchase, while the store has it to
  // deliver again. The crystals stay, so each further delivery shows up as one more pack. There
  // has to be a granted purchase, since the first one is read.
  const auto takeOldSave = [&] {
    store->Redeliver(account.grantedPurchases.front());
    account.grantedPurchases.clear();
    account.spentInStore = 0;
  };
  shop->Buy(pack);
  Wait();
  ASSERT_EQ(account.grantedPurchases.size(), 1u);

  takeOldSave();
  Open();
  EXPECT_EQ(savedGame.Account().Crystals(), 2 * pack.quantity) << "it has arrived again";
  EXPECT_EQ(store->Balance(), 0) << "the purse has paid again";

  takeOldSave();
  // The only allowance so far is spent, so the lost purchase can't be paid and stays pending. A
  // week later two have been granted and one is spent, which leaves just enough.
  account.spentInStore = allowance;  // the other computer has bought something else
  Open();
  EXPECT_EQ(savedGame.Account().Crystals(), 2 * pack.quantity);
  Sleep(std::chrono::days(7));
  Open();
  EXPECT_EQ(savedGame.Account().Crystals(), 3 * pack.quantity) << "the next allowance pays for it";

  takeOldSave();
  account.spentInStore = allowance;
  // The second allowance pays for this pack. After another week three have been granted and two
  // spent, so a full one is left, and the lost purchase has been neither charged nor delivered on
  // top.
  shop->Buy(pack);  // before the lost one has arrived
  Wait();
  Sleep(std::chrono::days(7));
  Open();
  EXPECT_EQ(savedGame.Account().Crystals(), 4 * pack.quantity) << "it has been bought again";
  EXPECT_EQ(store->Balance(), allowance);
}

// The player has bought something on this computer, and the save of another one has replaced theirs. It lacks this
// purchase, but they have also bought something there.
TEST_F(ShopTest, PlayerDoesntPayAgainForWhatTheHeroHas) {
  // The hero already has either the lost product itself or, in the second case, a better companion
  // that makes it useless. The purchase must be dropped in both cases.
  for (const auto& [lost, owned] :
       {std::pair{"lantern_moth", "lantern_moth"}, {"lantern_moth", "cave_drake"}, {"set_dwarf", "set_dwarf"}}) {
    SCOPED_TRACE(lost);
    const model::save::AccountRecord account = savedGame.Account().Record();
    Hero().SetCompanionID("");
    Hero().Record().specialShop.reset();
    account.grantedPurchases.clear();
    shop->Buy(*shop->special.FindByKey(lost));
    Wait();
    ASSERT_EQ(account.grantedPurchases.size(), 1u);
    store->Redeliver(account.grantedPurchases.front());
    account.grantedPurchases = {"from the other computer"};
    // Forgets that the lost product was bought, so that only the owned one is on record when the
    // shop opens again.
    Hero().Record().specialShop.reset();
    shop->special.Give(*shop->special.FindByKey(owned));

    const double balance = store->Balance();
    const auto possessions = PossessionsOf(savedGame.Account());
    Open();
    EXPECT_EQ(store->Balance(), balance);
    EXPECT_EQ(PossessionsOf(savedGame.Account()), possessions);
    EXPECT_TRUE(store->PendingPurchases().empty());
  }
}

TEST_F(ShopTest, PurchaseIsDeliveredOnceDespiteInterruptions) {
  shop->purchases.PauseDelivery();  // as it is in a dungeon
  shop->Buy(Crystals());
  Wait();
  EXPECT_EQ(savedGame.Account().Crystals(), 0);
  // The purchase was paid but held back, and it has to survive the restart and arrive when
  // delivery begins.
  Open();
  const int bought = Crystals().quantity;
  EXPECT_EQ(savedGame.Account().Crystals(), bought);

  // The game ends before the store gets the confirmation.
  const services::Purchase again{savedGame.Account().Record().grantedPurchases.front(), Crystals().id, "{}"};
  // The store's file gets the same purchase ID that the account lists as granted. Opening then
  // only has to confirm it, without adding the crystals a second time.
  engine::Files(folder.path).Replace("Purchases", engine::ToJson(std::vector{again}));
  Open();
  EXPECT_EQ(savedGame.Account().Crystals(), bought);
  EXPECT_TRUE(store->PendingPurchases().empty());
}

TEST_F(ShopTest, FailingListenersDontCostPurchases) {
  savedGame.Account().ChangeCrystals(1'000'000, "gift");
  Hero().ChangeGold(100'000'000, "gift");
  bool mustFail = true;
  const auto broken = savedGame.Context().onChanged.Connect([&mustFail] {
    // The flag is cleared before the throw, so the listener fails once each time it is set and
    // lets later changes pass. It is set twice in this test, hence the two expected log entries.
    if (std::exchange(mustFail, false)) throw std::runtime_error("The view is broken");
  });
  for (int i = 0; i < 2; ++i) ExpectLog("The view is broken");
  const model::MarketOffer offer = shop->market.GetProducts().front();
  const std::string kind = offer.item->TypeID();
  const int before = PossessionsOf(savedGame.Account())[kind];
  shop->Buy(offer);
  EXPECT_GT(PossessionsOf(savedGame.Account())[kind], before);
  EXPECT_TRUE(shop->market.GetProducts().front().wasSold);

  mustFail = true;
  const auto* drake = shop->special.FindByKey("cave_drake");
  shop->Buy(*drake);
  Wait();
  // The failure came in the middle of a delivery, so this checks that the purchase was completed
  // and isn't delivered again: its ID is listed exactly once.
  Open();
  EXPECT_EQ(std::ranges::count(Hero().Record().specialShop->boughtProductIDs, drake->ID), 1);
}

TEST_F(ShopTest, UnsavedPurchaseIsDeliveredAgain) {
  // This session is never saved, because it hasn't parsed a save.
  model::SavedGame lost{GameTables(), context, context.random, context.analytics, engine::Files(folder.path)};
  lost.Account().AddHero("dwarf_male", "Tester", {});
  lost.Account().SelectHero("dwarf_male");
  // Only the shop is replaced. The store stays, so its pending purchase can outlive the lost
  // session.
  shop.emplace(lost, payments, *store, gates);
  shop->purchases.BeginDelivery();
  const int bought = Crystals().quantity;
  shop->Buy(Crystals());
  Wait();
  // The store still holds the purchase, as this session can't be saved, but beginning again must
  // not add the crystals twice.
  shop->purchases.BeginDelivery();
  EXPECT_EQ(lost.Account().Crystals(), bought);
  // Also detaches the shop from the lost session, which is destroyed before the fixture is.
  Open();
  EXPECT_EQ(savedGame.Account().Crystals(), bought);
  EXPECT_TRUE(store->PendingPurchases().empty());
}

TEST_F(ShopTest, PurchaseForAnotherHeroWaitsForThem) {
  const auto* set = shop->special.FindByKey("set_dwarf");
  // Keeps the paid set in the store, so that it is still undelivered when another hero is
  // selected.
  shop->purchases.PauseDelivery();
  shop->Buy(*set);
  Wait();
  savedGame.Account().AddHero("drow_female", "Sister", {});
  savedGame.Account().SelectHero("drow_female");
  Open();
  EXPECT_EQ(store->PendingPurchases().size(), 1u);
  savedGame.Account().SelectHero("dwarf_male");
  Open();
  EXPECT_TRUE(shop->special.WasProductBought(set->ID));
  EXPECT_TRUE(store->PendingPurchases().empty());
}

TEST_F(ShopTest, PresentsArentReportedAsBought) {
  std::vector<std::string> bought;
  const auto connection = shop->special.onProductBought.Connect([&](const std::string& id) { bought.push_back(id); });
  shop->special.Give(*shop->special.FindByKey("cave_drake"));
  const auto* set = shop->special.FindByKey("set_dwarf");
  shop->Buy(*set);
  Wait();
  EXPECT_EQ(bought, std::vector{set->ID});
}

TEST_F(ShopTest, LateCompanionDoesntReplaceABetterOne) {
  // The moth comes twice, before and after the better drake. The second one is recorded as bought
  // but leaves the companion alone.
  for (const char* key : {"lantern_moth", "cave_drake", "lantern_moth"}) {
    const auto* product = shop->special.FindByKey(key);
    shop->special.Give(*product);
    EXPECT_TRUE(shop->special.WasProductBought(product->ID));
  }
  EXPECT_EQ(Hero().CompanionID(), "cave_drake");
}

TEST_F(ShopTest, CompanionIsntSoldToHeroesWithABetterOne) {
  // At level 30 the moth isn't on sale anyway, so the hero goes back to a level where it is.
  Hero().OverrideExperience(static_cast<int>(GameTables().levelingExperience.At(12)));
  const auto* moth = shop->special.FindByKey("lantern_moth");
  EXPECT_TRUE(shop->special.IsProductAvailable(*moth));
  shop->special.Give(*shop->special.FindByKey("cave_drake"));  // as a gift from the server
  EXPECT_FALSE(shop->special.IsProductAvailable(*moth));
}

TEST_F(ShopTest, PurchasedSetIsEquippedAsShown) {
  const auto* set = shop->special.FindByKey("set_dwarf");
  const auto oldWeapon = Hero().equipment.At(config::GearTypeEnum::Weapon).Held();
  const auto shown = shop->special.GetProductEquipmentSet(*set);
  ASSERT_EQ(shown.size(), 8u);
  shop->Buy(*set);
  Wait();
  for (const auto& gear : shown) {
    const auto worn = Hero().equipment.At(gear->slot).Held();
    ASSERT_TRUE(worn);
    EXPECT_EQ(worn->id, gear->id);
    EXPECT_EQ(Hero().equipment.PowerOf(*worn), Hero().equipment.PowerOf(*gear));
  }
  // The set takes the weapon's place, and the old one has to move to the bag, neither lost nor
  // duplicated.
  EXPECT_EQ(std::ranges::count(Hero().inventory.Gears(), oldWeapon), 1);
}

TEST_F(ShopTest, LateSetDoesntReplaceBetterGear) {
  Hero().SetExperience(GameTables().levelingExperience.At(45));
  auto& helmet = Hero().equipment.At(config::GearTypeEnum::Helmet);
  const auto better = model::ItemFactory(GameTables())
                          .GetRandomGear(helmet.slotType, config::RarityEnum::Legendary, 45,
                                         {Hero().playerClass, Hero().sex}, context.random);
  Hero().equipment.PutOn(better);
  const auto* set = shop->special.FindByKey("set_dwarf");
  // Each piece is decided by its slot: the ring goes into the empty one, while the helmet of the
  // set ends up in the bag, because the worn one is better.
  shop->special.Give(*set);
  EXPECT_EQ(helmet.Held(), better);
  EXPECT_EQ(Hero().equipment.At(config::GearTypeEnum::Ring).Held()->Level(), 32) << "the hero had no ring";
  const auto bag = Hero().inventory.Gears();
  EXPECT_EQ(std::ranges::count(bag, config::GearTypeEnum::Helmet, &model::Gear::slot), 1) << "that of the set";
}

TEST_F(ShopTest, SpecialProductsAreSoldOnceAndOnlyToHeroesWhoCanUseThem) {
  const auto sold = [this] {
    std::vector<std::string> keys;
    for (const auto* product : shop->special.FilteredShopListProducts()) keys.push_back(product->Key);
    return keys;
  };
  EXPECT_EQ(sold(), (std::vector<std::string>{"cave_drake", "set_dwarf"}));
  const auto* drake = shop->special.FindByKey("cave_drake");
  const double bones = store->Balance();
  shop->Buy(*drake);
  // The first purchase is still with the store here, and the third call comes after its delivery.
  // Neither may cost anything, so the balance falls by one price only.
  shop->Buy(*drake);  // a double click
  Wait();
  shop->Buy(*drake);
  Wait();
  EXPECT_DOUBLE_EQ(store->Balance(), bones - drake->PriceUsd);
  EXPECT_EQ(sold(), std::vector<std::string>{"set_dwarf"});
  shop->special.Give(*shop->special.FindByKey("set_dwarf"));
  EXPECT_TRUE(sold().empty());
}

TEST_F(ShopTest, PromotionDoublesEachPackOnce) {
  const shop::CurrencyPack shownBefore = Crystals();
  shop->promotions.StartPromotionOnShopUnlock();
  // The pack is bought as it was shown before the promotion. It brings the old quantity and
  // doesn't use the promotion up, so all packs are still doubled below.
  shop->Buy(shownBefore);
  Wait();
  for (const shop::CurrencyPack& pack : shop->GetCrystalPacks())
    EXPECT_EQ(pack.quantity, 2 * pack.crossedOutQuantity)
        << pack.id << ": the crossed out amount is the one that is doubled";
  const int promised = Crystals().quantity;
  shop->Buy(Crystals());
  // The promised quantity is fixed when the player buys, so a delivery a day later still brings
  // the doubled amount.
  Sleep(std::chrono::days(1));  // the store is slow
  Wait();
  EXPECT_EQ(savedGame.Account().Crystals(), shownBefore.quantity + promised);
  EXPECT_EQ(Crystals().quantity, promised / 2);
}

TEST_F(ShopTest, PromotedPackIsBackToNormalOnceBought) {
  shop->promotions.StartPromotionOnShopUnlock();
  const int promised = Crystals().quantity;
  shop->Buy(Crystals());
  Wait();
  // The used promotion has to be remembered outside the shop, or this restart would double the
  // pack again.
  Open();
  EXPECT_EQ(Crystals().quantity, promised / 2);
  EXPECT_EQ(shop->GetCrystalPacks().at(1).promotion, "ShopUnlocked") << "the other packs are still promoted";
}

TEST_F(ShopTest, PromotionsRunOnTheDaysInTheirTable) {
  TempFolder tables;
  copy(engine::ContentFolder() / "tables", tables.path, std::filesystem::copy_options::recursive);
  // The temporary stream is closed at the end of the statement, so the table is complete before it
  // is read. Both rows name crystals_02, and a dash leaves a column empty.
  std::ofstream(tables.path / "PromotionsList.txt")
      << "Id       ProductIds               DaysOfTheWeek    SpecificDates\n"
         "weekend  crystals_01,crystals_02  Saturday,Sunday  -\n"
         "yule     crystals_02              -                2026-12-24,2026-12-25\n";
  const config::Tables stuff = config::MakeTables(engine::ToJson(tables::ReadTables(tables.path)));
  TestContext hosted(stuff);
  const shop::Promotions promotions(savedGame.Account(), hosted);
  const auto promotionOn = [&](engine::DateTime day) {
    hosted.now = day;
    const config::Promotion* found = promotions.FindForProduct("crystals_02");
    return found ? found->Id : "none";
  };
  EXPECT_EQ(promotionOn({2026, 5, 1}), "none") << "a Friday";
  EXPECT_EQ(promotionOn({2026, 5, 2}), "weekend");
  // Eleven at night on Sunday: a promotion lasts for the whole of its day.
  EXPECT_EQ(promotionOn({2026, 5, 3, 23}), "weekend");
  EXPECT_EQ(promotionOn({2026, 12, 25}), "yule");
}
