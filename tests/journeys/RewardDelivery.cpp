#include <gmock/gmock.h>

#include "engine/data/Settings.h"
#include "game/account/Rewards.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/arena/Arena.h"
#include "game/combat/HeroStats.h"
#include "game/config/ShopRecords.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/foundation/StateMachine.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/Achievements.h"
#include "game/model/tasks/DailyQuests.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Shop.h"
#include "services/LocalStore.h"
#include "tests/bots/Possessions.h"
#include "tests/journeys/support/ExternalServer.h"
#include "tests/journeys/support/Journey.h"

using config::TaskIDs;
using model::Deed;

namespace {

using Possessions = std::map<std::string, int>;

Possessions operator+(Possessions all, const Possessions& more) {
  for (const auto& [kind, amount] : more) all[kind] += amount;
  return all;
}

Possessions operator-(Possessions all, const Possessions& part) {
  for (const auto& [kind, amount] : part) all[kind] -= amount;
  std::erase_if(all, [](const auto& entry) { return entry.second == 0; });
  return all;
}

struct RewardDelivery;

// A reward that the game promises the player.
struct PromisedReward {
  const char* name;
  Possessions (RewardDelivery::*earn)();      // returns what was promised
  void (RewardDelivery::*claim)() = nullptr;  // null if the reward comes on its own
};

void PrintTo(const PromisedReward& promise, std::ostream* out) {
  *out << promise.name;
}

// Something that happens between the promise and the delivery of a reward.
struct Disruption {
  const char* name;
  int times;  // how often it happens; must lead back to the first machine, server and hero
  void (RewardDelivery::*apply)();
};

void PrintTo(const Disruption& disruption, std::ostream* out) {
  *out << disruption.name;
}

// A player with two heroes, two computers and three game servers. Each promised reward must arrive exactly once, and go
// to the hero or account that it belongs to.
struct RewardDelivery : Journey, testing::WithParamInterface<std::tuple<PromisedReward, Disruption>> {
  RewardDelivery() : Journey({}) {}

  static inline const engine::DateTime wednesday{2026, 5, 6, 12};

  // Each test begins with the same account.
  static void SetUpTestSuite() {
    GameDriver game({.offscreen = true, .seed = 1, .data = accountFolder.emplace().path});
    for (const auto hero : {config::PlayerClass::Drow, config::PlayerClass::Dwarf}) {
      game.SetDate(wednesday);
      game.Restart({.hero = hero});
      game.EnterHall();
      app::Session<model::DailyQuests>().ClaimReward(TaskIDs::SignIn);
      Hero().SetExperience(app::App::Service<config::Tables>().levelingExperience.At(30) + 1);
    }
    const engine::DateTime yearsAgo = wednesday - std::chrono::days(1400);
    app::App::SavedGame().Account().Record().firstAllowance = yearsAgo;  // so the player can pay for everything
  }
  static void TearDownTestSuite() { accountFolder.reset(); }

  void SetUp() override {
    Copy(accountFolder->path, machines[0].path);
    UseData(machines[0].path);
    UseServer(servers[0]);
    SetDate(wednesday);
    Restart();
    ComeToHall();
    Quit();
    Copy(machines[0].path, machines[1].path);
    engine::Settings(machines[1].path).Set("id", "");  // the game then chooses a new ID for this computer
    Restart();
    ComeToHall();
    before = Owned();
    otherGains.clear();
  }
  static void Copy(const std::filesystem::path& from, const std::filesystem::path& to) {
    std::filesystem::copy(from, to, std::filesystem::copy_options::recursive);
  }
  void TearDown() override { Quit(); }  // before its servers are destroyed

  void ComeToHall() {
    EnterHall();
    app::App::FSM().Event(app::Event::ShowEquipment);
    Play(0.2);
    app::App::FSM().Event(app::Event::ShowHall);  // each time the hall opens, it asks the server for rewards
    Play(0.5);
    ClaimOtherQuests();
  }
  // Quests that get done at some point in every test.
  void ClaimOtherQuests() {
    Hero().ReportDeed(Deed::RefreshMarket);  // the market would restock sooner or later
    for (const TaskIDs quest : {TaskIDs::SignIn, TaskIDs::RefreshMarketNTimes})
      otherGains = otherGains + ContentsOf(app::Session<model::DailyQuests>().ClaimReward(quest));
  }

  // Possessions

