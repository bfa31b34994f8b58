/*
 * Visits the places that are entered from the hall, and checks how their bosses are unlocked,
 * fought and rewarded, and when the player is asked before a fight. SetUp ends in the hall, Enter
 * goes from there to a place, and the helpers for fights start at that place and return to it.
 * Fights are decided at once by a deadly change of health. Tokens, rewards and the state of the
 * bosses are read directly from the session's maze and portals.
 */
#include "engine/ui/Button.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/model/items/Workshop.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/ui/screens/places/BossCardView.h"
#include "game/ui/windows/TextNotification.h"
#include "game/world/level/Level.h"
#include "tests/journeys/support/Workbench.h"

namespace {

// Handed to ChangeHealth as a change, hence negative, and large enough to end a fight for a hero
// or a boss.
constexpr float deadly = -1e7f;

// A hero who enters boss fights from the hall.
struct Places : Workbench {
  Places() : Workbench({.dungeon = 1, .level = 30}) {}
  void SetUp() override {
    Workbench::SetUp();
    Open("settings_button", "MenuState");
  }

  // Has to be called in the hall. The place may include a child, as in "Craft/Sign", to tap just
  // that part of it.
  void Enter(const std::string& place, const char* state) {
    WaitFor("MenuView/" + place);
    Tap("MenuView/" + place);
    WaitForState(state);
    Play(0.6);
  }
  void BeginFight() {
    Tap("Buttons/Fight");
    WaitForState("GameState", 20);
    Play(1);
  }
  // The hero dies in a fight begun here. "back" is the state that the defeat leads to, such as
  // "MazeState", and differs from place to place.
  void LoseFight(const char* back) {
    BeginFight();
    app::App::Game().Player()->ChangeHealth(deadly);
    WaitFor("DefeatedInterface/Content/Buttons/Back");
    Tap("DefeatedInterface/Content/Buttons/Back");
    WaitForState(back);
    Play(0.6);
  }
  // Only for a fight that is under way, because it goes straight from the level to its boss.
  static void KillBoss() { app::App::Game().Level()->Boss()->ChangeHealth(deadly); }

  // The middle of the path is fixed, so this works for screens that keep their buttons there, as
  // the maze and the portals do.
  static bool Answers(const std::string& screen, const char* button) {
    return Gui().Owner().Find(screen + "/Content/Information/Buttons/" + button)->Need<engine::Button>().Answers();
  }
  static model::Maze& Maze() { return app::Session<model::Maze>(); }
  static model::InvasionPortals& Portals() { return app::Session<model::InvasionPortals>(); }
};

}  // namespace

// Players aim at the name of a place. A toast from the hall must not follow them there.
TEST_F(Places, EachIsEnteredByItsSign) {
  for (const auto& [place, state] : {std::pair{"Craft", "CraftState"},
                                     {"Tower", "TowerState"},
                                     {"Portals", "InvasionPortalsState"},
                                     {"Maze", "MazeState"},
                                     {"Shop", "ShopState"},
                                     {"Arena", "ArenaState"},
                                     {"Wheel", "WheelState"}}) {
    // Sent just before the tap, so that the message is still on its way when the place opens.
    Gui().Notify("told in the hall");
    Enter(std::string(place) + "/Sign", state);
    EXPECT_FALSE(Gui().Owner().GetBelow<ui::TextNotification>()->Running()) << place;
    Open("back_button", "MenuState");
  }
}

