/*
 * Checks the rewards, tokens and progress of the tower, the maze and the invasion portals. One
 * test lets simulated players act at random for many steps and compares the modes with the
 * players' own bookkeeping after each step. The other tests set up one situation each, such as a
 * skipped tower, a full bag, missed days or a damaged save. The modes work on a shared account and
 * shared loot rules, whose level is set before any victory is paid. Progress lives in the
 * account's record, so a mode built later picks up what is stored there.
 */
#include <functional>
#include <set>

#include "game/config/LocationRecords.h"
#include "game/config/Locations.h"
#include "game/model/account/Account.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/model/save/Save.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

using model::InvasionPortalsBossInfo;

namespace {

constexpr model::LootRecipient recipient{{config::PlayerClass::Dwarf, config::PlayerSex::Male}, 30};

// A simulated player who does everything in random order and keeps track of what they should have. Starting a fight
// means losing the one before.
class Player {
 public:
  // The seed decides which actions are chosen, while loot is drawn from the context's own
  // generator. The account already exists here, because members are initialized before the body
  // runs.
  explicit Player(int seed) : random(seed) {
    account->AddHero("dwarf_male", "Tester", {});
    account->SelectHero("dwarf_male");
    Begin();
  }

  void DoSomething() {
    using Action = void (Player::*)();
    // Win is listed three times among the 15 entries, so that about one action in five is a
    // victory and the players get ahead despite the resets and defeats.
    constexpr Action actions[] = {&Player::Climb,    &Player::EnterMaze,  &Player::EnterPortal, &Player::Win,
                                  &Player::Win,      &Player::Win,        &Player::Lose,        &Player::SkipFloors,
                                  &Player::SkipBoss, &Player::StartOver,  &Player::TakeRewards, &Player::BringBack,
                                  &Player::Restart,  &Player::LetDayPass, &Player::MoveClock};
    (this->*actions[random.Next(static_cast<int>(std::size(actions)))])();
    Check();
  }

 private:
  void Begin() {
    // The modes are built from the account, so they have to be created again whenever it is
    // replaced.
    tower.emplace(*account, loot);
    maze.emplace(*account, loot);
    portals.emplace(*account, loot);
    loot.SetLevel(30);
  }

  // Fights

  void Fight(std::shared_ptr<const config::Location> next) {
    // Lose has to come first, because it reports an abandoned portal boss to the portals and needs
    // the old location for that.
    Lose();
    fight = std::move(next);
  }
  void Climb() {
    // The fight gets its own copy of the floor. The tower may move on or be reset before the fight
    // is won, and Win then still reports the floor that was really fought.
    if (tower->NextFloor()) Fight(std::make_shared<config::TowerLocation>(*tower->NextFloor()));
  }
  void EnterMaze() {
    // Adding 1 turns the last index into a count: with boss 2 unlocked, the draw is from 0 to 2.
    // The minimum keeps it within the list once the index points past the last boss.
    const int boss = random.Next(std::min<int>(maze->LastUnlockedBossIndex() + 1, maze->Bosses().size()));
    if (maze->MazeTokens() > 0) Fight(std::make_shared<config::MazeLocation>(maze->Bosses()[boss], boss));
  }
  void EnterPortal() {
    // Takes the first available boss. If there is none, Fight isn't called and a running fight
    // goes on.
    for (size_t i = 0; i < portals->Bosses().size(); ++i) {
      const InvasionPortalsBossInfo& boss = portals->Bosses()[i];
      if (boss.status == InvasionPortalsBossInfo::BossStatus::Available)
        return Fight(portals->PrepareFight(static_cast<int>(i)));
    }
  }