  static Possessions Owned() {
    const model::Account& account = app::App::SavedGame().Account();
    Possessions owned{{"crystals", account.Crystals()}};
    for (const auto& hero : account.Heroes()) {
      for (const auto& [kind, amount] : PossessionsOf(*hero)) owned[hero->id + " " + kind] = amount;
      owned[hero->id + " experience"] = hero->Experience();
      if (hero->HasCompanion()) owned[hero->id + " " + hero->CompanionID()] = 1;
      // These are granted every day.
      owned.erase(hero->id + " consumables_token_maze");
      owned.erase(hero->id + " consumables_token_tower");
    }
    owned[Hero().id + " stars"] = TheArena().OwnEntry().Stars;
    return owned;
  }
  Possessions Gained() const {
    Possessions gained = Owned() - before - otherGains;
    // Heroes fight on while the game is closed, so each restart brings them a little experience.
    std::erase_if(gained, [](const auto& entry) {
      constexpr int mostByRestarts = 20;
      return entry.first.ends_with(" experience") && entry.second <= mostByRestarts;
    });
    return gained;
  }
  // The key in Possessions for something that belongs to the current hero.
  static std::string KeyOf(const std::string& kind) { return Hero().id + " " + kind; }
  static Possessions ContentsOf(const model::Loot& loot) {
    Possessions possessions;
    for (const model::LootPiece& entry : loot) {
      const bool isHard = entry.kind == model::LootPiece::Kinds::Crystals;
      possessions[isHard ? "crystals" : KeyOf(entry.item ? entry.item->TypeID() : "gold")] += entry.amount;
    }
    return possessions;
  }

  // Quests and achievements

  static model::Task Find(TaskIDs kind, const std::vector<model::Task>& tasks) {
    return *std::ranges::find(tasks, kind, &model::Task::taskId);
  }
  Possessions DoQuest() {
    const auto quests = app::Session<model::DailyQuests>().GetDailyQuests();
    const model::Task quest = Find(TaskIDs::KillNBossesInTheDungeon, quests);
    for (int i = 0; i < quest.goal; ++i) Hero().ReportDeed(Deed::BeatDungeonBoss);
    return {{KeyOf("resources_common_soul"), quest.rewardCount}};
  }
  void ClaimQuest() { app::Session<model::DailyQuests>().ClaimReward(TaskIDs::KillNBossesInTheDungeon); }

  Possessions Achieve() {
    Hero().ReportDeed(Deed::BeatMazeBoss);
    const auto achievements = app::Session<model::Achievements>().GetAchievements();
    return {{"crystals", Find(TaskIDs::UsingNewContentFirstMazeBoss, achievements).rewardCount}};
  }
  void ClaimAchievement() { app::Session<model::Achievements>().ClaimReward(TaskIDs::UsingNewContentFirstMazeBoss); }

  // The arena

  static arena::Arena& TheArena() { return app::Session<arena::Arena>(); }

  void WinFight() {
    if (TheArena().AreAllBeaten()) TheArena().RequestNewOpponents();
    Play(0.2);
    int opponent = 0;
    while (!TheArena().CanFight(opponent)) ++opponent;
    TheArena().Begin(opponent);
    TheArena().End(online::ArenaFightResultEnum::BotLoss);  // the bot is the opponent
  }
  // Returns the rewards that the player is shown.
  Possessions Win() {
    TheArena().Buy(arena::Token::Fight, arena::PaymentMethod::Video);
    WinFight();
    Play(0.5);
    Possessions won{{KeyOf("stars"), 1}};
    while (const auto reward = app::Session<account::Rewards>().TakeUnseen(online::RewardPlacement::Arena))
      won = won + ContentsOf(reward->loot);
    return won;
  }
  // Wins twice, the second time without a server. Both wins bring the same.
  Possessions WinTwiceOnceOffline() {
    const Possessions once = Win();
    const auto answer = std::exchange(servers[server].answer, nullptr);
    WinFight();
    Frame();
    servers[server].answer = answer;
    return once + once;
  }

