/*
 * Checks when limited offers for special products appear, expire, come back and are extended.
 * Products are built on the selected hero and offers on the account and those products, so Start
 * and StayAway take them down in reverse. Play moves the clock in a running game and lets the
 * timers act, whereas StayAway saves the account and loads it at the new time, which follows
 * different rules for expired offers.
 */
#include "game/shop/SpecialOffers.h"

#include <gtest/gtest.h>

#include "engine/data/Folders.h"
#include "game/model/account/Account.h"
#include "game/model/save/Save.h"
#include "game/shop/SpecialProducts.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"
#include "tools/tables/Tables.h"

namespace {

struct SpecialOffersTest : testing::Test {
  SpecialOffersTest() {
    account->AddHero("dwarf_male", "Tester", {});
    account->SelectHero("dwarf_male");
    Start();
  }
  void Reach(int level) { Hero().SetExperience(GameTables().levelingExperience.At(level)); }
  void Start() {
    offers.reset();
    products.emplace(Hero());
    offers.emplace(*account, *products);
  }
  // Closes the game for this long.
  void StayAway(engine::TimeSpan span) {
    // Both depend on the account that is replaced below, so they have to go before it.
    offers.reset();
    products.reset();
    const model::save::PlayerSave saved = account->Write();
    context.now = context.now + span;
    account.emplace(context, saved);
    account->SelectHero("dwarf_male");
    Start();
  }
  void Play(engine::TimeSpan span) {
    context.now = context.now + span;
    account->timers.Service();
  }
  model::Hero& Hero() { return account->SelectedHero(); }
  // Starts the next offer and returns its product ID, or an empty string if there is none.
  std::string Take() {
    const auto* product = offers->StartNextOffer();
    return product ? product->ID : "";
  }

  // The fixture has its own tables because a test adds rows and changes a discount. They come
  // before the context, which is built from them.
  config::Tables tables = config::MakeTables(tables::ReadTables(engine::ContentFolder() / "tables"));
  TestContext context{tables};
  std::optional<model::Account> account{std::in_place, context};
  std::optional<shop::SpecialProducts> products;
  std::optional<shop::SpecialOffers> offers;
};

}  // namespace

TEST_F(SpecialOffersTest, EachOfferIsShownOnceAndTheBestFirst) {
  EXPECT_EQ(Take(), "");
  Reach(30);
  EXPECT_EQ(Take(), "companion_dragon_tier6") << "the highest available one; the lower one is skipped";
  EXPECT_EQ(Take(), "special_set_dwarf_tier5_2");
  EXPECT_EQ(Take(), "");
  EXPECT_TRUE(products->IsOffered("companion_dragon_tier6"));
  EXPECT_FALSE(products->IsOffered("companion_moth"));
}

TEST_F(SpecialOffersTest, DiscountedTier5SetComesBeforeAllOtherSets) {
  const std::string tier5 = "special_set_dwarf_tier5_2";  // sold from level 30 on
  config::SpecialOffersRow& tier5Offer = tables.specialOffers.At("special_offer_set_dwarf_tier5_2");
  for (const int level : {29, 31}) {
    // Copies the set and its offer to one level below and one above its own 30, so that three sets
    // compete.
    config::SpecialProductsRow product = tables.specialShopProducts.At(tier5);
    config::SpecialOffersRow offer = tier5Offer;
    product.ID = offer.ID = offer.SpecialShopProductID = fmt::format("set_for_{}", level);
    product.LevelRequired = level;
    tables.specialShopProducts.Add(product.ID, product);
    tables.specialOffers.Add(offer.ID, offer);
  }
  Start();
  Reach(29);
  Take();  // a companion
  EXPECT_EQ(Take(), "set_for_29");
  Reach(31);
  EXPECT_EQ(Take(), tier5);
  EXPECT_EQ(offers->ActiveOffers().at(1)->product.ID, tier5) << "the hall only shows the first set";
  tier5Offer.Discount = 0;
  EXPECT_EQ(Take(), "set_for_31") << "without a discount, the highest level comes first";
}

