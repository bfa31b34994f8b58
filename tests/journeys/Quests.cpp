/*
 * Plays through the quest screen by tapping, dragging and waiting, then checks which labels and
 * buttons are shown. Progress is set up directly through Hero(), the saved record or the clock,
 * instead of being earned in play. The screen catches up while frames run, so a change is followed
 * by a short Play or a WaitFor before anything is checked. Journeys that look for a quest by name
 * or id fix the date first, because the selection depends on the weekday.
 */
#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/config/Tables.h"
#include "game/model/account/SavedGame.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/DailyQuests.h"
#include "game/ui/windows/Window.h"
#include "tests/journeys/support/Journey.h"

struct Quests : Journey {
  // Empty options start the game without a hero, so a journey has to create one itself or call a
  // helper such as EnterHall first.
  Quests() : Journey({}) {}

  // Compares the whole text, and skips labels whose owner is inactive because closed windows may
  // still hold them. Position isn't checked, so an active label that is scrolled out of view
  // counts too.
  static bool IsTextShown(std::string_view text) {
    return std::ranges::any_of(engine::World::Current().All<engine::Label>(),
                               [&](const auto* label) { return label->Owner().Active() && label->Text() == text; });
  }

  // The text on the button that leads to a quest, such as "Go". Empty if the quest isn't in the list.
  static std::string WayTo(std::string_view quest) {
    for (const auto* title : engine::World::Current().All<engine::Label>()) {
      // Title and button belong to the same row, so the path goes up to the parent and down again.
      // The first active match wins, which requires that no other visible label has the same text
      // as the quest.
      if (title->Owner().Active() && title->Text() == quest)
        return title->Owner().Parent()->Child("Go/Text").Need<engine::Label>().Text();
    }
    return "";
  }

  // Also claims their rewards.
  static void FinishAchievements() {
    std::map<config::TaskIDs, int> levels;
    // The table has one row per level, so a task with three rows ends up with 3, and paid = 3
    // below means that each of its levels has been claimed.
    for (const auto& level : app::App::Service<config::Tables>().achievementsLevels) ++levels[level.TaskId];
    auto& achievements = Hero().Record().progress.achievements;
    // Existing entries go first, otherwise a task with progress would be listed twice.
    achievements.clear();
    for (const auto& [kind, count] : levels) achievements.push_back({.id = static_cast<int>(kind), .paid = count});
    Hero().Context().MarkChanged();
  }
};

TEST_F(Quests, CompletedQuestsPayRewards) {
  WaitForState("CharacterSelectionState");
  Play(1);
  Press(engine::Key::Enter);
  Play(1);
  Type("Tester");
  Tap("HeroNameWindow/Content/Buttons/Continue");
  WaitForState("MenuState");
  Play(0.6);
  TakeScreenshots("hall-quests");
  Tap("ScreenFrame/Settings");
  Play(0.3);
  // Settings is deliberately still open here, as the check below is about switching directly from
  // one screen to the other.
  Tap("ScreenFrame/Quests");
  WaitFor("Tabs/Achievements");
  EXPECT_FALSE(engine::FindShown("SettingsScreen/Content")) << "it would be visible between the panels";
  TakeScreenshots("quests");
  // Read before claiming, so that the check holds for whatever amount the quest pays.
  const int crystals = app::App::SavedGame().Account().Crystals();
  WaitFor("Things/Row/Claim");
  Tap("Things/Row/Claim");
  Play(0.2);
  EXPECT_GT(app::App::SavedGame().Account().Crystals(), crystals) << "the quest for signing in pays crystals";

  using enum model::Deed;
  // Twenty of each deed is enough to finish the remaining quests, which the claim of the final
  // quest below depends on.
  for (const model::Deed deed : {Craft, Recycle, Buy, Sharpen, ImproveGem, RefreshMarket, WatchVideo})
    Hero().ReportDeed(deed, 20);
  Play(0.2);
  Tap("Content/FinalQuest/Claim");
  Play(0.2);
  TakeScreenshots("quests-done");
  EXPECT_EQ(engine::FindShown("Content/FinalQuest/Claim/Text")->Need<engine::Label>().Text(), "Done");

  app::App::Service<app::Gates>().Set(app::Feature::Maze, false);  // as before the lesson on the maze
  Tap("Tabs/Achievements");
  Play(0.2);
  TakeScreenshots("achievements");
  // Scrolls down the list: the pointer moves by 380, and the check of the position asks for more
  // than 100 to leave room for scaling and inertia.
  Drag({400, 180}, {400, 560});
  TakeScreenshots("achievements-later");
  EXPECT_TRUE(IsTextShown("From level 25")) << "the achievement for a boss in the maze is still locked";
  // This reference is read again after the window has been closed and reopened, so it relies on
  // the window keeping its list object.
  const auto& list = engine::FindShown("Content/Main/List")->Need<engine::ScrollRect>();
  EXPECT_GT(list.Position(), 100);
  Tap("Content/Close");
  WaitFor("HallScreen/Battle");
  Play(0.5);
  Tap("ScreenFrame/Quests");
  WaitFor("Tabs/Achievements");
  EXPECT_LT(list.Position(), 10) << "claimable ones are at the top";
}