  void Win() {
    // The type of the location tells which mode gets the victory. Without a fight the casts all
    // give null and nothing is reported.
    if (const auto* floor = dynamic_cast<const config::TowerLocation*>(fight.get())) {
      // An empty result means that the floor didn't count, for instance because it was skipped
      // during the fight. Marking it as cleared would then report a double payment.
      if (!tower->OnFloorCleared(*floor, recipient).empty()) Clear(floor->index);
    } else if (const auto* boss = dynamic_cast<const config::MazeLocation*>(fight.get())) {
      const int tokens = maze->MazeTokens();
      EXPECT_FALSE(maze->OnBossDefeated(boss->index, recipient).empty());
      // During the fight, SkipBoss may have spent the last token.
      EXPECT_EQ(CountTokens(config::TokenTypesEnum::Maze), std::max(0, tokens - 1));
    } else if (const auto* portal = dynamic_cast<const config::InvasionPortalsLocation*>(fight.get())) {
      portals->OnBossDefeated(*portal, recipient);
    }
    fight.reset();
  }
  void Lose() {
    // Only the portals are told about a defeat. In the tower and the maze it costs nothing, so
    // dropping the location is enough.
    if (const auto* portal = dynamic_cast<const config::InvasionPortalsLocation*>(fight.get()))
      portals->OnHeroDefeated(*portal);
    fight.reset();
  }

  // In the hall, even during a fight

  void SkipFloors() {
    if (!tower->CanBlitz()) return;
    // The floors are marked before DoBlitz, which moves the next index on. With floor 3 next and 6
    // the highest, these are 3, 4 and 5; the highest floor itself isn't skipped.
    for (int floor = tower->NextFloorIndex(); floor < tower->HighestFloorIndex(); ++floor) Clear(floor);
    tower->DoBlitz(recipient);
  }
  void StartOver() {
    const int tokens = tower->TowerTokens();
    if (tokens == 0) return;
    tower->DoReset();
    cleared.clear();
    EXPECT_EQ(CountTokens(config::TokenTypesEnum::Tower), tokens - 1);
  }
  void SkipBoss() {
    const int tokens = maze->MazeTokens();
    // Skipping needs a token and an earlier victory over this boss, unlike winning a fight that
    // has already begun, which pays even when no token is left.
    if (tokens == 0 || !maze->WasDefeated(0)) return;
    EXPECT_FALSE(maze->BlitzBoss(0, recipient).empty());
    EXPECT_EQ(CountTokens(config::TokenTypesEnum::Maze), tokens - 1);
  }
  void TakeRewards() {
    for (int i = 0; i < 3; ++i) {
      // A copy, so that rewardTaken still tells the state before the calls below. The first call
      // must pay exactly if the reward was open, and the second must never pay.
      const InvasionPortalsBossInfo boss = portals->Bosses()[static_cast<size_t>(i)];
      if (boss.status != InvasionPortalsBossInfo::BossStatus::Slayed) continue;
      EXPECT_EQ(portals->TakeReward(i).empty(), boss.rewardTaken);
      EXPECT_TRUE(portals->TakeReward(i).empty());
    }
  }
  void BringBack() {
    TakeRewards();
    portals->CheckForNewDay();  // otherwise restarting may bring new bosses
    for (int i = 0; i < 3; ++i) {
      if (portals->Bosses()[static_cast<size_t>(i)].status != InvasionPortalsBossInfo::BossStatus::Escaped) continue;
      portals->BringBack(i);
      if (random.Next(2) == 0) Restart();  // the player may fight later
      // Whether or not the game was restarted in between, the boss that was brought back must
      // still be there to fight. Starting this fight also loses the previous one, which may have
      // been against another portal boss.
      Fight(portals->PrepareFight(i));
      EXPECT_EQ(portals->Bosses()[static_cast<size_t>(i)].status, InvasionPortalsBossInfo::BossStatus::InFight)
          << "losing the previous fight must not drive this boss away";
      return;
    }
  }

  void Restart() {
    // The fight is dropped without a defeat being reported, as when the game is closed in the
    // middle of it. The new portals have to cope with what the save says about that boss.
    fight.reset();
    // The modes go before the account they were built from. The new account is then read from what
    // the old one writes, which happens before the assignment destroys the old one.
    portals.reset(), maze.reset(), tower.reset();
    account = std::make_unique<model::Account>(context, account->Write());
    account->SelectHero("dwarf_male");
    Begin();
  }

