/*
 * Plays through the places that open from the hall by tapping named controls, waiting for states
 * of the game, and comparing the models behind the screens before and after. The fixture puts a
 * hero in the hall; from there Enter leads to a place, BeginFight or LoseFight start from its
 * screen, and KillBoss ends a running fight in the hero's favour. Maze and InvasionPortals hold
 * the tokens, bosses and rewards of the session. Days pass only through SetDate, so a test moves
 * the clock first and then plays a little, to let the game notice.
 */
#include "engine/input/Application.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/model/loot/RunLoot.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/model/tasks/Task.h"
#include "game/run/Run.h"
#include "game/shop/Advertisements.h"
#include "game/ui/screens/bosses/BossCardView.h"
#include "game/ui/windows/Toast.h"
#include "services/Videos.h"
#include "tests/journeys/support/HeroJourney.h"

namespace {

// Negative, because ChangeHealth takes a signed change: below zero it hurts. It serves for the
// hero and for bosses alike.
constexpr float lethalDamage = -1e7f;

// A hero who enters boss fights from the hall.
struct GameModes : HeroJourney {
  // A beginner would find Maze and Portals locked, so the hero starts at level 30.
  GameModes() : HeroJourney({.dungeon = 1, .level = 30}) {}
  void SetUp() override {
    HeroJourney::SetUp();
    OpenHall();
  }

  // The place is a path below HallScreen, so both "Maze" and "Maze/Sign" work. The last 0.6
  // seconds are there because buttons that have just appeared don't react at once; a tap right
  // after the change of state could be lost.
  void Enter(const std::string& place, const char* state) {
    WaitFor("HallScreen/" + place);
    Tap("HallScreen/" + place);
    WaitForState(state);
    Play(0.6);
  }
  // Works from the maze and from the portals, as both have the same path to the button. The
  // selected boss must be one that can be fought. The extra second gives the boss time to be there
  // before a test uses it.
  void BeginFight() {
    Tap("Buttons/Fight");
    WaitForState("GameState", 20);
    Play(1);
  }
  // Kills the hero rather than the boss and leaves through the defeat window. The argument names
  // the state that the fight was started from, for example "MazeState", because that's where the
  // button leads.
  void LoseFight(const char* back) {
    BeginFight();
    Fighter().ChangeHealth(lethalDamage);
    WaitFor("DefeatWindow/Content/Buttons/Back");
    Tap("DefeatWindow/Content/Buttons/Back");
    WaitForState(back);
    Play(0.6);
  }
  // Needs a run that already has its boss, since the result of Boss() is dereferenced directly.
  // Call it after BeginFight, or after waiting for GameState and playing a second.
  static void KillBoss() { app::Session<run::Run>().Boss()->ChangeHealth(lethalDamage); }

  // Asks the button instead of tapping it, so a locked or costly button can be checked without
  // setting anything off. The screen is the name of its root object, such as "MazeScreen".
  static bool CanPress(const std::string& screen, const char* button) {
    return Gui().Owner().Find(screen + "/Content/Information/Buttons/" + button)->Need<engine::Button>().CanBePressed();
  }
  static model::Maze& Maze() { return app::Session<model::Maze>(); }
  static model::InvasionPortals& Portals() { return app::Session<model::InvasionPortals>(); }
};

}  // namespace

// Players aim at the name of a place. A toast from the hall must not follow them there.
TEST_F(GameModes, EveryPlaceIsEnteredByItsSign) {
  for (const auto& [place, state] : {std::pair{"Craft", "CraftState"},
                                     {"Tower", "TowerState"},
                                     {"Portals", "InvasionPortalsState"},
                                     {"Maze", "MazeState"},
                                     {"Shop", "ShopState"},
                                     {"Wheel", "WheelState"}}) {
    // Raised directly before the place is entered, so that the toast is still fresh then. An older
    // one could have ended by itself, and the check would prove nothing.
    Gui().Notify("from the hall");
    Enter(std::string(place) + "/Sign", state);
    EXPECT_FALSE(Gui().Owner().GetInSubtree<ui::Toast>()->Running()) << place;
    // The next turn looks for its sign below HallScreen, so the hall has to be open again.
    Open(app::Event::ShowHall, "MenuState");
  }
}

