/*
 * Checks that the server's rewards reach the player's account exactly once, whatever happens to
 * messages, saves and lists. A test writes a list into the server's folder, asks for it, and plays
 * frames in which the rewards are updated and the replies arrive. It then compares what the
 * account owns with what it owned before. Granted rewards also wait to be shown, and TakeUnseen
 * removes them from that queue by placement or by source.
 */
#include "game/account/Rewards.h"
#include "game/config/ShopRecords.h"

#include <gtest/gtest.h>

#include "game/model/account/TypicalHero.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/save/Save.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/ServerAccountFixture.h"

namespace {

using Possessions = std::map<std::string, int>;

// The server has rewards for the player.
struct RewardsTest : ServerAccountFixture {
  RewardsTest() {
    // The lambda looks up the rewards in every frame instead of keeping a pointer to them, so it
    // doesn't depend on one particular object.
    onFrame = [this] { rewards->Update(); };
  }
  void UpdateRewards() {
    rewards->UpdateRewards();
    Play();
  }
  void OfferRewards(const std::string& rewardList) {
    engine::Files(folder.path / "server").Replace("rewards.json", rewardList);
  }
  Possessions Owned() { return PossessionsOf(savedGame->Account()); }
};

// The account gets these as 20 crystals ("hard") and 300 gold ("soft"). Several tests rely on
// these amounts and on the ids.
constexpr const char* twoRewards = R"([{"reward": {"id": "a", "container": {"hard": {"amount": 20}}}},
                                     {"reward": {"id": "b", "container": {"soft": {"amount": 300}}}}])";

}  // namespace

TEST_F(RewardsTest, EveryKindOfRewardIsGrantedAndReported) {
  // Takes the first product of this kind that the hero's class may use, so the test doesn't depend
  // on particular ids in the tables.
  const auto product = [&](config::ProductClassEnum kind) {
    for (const auto& [id, each] : GameTables().specialShopProducts)
      if (each.ProductClass == kind && config::Includes(each.PlayerClass, savedGame->Hero().playerClass)) return id;
    return std::string();
  };
  // Placement 1 is the main menu. Of the two helmets, the first one is for dwarves.
  OfferRewards(fmt::format(R"([{{"reward": {{"id": "a", "placement": 1, "container": {{"hard": {{"amount": 20}},
      "gems": [{{"level": 3, "type": "Vitality"}}], "inventory_items": [{{"id": "UnisexDwarfHelmet1b7,UnisexDrowHelmet1b7"}}],
      "companion": {{"id": "{}"}}, "special_set": {{"id": "{}"}}}}}}}}])",
                           product(config::ProductClassEnum::Companion),
                           product(config::ProductClassEnum::SpecialEquipmentSet)));
  const int actions = savedGame->Account().Write().actions;
  UpdateRewards();
  const auto reward = rewards->TakeUnseen(online::RewardPlacement::MainMenu);
  ASSERT_TRUE(reward);
  EXPECT_EQ(reward->items.size(), 3u + 8u) << "crystals, a gem and a helmet, and the eight pieces of the set";
  ASSERT_TRUE(reward->companion);
  EXPECT_EQ(savedGame->Hero().CompanionID(), reward->companion->Parameter);
  auto now = Owned();
  EXPECT_EQ(now["crystals"], 20);
  EXPECT_EQ(now["equipment_legendary_helmet"], 2) << "one granted separately, and the set's helmet, which is equipped";
  EXPECT_EQ(savedGame->Account().Write().actions, actions) << "the player has done nothing";
  // The first call has taken the only reward from the queue, so the window can't open twice.
  EXPECT_FALSE(rewards->TakeUnseen(online::RewardPlacement::MainMenu));
}

TEST_F(RewardsTest, RewardsAreGrantedOnceDespiteLostResponses) {
  OfferRewards(twoRewards);
  // The expectation is built before the request, from what the account owns now. A missing entry
  // counts as 0, because operator[] inserts it.
  auto expected = Owned();
  expected["crystals"] += 20;
  expected["gold"] += 300;
  std::string last;  // the first response to every request is lost
  server.answer = [&](const services::Request& request) -> std::optional<services::Reply> {
    const auto reply = real.Handle(request, context.now);
    // The id differs from the last one when a request comes for the first time, and is equal when
    // it is repeated. The requests x, x, y, y are therefore lost, answered, lost, answered. The
    // real server has handled each of them before that, so it sees the repetitions too.
    if (std::exchange(last, request.id) != request.id) return {};
    return reply;
  };
  constexpr int fiveSeconds = 300;  // in frames; the client waits half a second before it repeats a request
  // Called directly, because UpdateRewards() of the fixture plays only the default number of
  // frames, and the repetitions need more time.
  rewards->UpdateRewards();
  Play(fiveSeconds);
  EXPECT_EQ(Owned(), expected);

  Restart();
  rewards->UpdateRewards();
  Play(fiveSeconds);
  EXPECT_EQ(Owned(), expected) << "the server still lists the rewards";
}