TEST_F(Places, TheMazeOpensBossAfterBoss) {
  // The measure for all that follows: the defeat leaves the count alone, the victory takes one
  // token and the Blitz another, which makes two fewer at the end.
  const int tokens = Maze().MazeTokens();
  Enter("Maze", "MazeState");
  TakePicture("maze");
  // The next boss can be looked at, but not fought before the first is beaten. The test then goes
  // back to the one that can.
  Tap("Bosses/Next");
  Play(1);
  TakePicture("maze-locked");
  EXPECT_FALSE(Answers("MazeInterface", "Fight"));
  Tap("Bosses/Previous");
  Play(1);

  LoseFight("MazeState");
  EXPECT_EQ(Maze().MazeTokens(), tokens) << "a defeat costs no token";

  BeginFight();
  KillBoss();
  WaitFor("VictoryInterface/Content/Buttons/Back");
  Play(2);
  TakePicture("maze-victory");
  Press(engine::Key::Enter);
  WaitForState("MazeState");
  Play(0.6);
  TakePicture("maze-second");
  EXPECT_EQ(Maze().MazeTokens(), tokens - 1);
  EXPECT_TRUE(Answers("MazeInterface", "Fight")) << "the next boss can be fought";
  // Blitz needs a boss that has been beaten before, which holds for the previous one but not for
  // this one.
  EXPECT_FALSE(Answers("MazeInterface", "Blitz"));

  Tap("Bosses/Previous");
  Play(1);
  TakePicture("maze-beaten");
  Tap("Buttons/Blitz");
  WaitFor("VictoryInterface/Content/Buttons/Next");
  Play(2);
  TakePicture("maze-skipped");
  Tap("VictoryInterface/Content/Buttons/Next");
  WaitForState("MazeState");
  Play(0.6);
  EXPECT_EQ(Maze().MazeTokens(), tokens - 2);
  Tap("PlayerInterface/Corner");
  WaitForState("MenuState");
}

TEST_F(Places, WhoHasNoRoomForLootIsAskedBeforeHeFights) {
  while (!Hero().Inventory.IsFull()) Find(config::GearTypeEnum::Ring, config::RarityEnum::Common);
  Enter("Maze", "MazeState");

  // The bag is full by now. Cancel has to keep the hero in the maze, and only the second question
  // is agreed to.
  Tap("Buttons/Fight");
  WaitFor("MessageWindowView/Content/Buttons/Cancel");
  Play(0.3);
  TakePicture("maze-full");
  Tap("MessageWindowView/Content/Buttons/Cancel");
  Play(2);
  EXPECT_EQ(app::App::FSM().StateName(), "MazeState");

  Tap("Buttons/Fight");
  WaitFor("MessageWindowView/Content/Buttons/Confirm");
  Play(0.3);
  // Enter is enough to agree here, unlike on the exit screen.
  Press(engine::Key::Enter);
  WaitForState("GameState", 20);
  // "GameState" would also fit a fight in the dungeon, so the type of the location has to show
  // that this one is in the maze.
  EXPECT_NE(dynamic_cast<const config::MazeLocation*>(app::App::Game().Location()), nullptr);
}

TEST_F(Places, WhoWouldLoseHisScrollsIsAskedBeforeHeFights) {
  // A single scroll is enough to be asked. Cancelling in all three places must not cost it, and
  // only the confirmed fight at the end brings the count to 0.
  Hero().CurrentScrolls = 1;
  for (const auto& [place, state, fight] : {std::tuple{"Tower", "TowerState", "TowerInterface/Content/Buttons/Start"},
                                            {"Portals", "InvasionPortalsState", "Buttons/Fight"},
                                            {"Maze", "MazeState", "Buttons/Fight"}}) {
    Enter(place, state);
    Tap(fight);
    WaitFor("MessageWindowView/Content/Buttons/Cancel");
    Tap("MessageWindowView/Content/Buttons/Cancel");
    Play(1);
    EXPECT_EQ(app::App::FSM().StateName(), state);
    Open("back_button", "MenuState");
  }
  EXPECT_GT(Hero().CurrentScrolls, 0);

  Enter("Maze", "MazeState");
  Tap("Buttons/Fight");
  WaitFor("MessageWindowView/Content/Buttons/Confirm");
  Play(0.3);
  TakePicture("maze-scrolls");
  Tap("MessageWindowView/Content/Buttons/Confirm");
  WaitForState("GameState", 20);
  EXPECT_EQ(Hero().CurrentScrolls, 0);
}