// Heroes made by start options are temporary: they are never saved.
TEST_F(GameModes, ArenaIsClosedToTemporaryHeroes) {
  // Taps directly instead of calling Enter, which would wait for a state that mustn't come.
  Tap("HallScreen/Arena/Sign");
  Play(0.3);
  TakeScreenshots("arena-closed");
  EXPECT_EQ(State(), "MenuState");
  EXPECT_TRUE(Gui().Owner().GetInSubtree<ui::Toast>()->Running()) << "says why";
}

// Follows the number of tokens through a defeat, a victory and a skipped fight. Starting with 5,
// the defeat leaves 5, the victory 4 and the skipped fight 3, while the count of beaten bosses
// goes from 0 to 2.
TEST_F(GameModes, BeatingAMazeBossUnlocksTheNext) {
  int beatenBosses = 0;  // for quests and achievements
  // The comparison adds 1 for a beaten maze boss and 0 for other deeds. The lambda refers to the
  // counter, which is declared first and therefore outlives this connection.
  const auto connection =
      Hero().onDeed.Connect([&](model::Deed deed, int) { beatenBosses += deed == model::Deed::BeatMazeBoss; });
  const int tokens = Maze().MazeTokens();
  Enter("Maze", "MazeState");
  TakeScreenshots("maze");
  // Looks ahead at a boss that is still locked. The step back below is needed, because the fights
  // must start from the first boss.
  Tap("Bosses/Next");
  Play(1);
  TakeScreenshots("maze-locked");
  EXPECT_FALSE(CanPress("MazeScreen", "Fight"));
  Tap("Bosses/Previous");
  Play(1);

  LoseFight("MazeState");
  EXPECT_EQ(Maze().MazeTokens(), tokens) << "a defeat costs no token";

  BeginFight();
  EXPECT_EQ(engine::FindShown("RunHud/Place")->Need<engine::Label>().Text(),
            fmt::format("<b>Level {} monsters</b>", app::App::Game().Location()->level))
      << "a second line, about offline progress, only belongs in the dungeon";
  KillBoss();
  WaitFor("VictoryWindow/Content/Buttons/Back");
  Play(2);
  TakeScreenshots("maze-victory");
  EXPECT_EQ(engine::FindShown("VictoryWindow/Content/Buttons/Back")->Need<engine::Panel>().Style(),
            engine::PanelStyle::Main)
      << "it is the only way on";
  // Leaves by keyboard, so this also shows that Enter triggers the button whose style was just
  // checked.
  Press(engine::Key::Enter);
  WaitForState("MazeState");
  Play(0.6);
  TakeScreenshots("maze-second");
  EXPECT_EQ(Maze().MazeTokens(), tokens - 1);
  EXPECT_TRUE(CanPress("MazeScreen", "Fight")) << "the next boss can be fought";
  EXPECT_FALSE(CanPress("MazeScreen", "Blitz")) << "only a beaten boss can be skipped, for a video";

  // After the victory, the screen stands at the newly unlocked boss. One step back leads to the
  // beaten one, where Blitz is offered.
  Tap("Bosses/Previous");
  Play(1);
  TakeScreenshots("maze-beaten");
  Tap("Buttons/Blitz");
  WaitFor("VictoryWindow/Content/Buttons/Back");
  Play(2);
  TakeScreenshots("maze-skipped");
  Tap("VictoryWindow/Content/Buttons/Back");
  WaitForState("MazeState");
  // The pointer still rests where the window's button was. Five more taps, 0.3 seconds apart, hit
  // whatever the maze screen has there; a fight begun by one of them would show in the state and
  // in the tokens below.
  for (int taps = 0; taps < 5; ++taps) {
    Play(0.3);
    Tap(engine::Input::Pointer());
  }
  Play(0.6);
  EXPECT_EQ(State(), "MazeState") << "quick taps on \"OK\" don't begin a fight";
  EXPECT_EQ(Maze().MazeTokens(), tokens - 2);
  EXPECT_EQ(beatenBosses, 2) << "one was fought, one skipped";
  Tap("ScreenFrame/Corner");
  WaitForState("MenuState");
}

