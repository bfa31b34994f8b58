/*
 * Shows videos that reward the player, one at a time. Advertisement::Show checks the cooldown, the
 * daily limit and whether a video is loaded, then puts the video into the shared `running`. Update
 * polls it until it is done or has timed out, and End then pays the reward and informs the
 * listeners. Cooldowns are timers of the account, while views are counted in the record of the
 * selected hero.
 */
#include "game/shop/Advertisements.h"

#include <algorithm>
#include <limits>

#include "engine/audio/Audio.h"
#include "game/config/ShopRecords.h"
#include "game/config/Tables.h"
#include "game/foundation/Log.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/Task.h"
#include "game/shop/CurrencyPacks.h"
#include "services/Videos.h"

namespace shop {

namespace {

constexpr float timeout = 60;  // seconds; after that, a video that hasn't reported back counts as not watched

// Does nothing if there is no audio at the moment.
void PauseSound(bool isPaused) {
  if (auto* audio = engine::Audio::Current()) audio->Pause(isPaused);
}

}  // namespace

Advertisement::Advertisement(Advertisements& ads, const config::AdvertisementRow& row)
    : row(row), ads(ads), timer(ads.account.timers.GetOrCreateTimer(row.ID + "_timer")) {
  timer.SetMaxDuration(std::chrono::seconds(row.Cooldown));
}

bool Advertisement::IsAvailable() const {
  return !timer.IsRunning() && ViewsLeft() > 0 && ads.videos.IsVideoAdLoaded();
}

engine::TimeSpan Advertisement::LeftTime() const {
  return timer.IsRunning() ? timer.LeftTime() : engine::TimeSpan();
}

// With 5 views per day and 2 of them used today, 3 are left. A count from another day is ignored
// here, and HandleWatched replaces it at the next view. A limit below 1 means that there is none.
int Advertisement::ViewsLeft() const {
  if (row.ViewsPerDay < 1) return std::numeric_limits<int>::max();
  model::Hero& hero = ads.account.SelectedHero();
  const model::save::DailyAdData* views = hero.Record().adsData.Find(row.ID);
  const bool isCounted = views && views->LastDayAdWatchedTag == hero.Context().Today();
  return row.ViewsPerDay - (isCounted ? views->ViewsCount : 0);
}

void Advertisement::Show(std::function<void()> onWatched) {
  // While a video is running, a second call has no effect: its callback is dropped and
  // onUnavailable isn't raised.
  if (ads.running) return;
  if (!IsAvailable()) return ads.onUnavailable.Raise(*this);
  ads.account.SelectedHero().Context().analytics.ReportEvent("screen_opened",
                                                             {{"screen_id", "WatchVideoAd " + row.ID}});
  Report("started");
  // Set before onStarted is raised, so that a listener that calls Show can't start a second video.
  ads.running.emplace(*this, std::move(onWatched), ads.videos.Show(row.Placement), timeout);
  ads.onStarted.RaiseSafely();
}

void Advertisement::Report(std::string_view event, bool isRewarded) const {
  ads.account.SelectedHero().Context().analytics.ReportEvent(
      "video_ad", {{"video_ad_id", row.ID}, {"video_ad_event", event}, {"video_ad_rewarded", isRewarded}});
}

// Lifts just the cooldown. Views already counted today remain, so the daily limit can still make
// the video unavailable.
void Advertisement::EndCooldown() {
  constexpr engine::TimeSpan noTime{};
  timer.Start(noTime);  // ends immediately
}

// End calls this before the callback given to Show, so the callback already sees the new cooldown
// and view count. The view and any gold go to the hero who is selected when the video ends.
void Advertisement::HandleWatched() {
  model::Hero& hero = ads.account.SelectedHero();
  if (row.Cooldown > 0) timer.Start(std::chrono::seconds(row.Cooldown));
  if (row.ViewsPerDay > 0) {
    const int today = hero.Context().Today();
    model::save::DailyAdData& views = hero.Record().adsData.GetOrCreate(row.ID);
    // The first view on another day starts a new count.
    if (views.LastDayAdWatchedTag != today) views = {.LastDayAdWatchedTag = today};
    ++views.ViewsCount;
    hero.Context().MarkChanged();
  }
  // For other kinds of reward, nothing is paid here. They are up to the callback.
  if (row.Currency == config::VideoReward::Crystals) ads.account.ChangeCrystals(row.Reward, "ad_reward");
  if (row.Currency == config::VideoReward::Gold) hero.ChangeGold(row.Reward, "ad_reward");
  hero.ReportDeed(model::Deed::WatchVideo);
}

// Each Advertisement gets its timer from `account` while it is constructed, so `account` must be
// initialized before them.
Advertisements::Advertisements(model::Account& account, const config::Tables& tables, services::Videos& videos)
    : account(account),
      videos(videos),
      refresh(*this, tables.advertisements.At("shop_refresh_ad")),
      returnSkillPoints(*this, tables.advertisements.At("return_skill_points_ad")),
      resurrection(*this, tables.advertisements.At("resurection_battle_ad")),
      blitz(*this, tables.advertisements.At("blitz_ad")),
      doubleOfflineReward(*this, tables.advertisements.At("double_offline_reward_ad")),
      fightEscapedBoss(*this, tables.advertisements.At("fight_escaped_boss_ad")),
      rouletteSpin(*this, tables.advertisements.At("roulette_spin_ad")),
      arenaFightToken(*this, tables.advertisements.At("fight_arena_token_ad")),
      arenaRefreshToken(*this, tables.advertisements.At("refresh_arena_token_ad")),
      insufficientGold(*this, tables.advertisements.At("insufficient_gold_ad")) {
  // The shop offers the videos that pay crystals or gold themselves. The members above are looked
  // up by id, because other parts of the game ask for them directly.
  for (const auto& [id, map] : tables.advertisements) {
    const bool isInShop = map.Currency == config::VideoReward::Crystals || map.Currency == config::VideoReward::Gold;
    if (isInShop) shop.emplace_back(*this, map);
  }
}

// Otherwise, the sound would stay paused after a video that End never gets to finish.
Advertisements::~Advertisements() {
  if (running) PauseSound(false);
}

void Advertisements::Update(float delta) {
  if (!running) return;
  running->timeout -= delta;
  // Must return before the sound is paused again, because End has just resumed it.
  if (running->video.Done() || running->timeout <= 0) return End();
  PauseSound(true);  // every time, because returning from another window resumes it
}

// Returns the first match in the order of the table, or nullptr if no video in the shop pays this.
Advertisement* Advertisements::FindPaying(config::VideoReward reward) {
  const auto found = std::ranges::find(shop, reward, [](const Advertisement& ad) { return ad.row.Currency; });
  return found == shop.end() ? nullptr : &*found;
}

Advertisement* Advertisements::FindInPlaceOf(const CurrencyPack& pack) {
  // For crystals, there is only a video that pays a few of them, whatever the pack contains.
  if (pack.currency == config::PackCurrency::Crystal) return FindPaying(config::VideoReward::Crystals);

  // For gold, the video pays as much as the pack contains. So there is none in place of expensive packs.
  constexpr int highestPrice = 5;  // in crystals
  // A pack for 5 crystals still has a video, one for 6 doesn't.
  return pack.price <= highestPrice ? &insufficientGold : nullptr;
}

void Advertisements::End() {
  // `running` is emptied before anybody is informed, so that a listener or the callback can show
  // the next video straight away. Show would ignore the call otherwise. The local copy keeps the
  // callback and the result until the end.
  const Running ended = std::move(*running);
  running.reset();
  PauseSound(false);
  onEnded.RaiseSafely();

  // The operation only succeeds if there is an answer: whether the player has watched the video to the end.
  const bool hasAnswer = ended.video.Succeeded();
  // Value is only read after a success. A video that was closed early has an answer too, but it is
  // false: there is no reward, and onUnavailable isn't raised either.
  const bool wasWatched = hasAnswer && ended.video.Value();
  ended.ad.Report("ended", wasWatched);
  if (wasWatched) {
    ended.ad.HandleWatched();
    if (ended.onWatched) ended.onWatched();
  }
  if (!hasAnswer) {
    // Update also ends a video that isn't done, but only when its time has run out. There is no
    // error to log then.
    const bool hasTimedOut = !ended.video.Done();
    LOG_RELEASE_INFO("The video for {} failed: {}", ended.ad.row.ID, hasTimedOut ? "timeout" : ended.video.Error());
    onUnavailable.Raise(ended.ad);
  }
}

}  // namespace shop
