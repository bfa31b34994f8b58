#include "game/account/Rewards.h"

#include <gtest/gtest.h>

#include "engine/data/Settings.h"
#include "game/app/Gates.h"
#include "game/model/account/Data.h"
#include "game/server/Server.h"
#include "game/shop/Payments.h"
#include "game/shop/Shop.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/GameTables.h"
#include "tests/support/Surroundings.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestServer.h"
#include "tests/support/TestWorld.h"
#include "tests/support/Things.h"

namespace {

using Things = std::map<std::string, int>;

// A player whose server has something for him.
struct RewardsTest : testing::Test {
  RewardsTest() {
    server.Answer = [this](const services::Request& request) { return real.Handle(request, around.now); };
    const auto registered = client.Ask<online::RegistrationResponse>("registration", online::RegistrationRequest{});
    Play();
    client.Key = registered.Value().authToken;
    data->ParseSave();
    data->Player().AddCharacter("dwarf_male", "Tester", {});
    Begin();
  }

  void Begin() {
    data->Player().SelectCharacter("dwarf_male");
    shop.emplace(*data, payments, store, gates, 1);
    rewards.emplace(client, *data, *shop);
  }
  // The program was killed: what was not saved is gone.
  void StartAgain() {
    rewards.reset();
    shop.reset();
    data = std::make_unique<model::Data>(GameTables(), around, around.random, around.analytics, files);
    data->LoadLocalSave();
    data->ParseSave();
    Begin();
  }
  void Play(int frames = 60) {
    for (int i = 0; i < frames; ++i) {
      client.Update();
      world.Frames();
      if (rewards) rewards->Update();
    }
  }
  void Look() {
    rewards->UpdateRewards();
    Play();
  }
  void Leave(const std::string& gifts) { engine::Files(folder.path / "server").Replace("rewards.json", gifts); }
  Things Has() { return ThingsOf(data->Player()); }

  TestWorld world;
  TempFolder folder;
  engine::Settings settings{folder.path};
  engine::Files files{folder.path};
  Surroundings around{GameTables()};
  server::Server real{engine::Files(folder.path / "server")};
  TestServer server;
  online::NetworkClient client{server};
  std::unique_ptr<model::Data> data =
      std::make_unique<model::Data>(GameTables(), around, around.random, around.analytics, files);
  app::Gates gates;
  shop::Payments payments;
  services::LocalStore store{{}, [](const std::string&) { return std::nullopt; }};
  std::optional<shop::Shop> shop;
  std::optional<account::Rewards> rewards;
};

constexpr const char* twoGifts = R"([{"reward": {"id": "a", "container": {"hard": {"amount": 20}}}},
                                     {"reward": {"id": "b", "container": {"soft": {"amount": 300}}, "placement": 1}}])";

}  // namespace

TEST_F(RewardsTest, HandsOverEachThingAndTellsOfIt) {
  const auto product = [&](config::ProductClassEnum kind) {
    for (const auto& [id, each] : GameTables().SpecialShopProducts)
      if (each.ProductClass == kind && config::Includes(each.PlayerClass, data->Hero().Class)) return id;
    return std::string();
  };
  Leave(fmt::format(R"([{{"reward": {{"id": "a", "placement": 1, "container": {{"hard": {{"amount": 20}},
      "gems": [{{"level": 3, "type": "Vitality"}}], "inventory_items": [{{"id": "UnisexDwarfHelmet1b7,UnisexDrowHelmet1b7"}}],
      "companion": {{"id": "{}"}}, "special_set": {{"id": "{}"}}}}}}}}])",
                    product(config::ProductClassEnum::Companion),
                    product(config::ProductClassEnum::SpecialEquipmentSet)));
  Look();
  const auto given = rewards->TakeGiven(online::RewardPlacement::MainMenu);
  ASSERT_TRUE(given);
  EXPECT_EQ(given->things.size(), 3u + 8u);
  ASSERT_TRUE(given->companion);
  EXPECT_EQ(data->Hero().CompanionID(), given->companion->Parameter);
  auto now = Has();
  EXPECT_EQ(now["crystals"], 20);
  EXPECT_EQ(now["equipment_legendary_helmet"], 2) << "the one of the set is put on";
  EXPECT_FALSE(rewards->TakeGiven(online::RewardPlacement::MainMenu));
}

TEST_F(RewardsTest, GivesOnceWhateverIsLost) {
  Leave(twoGifts);
  auto once = Has();
  once["crystals"] += 20;
  once["gold"] += 300;
  bool loses = true;  // the first answer to each question
  std::string last;
  server.Answer = [&](const services::Request& request) -> std::optional<services::Reply> {
    const auto reply = real.Handle(request, around.now);
    if (loses && std::exchange(last, request.id) != request.id) return {};
    return reply;
  };
  rewards->UpdateRewards();
  Play(300);
  EXPECT_EQ(Has(), once);

  StartAgain();
  Look();
  EXPECT_EQ(Has(), once) << "still listed";
  around.now = around.now + std::chrono::hours(48);
  Look();
  EXPECT_EQ(Has(), once);
}

TEST_F(RewardsTest, TakesAgainWhatWasConfirmedButNotSaved) {
  data->ForceSave();
  Leave(twoGifts);
  const auto before = Has();
  client.Ask<online::ConsumeRewardResponse>("consume_reward", online::ConsumeRewardRequest{.rewardId = "a"});
  Play();
  StartAgain();
  Look();
  EXPECT_EQ(Has()["crystals"], before.contains("crystals") ? before.at("crystals") + 20 : 20);
}

TEST_F(RewardsTest, ARefusedOneKeepsNobodyFromTheNext) {
  Leave(twoGifts);
  server.Answer = [&](const services::Request& request) -> std::optional<services::Reply> {
    if (request.path == "consume_reward" && request.body.find("\"a\"") != std::string::npos)
      return services::Reply{400, ""};
    return real.Handle(request, around.now);
  };
  const int gold = Has()["gold"];
  Look();
  EXPECT_EQ(Has()["crystals"], 0);
  EXPECT_EQ(Has()["gold"], gold + 300);
  EXPECT_FALSE(rewards->IsAsking());
}