TEST_F(Quests, PlayersWhoClaimOneRewardAfterTheOtherDontLeaveForAnotherQuest) {
  EnterHall();
  using enum model::Deed;
  for (const model::Deed deed : {Craft, Recycle, Buy, Sharpen, ImproveGem, RefreshMarket, WatchVideo})
    Hero().ReportDeed(deed, 20);
  WaitFor("ScreenFrame/Quests");
  Tap("ScreenFrame/Quests");
  WaitFor("Things/Row/Claim");
  Play(0.5);
  // The place is remembered because the button disappears with the last reward, while the taps
  // have to go on hitting the same spot.
  const engine::Vector3 corner = engine::FindShown("Things/Row/Claim")->Need<engine::Element>().Corners()[0];
  // Ten taps: seven in quick succession, then three at half a second. Once the rewards run out,
  // some of them land where a Go button now is, and these mustn't leave the screen.
  for (const double pause : {0.1, 0.1, 0.1, 0.1, 0.1, 0.1, 0.1, 0.5, 0.5, 0.5}) {
    Tap(engine::Vector2{corner.x + 20, corner.y + 20});
    Play(pause);
  }
  EXPECT_FALSE(engine::FindShown("Things/Row/Claim"));
  ASSERT_TRUE(engine::FindShown("Things/Row/Go"));
  // A deliberate tap still has to work, so the protection against hasty taps must end by itself.
  Tap("Things/Row/Go");
  Play(0.5);
  EXPECT_FALSE(engine::FindShown("Things/Row/Go"));
}

TEST_F(Quests, NewQuestsNoticeThatThePlayerIsAlreadyInTheHall) {
  const engine::DateTime noon(2026, 5, 5, 12);
  SetDate(noon);
  EnterHall();
  WaitFor("ScreenFrame/Quests");
  Tap("ScreenFrame/Quests");
  WaitFor("Things/Row/Claim");
  Tap("Things/Row/Claim");  // the reward for coming to the hall
  Play(0.2);
  EXPECT_FALSE(engine::FindShown("Things/Row/Claim"));

  // Noon plus 13 hours is 01:00 on the next day, and plus 25 hours is 13:00. The quests outlast
  // midnight but not the second step.
  SetDate(noon + std::chrono::hours(13));  // a new day begins, which the hall notices by itself
  Play(0.2);
  EXPECT_FALSE(engine::FindShown("Things/Row/Claim")) << "these are still the same quests";
  SetDate(noon + std::chrono::hours(25));  // they have expired
  Play(0.2);
  // The player hasn't left the hall in between, so the new quest for coming there must complete
  // without another arrival.
  EXPECT_TRUE(engine::FindShown("Things/Row/Claim"));
}