  // The prize that the ranking promises for the player's place and stars.
  static int PrizeOfSeason() {
    const online::LeaderboardEntryDto own = TheArena().OwnEntry();
    int crystals = 0;
    for (const auto& places : TheArena().Rules().SeasonEndTopPlacesRewards)
      if (places.LowerPlace <= own.Place && own.Place <= places.UpperPlace)
        crystals += places.TopPlacesReward->Container.Hard->Amount;
    for (const auto& stars : TheArena().Prizes())
      if (stars.MinRating <= own.Stars && own.Stars <= stars.MaxRating) crystals += stars.CrystalsBySeasonEnd;
    return crystals;
  }
  // Returns what the drow has gained while the player was in the game with the dwarf.
  Possessions LetSeasonEnd() {
    SetDate({2026, 5, 11, 9});  // the following Monday
    ComeToHall();
    LetBothPlay();
    Possessions drowGains = Gained();
    std::erase_if(drowGains, [](const auto& entry) { return !entry.first.starts_with("drow"); });
    return drowGains;
  }
  Possessions EndSeason() {
    Possessions promised;
    for (int i = 0; i < 6; ++i) promised = promised + Win();  // at least five stars bring a second prize
    promised["crystals"] += PrizeOfSeason();
    promised[KeyOf("stars")] /= 2;  // the hero keeps half of them for the next season
    return promised + LetSeasonEnd();
  }
  Possessions EndSeasonOnTwoServers() {
    Possessions promised;
    for (int i = 0; i < 2; ++i) {
      GoToServer(i);
      promised = promised + Win();
    }
    promised["crystals"] += PrizeOfSeason();  // only one, because the arena moves with the save
    promised[KeyOf("stars")] /= 2;
    promised = promised + LetSeasonEnd();
    GoToServer(0);
    return promised;
  }

  // The shop

  Possessions WatchVideo() {
    auto& video = *app::Session<shop::Advertisements>().FindPaying(config::VideoReward::Crystals);
    video.Show();
    Play(0.1);
    otherGains = otherGains + ContentsOf(app::Session<model::DailyQuests>().ClaimReward(TaskIDs::WatchNAd));
    return {{"crystals", video.row.Reward}};
  }

  // Pays for a product, but holds back its delivery.
  template <class Product>
  void Buy(const Product& product) {
    auto& store = app::App::Service<services::LocalStore>();
    store.ask = nullptr;
    auto& shop = app::Session<shop::Shop>();
    shop.purchases.PauseDelivery();
    shop.Buy(product);
    Play(0.1);
  }
  Possessions BuyCrystals() {
    const shop::CurrencyPack pack = app::Session<shop::Shop>().GetCrystalPacks().front();
    Buy(pack);
    return {{"crystals", pack.quantity}};
  }
  static const config::SpecialProductsRow& Product(const char* id) {
    return app::App::Service<config::Tables>().specialShopProducts.At(id);
  }
  Possessions BuyCompanion() {
    Buy(Product("companion_moth"));
    return {{KeyOf(Product("companion_moth").Parameter), 1}};
  }
  Possessions BuySet() {
    const auto& set = Product("special_set_dwarf_tier5_2");
    Buy(set);
    Possessions promised;
    for (const auto& gear : app::Session<shop::Shop>().special.GetProductEquipmentSet(set))
      ++promised[KeyOf(gear->TypeID())];
    return promised;
  }

  // The portals

  Possessions SlayBoss() {
    auto& portals = app::Session<model::InvasionPortals>();
    portals.OnBossDefeated(*portals.PrepareFight(0), app::Session<combat::HeroStats>().LootRecipient());
    return ContentsOf(portals.Bosses()[0].reward);
  }
  void OpenChest() {
    auto& portals = app::Session<model::InvasionPortals>();
    if (portals.Bosses()[0].status != model::InvasionPortals::BossStatus::Slayed) return;
    for (const model::LootPiece& entry : portals.TakeReward(0)) {
      if (entry.soldFor == 0) continue;
      --otherGains[KeyOf(entry.item->TypeID())];  // sold because there was no room
      otherGains[KeyOf("gold")] += entry.soldFor;
    }
  }

  // Other sources

  // Two of the servers offer the same reward.
  void Offer(const std::string& container) {
    for (const int index : {0, 2})
      engine::Files(servers[index].folder.path)
          .Replace("rewards.json",
                   R"([{"reward": {"id": "frost", "placement": "MainMenu", "container": )" + container + "}}]");
  }
  Possessions OfferCrystals() {
    Offer(R"({"hard": {"amount": 50}})");
    return {{"crystals", 50}};
  }
  Possessions OfferHelmet() {
    Offer(R"({"inventory_items": [{"id": "UnisexDwarfHelmet1b7,UnisexDrowHelmet1b7"}]})");
    FillBag();
    ComeToHall();
    return {{KeyOf("equipment_legendary_helmet"), 1}};  // gear from a server is always legendary
  }

  // OfflineProgress.cpp tests whether the report is right.
  Possessions StayAway() {
    Quit();
    SetDate(engine::DateTime::UtcNow() + std::chrono::hours(8));
    Restart();
    ComeToHall();
    LetBothPlay();
    return Gained();
  }

