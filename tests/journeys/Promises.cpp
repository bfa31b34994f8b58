/*
 * Checks that whatever the game has promised, from quest rewards to paid products, arrives exactly
 * once, whatever happens in between. Each test pairs one promise with one circumstance: it earns
 * the promise, lets the circumstance befall several times, claims the reward where that is needed,
 * and compares the player's things with a snapshot from the beginning. Things are maps from names
 * to amounts, so that promises and gains can be added and subtracted. One account is played for
 * the whole suite, and each test copies it for its two machines. Gifts that don't belong to the
 * promise are collected in `daily` and subtracted.
 */
#include <gmock/gmock.h>

#include "engine/data/Settings.h"
#include "game/account/Rewards.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/arena/Arena.h"
#include "game/config/StuffTables.h"
#include "game/creatures/hero/Player.h"
#include "game/foundation/StateMachine.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/tasks/Achievements.h"
#include "game/model/tasks/DailyQuests.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Shop.h"
#include "services/Store.h"
#include "tests/journeys/support/Journey.h"
#include "tests/journeys/support/OwnServer.h"
#include "tests/support/Things.h"

using config::TaskIDs;
using model::Deed;

namespace {

using Things = std::map<std::string, int>;

Things operator+(Things all, const Things& more) {
  for (const auto& [kind, amount] : more) all[kind] += amount;
  return all;
}

// Kinds that come to zero are dropped, so an empty result means that both sides are equal.
// Negative amounts stay: {a: 1} minus {a: 2, b: 1} is {a: -1, b: -1}.
Things operator-(Things all, const Things& part) {
  for (const auto& [kind, amount] : part) all[kind] -= amount;
  std::erase_if(all, [](const auto& thing) { return thing.second == 0; });
  return all;
}

// Declared early, because Promise and Circumstance hold pointers to members of the fixture, which
// in turn takes both as its test parameter.
struct Promises;

// A reward that the game promises the player.
struct Promise {
  const char* name;
  Things (Promises::*earn)();         // returns what was promised
  void (Promises::*ask)() = nullptr;  // claims what doesn't come on its own
};

void PrintTo(const Promise& promise, std::ostream* out) {
  *out << promise.name;
}

// What happens between a promise and its delivery, and then again.
struct Circumstance {
  const char* name;
  // For example, three changes of server lead back to the first one, and four changes of machine
  // or hero go there and back twice.
  int times;  // until everything is as it was before
  void (Promises::*befall)();
};

void PrintTo(const Circumstance& circumstance, std::ostream* out) {
  *out << circumstance.name;
}

// A player with two heroes, two computers and three game servers. Whatever they were promised must arrive once, with
// the hero or account that it belongs to.
struct Promises : Journey, testing::WithParamInterface<std::tuple<Promise, Circumstance>> {
  Promises() : Journey({}) {}

  static inline const engine::DateTime wednesday{2026, 5, 6, 12};

  // Each test begins with the same account.
  static void SetUpTestSuite() {
    PlayedGame game({.offscreen = true, .seed = 1, .data = account.emplace().path});
    for (const auto hero : {config::PlayerClass::Drow, config::PlayerClass::Dwarf}) {
      game.SetDate(wednesday);
      game.StartAgain({.hero = hero});
      game.EnterHall();
      app::Session<model::DailyQuests>().GetReward(TaskIDs::SignIn);
    }
    // The loop ends with the Dwarf, so only this hero gets the experience, just beyond the table's
    // entry for 30. The tests begin with the same hero.
    Hero().SetExperience(app::App::Service<config::StuffTables>().LevelingExperience.At(30) + 1);
  }
  static void TearDownTestSuite() { account.reset(); }

