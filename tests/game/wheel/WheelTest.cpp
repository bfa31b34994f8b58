/*
 * Spins the prize wheel with a fresh hero and checks payment, prizes and chances. The fixture
 * reads the save, adds and selects a hero, and only then creates the advertisements and the wheel,
 * which are built on that account. Tests move the clock in the context to reach other days, and
 * compare the player's possessions before and after a spin.
 */
#include "game/wheel/Wheel.h"

#include <gtest/gtest.h>

#include "game/model/account/SavedGame.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/save/Save.h"
#include "game/shop/Advertisements.h"
#include "services/Videos.h"
#include "tests/bots/Possessions.h"
#include "tests/support/GameTables.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestContext.h"
#include "tests/support/TestWorld.h"

using wheel::PaymentMethod;

namespace {

struct WheelTest : testing::Test {
  WheelTest() {
    savedGame.ParseSave();
    savedGame.Account().AddHero("dwarf_male", "Tester", {});
    savedGame.Account().SelectHero("dwarf_male");
    videos.emplace(savedGame.Account(), GameTables(), localVideos);
    wheel.emplace(savedGame, videos->rouletteSpin);
  }
  int Count(const std::string& item) { return PossessionsOf(savedGame.Account())[item]; }

  TestWorld world;
  TempFolder folder;
  TestContext context{GameTables()};
  model::SavedGame savedGame{GameTables(), context, context.random, context.analytics, engine::Files(folder.path)};
  services::LocalVideos localVideos;
  // Optional because it can be created only after the constructor has prepared the account. It is
  // declared after the saved game and the local videos, so it is destroyed before them.
  std::optional<shop::Advertisements> videos;
  std::optional<wheel::Wheel> wheel;
};

}  // namespace

TEST_F(WheelTest, OneSpinADayIsFree) {
  // Taken before the spin, because the spin replaces the weapon at this place.
  const auto shown = wheel->Prizes().at(0);
  EXPECT_EQ(wheel->Spin(PaymentMethod::Free).index, 0) << "a hero's first spin";
  EXPECT_EQ(Count("equipment_legendary_weapon"), 1);
  EXPECT_EQ(savedGame.Hero().inventory.Gears().at(0), shown);
  EXPECT_NE(wheel->Prizes().at(0), shown) << "the next weapon is another one";
  EXPECT_EQ(wheel->FreeSpins(), 0);
  // A refused spin must change nothing, so all possessions are compared and not just the prize.
  const auto before = PossessionsOf(savedGame.Account());
  EXPECT_THROW(wheel->Spin(PaymentMethod::Free), std::runtime_error);
  EXPECT_EQ(PossessionsOf(savedGame.Account()), before);

  context.now = context.now + std::chrono::days(400);
  // Free spins don't add up: 400 days without a spin still give one.
  EXPECT_EQ(wheel->FreeSpins(), 1);
  wheel->Spin(PaymentMethod::Free);
  context.now = context.now - std::chrono::days(400);
  EXPECT_EQ(wheel->FreeSpins(), 0) << "a day in the future counts as today";
  // The spin was noted 400 days ahead, but the player waits for one day and not for 400.
  context.now = context.now + std::chrono::days(1);
  EXPECT_EQ(wheel->FreeSpins(), 1);
}

TEST_F(WheelTest, PresentsPayOnceThereAreNoFreeSpins) {
  EXPECT_EQ(wheel->NextPayment(), PaymentMethod::Free);
  wheel->Spin(PaymentMethod::Free);
  while (videos->rouletteSpin.ViewsLeft() > 0) {
    EXPECT_EQ(wheel->NextPayment(), PaymentMethod::Video);
    // The view passes through both services: Show starts it, then the local videos and the
    // advertisements are updated in this order. The loop ends only when the views have been
    // counted.
    videos->rouletteSpin.Show();
    localVideos.Update();
    videos->Update(0);
  }
  EXPECT_EQ(wheel->NextPayment(), PaymentMethod::Crystals);
}

TEST_F(WheelTest, PaidSpinTakesThePriceAndGrantsThePrize) {
  EXPECT_THROW(wheel->Spin(PaymentMethod::Crystals), std::exception) << "the player has no crystals";
  EXPECT_EQ(Count("equipment_legendary_weapon"), 0);
  // Gives exactly the price, so that no crystals may be left after the spin.
  savedGame.Account().ChangeCrystals(wheel->Price(), "gift");
  wheel->Spin(PaymentMethod::Crystals);
  EXPECT_EQ(Count("crystals"), 0);
  EXPECT_EQ(Count("equipment_legendary_weapon"), 1);
  EXPECT_EQ(wheel->FreeSpins(), 1) << "a paid spin doesn't use up the free one";
}

TEST_F(WheelTest, PrizesAreNeverSoldAutomatically) {
  using Action = model::AutoOperationLootSetting::ActionType;
  // Legendary loot is set to be sold, and the hero wears something better, so ordinary loot of
  // this kind would have no reason to stay.
  savedGame.Account().autoOperationLootSetting.ChangeSetting(config::RarityEnum::Legendary, Action::Sell);
  model::Hero& hero = savedGame.Hero();
  model::EquipTypicalGear(hero.equipment, {hero.playerClass, hero.sex}, 50, GameTables());  // better than the prize
  wheel->Spin(PaymentMethod::Free);
  EXPECT_EQ(Count("equipment_legendary_weapon"), 1);
}

TEST_F(WheelTest, WheelStopsOnEachPrizeEquallyOften) {
  wheel->Spin(PaymentMethod::Video);  // a hero's first spin always stops at the first prize
  std::map<int, int> stops;
  // Each of the 12 prizes should come up 2400 / 12 = 200 times, and 150 to 250 are accepted. The
  // standard deviation is about 13.5, so that margin is between three and four of them.
  constexpr int turns = 2'400;
  for (int i = 0; i < turns; ++i) ++stops[wheel->Spin(PaymentMethod::Video).index];
  // A prize that never came up has no entry in the map, so the loop below wouldn't notice it.
  ASSERT_EQ(stops.size(), 12u);
  for (const auto& [prize, count] : stops) EXPECT_NEAR(count, turns / 12, turns / 12 / 4) << prize;
}