  // Disruptions

  void RestartProgram() { Restart(); }
  // Lets the game save first. The server is down during the kill, because a killed program uploads nothing.
  void KillProgram() {
    Play(4);
    const auto answer = std::exchange(servers[server].answer, nullptr);
    Kill();
    servers[server].answer = answer;
    Restart();
  }
  void PassMidnight() { SetDate(engine::DateTime::UtcNow() + std::chrono::days(1)); }
  void FillBag() { Hero().inventory.capacity = Hero().inventory.Count(); }
  void GoToOtherMachine() {
    machine = 1 - machine;
    Quit();
    UseData(machines[machine].path);
    Restart();
  }
  void GoToServer(int next) {
    server = next;
    UseServer(servers[server]);
    Restart();
    ComeToHall();
  }
  void GoToNextServer() { GoToServer((server + 1) % 3); }
  void PlayOtherHero() {
    const bool isDwarf = Hero().playerClass == config::PlayerClass::Dwarf;
    Restart({.hero = isDwarf ? config::PlayerClass::Drow : config::PlayerClass::Dwarf});
  }
  void LetBothPlay() {
    for (int hero = 0; hero < 2; ++hero) {
      PlayOtherHero();
      ComeToHall();
    }
  }

  ExternalServer servers[3] = {ExternalServer("https://first.test/"), ExternalServer("https://second.test/"),
                               ExternalServer("https://third.test/")};
  static inline std::optional<TempFolder> accountFolder;
  TempFolder machines[2];
  int server = 0, machine = 0;  // indices of those in use
  Possessions before;           // owned at the beginning of the test
  Possessions otherGains;       // not part of the test: rewards of other quests, and gear sold for lack of room
};

const PromisedReward promises[] = {
    {"Quest", &RewardDelivery::DoQuest, &RewardDelivery::ClaimQuest},
    {"Achievement", &RewardDelivery::Achieve, &RewardDelivery::ClaimAchievement},
    {"Victory", &RewardDelivery::WinTwiceOnceOffline},
    {"Season", &RewardDelivery::EndSeason},
    {"SeasonOnTwoServers", &RewardDelivery::EndSeasonOnTwoServers},
    {"TimeAway", &RewardDelivery::StayAway},
    {"Portal", &RewardDelivery::SlayBoss, &RewardDelivery::OpenChest},
    {"Video", &RewardDelivery::WatchVideo},
    {"Crystals", &RewardDelivery::BuyCrystals},
    {"Companion", &RewardDelivery::BuyCompanion},
    {"Set", &RewardDelivery::BuySet},
    {"Reward", &RewardDelivery::OfferCrystals},
    {"Helmet", &RewardDelivery::OfferHelmet},
};

const Disruption disruptions[] = {
    {"Restart", 2, &RewardDelivery::RestartProgram},        {"Kill", 2, &RewardDelivery::KillProgram},
    {"Midnight", 2, &RewardDelivery::PassMidnight},         {"FullBag", 2, &RewardDelivery::FillBag},
    {"OtherMachine", 4, &RewardDelivery::GoToOtherMachine}, {"OtherServer", 3, &RewardDelivery::GoToNextServer},
    {"OtherHero", 4, &RewardDelivery::PlayOtherHero},
};

std::string NameOf(const testing::TestParamInfo<std::tuple<PromisedReward, Disruption>>& info) {
  return std::string(std::get<PromisedReward>(info.param).name) + "_" + std::get<Disruption>(info.param).name;
}

}  // namespace

TEST_P(RewardDelivery, EveryRewardArrivesExactlyOnce) {
  const auto& [promise, disruption] = GetParam();
  const Possessions promised = (this->*promise.earn)();
  for (int i = 0; i < disruption.times; ++i) {
    (this->*disruption.apply)();
    ComeToHall();
    if (promise.claim) (this->*promise.claim)();
    for (const auto& [kind, amount] : Gained()) {
      const auto expected = promised.find(kind);
      EXPECT_LE(amount, expected == promised.end() ? 0 : expected->second) << kind << " after " << i + 1;
    }
  }
  EXPECT_THAT(promised - Gained(), testing::IsEmpty()) << "still missing";
}

INSTANTIATE_TEST_SUITE_P(, RewardDelivery,
                         testing::Combine(testing::ValuesIn(promises), testing::ValuesIn(disruptions)), NameOf);