  void SetUp() override {
    Copy(account->path, machines[0].path);
    UseData(machines[0].path);
    UseServer(servers[0]);
    SetDate(wednesday);
    StartAgain();
    ComeToHall();
    End();
    // Copied after End(), while no game is using the data. Both machines then hold the same
    // account and differ in the "id" setting, which is cleared in the copy.
    Copy(machines[0].path, machines[1].path);
    engine::Settings(machines[1].path).Set("id", "");
    StartAgain();
    ComeToHall();
    before = Owned();
    // The gifts that ComeToHall has collected so far are already part of `before`. If they stayed
    // in `daily` as well, they would be subtracted twice: 5 crystals from signing in would make
    // Gained() begin at -5.
    daily.clear();
  }
  static void Copy(const std::filesystem::path& from, const std::filesystem::path& to) {
    std::filesystem::copy(from, to, std::filesystem::copy_options::recursive);
  }
  void TearDown() override { End(); }  // before its servers are destroyed

  // Runs after every circumstance and most restarts. The rewards of the two daily quests claimed
  // here may come again on another day, so they go to `daily` and never count as a promise
  // delivered twice.
  void ComeToHall() {
    EnterHall();
    app::App::FSM().Event(app::events::ShowEquipment);
    Play(0.2);
    app::App::FSM().Event(app::events::Back);
    Play(0.5);
    Hero().Did(Deed::RefreshMarket);  // done now, because the market restocks sooner or later
    for (const TaskIDs quest : {TaskIDs::SignIn, TaskIDs::RefreshMarketNTimes})
      daily = daily + In(app::Session<model::DailyQuests>().GetReward(quest));
  }

  // Possessions

  static Things Owned() {
    const model::Player& account = app::App::Data().Player();
    Things owned{{"crystals", account.Hard}};
    for (const auto& hero : account.Characters()) {
      for (const auto& [kind, amount] : ThingsOf(*hero)) owned[hero->Id + " " + kind] = amount;
      owned[hero->Id + " experience"] = hero->Experience;
      if (hero->HasCompanion()) owned[hero->Id + " " + hero->CompanionID()] = 1;
      owned.erase(hero->Id + " consumables_token_maze");  // granted every day
    }
    // Only the current hero's stars are read, so snapshots can be compared in this respect only if
    // both were taken with the same hero. The four switches of "OtherHero" end with the hero that
    // they began with.
    owned[Hero().Id + " stars"] = TheArena().Own().Stars;
    return owned;
  }
  Things Gained() const { return Owned() - before - daily; }
  static std::string Mine(const std::string& kind) { return Hero().Id + " " + kind; }
  // Translates loot into the keys of Owned(). An entry that has no item and isn't hard currency
  // counts as gold. Everything but crystals is credited to the current hero, so call it while the
  // hero who gets the loot is playing.
  static Things In(const model::Loot& loot) {
    Things things;
    for (const model::LootInfo& entry : loot) {
      const bool isHard = entry.Kind == model::LootInfo::Kinds::Hard;
      things[isHard ? "crystals" : Mine(entry.Item ? entry.Item->TypeID() : "gold")] += entry.Amount;
    }
    return things;
  }

  // Quests and achievements

  static int CrystalsOf(const std::vector<model::Task>& tasks, TaskIDs kind) {
    // The task must be in the list, as the result of the search isn't checked. The count is
    // returned whatever the reward consists of; DoQuest uses it for souls.
    return std::ranges::find(tasks, kind, &model::Task::TaskId)->RewardCount;
  }
  Things DoQuest() {
    for (int i = 0; i < 3; ++i) Hero().Did(Deed::BeatKing);
    const auto quests = app::Session<model::DailyQuests>().GetDailyQuests();
    return {{Mine("resources_common_soul"), CrystalsOf(quests, TaskIDs::KillNBossesInTheDungeon)}};
  }
  void ClaimQuest() { app::Session<model::DailyQuests>().GetReward(TaskIDs::KillNBossesInTheDungeon); }

  Things Achieve() {
    Hero().Did(Deed::BeatMazeBoss);
    const auto achievements = app::Session<model::Achievements>().GetAchievements();
    return {{"crystals", CrystalsOf(achievements, TaskIDs::UsingNewContentFirstMazeBoss)}};
  }
  void ClaimAchievement() { app::Session<model::Achievements>().GetReward(TaskIDs::UsingNewContentFirstMazeBoss); }

  // The arena

  static arena::Arena& TheArena() { return app::Session<arena::Arena>(); }