// Companions arrive from the server at any time, and some bring more gold.
TEST_F(GameModes, MazeShowsTheGoldThatANewCompanionBrings) {
  Hero().SetCompanionID("lantern_moth");
  Enter("Maze", "MazeState");
  // Joins the texts of the labels below the loot column, so a change in any single amount makes
  // the result differ. It searches anew on each call, in case the labels have been replaced.
  const auto loot = [] {
    std::string amounts;
    for (const engine::Label* label : engine::FindShown("Column/Loot")->AllInSubtree<engine::Label>())
      amounts += label->Text() + " ";
    return amounts;
  };
  const std::string before = loot();
  // The companion changes while the screen stays open. Entering the maze again would fill in the
  // amounts anyway and hide a screen that doesn't listen.
  Hero().SetCompanionID("cave_drake");
  Play(0.1);
  EXPECT_NE(loot(), before);
}

TEST_F(GameModes, TokensOfANewDayAppearWhileThePlayerIsInTheMaze) {
  Enter("Maze", "MazeState");
  // Keeps the label itself across the change of day, so the text has to change on the open screen.
  const auto& tokens = engine::FindShown("Information/Tokens/Text")->Need<engine::Label>();
  const int yesterday = Maze().MazeTokens();
  ASSERT_EQ(tokens.Text(), fmt::format("{} tokens", yesterday));
  // Counts from the hero's own clock. Exactly 24 hours later is the next date, whatever the hour
  // at which the test runs.
  SetDate(Hero().Context().clock.Time() + std::chrono::days(1));
  Play(0.1);
  EXPECT_GT(Maze().MazeTokens(), yesterday);
  EXPECT_EQ(tokens.Text(), fmt::format("{} tokens", Maze().MazeTokens()));
}

TEST_F(GameModes, BagHasTheTokensOfANewDay) {
  for (const config::TokenTypesEnum kind : {config::TokenTypesEnum::Maze, config::TokenTypesEnum::Tower}) {
    const auto token = Items().GetToken(kind, 1);
    // Spends one first, so that the new day has something to refill. The second kind is measured
    // after the day change of the first, against its own count.
    Hero().Spend(*token, 1, "fight");
    const int yesterday = Hero().consumables.Peek(*token);
    SetDate(Hero().Context().clock.Time() + std::chrono::days(1));
    Play(0.1);
    EXPECT_GT(Hero().consumables.Peek(*token), yesterday) << engine::NameOf(kind);
  }
}

// Otherwise, players could begin another fight meanwhile, and get the rewards of both for one token.
TEST_F(GameModes, EscapeDoesntLeadOutOfAFightThatHasJustBegun) {
  Enter("Maze", "MazeState");
  Tap("Buttons/Fight");
  // The key goes down after the tap on Fight and comes up once GameState is reached. The release,
  // which is what counts, thus falls into the fight and not onto the maze screen.
  engine::Input::AddKey(engine::Key::Escape, true);
  WaitForState("GameState", 20);
  engine::Input::AddKey(engine::Key::Escape, false);  // leads back when it's released
  Play(1);
  EXPECT_EQ(State(), "GameState");
}

// Otherwise the reward could arrive too late: in another place, or for another boss.
TEST_F(GameModes, EverythingWaitsUntilAVideoHasEnded) {
  // With boss 1 as the last unlocked, boss 0 counts as beaten and can be skipped. The screen opens
  // at boss 1, which is why one step back follows.
  Maze().SetLastUnlockedBossIndex(1);
  Enter("Maze", "MazeState");
  Tap("Bosses/Previous");
  Play(1);
  auto& videos = app::App::Service<services::LocalVideos>();
  // The video stays unfinished until the result is changed to Yes further down. Everything between
  // the two lines happens while it is running.
  videos.result = services::SimulatedResult::Never;
  Tap("Buttons/Blitz");
  EXPECT_TRUE(Buttons().empty());
  Press(engine::Key::Escape);
  const engine::Vector3 place = Fighter().Position();
  // Imitates a player who leaves the game in the background for eight hours. The clock moves
  // between the two calls, so the return finds the time already gone by, as offline progress needs
  // it.
  engine::Application::Pause(true);
  SetDate(Hero().Context().clock.Time() + std::chrono::hours(8));
  engine::Application::Pause(false);
  Play(5);
  EXPECT_EQ(State(), "MazeState") << "not even the offline progress takes the player to the hall";
  EXPECT_EQ(Fighter().Position(), place) << "the run waits as well";
  videos.result = services::SimulatedResult::Yes;
  WaitFor("VictoryWindow/Content/Buttons/Back");
}