TEST_F(Places, BehindThePortalsASlainBossLeavesAReward) {
  Play(0.4);
  TakePicture("hall-portals");
  Enter("Portals", "InvasionPortalsState");
  TakePicture("portals");
  EXPECT_EQ(std::ranges::count_if(engine::World::Current().All<ui::BossCardView>(),
                                  [](auto& card) { return card->Owner().Find("Glow")->Active(); }),
            1)
      << "only the unlocked boss shows its strength";
  BeginFight();
  KillBoss();
  WaitForState("InvasionPortalsState", 20);
  Play(0.6);
  TakePicture("portals-slain");
  Open("back_button", "MenuState");
  EXPECT_TRUE(Gui().Owner().Find("MenuView/Portals/Sign/Badge")->Active()) << "the reward is waiting there";
  TakePicture("hall-reward");
  Enter("Portals", "InvasionPortalsState");
  while (!Hero().Inventory.IsFull()) Find(config::GearTypeEnum::Ring, config::RarityEnum::Common);
  // The bag was filled just before, so taking the reward leads to a question. Cancelling has to
  // leave the reward where it is.
  Tap("Buttons/Take");
  WaitFor("MessageWindowView/Content/Buttons/Cancel");
  Play(0.3);
  TakePicture("portals-full");
  Tap("MessageWindowView/Content/Buttons/Cancel");
  Play(0.3);
  EXPECT_FALSE(Portals().Bosses()[0].RewardTaken);
  // One sold item makes the room that was missing, and the same button now hands out the reward
  // without asking.
  model::Workshop(Hero()).SellItem(Hero().Inventory.Gears().front());
  Tap("Buttons/Take");
  WaitFor("CraftResultView/Content/Agree");
  TakePicture("portals-reward");
  Tap("CraftResultView/Content/Agree");
  Play(0.4);
  EXPECT_FALSE(Answers("InvasionPortalsInterface", "Take"));
  EXPECT_TRUE(Portals().Bosses()[0].RewardTaken);

  // The second boss wins, so there is no reward and no badge in the hall. It can't be fought again
  // in the usual way; only the pursuit leads to another fight, and winning that still counts as
  // slaying the boss.
  Tap("Bosses/Next");
  Play(1);
  LoseFight("InvasionPortalsState");
  TakePicture("portals-escaped");
  Open("back_button", "MenuState");
  EXPECT_FALSE(Gui().Owner().Find("MenuView/Portals/Sign/Badge")->Active());
  Enter("Portals", "InvasionPortalsState");
  EXPECT_FALSE(Answers("InvasionPortalsInterface", "Fight"));
  Tap("Information/Pursuit");
  WaitForState("GameState", 20);
  Play(1);
  KillBoss();
  WaitForState("InvasionPortalsState", 20);
  EXPECT_EQ(Portals().Bosses()[1].Status, model::InvasionPortalsBossInfo::BossStatus::Slayed);
}

TEST_F(Places, OtherBossesComeWithTheDayWhileTheHallStaysOpen) {
  Enter("Portals", "InvasionPortalsState");
  // Moved away from 0, so that the return to the first boss on the next day can be seen.
  Portals().SetLastUnlockedBossIndex(2);
  SetDate(Hero().Context().clock.Time() + std::chrono::days(1));
  Play(0.1);
  EXPECT_EQ(Portals().LastUnlockedBossIndex(), 0) << "also while the player is watching";
  Open("back_button", "MenuState");
  // The visit has to have cleared the flag. If it were still set, the check after the next day
  // would prove nothing.
  ASSERT_FALSE(Portals().HasUnseenBosses);
  SetDate(Hero().Context().clock.Time() + std::chrono::days(1));
  // The hero stays in the hall all the time, so the new day has to be noticed without any screen
  // being opened.
  Play(3600);
  EXPECT_TRUE(Portals().HasUnseenBosses);
}