  // Time

  void LetDayPass() {
    TakeRewards();  // the next day doesn't start without that
    // Settles a day that open rewards may have held back, so that the second check below meets
    // just the one day added in between.
    portals->CheckForNewDay();
    context.now = context.now + std::chrono::days(1);
    portals->CheckForNewDay();
    EXPECT_GT(maze->MazeTokens(), 0);
    EXPECT_GT(tower->TowerTokens(), 0);
    EXPECT_EQ(portals->Bosses()[0].status, InvasionPortalsBossInfo::BossStatus::Available);
  }
  void MoveClock() {
    // The clock may jump back as well as forward, and jumps can add up over several actions.
    constexpr int jumps[] = {-365, -30, -1, 30, 365};
    context.now = context.now + std::chrono::days(jumps[random.Next(5)]);
    portals->CheckForNewDay();
    maze->MazeTokens(), tower->TowerTokens();  // so that they notice a clock that was set back
  }

  // Bookkeeping

  // Looks into the bag, because asking a mode for its tokens would also pay out those of missed days.
  int CountTokens(config::TokenTypesEnum type) {
    const model::ItemFactory items(GameTables());
    return account->SelectedHero().consumables.Peek(*items.GetToken(type, 1));
  }
  // Inserting a floor that is already in the set fails, which reveals a second payment since the
  // last reset.
  void Clear(int floor) { EXPECT_TRUE(cleared.insert(floor).second) << "floor " << floor << " pays twice"; }
  void Check() {
    // Floors are cleared from the bottom without gaps: after floors 0, 1 and 2 the set holds three
    // entries and floor 3 is next. There is no next floor only once the set is as large as the
    // table.
    EXPECT_EQ(static_cast<int>(cleared.size()), tower->NextFloorIndex());
    EXPECT_TRUE(tower->NextFloor() || cleared.size() == GameTables().towerFloors.Count());
    EXPECT_LE(portals->VictoryStreak(), 3);
  }

  // The order of these members matters. The context must outlive the loot rules and the account,
  // and the account must outlive the modes, which are destroyed first as they are declared later.
  TestContext context{GameTables()};
  engine::Random random;
  model::LootRules loot{GameTables(), context.random};
  std::unique_ptr<model::Account> account = std::make_unique<model::Account>(context);
  std::optional<model::Tower> tower;
  std::optional<model::Maze> maze;
  std::optional<model::InvasionPortals> portals;
  std::shared_ptr<const config::Location> fight;
  std::set<int> cleared;  // floors cleared since the last reset
};

}  // namespace

TEST(GameModesTest, RewardsStayCorrectInAnyOrderOfActions) {
  // Stops at the first seed that fails, so that the message names the one to repeat, instead of
  // piling up failures from later players.
  for (int seed = 1; seed <= 200 && !testing::Test::HasFailure(); ++seed) {
    Player player(seed);
    for (int i = 0; i < 500; ++i) player.DoSomething();
    if (testing::Test::HasFailure()) ADD_FAILURE() << "with seed " << seed;
  }
}

TEST(GameModesTest, TowerThatLostFloorsCanStillBeSkipped) {
  TestContext context{GameTables()};
  model::LootRules loot{GameTables(), context.random};
  loot.SetLevel(30);
  model::Account account(context);
  // The record is changed before the tower is built from it. The skip must stop at the last floor
  // of the table, whatever higher number the save holds.
  account.AddHero("dwarf_male", "Tester", {}).Record().progress.tower = {.maxUnlocked = 60, .maxCompleted = 10};
  account.SelectHero("dwarf_male");
  model::Tower tower(account, loot);
  EXPECT_FALSE(tower.DoBlitz(recipient).empty());
  const int top = static_cast<int>(GameTables().towerFloors.Count()) - 1;
  EXPECT_EQ(tower.NextFloor(), &GameTables().towerFloors.At(top)) << "the top floor has to be fought";
}

