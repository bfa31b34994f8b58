/*
 * Checks when videos are rewarded, how cooldowns, daily limits and clock changes affect them, and
 * what happens to sound meanwhile. LocalVideos plays the part of the video provider and ends each
 * video with the result that the test has chosen. Two kinds of time are kept apart: Watch advances
 * the running video by seconds, while Wait moves the clock of the context, on which cooldowns and
 * daily limits depend.
 */
#include "game/config/ShopRecords.h"
#include "game/shop/Advertisements.h"

#include <gtest/gtest.h>

#include "engine/audio/Audio.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Folders.h"
#include "game/model/account/Account.h"
#include "services/Videos.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

using services::SimulatedResult;

namespace {

struct AdvertisementsTest : testing::Test {
  // A hero has to be selected, since gold from videos goes to the selected one.
  AdvertisementsTest() {
    account.AddHero("dwarf_male", "Borin", {});
    account.SelectHero("dwarf_male");
  }

  // Returns how often the reward was earned.
  int Watch(shop::Advertisement& video, SimulatedResult result = SimulatedResult::Yes) {
    // Counts the calls instead of noting whether there was one, so a reward that is granted twice
    // shows up as 2.
    int earned = 0;
    local.result = result;
    video.Show([&] { ++earned; });
    for (int second = 0; second < 61; ++second) {  // the game gives up after a minute
      local.Update();
      videos.Update(1);
    }
    return earned;
  }
  // Timers are serviced right after the clock has moved, so the effect is visible on return. A
  // negative span sets the clock back.
  void Wait(engine::TimeSpan span) {
    context.now = context.now + span;
    account.timers.Service();
  }

  TestContext context{GameTables()};
  model::Account account{context};
  services::LocalVideos local;
  shop::Advertisements videos{account, GameTables(), local};
  int unavailable = 0;
  // Declared last, so it is destroyed first, while the videos that it listens to still exist.
  engine::Connection connection = videos.onUnavailable.Connect([this] { ++unavailable; });
};

}  // namespace

TEST_F(AdvertisementsTest, OnlyCompletedVideosAreRewarded) {
  EXPECT_EQ(Watch(videos.blitz, SimulatedResult::No), 0);
  EXPECT_EQ(unavailable, 0) << "no message for players who closed the video themselves";
  EXPECT_EQ(Watch(videos.blitz, SimulatedResult::Fail), 0);
  EXPECT_EQ(Watch(videos.blitz, SimulatedResult::Never), 0);
  // One message for the failed video and one for the video that never answered; the one that the
  // player closed adds none.
  EXPECT_EQ(unavailable, 2);
  EXPECT_EQ(Watch(videos.blitz), 1) << "it stays available after a failure";
}

TEST_F(AdvertisementsTest, SoundStaysPausedUntilTheVideoEnds) {
  engine::Audio audio(engine::ContentFolder(), engine::AudioOutput::None);
  engine::AudioSource source;
  source.Play("button");
  local.result = SimulatedResult::Never;
  videos.blitz.Show([] {});
  videos.Update(1);
  // Returning from another window resumes the sound in the middle of the video, so the next update
  // has to pause it again.
  audio.Pause(false);  // the player has been in another window
  videos.Update(1);
  // Five seconds are enough for this sound to end if it is playing, as the last check shows. That
  // it still has its voice proves the pause.
  audio.Update(5);
  EXPECT_EQ(audio.VoiceCount(), 1u) << "a paused sound doesn't end";
  local.result = SimulatedResult::Yes;
  local.Update();
  videos.Update(1);
  audio.Update(5);
  EXPECT_EQ(audio.VoiceCount(), 0u) << "it has continued";
}

TEST_F(AdvertisementsTest, EachVideoHasItsOwnCooldown) {
  ASSERT_EQ(Watch(videos.blitz), 1);
  EXPECT_EQ(Watch(videos.blitz), 0);
  EXPECT_EQ(Watch(videos.refresh), 1) << "each has its own cooldown";
  Wait(std::chrono::seconds(videos.blitz.row.Cooldown));
  EXPECT_EQ(Watch(videos.blitz), 1);
}

TEST_F(AdvertisementsTest, SomeVideosHaveADailyLimit) {
  const int views = videos.rouletteSpin.row.ViewsPerDay;
  // No waiting in between: this video is limited by its number of views, not by a cooldown.
  for (int i = 0; i < views; ++i) EXPECT_EQ(Watch(videos.rouletteSpin), 1);
  EXPECT_EQ(Watch(videos.rouletteSpin), 0);
  Wait(std::chrono::days(1));
  EXPECT_EQ(videos.rouletteSpin.ViewsLeft(), views);
}

TEST_F(AdvertisementsTest, WrongClockDoesntBlockVideos) {
  // Videos are watched while the clock is ahead, which leaves times in the future once it is set
  // right. One normal cooldown must then be enough, not 3 or 1000 days, and the daily views must
  // be back in full.
  for (const int days : {3, 1000}) {
    Wait(std::chrono::days(days));
    EXPECT_EQ(Watch(videos.blitz), 1);
    EXPECT_EQ(Watch(videos.rouletteSpin), 1);
    Wait(-std::chrono::days(days));
    Wait(std::chrono::seconds(videos.blitz.row.Cooldown));
    EXPECT_TRUE(videos.blitz.IsAvailable()) << days;
    EXPECT_EQ(videos.rouletteSpin.ViewsLeft(), videos.rouletteSpin.row.ViewsPerDay);
  }
}

TEST_F(AdvertisementsTest, ShopVideosGrantCrystalsAndGold) {
  // There is no video for gold in the game's own tables, but there may be one in those from a game server.
  static const config::AdvertisementRow gold{.ID = "gold", .Currency = config::VideoReward::Gold, .Reward = 500};
  videos.shop.emplace_back(videos, gold);
  for (shop::Advertisement& video : videos.shop) EXPECT_EQ(Watch(video), 1);
  // The balances start at zero, so equality with a single reward also shows that each currency was
  // paid out exactly once.
  EXPECT_EQ(account.Crystals(), videos.FindPaying(config::VideoReward::Crystals)->row.Reward);
  EXPECT_EQ(account.SelectedHero().Gold(), videos.FindPaying(config::VideoReward::Gold)->row.Reward);
}
