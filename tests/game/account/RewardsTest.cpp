#include "game/account/Rewards.h"

#include <gtest/gtest.h>

#include "tests/support/AccountAtServer.h"
#include "tests/support/ExpectLog.h"

namespace {

using Things = std::map<std::string, int>;

// The server has rewards for the player.
struct RewardsTest : AccountAtServer {
  RewardsTest() {
    OnFrame = [this] { rewards->Update(); };
  }
  void Look() {
    rewards->UpdateRewards();
    Play();
  }
  void Leave(const std::string& gifts) { engine::Files(folder.path / "server").Replace("rewards.json", gifts); }
  Things Has() { return ThingsOf(data->Player()); }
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
  EXPECT_EQ(now["equipment_legendary_helmet"], 2) << "the set's helmet is equipped";
  EXPECT_FALSE(rewards->TakeGiven(online::RewardPlacement::MainMenu));
}

TEST_F(RewardsTest, GivesOnceWhateverIsLost) {
  Leave(twoGifts);
  auto once = Has();
  once["crystals"] += 20;
  once["gold"] += 300;
  bool loses = true;  // drops the first response to every request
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
  EXPECT_EQ(Has(), once) << "the server still lists it";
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
  around.now = around.now + std::chrono::days(9);
  StartAgain();
  Look();
  EXPECT_EQ(Has()["crystals"], before.contains("crystals") ? before.at("crystals") + 20 : 20);
}

TEST_F(RewardsTest, GivesOnceWhateverIsListedMeanwhile) {
  Leave(twoGifts);
  Look();
  const auto once = Has();
  ExpectLog("rewards.json");
  for (const char* meanwhile : {"[]", "[{"}) {  // another server's list, and a damaged one
    Leave(meanwhile);
    Look();
    Leave(twoGifts);
    Look();
    EXPECT_EQ(Has(), once) << meanwhile;
  }
}

TEST_F(RewardsTest, GivesOnceHoweverMuchIsWonMeanwhile) {
  Leave(twoGifts);
  Look();
  std::vector<online::RewardDto> prizes(600);
  for (size_t i = 0; i < prizes.size(); ++i) prizes[i].Id = fmt::format("fight-{}", i);
  rewards->Give(prizes);
  const auto once = Has();
  Look();
  EXPECT_EQ(Has(), once);
}

TEST_F(RewardsTest, LeavesOutAGemThatNobodyKnows) {
  Leave(
      R"([{"reward": {"id": "a", "container": {"hard": {"amount": 20}, "gems": [{"level": 99, "type": "Vitality"}]}}},
          {"reward": {"id": "b", "container": {"gems": [{"level": 98, "type": "Vitality"}]}}}])");
  const int crystals = Has()["crystals"];
  ExpectLog("an unknown gem: Vitality 99");
  ExpectLog("an unknown gem: Vitality 98");
  Look();
  EXPECT_EQ(Has()["crystals"], crystals + 20);
  EXPECT_TRUE(rewards->TakeGiven(online::RewardPlacement::Arena));
  EXPECT_FALSE(rewards->TakeGiven(online::RewardPlacement::Arena)) << "there must be no empty reward window";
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