TEST(GameModesTest, SkippedTowerFloorsPayAsMuchAsClearedOnes) {
  TestContext context{GameTables()};
  model::LootRules loot{GameTables(), context.random};
  loot.SetLevel(30);
  model::Account account(context);
  const model::Hero& hero = account.AddHero("dwarf_male", "Tester", {});
  account.SelectHero("dwarf_male");
  model::Tower tower(account, loot);
  for (int floor = 0; floor < 3; ++floor) tower.OnFloorCleared(*tower.NextFloor(), recipient);
  const int gold = hero.Gold();
  tower.DoReset();
  tower.DoBlitz(recipient);
  // Clearing floors 0 to 2 and skipping them again must pay the same amount twice. The comparison
  // relies on a new hero starting without gold, since any initial gold would be doubled as well.
  EXPECT_EQ(hero.Gold(), 2 * gold);
}

TEST(GameModesTest, WonGearIsKeptEvenIfFoundGearWouldBeSold) {
  TestContext context{GameTables()};
  model::LootRules loot{GameTables(), context.random};
  loot.SetLevel(45);
  model::Account account(context);
  model::Hero& hero = account.AddHero("dwarf_male", "Tester", {});
  account.SelectHero("dwarf_male");
  model::MakeTypicalHero(hero, 45, GameTables());  // so that the hero needs none of it
  // A bag without room and the setting to sell every rarity are two separate reasons to sell found
  // gear. Gear from a victory must get past both.
  hero.inventory.capacity = 0;
  for (const config::RarityEnum rarity : config::Rarity::GetRarities())
    account.autoOperationLootSetting.ChangeSetting(rarity, model::AutoOperationLootSetting::ActionType::Sell);

  const auto expectKept = [&](const char* victory, const std::function<void()>& win) {
    const int before = hero.inventory.Count();
    win();
    EXPECT_GT(hero.inventory.Count(), before) << victory;
  };
  expectKept("a tower floor", [&] {
    model::Tower tower(account, loot);
    tower.GoToFloor(9);  // the tenth floor pays gear
    tower.OnFloorCleared(*tower.NextFloor(), recipient);
  });
  expectKept("a maze boss", [&] {
    constexpr int worthOfSeveralPieces = 10'000;
    // Gives the loot rules enough credit for the maze boss to pay gear. Without gear in the loot
    // the count of the bag couldn't grow.
    loot.credit.Add(worthOfSeveralPieces, recipient);
    model::Maze(account, loot).OnBossDefeated(0, recipient);
  });
  expectKept("a portal boss", [&] {
    model::InvasionPortals portals(account, loot);
    portals.OnBossDefeated(*portals.PrepareFight(0), recipient);
    portals.TakeReward(0);
  });
}

TEST(GameModesTest, HeroIsPaidForEachVictory) {
  TestContext context{GameTables()};
  model::LootRules loot{GameTables(), context.random};
  loot.SetLevel(30);
  model::Account account(context);
  const model::Hero& hero = account.AddHero("dwarf_male", "Tester", {});
  account.SelectHero("dwarf_male");
  model::Tower tower(account, loot);
  model::Maze maze(account, loot);
  model::InvasionPortals portals(account, loot);

  const auto clearFloor = [&] { tower.OnFloorCleared(*tower.NextFloor(), recipient); };
  // Two cleared floors followed by a reset give the first victory below something to skip. The
  // floor cleared after it is then the third one.
  clearFloor();
  clearFloor();
  tower.DoReset();
  // The order matters, as the entries share one hero and the same modes: the second maze boss
  // follows a victory over the first, and so does the skipped one.
  const std::pair<const char*, std::function<void()>> victories[] = {
      {"skipped tower floors", [&] { tower.DoBlitz(recipient); }},
      {"a tower floor", clearFloor},
      {"a maze boss", [&] { maze.OnBossDefeated(0, recipient); }},
      {"the next maze boss", [&] { maze.OnBossDefeated(1, recipient); }},
      {"the first maze boss again", [&] { maze.OnBossDefeated(0, recipient); }},
      {"a skipped maze boss", [&] { maze.BlitzBoss(0, recipient); }},
      {"a portal boss",
       [&] {
         portals.OnBossDefeated(*portals.PrepareFight(0), recipient);
         portals.TakeReward(0);
       }},
  };
  for (const auto& [victory, win] : victories) {
    // Gold and crystals are added up, because a victory may be paid in either of them.
    const int before = hero.Gold() + account.Crystals();
    win();
    EXPECT_GT(hero.Gold() + account.Crystals(), before) << victory;
  }
  EXPECT_EQ(maze.LastUnlockedBossIndex(), 2) << "the third boss stays unlocked";
}