  void Fight() {
    // The search for an opponent below has no upper limit and relies on one who can still be
    // fought, so a beaten group is replaced first.
    if (TheArena().AreAllBeaten()) TheArena().TakeOthers();
    Play(0.2);
    int opponent = 0;
    while (!TheArena().CanFight(opponent)) ++opponent;
    TheArena().Begin(opponent);
    TheArena().End(online::ArenaFightResultEnum::BotLoss);
  }
  // Returns the rewards that the player is shown.
  Things Win() {
    TheArena().Buy(arena::Token::Fight, arena::Way::Video);
    Fight();
    Play(0.5);
    Things won{{Mine("stars"), 1}};
    // Takes the rewards one by one until none is left, so the next call of Win() finds only its
    // own.
    while (const auto given = app::Session<account::Rewards>().TakeGiven(online::RewardPlacement::Arena))
      won = won + In(given->loot);
    return won;
  }
  // Wins twice, the second time without a server. Both wins bring the same.
  Things WinUnheard() {
    const Things once = Win();
    // Without an answer function the server stays silent during the second fight and the frame
    // after it. It answers again before the circumstances begin, so the game has a chance to make
    // up for the result that wasn't heard.
    const auto answer = std::exchange(servers[server].Answer, nullptr);
    Fight();
    Frame();
    servers[server].Answer = answer;
    return once + once;
  }

  // The prize that the ranking promises for the player's place and stars.
  static int PrizeOfSeason() {
    // Adds two independent prizes, one for the place and one for the stars. The limits of both
    // ranges are inclusive, so a player in place 3 gets the prize for places 1 to 3.
    const online::LeaderboardEntryDto own = TheArena().Own();
    int crystals = 0;
    for (const auto& places : TheArena().Rules().SeasonEndTopPlacesRewards)
      if (places.LowerPlace <= own.Place && own.Place <= places.UpperPlace)
        crystals += places.TopPlacesReward->Container.Hard->Amount;
    for (const auto& stars : TheArena().Prizes())
      if (stars.MinRating <= own.Stars && own.Stars <= stars.MaxRating) crystals += stars.CrystalsBySeasonEnd;
    return crystals;
  }
  // Returns what the other hero has gained in those days.
  Things LetSeasonEnd() {
    SetDate({2026, 5, 11, 9});
    ComeToHall();
    LetBothPlay();
    Things hers = Gained();
    // The keys of Owned() begin with the hero's id, except for the crystals. This keeps what
    // belongs to the Drow and drops the crystals, which the callers have already promised through
    // PrizeOfSeason().
    std::erase_if(hers, [](const auto& thing) { return !thing.first.starts_with("drow"); });
    return hers;
  }
  Things EndSeason() {
    Things promised;
    for (int i = 0; i < 6; ++i) promised = promised + Win();
    promised["crystals"] += PrizeOfSeason();
    // The new season begins with half of the stars: six wins promise 6, and 3 are left. The prize
    // above must be read before, as it depends on the stars at the end of the old season.
    promised[Mine("stars")] /= 2;
    return promised + LetSeasonEnd();
  }
  Things EndSeasonsOfTwoServers() {
    Things promised;
    for (int i = 0; i < 2; ++i) {
      GoToServer(i);
      promised = promised + Win();
      promised["crystals"] += PrizeOfSeason();
    }
    // A kind without a promise is due 0 in the test, so after the season no stars may have been
    // gained.
    promised.erase(Mine("stars"));
    promised = promised + LetSeasonEnd();
    GoToServer(0);
    return promised;
  }

  // The shop

  Things WatchVideo() {
    auto& video = *app::Session<shop::Advertisements>().FindPaying(config::AdvertismentCurrency::Crystals);
    video.Show();
    Play(0.1);
    // The video also completes a daily quest. Its reward is claimed at once and booked as `daily`,
    // so that only the crystals of the video itself remain as the promise.
    daily = daily + In(app::Session<model::DailyQuests>().GetReward(TaskIDs::WatchNAd));
    return {{"crystals", video.Map.Reward}};
  }