TEST_F(Quests, FinishedAchievementsLeaveAMessage) {
  EnterHall();
  FinishAchievements();
  WaitFor("ScreenFrame/Quests");
  Tap("ScreenFrame/Quests");
  WaitFor("Tabs/Achievements");
  const char* message = "TasksScreen/Content/Main/Nothing";
  EXPECT_FALSE(engine::FindShown(message)) << "there are still quests";
  Tap("Tabs/Achievements");
  Play(0.2);
  TakeScreenshots("achievements-done");
  EXPECT_TRUE(engine::FindShown(message));
}

// The hero may fight on in the dungeon while the player reads the list.
TEST_F(Quests, NewLevelUnlocksTheWayToAQuest) {
  SetDate({2026, 5, 5, 12});  // Tuesdays have both quests
  EnterHall();
  WaitFor("ScreenFrame/Quests");
  Tap("ScreenFrame/Quests");
  WaitFor("Tabs/Achievements");
  Drag({400, 180}, {400, 560});
  // The levels ascend, so experience only grows during the loop. The window stays open throughout,
  // which means that the rows must update themselves.
  constexpr std::pair<const char*, int> quests[] = {{"Public Opinion", 12},  // to fight in the arena
                                                    {"Pressure", 25}};       // to upgrade gems
  for (const auto& [quest, level] : quests) {
    const int experience = static_cast<int>(Hero().Context().tables.levelingExperience.At(level));
    // One point below the threshold: for level 12, the hero is still at level 11 and the button
    // names the level. The missing point then turns it into "Go".
    Hero().SetExperience(experience - 1);
    Play(0.2);
    EXPECT_EQ(WayTo(quest), fmt::format("From level {}", level));
    Hero().SetExperience(experience);
    Play(0.2);
    EXPECT_EQ(WayTo(quest), "Go");
  }
}

TEST_F(Quests, NobodyIsSentToSharpenTheSharpestGear) {
  SetDate({2026, 5, 4, 12});  // Mondays have this quest
  EnterHall();
  WaitFor("ScreenFrame/Quests");
  Tap("ScreenFrame/Quests");
  WaitFor("Tabs/Achievements");
  const auto wayAt = [this](int sharpness) {
    // Each piece gets the same sharpness, so no blunter one can keep the quest possible.
    for (const auto& [type, slot] : Hero().equipment.Cells()) Hero().equipment.At(type).sharpness.SetValue(sharpness);
    Play(0.2);
    return WayTo("Whetstone");
  };
  // Level 22 lies between the two cases: it suffices at sharpness 6, whereas going on from 7 takes
  // level 24.
  Hero().SetExperience(static_cast<int>(Hero().Context().tables.levelingExperience.At(22)));
  EXPECT_EQ(wayAt(6), "Go");
  EXPECT_EQ(wayAt(7), "From level 24");
  EXPECT_EQ(wayAt(app::App::Service<config::Tables>().sharpening.MaxSharpness()), "") << "it can never be done again";
}

TEST_F(Quests, RestockWhileTheGameWasClosedCountsForItsQuest) {
  const engine::DateTime wednesday(2026, 5, 6, 12);  // Wednesdays have this quest
  SetDate(wednesday);
  EnterLocation();
  // Looks up the session on each call, so it also works after the restart. A missing quest gives
  // -1 and can't be mistaken for one without progress.
  const auto restocks = [] {
    const auto quests = app::Session<model::DailyQuests>().GetDailyQuests();
    const auto quest = std::ranges::find(quests, config::TaskIDs::RefreshMarketNTimes, &model::Task::taskId);
    return quest == quests.end() ? -1 : quest->completed;
  };
  EXPECT_EQ(restocks(), 0) << "the first goods don't count as a restock";

  Quit();
  // Exactly a week later is a Wednesday again, so the same quest is on offer. The date changes
  // between Quit and Restart so that the running game doesn't see it pass.
  SetDate(wednesday + std::chrono::days(7));
  Restart();
  WaitForState("MenuState");
  EXPECT_EQ(restocks(), 1);
}