TEST_F(GameModes, GearFromTheMazeFindsRoomInAFullBag) {
  while (!Hero().inventory.IsFull()) GiveGear(config::GearTypeEnum::Ring, config::RarityEnum::Common);
  // Taken when the bag is full, so a higher count at the end means that gear went in beyond the
  // usual limit.
  const int pieces = Hero().inventory.Count();
  Enter("Maze", "MazeState");
  BeginFight();
  constexpr int worthOfSeveralPieces = 10'000;
  // Must come before the boss falls, as its loot draws on this credit. The test then doesn't
  // depend on a lucky drop.
  app::Session<model::RunLoot>().lootRules.credit.Add(worthOfSeveralPieces,
                                                      app::Session<combat::HeroStats>().LootRecipient());
  KillBoss();
  WaitFor("VictoryWindow/Content/Buttons/Back");
  EXPECT_GT(Hero().inventory.Count(), pieces);
}

// Not even if they lose there.
TEST_F(GameModes, HeroKeepsTheirScrollsWhileTheyFightElsewhere) {
  Hero().SetScrolls(3);
  Enter("Maze", "MazeState");
  LoseFight("MazeState");
  Open(app::Event::ShowHall, "MenuState");
  // Starts the dungeon run by an event. The scrolls are counted only after that, so neither the
  // lost fight nor the way through the hall may have used one up.
  app::App::FSM().Event(app::Event::GoIntoBattle);
  WaitForState("GameState", 20);
  EXPECT_EQ(Hero().Scrolls(), 3);
}

TEST_F(GameModes, DefeatedPortalBossLeavesAReward) {
  Play(0.4);
  TakeScreenshots("hall-portals");
  Enter("Portals", "InvasionPortalsState");
  TakeScreenshots("portals");
  EXPECT_EQ(std::ranges::count_if(engine::World::Current().All<ui::BossCardView>(),
                                  [](auto& card) { return card->Owner().Find("Glow")->Active(); }),
            1)
      << "only the unlocked boss shows its strength";
  BeginFight();
  KillBoss();
  // Unlike the maze, the portals show no victory window here: the run leads back by itself.
  WaitForState("InvasionPortalsState", 20);
  Play(0.6);
  TakeScreenshots("portals-slain");
  Open(app::Event::ShowHall, "MenuState");
  EXPECT_TRUE(Gui().Owner().Find("HallScreen/Portals/Sign/Badge")->Active()) << "the reward is waiting there";
  TakeScreenshots("hall-reward");
  Enter("Portals", "InvasionPortalsState");
  while (!Hero().inventory.IsFull()) GiveGear(config::GearTypeEnum::Ring, config::RarityEnum::Common);
  // The bag is filled after the victory and before the reward is taken, so the reward itself has
  // to find room.
  const int pieces = Hero().inventory.Count();
  onFrame = [] {  // presses Enter even in the frame in which the next boss is chosen
    engine::Input::AddPress(false);
    engine::Input::AddKey(engine::Key::Enter, true);
    engine::Input::AddKey(engine::Key::Enter, false);
  };
  Tap("Bosses/Next");
  // Without this, Enter would still be pressed in each of the following frames and could take the
  // first boss's reward before the tap on Take does.
  onFrame = [] {};
  Play(1);
  EXPECT_EQ(Hero().inventory.Count(), pieces) << "the next boss has no reward yet";
  Tap("Bosses/Previous");
  Play(1);
  Tap("Buttons/Take");
  WaitFor("CraftResultWindow/Content/Agree");
  EXPECT_GT(Hero().inventory.Count(), pieces) << "the gear finds room in a full bag";
  TakeScreenshots("portals-reward");
  Tap("CraftResultWindow/Content/Agree");
  Play(0.4);
  EXPECT_FALSE(CanPress("InvasionPortalsScreen", "Take"));
  EXPECT_TRUE(Portals().Bosses()[0].rewardTaken);
  Open(app::Event::ShowHall, "MenuState");
  EXPECT_FALSE(Gui().Owner().Find("HallScreen/Portals/Sign/Badge")->Active());
}