  // Pays for a product, but holds back its delivery.
  template <class Product>
  void Buy(const Product& product) {
    auto& store = app::App::Service<services::LocalStore>();
    store.Allowance = 1000;
    store.Ask = nullptr;
    auto& shop = app::Session<shop::Shop>();
    // Must come before the purchase. Otherwise the product could arrive at once, and the
    // circumstance would no longer lie between payment and delivery.
    shop.Purchases.PauseDelivery();
    shop.Buy(product);
    Play(0.1);
  }
  Things BuyCrystals() {
    const shop::CurrencyPack pack = app::Session<shop::Shop>().GetCrystalPacks().front();
    Buy(pack);
    return {{"crystals", pack.Quantity}};
  }
  static const config::SpecialProductsMap& Product(const char* id) {
    return app::App::Service<config::StuffTables>().SpecialShopProducts.At(id);
  }
  Things BuyCompanion() {
    Buy(Product("companion_moth"));
    return {{Mine(Product("companion_moth").Parameter), 1}};
  }
  Things BuySet() {
    const auto& set = Product("special_set_dwarf_tier5_2");
    Buy(set);
    Things promised;
    // Counts instead of assigning 1, because two pieces of a set may share a type.
    for (const auto& gear : app::Session<shop::Shop>().Special.GetProductEquipmentSet(set))
      ++promised[Mine(gear->TypeID())];
    return promised;
  }

  // The portals

  Things SlayBoss() {
    auto& portals = app::Session<model::InvasionPortals>();
    portals.OnBossDefeated(*portals.PrepareFight(0), app::App::Game().Player()->LootFinder());
    return In(portals.Bosses()[0].Reward);
  }
  void OpenChest() {
    auto& portals = app::Session<model::InvasionPortals>();
    // The test asks again after each circumstance, but a chest can be opened only while its boss
    // counts as slain.
    if (portals.Bosses()[0].Status != model::InvasionPortals::BossStatus::Slayed) return;
    for (const model::LootInfo& entry : portals.TakeReward(0)) {
      if (entry.SoldFor == 0) continue;
      // Books a sold item as if it had arrived. Say a promised helmet was sold for 40 gold: the
      // player owns 0 more helmets and 40 more gold, `daily` gets -1 helmet and 40 gold, and so
      // Gained() shows 1 helmet and no gold.
      --daily[Mine(entry.Item->TypeID())];  // sold because there was no room
      daily[Mine("gold")] += entry.SoldFor;
    }
  }

  // Other sources

  // Two of the servers offer the same reward.
  void Offer(const std::string& container) {
    for (const int each : {0, 2})
      engine::Files(servers[each].folder.path)
          .Replace("rewards.json",
                   R"([{"reward": {"id": "frost", "placement": "MainMenu", "container": )" + container + "}}]");
  }
  Things OfferCrystals() {
    Offer(R"({"hard": {"amount": 50}})");
    return {{"crystals", 50}};
  }
  Things OfferHelmet() {
    Offer(R"({"inventory_items": [{"id": "UnisexDwarfHelmet1b7,UnisexDrowHelmet1b7"}]})");
    // The bag is filled before the hall is entered, so the helmet is offered when there is no room
    // for it.
    FillBag();
    ComeToHall();
    return {{Mine("equipment_legendary_helmet"), 1}};
  }

  // Away.cpp tests whether the report is right.
  Things StayAway() {
    End();
    SetDate(engine::DateTime::UtcNow() + std::chrono::hours(8));
    StartAgain();
    ComeToHall();
    LetBothPlay();
    // What the first return has brought is itself the promise. The circumstances then must neither
    // take it away nor bring it again.
    return Gained();
  }

  // Circumstances