TEST(GameModesTest, DaysWithAllTokensArePaidOutOnceATokenIsSpent) {
  TestContext context{GameTables()};
  model::LootRules loot{GameTables(), context.random};
  loot.SetLevel(30);
  model::Account account(context);
  account.AddHero("dwarf_male", "Tester", {});
  account.SelectHero("dwarf_male");
  model::Maze maze(account, loot);
  const int most = GameTables().tokensParameters.At(config::TokenTypesEnum::Maze).SoftCap;
  // Seven days fill the tokens to the cap and leave nothing owed. The eighth day finds them full
  // and is remembered, so the first token spent is replaced and the second isn't.
  context.now = context.now + std::chrono::days(7);
  EXPECT_EQ(maze.MazeTokens(), most);
  context.now = context.now + std::chrono::days(1);
  EXPECT_EQ(maze.MazeTokens(), most);
  maze.BlitzBoss(0, recipient);
  EXPECT_EQ(maze.MazeTokens(), most);
  maze.BlitzBoss(0, recipient);
  EXPECT_EQ(maze.MazeTokens(), most - 1) << "there was only one such day";
}

TEST(GameModesTest, NegativeProgressInADamagedSaveIsCorrected) {
  TestContext context{GameTables()};
  model::LootRules loot{GameTables(), context.random};
  loot.SetLevel(30);
  model::Account account(context);
  // A reference into the hero's live record. Values written through it are what the modes built
  // afterwards find.
  model::save::Progress& saved = account.AddHero("dwarf_male", "Tester", {}).Record().progress;
  account.SelectHero("dwarf_male");
  // This temporary is needed for what its constructor stores: the next line writes to the saved
  // portals, and a boss is looked up in them further below.
  model::InvasionPortals(account, loot);  // brings today's bosses
  saved.maze.max = saved.tower->maxUnlocked = saved.invasionPortals->victoryStreak = -1;
  saved.tower->maxCompleted = -2;

  EXPECT_TRUE(model::Maze(account, loot).WasUnlocked(0));
  const model::Tower tower(account, loot);
  EXPECT_EQ(tower.NextFloor(), &GameTables().towerFloors.At(0));
  EXPECT_EQ(tower.HighestFloorIndex(), 0);
  model::InvasionPortals portals(account, loot);
  portals.OnBossDefeated(*portals.PrepareFight(0), recipient);
  // The streak of -1 has to count as 0 before the victory adds 1. Without the correction it would
  // end at 0.
  EXPECT_EQ(portals.VictoryStreak(), 1);

  // The first boss has just been beaten and its reward not taken, so these negative amounts are
  // what the new day tries to pay out.
  saved.invasionPortals->bosses.at(0).reward = {model::save::Gold{.amount = -1}, model::save::Crystals{.amount = -1}};
  context.now = context.now + std::chrono::days(1);
  EXPECT_NO_THROW(model::InvasionPortals(account, loot)) << "unclaimed rewards are paid out on a new day";
}
