#include <fmt/format.h>
#include <gmock/gmock.h>

#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/config/ShopRecords.h"
#include "game/model/items/ItemFactory.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Shop.h"
#include "services/LocalStore.h"
#include "tests/bots/ClickEverythingBot.h"
#include "tests/journeys/support/Journey.h"

namespace {

// What the player could miss without having paid anything
struct Offers {
  std::vector<std::shared_ptr<model::Item>> goods;  // in the shop
  std::set<std::string> presents;
  double playMoney = 0;
};

Offers FindOffers() {
  Offers offers;
  offers.playMoney = app::App::Service<services::LocalStore>().Balance();
  for (const model::MarketOffer& offer : app::Session<shop::Shop>().market.GetProducts())
    offers.goods.push_back(offer.item);

  const auto& presents = app::Session<shop::Advertisements>();
  const auto addPresent = [&offers](const shop::Advertisement& present) {
    if (present.IsAvailable()) offers.presents.insert(present.row.ID);
  };
  std::ranges::for_each(presents.shop, addPresent);
  for (const auto present : {&shop::Advertisements::refresh, &shop::Advertisements::returnSkillPoints,
                             &shop::Advertisements::resurrection, &shop::Advertisements::blitz,
                             &shop::Advertisements::doubleOfflineReward, &shop::Advertisements::fightEscapedBoss,
                             &shop::Advertisements::rouletteSpin, &shop::Advertisements::arenaFightToken,
                             &shop::Advertisements::arenaRefreshToken, &shop::Advertisements::insufficientGold})
    addPresent(presents.*present);
  return offers;
}

std::vector<std::string> UsedUpSince(const Offers& before) {
  const Offers now = FindOffers();
  std::vector<std::string> usedUp;
  if (now.goods != before.goods) usedUp.emplace_back("the goods in the shop");
  if (now.playMoney < before.playMoney) usedUp.emplace_back("play money");
  for (const std::string& present : before.presents)
    if (!now.presents.contains(present)) usedUp.push_back("the present " + present);
  return usedUp;
}

// Presses Enter again and again on each screen and in each window.
class HammeringBot : public ClickEverythingBot {
 public:
  using ClickEverythingBot::ClickEverythingBot;

 private:
  void OnOpened(const Control&) override {
    for (const double pause : {0.1, 0.1, 0.1, 0.1, 0.1, 0.5, 0.5, 0.5, 1.0, 1.0}) {
      if (GameDriver::TopWindow()) PressEnter();
      game.Play(pause);
    }
    GoToHall();
  }
  void PressEnter() {
    const std::string screen = CurrentScreen();
    const bool isInSession = app::App::HasGame();
    const Offers before = isInSession ? FindOffers() : Offers();
    PressKey(engine::Key::Enter);
    if (!isInSession || !app::App::HasGame()) return;
    for (const std::string& cost : UsedUpSince(before)) faults.insert("Enter at " + screen + " uses up " + cost);
  }
  void ExpectNoDeadEnds() override {}  // not checked, because this player mostly uses the keyboard
};

// Goes on clicking where a click has opened a screen or window.
class ClickingBot : public ClickEverythingBot {
 public:
  using ClickEverythingBot::ClickEverythingBot;

 private:
  void OnOpened(const Control& control) override {
    for (int clicks = 0; clicks < 4 && app::App::HasGame() && GameDriver::TopWindow(); ++clicks) {
      const std::string screen = CurrentScreen();
      const Offers before = FindOffers();
      LossTracker possessions;
      possessions.FindLosses();
      game.Tap(control.point);
      game.Play(0.5);  // until buttons that have appeared react
      if (!app::App::HasGame()) break;
      std::vector<std::string> costs = possessions.FindLosses();
      std::ranges::copy(UsedUpSince(before), std::back_inserter(costs));
      for (const std::string& cost : costs)
        faults.insert(fmt::format("Clicks on {} go on at {} and cost {}", control.name, screen, cost));
    }
    GoToHall();
  }
  void ExpectNoDeadEnds() override {}  // not checked, because this player also leaves with the keyboard
};

// Gives the hero plenty of everything that they can spend.
void MakeRich(model::Hero& hero, int gold) {
  const model::ItemFactory items(hero.Context().tables);
  hero.ChangeGold(gold - hero.Gold(), "gift");
  app::App::SavedGame().Account().ChangeCrystals(10'000, "gift");
  hero.ResetSkills();  // returns the skill points
  using enum model::Resource::ResourceEnum;
  for (const config::RarityEnum rarity : config::Rarity::GetRarities()) {
    for (const auto material : {Clothes, Leather, Wood, Metal, Soul})
      hero.Gain(*items.GetResource(material, rarity, 1000), "gift");
    for (const auto& [name, slot] : engine::Members<config::FrameEnum>())
      hero.Gain(*items.GetFrame(slot, rarity, 100), "gift");
    for (const auto& [slot, worn] : hero.equipment.Cells())
      hero.Gain(items.GetRandomGear(slot, rarity, hero.Level(), {hero.playerClass, hero.sex}, hero.Context().random),
                "gift");
  }
  for (const auto& [name, gem] : engine::Members<model::Gem::GemTypeEnum>()) {
    const auto stack = items.GetGem(gem, 1);
    stack->SetQuantity(100);
    hero.Gain(*stack, "gift");
  }
}

struct HammeringPlayer : Journey {
  HammeringPlayer() : Journey({}) {  // the normal start, not right in a dungeon
    onFrame = ProtectFighter;
  }
  void EnterHallWith(int gold) {
    LevelUpTo(30);
    EnterHall();
    MakeRich(Hero(), gold);
    app::App::Service<services::LocalStore>().allowance = 1000;
  }
  // Returns the faults that begin with this word.
  template <class Bot>
  std::set<std::string> PressAll(std::string_view word) {
    Bot bot(*this);
    bot.PressAll();
    std::erase_if(bot.faults, [word](const std::string& fault) { return !fault.starts_with(word); });
    return bot.faults;
  }
};

struct Hammering : HammeringPlayer, testing::WithParamInterface<int> {};

}  // namespace

// With plenty of gold, and without any: then there are offers to buy some.
TEST_P(Hammering, EnterOnlyEverSpendsGoldAndMaterials) {
  EnterHallWith(GetParam());
  EXPECT_THAT(PressAll<HammeringBot>("Enter"), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(, Hammering, testing::Values(100'000'000, 0));

// Buttons that cost something mustn't appear where the player has just clicked, not even one after another.
TEST_F(HammeringPlayer, PaysForNothingThatAppearsUnderThePointer) {
  EnterHallWith(100'000'000);
  EXPECT_THAT(PressAll<ClickingBot>("Clicks"), testing::IsEmpty());
}