  void BeginAnew() { StartAgain(); }
  void DieWithTheProgram() {
    Play(4);
    // The server falls silent before the kill, so nothing that the dying game still sends is
    // answered. The answers are back before the restart.
    const auto answer = std::exchange(servers[server].Answer, nullptr);
    Kill();
    servers[server].Answer = answer;
    StartAgain();
  }
  void PassMidnight() { SetDate(engine::DateTime::UtcNow() + std::chrono::days(1)); }
  // Shrinks the bag to its contents instead of adding items, which Owned() would count as gains.
  void FillBag() { Hero().Inventory.Capacity = Hero().Inventory.Count(); }
  void GoToOtherMachine() {
    machine = 1 - machine;
    // The running game must end before the data folder is exchanged, so that it finishes with the
    // data of the machine that it was played on.
    End();
    UseData(machines[machine].path);
    StartAgain();
  }
  void GoToServer(int next) {
    server = next;
    UseServer(servers[server]);
    StartAgain();
    ComeToHall();
  }
  void GoToNextServer() { GoToServer((server + 1) % 3); }
  void PlayOtherHero() {
    const bool isDwarf = Hero().Class == config::PlayerClass::Dwarf;
    StartAgain({.hero = isDwarf ? config::PlayerClass::Drow : config::PlayerClass::Dwarf});
  }
  void LetBothPlay() {
    // Two switches bring both heroes to the hall and lead back to the one who played before.
    for (int hero = 0; hero < 2; ++hero) {
      PlayOtherHero();
      ComeToHall();
    }
  }

  OwnServer servers[3] = {OwnServer("https://first.test/"), OwnServer("https://second.test/"),
                          OwnServer("https://third.test/")};
  // Shared by all tests of the suite, which only copy from it. It is static because googletest
  // creates a new fixture for each test, which is also why `server` and `machine` begin at 0 every
  // time.
  static inline std::optional<TempFolder> account;
  TempFolder machines[2];
  int server = 0, machine = 0;
  Things before, daily;
};

const Promise promises[] = {
    {"Quest", &Promises::DoQuest, &Promises::ClaimQuest},
    {"Achievement", &Promises::Achieve, &Promises::ClaimAchievement},
    {"Victory", &Promises::WinUnheard},
    {"Season", &Promises::EndSeason},
    {"SeasonsOfTwoServers", &Promises::EndSeasonsOfTwoServers},
    {"TimeAway", &Promises::StayAway},
    {"Portal", &Promises::SlayBoss, &Promises::OpenChest},
    {"Video", &Promises::WatchVideo},
    {"Crystals", &Promises::BuyCrystals},
    {"Companion", &Promises::BuyCompanion},
    {"Set", &Promises::BuySet},
    {"Reward", &Promises::OfferCrystals},
    {"Helmet", &Promises::OfferHelmet},
};

const Circumstance circumstances[] = {
    {"Restart", 2, &Promises::BeginAnew},
    {"Kill", 2, &Promises::DieWithTheProgram},
    {"Midnight", 2, &Promises::PassMidnight},
    {"FullBag", 2, &Promises::FillBag},
    {"OtherMachine", 4, &Promises::GoToOtherMachine},
    {"OtherServer", 3, &Promises::GoToNextServer},
    {"OtherHero", 4, &Promises::PlayOtherHero},
};

std::string NameOf(const testing::TestParamInfo<std::tuple<Promise, Circumstance>>& info) {
  return std::string(std::get<Promise>(info.param).name) + "_" + std::get<Circumstance>(info.param).name;
}

}  // namespace

TEST_P(Promises, ArriveOnce) {
  const auto& [promise, circumstance] = GetParam();
  const Things promised = (this->*promise.earn)();
  for (int i = 0; i < circumstance.times; ++i) {
    (this->*circumstance.befall)();
    ComeToHall();
    if (promise.ask) (this->*promise.ask)();
    for (const auto& [kind, amount] : Gained()) {
      const auto due = promised.find(kind);
      // Checked after every round, so a second delivery is noticed even if it is lost again later.
      // Something that hasn't arrived yet is no failure here; it has time until the last round.
      EXPECT_LE(amount, due == promised.end() ? 0 : due->second) << kind << " after " << i + 1;
    }
  }
  // Zero amounts are dropped by the subtraction, so an empty map means that each promised thing is
  // there in full and nothing else has changed.
  EXPECT_THAT(promised - Gained(), testing::IsEmpty()) << "still missing";
}

INSTANTIATE_TEST_SUITE_P(, Promises, testing::Combine(testing::ValuesIn(promises), testing::ValuesIn(circumstances)),
                         NameOf);