TEST_F(GameModes, PortalsOpenAtTheBossWithAnUnclaimedReward) {
  Enter("Portals", "InvasionPortalsState");  // selects the first boss
  Open(app::Event::ShowHall, "MenuState");
  for (const int boss : {0, 1, 2})
    Portals().OnBossDefeated(*Portals().PrepareFight(boss), app::Session<combat::HeroStats>().LootRecipient());
  // Leaves only boss 1 with a reward. Neither the first boss, which was selected before, nor the
  // last one is then the right answer, so the screen has to look for the reward.
  for (const int boss : {0, 2}) Portals().TakeReward(boss);
  Play(0.5);  // the sign has only just come back under the pointer
  Enter("Portals", "InvasionPortalsState");
  TakeScreenshots("portals-unclaimed");
  EXPECT_TRUE(CanPress("InvasionPortalsScreen", "Take")) << "the badge in the Hall has led the player here";
}

TEST_F(GameModes, EscapedPortalBossCanBePursued) {
  Enter("Portals", "InvasionPortalsState");
  LoseFight("InvasionPortalsState");
  TakeScreenshots("portals-escaped");
  EXPECT_FALSE(CanPress("InvasionPortalsScreen", "Fight"));
  // The escaped boss can't be fought in the usual way, but pursuit starts a run against it. The
  // victory must count for that same boss, hence the check of entry 0 at the end.
  Tap("Information/Pursuit");
  WaitForState("GameState", 20);
  Play(1);
  KillBoss();
  WaitForState("InvasionPortalsState", 20);
  EXPECT_EQ(Portals().Bosses()[0].status, model::InvasionPortalsBossInfo::BossStatus::Slayed);
}

// Lets midnight pass at five moments: with the portals on screen, while a fight is loading, during
// a video, in the hall, and in the background. Each part starts from what the one before has left.
TEST_F(GameModes, NewDayBringsNewPortalBosses) {
  Enter("Portals", "InvasionPortalsState");
  // Moves the index away from 0 first, or the reset to 0 could not be seen.
  Portals().SetLastUnlockedBossIndex(2);
  SetDate(Hero().Context().clock.Time() + std::chrono::days(1));
  Play(0.1);
  EXPECT_EQ(Portals().LastUnlockedBossIndex(), 0) << "also while the player is watching";

  Tap("Buttons/Fight");
  // The date changes between the tap and the start of the run. The fight still belongs to the day
  // on which it was begun, so its reward must be there afterwards.
  SetDate(Hero().Context().clock.Time() + std::chrono::days(1));
  WaitForState("GameState", 20);
  Play(1);
  KillBoss();
  WaitForState("InvasionPortalsState", 20);
  EXPECT_FALSE(Portals().TakeReward(0).empty()) << "the fight began before midnight";
  Play(0.1);

  // Lets the boss escape directly in the model, which is enough to offer the pursuit without
  // playing a lost fight.
  Portals().OnHeroDefeated(*Portals().PrepareFight(0));
  Play(0.1);
  app::App::Service<services::LocalVideos>().result = services::SimulatedResult::Never;
  Tap("Information/Pursuit");
  SetDate(Hero().Context().clock.Time() + std::chrono::days(1));
  Play(0.1);
  app::App::Service<services::LocalVideos>().result = services::SimulatedResult::Yes;
  Play(0.5);
  EXPECT_TRUE(app::Session<shop::Advertisements>().fightEscapedBoss.IsAvailable())
      << "the video doesn't count, because the boss left before it ended";
  Open(app::Event::ShowHall, "MenuState");
  // The visits above have marked the bosses as seen. If they hadn't, the expectation after the
  // hour would hold without a new day.
  ASSERT_FALSE(Portals().HasUnseenBosses());
  SetDate(Hero().Context().clock.Time() + std::chrono::days(1));
  Play(3600);  // the hall checks for a new day every hour
  EXPECT_TRUE(Portals().HasUnseenBosses());
  Portals().OnBossesAreSeen();
  engine::Application::Pause(true);
  SetDate(Hero().Context().clock.Time() + std::chrono::days(1));
  engine::Application::Pause(false);
  // One second is much shorter than the hourly check, so it is the return from the background that
  // has to notice the new day.
  Play(1);
  EXPECT_TRUE(Portals().HasUnseenBosses()) << "also after a day in the background";
}
