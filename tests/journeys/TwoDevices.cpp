#include "engine/data/Settings.h"
#include "game/app/Events.h"
#include "game/app/Session.h"
#include "game/foundation/StateMachine.h"
#include "game/shop/Shop.h"
#include "services/Store.h"
#include "tests/journeys/support/Journey.h"
#include "tests/journeys/support/ServerProcess.h"
#include "tests/support/Things.h"

namespace {

// One player, one server, two computers.
struct TwoDevices : Journey {
  TwoDevices() : Journey({}) { UseServer(server.Address()); }

  void TearDown() override { End(); }  // before its folder is deleted
  void SitDownAt(const TempFolder& device) {
    End();
    UseData(device.path);
    StartAgain();
    AcceptPapers();
    EnterHall();
  }
  // Puts the same account on the second computer, as if the player had copied the folder.
  void CopyAccount() {
    End();
    std::filesystem::copy(first.path, second.path, std::filesystem::copy_options::recursive);
    engine::Settings(second.path).Set("id", "");
  }
  void FightAt(const TempFolder& device) {
    app::App::FSM().Event(app::events::GoIntoBattle);
    WaitForState("GameState");
    Play(90);
    SitDownAt(device);  // a restart collects the loot that is still on the floor
    things = ThingsOf(app::App::Data().Player());
    experience = Hero().Experience;
  }
  // The first computer continues without a server, and its hero gets further.
  void FightWithoutServer() {
    SitDownAt(first);
    CopyAccount();
    UseServer("");
    SitDownAt(first);
    FightAt(first);
    UseServer(server.Address());
  }
  void ExpectTheSameHero() {
    EXPECT_EQ(ThingsOf(app::App::Data().Player()), things);
    EXPECT_EQ(Hero().Experience, experience);
  }

  static int Crystals() { return app::App::Data().Player().Hard; }
  int BuyCrystals() {
    auto& store = app::App::Service<services::LocalStore>();
    store.Allowance = 1000;
    store.Ask = nullptr;
    auto& shop = app::Session<shop::Shop>();
    const shop::CurrencyPack pack = shop.GetCrystalPacks().front();
    shop.Buy(pack);
    Play(1);
    return pack.Quantity;
  }

  ServerProcess server;
  TempFolder first, second;
  std::map<std::string, int> things;
  int64_t experience = 0;
};

}  // namespace

TEST_F(TwoDevices, HaveOneHeroWhoIsFoundWhereverHisPlayerSits) {
  SitDownAt(first);
  CopyAccount();
  SitDownAt(first);
  FightAt(first);
  SitDownAt(second);
  ExpectTheSameHero();
  TakePicture("second_device");
  FightAt(second);
  SitDownAt(first);
  ExpectTheSameHero();
}

TEST_F(TwoDevices, KeepTheHeroWhoHasComeFurther) {
  FightWithoutServer();
  SitDownAt(second);
  SitDownAt(first);
  ExpectTheSameHero();
  SitDownAt(second);
  ExpectTheSameHero();
}

// Purchases on the other computer and rewards from the server go to the hero that is kept.
TEST_F(TwoDevices, KeepWhatWasBoughtAndGivenWithTheOtherHero) {
  FightWithoutServer();
  engine::Files(server.Folder.path)
      .Replace("rewards.json",
               R"([{"reward": {"id": "frost", "placement": "MainMenu", "container": {"hard": {"amount": 50}}}}])");
  SitDownAt(second);
  Play(2);
  const int had = Crystals(), bought = BuyCrystals();
  SitDownAt(first);
  EXPECT_EQ(Hero().Experience, experience);
  Play(2);
  EXPECT_EQ(Crystals(), had);
  for (int i = 0; i < 2; ++i) {
    SitDownAt(second);
    EXPECT_EQ(Hero().Experience, experience);
    EXPECT_EQ(Crystals(), had + bought);
    SitDownAt(first);
    EXPECT_EQ(Crystals(), had + bought);
  }
}
