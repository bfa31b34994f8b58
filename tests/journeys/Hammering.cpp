#include <fmt/format.h>

#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/config/ShopRecords.h"
#include "game/model/items/ItemFactory.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Shop.h"
#include "game/ui/windows/Window.h"
#include "services/Store.h"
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
    const Offers after = FindOffers();
    if (after.goods != before.goods) faults.insert("Enter at " + screen + " replaces the goods in the shop");
    if (after.playMoney < before.playMoney) faults.insert("Enter at " + screen + " costs play money");
    for (const std::string& present : before.presents)
      if (!after.presents.contains(present)) faults.insert("Enter at " + screen + " uses up the present " + present);
  }
  void ExpectNoDeadEnds() override {}  // not checked, because this player mostly uses the keyboard
};

struct Hammering : Journey, testing::WithParamInterface<int> {
  Hammering() : Journey({}) {  // the normal start, not right in a dungeon
    onFrame = ProtectFighter;
  }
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

}  // namespace

// With plenty of gold, and without any: then there are offers to buy some.
TEST_P(Hammering, EnterOnlyEverSpendsGoldAndMaterials) {
  LevelUpTo(30);
  EnterHall();
  MakeRich(Hero(), GetParam());
  app::App::Service<services::LocalStore>().allowance = 1000;
  HammeringBot bot(*this);
  bot.PressAll();
  std::erase_if(bot.faults, [](const std::string& fault) { return !fault.starts_with("Enter"); });
  EXPECT_TRUE(bot.faults.empty()) << bot.Report();
}

INSTANTIATE_TEST_SUITE_P(, Hammering, testing::Values(100'000'000, 0));