TEST_F(RewardsTest, UnsavedRewardsAreGrantedAgain) {
  // The save is written before the reward is consumed. The request below bypasses the rewards
  // object, so the server has marked "a" as consumed while no save contains its 20 crystals, as if
  // the game had closed in between.
  savedGame->ForceSave();
  OfferRewards(twoRewards);
  const int crystals = Owned()["crystals"];
  client.Send<online::ConsumeRewardResponse>("consume_reward", online::ConsumeRewardRequest{.rewardId = "a"});
  Play();
  context.now = context.now + std::chrono::days(9);  // however late the player returns
  Restart();
  UpdateRewards();
  EXPECT_EQ(Owned()["crystals"], crystals + 20);
}

TEST_F(RewardsTest, RewardsAreGrantedOnceEvenIfTheListChanges) {
  OfferRewards(twoRewards);
  UpdateRewards();
  const auto expected = Owned();
  ExpectLog("rewards.json");
  for (const char* otherList : {"[]", "[{"}) {  // another server's list, and a damaged one
    // The rewards vanish from the list and come back with the same ids. If the game forgot ids
    // that are no longer listed, the second update would add another 20 crystals and 300 gold.
    OfferRewards(otherList);
    UpdateRewards();
    OfferRewards(twoRewards);
    UpdateRewards();
    EXPECT_EQ(Owned(), expected) << otherList;
  }
}

TEST_F(RewardsTest, RewardsAreGrantedOnceDespiteManyOthers) {
  OfferRewards(twoRewards);
  UpdateRewards();
  std::vector<online::RewardDto> prizes(600);  // more than the ids that a save remembers
  for (size_t i = 0; i < prizes.size(); ++i) prizes[i].Id = fmt::format("fight-{}", i);
  // The prizes have ids but no contents. They must not displace "a" and "b" from what is
  // remembered, or the next update would grant both again.
  rewards->Give(prizes);
  const auto expected = Owned();
  UpdateRewards();
  EXPECT_EQ(Owned(), expected);
}

// Players may start the next arena fight before they have seen the reward for a new league.
TEST_F(RewardsTest, VictoryShowsOnlyItsOwnReward) {
  using enum online::RewardSource;
  // The amounts tell the rewards apart. The league's reward comes first, so taking simply the
  // oldest one after the victory would yield 2 instead of 1. It stays in the queue and is found by
  // its placement, which is the arena by default.
  rewards->Give({{.Container = {.Hard = online::HardResourceDto{2}}, .SourceType = ArenaSeasonLeagueEnterReward},
                 {.Container = {.Hard = online::HardResourceDto{1}}, .SourceType = ArenaSeasonFightWinReward}});
  EXPECT_EQ(rewards->TakeUnseen(ArenaSeasonFightWinReward).value().loot.front().amount, 1);
  EXPECT_FALSE(rewards->TakeUnseen(ArenaSeasonFightWinReward));
  EXPECT_EQ(rewards->TakeUnseen(online::RewardPlacement::Arena).value().loot.front().amount, 2);
}

// Players would read the name of the term.
TEST_F(RewardsTest, TitleIsNeverATermThatOnlyANewerServerKnows) {
  using enum online::RewardSource;
  // The unknown LocaleId is ignored and the title follows from the source. A source without a
  // title of its own, such as the apology, gets the general one.
  for (const auto& [source, title] : {std::pair{ArenaSeasonStarsRewards, "arena_seasonstars"},
                                      {ArenaSeasonLeagueEnterReward, "arena_newleague"},
                                      {TechIssueApology, "uilabel_reward_title"}}) {
    rewards->Give({{.Container = {.Hard = online::HardResourceDto{1}},
                    .SourceType = source,
                    .Placement = online::RewardPlacement::Arena,
                    .LocaleId = "of_a_newer_version"}});
    EXPECT_EQ(rewards->TakeUnseen(source).value().title, title);
  }
}