TEST_F(SpecialOffersTest, OfferThatExpiresDuringPlayReturnsLater) {
  Reach(10);
  const std::string moth = Take();
  // A copy, because the active offer is gone once it has expired.
  const config::SpecialOffersRow offer = offers->GetActiveOffer(moth)->row;
  // Round 0 is the first showing and the others are the comebacks, so a count of 2 would mean
  // three rounds. After the last cooldown nothing returns.
  for (int comeback = 0; comeback <= offer.CooldownTotalCount; ++comeback) {
    ASSERT_TRUE(products->IsOffered(moth)) << comeback;
    Play(std::chrono::seconds(offer.Duration));
    EXPECT_FALSE(products->IsOffered(moth));
    Play(std::chrono::seconds(offer.Cooldown));
  }
  EXPECT_FALSE(products->IsOffered(moth));
}

TEST_F(SpecialOffersTest, ProductBoughtMeanwhileIsntOfferedAgain) {
  Reach(10);
  const std::string moth = Take();
  const config::SpecialOffersRow offer = offers->GetActiveOffer(moth)->row;
  Play(std::chrono::seconds(offer.Duration));
  // Bought during the cooldown, whose end must not bring the offer back.
  products->Give(GameTables().specialShopProducts.At(moth));
  Play(std::chrono::seconds(offer.Cooldown));
  EXPECT_TRUE(offers->ActiveOffers().empty());
}

TEST_F(SpecialOffersTest, OfferThatExpiredWhileAwayIsExtended) {
  Reach(10);
  const std::string moth = Take();
  StayAway(std::chrono::hours(1));
  // An offer lasts 24 hours, so 23 are left. Two days later it has run out, and the player gets
  // one more hour.
  EXPECT_EQ(offers->GetActiveOffer(moth)->LeftTime(), std::chrono::hours(23));
  StayAway(std::chrono::days(2));
  EXPECT_EQ(offers->GetActiveOffer(moth)->LeftTime(), std::chrono::hours(1));
}

TEST_F(SpecialOffersTest, OnlyTheLastOfferThatExpiredWhileAwayIsExtended) {
  Reach(30);
  const std::string companion = Take();
  // Starts the set an hour after the companion, so that it is the last to expire.
  Play(std::chrono::hours(1));
  const std::string set = Take();
  StayAway(std::chrono::days(2));
  EXPECT_EQ(offers->GetActiveOffer(set)->LeftTime(), std::chrono::hours(1));
  EXPECT_EQ(offers->GetActiveOffer(companion)->LeftTime(), std::chrono::hours(24)) << "it comes back in full";
}

TEST_F(SpecialOffersTest, LastComebackIsLostIfItsCooldownEndsWhileAway) {
  Reach(10);
  const std::string moth = Take();
  const config::SpecialOffersRow offer = offers->GetActiveOffer(moth)->row;
  for (int comeback = 1; comeback <= offer.CooldownTotalCount; ++comeback) {
    Play(std::chrono::seconds(offer.Duration));
    StayAway(std::chrono::seconds(offer.Cooldown));
    // With a count of 2, the offer is back after the first absence but not after the second,
    // although Play would have brought it back once more.
    EXPECT_EQ(products->IsOffered(moth), comeback < offer.CooldownTotalCount) << comeback;
  }
}

TEST_F(SpecialOffersTest, WrongClockDoesntExtendOffers) {
  Play(std::chrono::days(3));
  Reach(10);
  const std::string moth = Take();
  // The offer began with the clock three days ahead. Unlimited, it would now have 72 + 24 = 96
  // hours left instead of 24.
  StayAway(-std::chrono::days(3));
  EXPECT_EQ(offers->GetActiveOffer(moth)->LeftTime(), std::chrono::hours(24));
}

TEST_F(SpecialOffersTest, BoughtProductIsntOfferedAgain) {
  Reach(10);
  const std::string moth = Take();
  products->Give(GameTables().specialShopProducts.At(moth));
  EXPECT_EQ(Hero().CompanionID(), "lantern_moth");
  EXPECT_FALSE(products->IsOffered(moth));
  // Long enough to extend an offer that wasn't bought.
  StayAway(std::chrono::days(2));
  EXPECT_EQ(Take(), "");
  EXPECT_FALSE(products->IsOffered(moth));
}
