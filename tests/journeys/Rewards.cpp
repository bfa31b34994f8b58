/*
 * Replaces a server's reward list, lets the player accept each reward window in the hall, and
 * checks what the hero then owns. The fixture enters the hall first, and the test leaves it and
 * returns so that it opens anew with the new list. A second visit must leave the possessions as
 * they were.
 */
#include "engine/data/Files.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/app/Events.h"
#include "game/config/ShopRecords.h"
#include "game/config/Tables.h"
#include "game/foundation/StateMachine.h"
#include "game/ui/screens/results/RewardWindow.h"
#include "tests/bots/Possessions.h"
#include "tests/journeys/support/Journey.h"

namespace {

struct Rewards : Journey {
  Rewards() : Journey({}) { EnterHall(); }

  // Takes the first product of this kind that fits the hero's class. Throwing here stops the test
  // before a made-up ID gets into the list.
  static std::string ProductOf(config::ProductClassEnum kind) {
    for (const auto& [id, product] : app::App::Service<config::Tables>().specialShopProducts)
      if (product.ProductClass == kind && config::Includes(product.PlayerClass, Hero().playerClass)) return id;
    throw std::runtime_error("No product for this hero");
  }
  void ComeToHall() {
    app::App::FSM().Event(app::Event::ShowEquipment);
    Play(0.5);
    app::App::FSM().Event(app::Event::ShowHall);
  }
  void AcceptNext(const std::string& screenshot) {
    // The cast yields null while another window, or none, is on top, so the wait goes on until a
    // reward is showing.
    PlayUntil("reward", 10, [] { return dynamic_cast<ui::RewardWindow*>(TopWindow()) != nullptr; });
    Play(0.5);
    TakeScreenshots(screenshot);
    Tap("RewardWindow/Content/Agree");
    Play(0.5);
  }
};

}  // namespace

TEST_F(Rewards, ServerRewardsAreGivenOnceInTheHall) {
  // The hall is the "MainMenu".
  const engine::Files server(app::App::SavedGame().Folder() / "server");
  // Doubled braces are literal ones for fmt. The two single pairs take the companion's and the
  // set's ID, in that order.
  server.Replace("rewards.json", fmt::format(R"([
    {{"reward": {{"id": "1", "placement": "MainMenu", "container": {{"soft": {{"amount": 5000}},
      "inventory_items": [{{"id": "UnisexDwarfHelmet1b7,UnisexDrowHelmet1b7"}}]}}}}}},
    {{"reward": {{"id": "2", "placement": "MainMenu", "container": {{"companion": {{"id": "{}"}}}}}}}},
    {{"reward": {{"id": "3", "placement": "MainMenu", "container": {{"special_set": {{"id": "{}"}}}}}}}}])",
                                             ProductOf(config::ProductClassEnum::Companion),
                                             ProductOf(config::ProductClassEnum::SpecialEquipmentSet)));
  const int gold = Hero().Gold();
  ComeToHall();
  WaitFor("RewardWindow/Content/Agree");
  EXPECT_EQ(engine::FindShown("RewardWindow/Content/Thing/Number")->Need<engine::Label>().Text(), "×5000");
  AcceptNext("reward_gold");
  AcceptNext("reward_gear");
  AcceptNext("reward_companion");
  AcceptNext("reward_set");
  EXPECT_EQ(Hero().Gold(), gold + 5000);
  // Taken while pieces of the set still wait to be accepted. The comparison at the end therefore
  // also shows that those windows add nothing.
  const auto possessions = PossessionsOf(app::App::SavedGame().Account());
  EXPECT_EQ(possessions.at("equipment_legendary_weapon"), 1) << "the set contains one";
  EXPECT_FALSE(Hero().CompanionID().empty());

  for (int i = 0; i < 7; ++i) Tap("RewardWindow/Content/Agree");  // the other pieces of the set
  Play(1);
  ComeToHall();
  Play(2);
  EXPECT_EQ(PossessionsOf(app::App::SavedGame().Account()), possessions) << "rewards are only given once";
}