TEST_F(RewardsTest, UnknownContentsAreSkipped) {
  // Of "a" only the crystals remain, because gems of level 99 don't exist and the set's id belongs
  // to a companion. Nothing remains of "b", so it must not be queued for display.
  OfferRewards(
      R"([{"reward": {"id": "a", "container": {"hard": {"amount": 20}, "gems": [{"level": 99, "type": "Vitality"}],
                                               "special_set": {"id": "companion_moth"}}}},
          {"reward": {"id": "b", "container": {"gems": [{"level": 98, "type": "Vitality"}]}}}])");
  const int crystals = Owned()["crystals"];
  ExpectLog("an unknown gem: Vitality 99");
  ExpectLog("no SpecialEquipmentSet for this hero: companion_moth");
  ExpectLog("an unknown gem: Vitality 98");
  UpdateRewards();
  EXPECT_EQ(Owned()["crystals"], crystals + 20);
  EXPECT_TRUE(rewards->TakeUnseen(online::RewardPlacement::Arena)) << "the default placement";
  EXPECT_FALSE(rewards->TakeUnseen(online::RewardPlacement::Arena)) << "there must be no empty reward window";
}

TEST_F(RewardsTest, OnlyWhatTheHeroCanUseIsGranted) {
  // A list of ids offers one choice for each class: from "a" the dwarf gets his own set with eight
  // pieces. Nothing remains of "b" to "e", so only one reward can be taken below.
  OfferRewards(R"([{"reward": {"id": "a", "container": {
      "special_set": {"id": "special_set_dwarf_tier5_2,special_set_drow_tier5_2"}}}},
      {"reward": {"id": "b", "container": {"special_set": {"id": "special_set_drow_tier5_2"}}}},
      {"reward": {"id": "c", "container": {"inventory_items": [{"id": "UnisexDrowHelmet1b7"}]}}},
      {"reward": {"id": "d", "container": {"companion": {"id": "companion_moth"}}}},
      {"reward": {"id": "e", "container": {"companion": {"id": "companion_dragon_tier6"}}}}])");
  model::Hero& dwarf = savedGame->Hero();
  // The dwarf already has a companion, with whom those in "d" and "e" are compared. They are
  // dropped without a message in the log.
  dwarf.SetCompanionID("cave_drake");
  ExpectLog("no SpecialEquipmentSet for this hero: special_set_drow_tier5_2");
  ExpectLog("no gear for this hero: UnisexDrowHelmet1b7");
  UpdateRewards();
  EXPECT_EQ(rewards->TakeUnseen(online::RewardPlacement::Arena).value().items.size(), 8u);
  EXPECT_FALSE(rewards->TakeUnseen(online::RewardPlacement::Arena))
      << "gear for the drow, and companions who aren't better";
  EXPECT_EQ(dwarf.CompanionID(), "cave_drake");
}

TEST_F(RewardsTest, PresentsAreNeverSoldAutomatically) {
  using Action = model::AutoOperationLootSetting::ActionType;
  // Everything here speaks for a sale: legendary loot is to be sold, and the hero wears something
  // better. The helmet must still be in the account afterwards.
  savedGame->Account().autoOperationLootSetting.ChangeSetting(config::RarityEnum::Legendary, Action::Sell);
  model::Hero& hero = savedGame->Hero();
  model::EquipTypicalGear(hero.equipment, {hero.playerClass, hero.sex}, 50, GameTables());  // better than the present
  OfferRewards(R"([{"reward": {"id": "a", "container": {"inventory_items": [{"id": "UnisexDwarfHelmet1b7"}]}}}])");
  UpdateRewards();
  EXPECT_EQ(Owned()["equipment_legendary_helmet"], 1);
}

TEST_F(RewardsTest, RejectedRewardDoesntBlockTheNext) {
  OfferRewards(twoRewards);
  server.answer = [&](const services::Request& request) -> std::optional<services::Reply> {
    // Only the request to consume "a" is refused. A reward is granted only after the server has
    // agreed, so its crystals stay at 0, while "b" still brings 300 gold and the update comes to
    // an end.
    if (request.path == "consume_reward" && request.body.find("\"a\"") != std::string::npos)
      return services::Reply{400, ""};
    return real.Handle(request, context.now);
  };
  const int gold = Owned()["gold"];
  UpdateRewards();
  EXPECT_EQ(Owned()["crystals"], 0);
  EXPECT_EQ(Owned()["gold"], gold + 300);
  EXPECT_FALSE(rewards->IsUpdating());
}
