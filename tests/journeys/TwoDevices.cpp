#include "engine/core/Text.h"
#include "engine/data/Settings.h"
#include "game/app/Events.h"
#include "game/app/Session.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SaveMigration.h"
#include "game/shop/Shop.h"
#include "services/LocalStore.h"
#include "tests/bots/Possessions.h"
#include "tests/journeys/support/Journey.h"
#include "tests/journeys/support/ServerProcess.h"

namespace {

// One player, one server, two computers.
struct TwoDevices : Journey {
  TwoDevices() : Journey({}) { UseServer(server.Address()); }

  void TearDown() override { Quit(); }  // before its folder is deleted
  void SwitchTo(const TempFolder& device) {
    Quit();
    UseData(device.path);
    Restart();
    AcceptLegalDocuments();
    EnterHall();
  }
  // Puts the same account on the second computer.
  void CopyAccount() {
    Quit();
    std::filesystem::copy(first.path, second.path, std::filesystem::copy_options::recursive);
    engine::Settings(second.path).Set("id", "");  // of the computer, which then gets its own
  }
  void FightAt(const TempFolder& device) {
    app::App::FSM().Event(app::Event::GoIntoBattle);
    WaitForState("GameState");
    Play(90);
    SwitchTo(device);  // a restart collects the loot that is still on the floor
    possessions = PossessionsOf(app::App::SavedGame().Account());
    experience = Hero().Experience();
  }
  // The first computer continues without a server, and its hero gets further.
  void FightWithoutServer() {
    SwitchTo(first);
    CopyAccount();
    UseServer("");
    SwitchTo(first);
    FightAt(first);
    UseServer(server.Address());
  }
  void ExpectTheSameHero() {
    EXPECT_EQ(PossessionsOf(app::App::SavedGame().Account()), possessions);
    ExpectTheSameExperience();
  }
  void ExpectTheSameExperience() {
    constexpr double mostByRestarts = 20;  // the hero fights on while the game is closed
    EXPECT_NEAR(Hero().Experience(), experience, mostByRestarts);
  }

  static int Crystals() { return app::App::SavedGame().Account().Crystals(); }
  int BuyCrystals() {
    auto& store = app::App::Service<services::LocalStore>();
    store.allowance = 1000;
    store.ask = nullptr;  // accepts without asking
    auto& shop = app::Session<shop::Shop>();
    const shop::CurrencyPack pack = shop.GetCrystalPacks().front();
    shop.Buy(pack);
    Play(1);
    return pack.quantity;
  }

  ServerProcess server;
  TempFolder first, second;
  std::map<std::string, int> possessions;
  int64_t experience = 0;
};

}  // namespace

TEST_F(TwoDevices, HeroIsTheSameOnBothDevices) {
  SwitchTo(first);
  CopyAccount();
  SwitchTo(first);
  FightAt(first);
  SwitchTo(second);
  ExpectTheSameHero();
  TakeScreenshots("second_device");
  FightAt(second);
  SwitchTo(first);
  ExpectTheSameHero();
}

TEST_F(TwoDevices, HeroWithMoreProgressIsKept) {
  FightWithoutServer();
  SwitchTo(second);
  SwitchTo(first);
  ExpectTheSameHero();
  SwitchTo(second);
  ExpectTheSameHero();
}

// The game only converts its save after the login.
TEST_F(TwoDevices, UpdatedDeviceMayStillHaveASaveOfThePreviousVersion) {
  SwitchTo(first);
  CopyAccount();
  constexpr const char* key = "local_player_save";
  const std::string save = engine::Settings(second.path).Get(key);
  const auto version = [](int number) { return fmt::format(R"("ver":{})", number); };
  const std::string older = engine::Replaced(save, version(model::saveVersion), version(model::saveVersion - 1));
  ASSERT_NE(older, save);
  engine::Settings(second.path).Set(key, older);

  SwitchTo(first);
  Hero().ChangeGold(1234, "gift");
  const int gold = Hero().Gold();
  SwitchTo(second);
  EXPECT_EQ(Hero().Gold(), gold);
}

// Purchases on the other computer and rewards from the server go to the hero that is kept.
TEST_F(TwoDevices, PurchasesAndRewardsOfTheOtherHeroAreKept) {
  FightWithoutServer();
  engine::Files(server.folder.path)
      .Replace("rewards.json",
               R"([{"reward": {"id": "frost", "placement": "MainMenu", "container": {"hard": {"amount": 50}}}}])");
  SwitchTo(second);
  Play(2);
  const int withReward = Crystals(), bought = BuyCrystals();
  SwitchTo(first);
  ExpectTheSameExperience();
  Play(2);
  EXPECT_EQ(Crystals(), withReward) << "the store of the second computer has yet to deliver the purchase again";
  for (int i = 0; i < 2; ++i) {
    SwitchTo(second);
    ExpectTheSameExperience();
    EXPECT_EQ(Crystals(), withReward + bought);
    SwitchTo(first);
    EXPECT_EQ(Crystals(), withReward + bought);
  }
}
