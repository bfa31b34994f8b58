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

void PauseSound(bool isPaused) {
  if (auto* audio = engine::Audio::Current()) audio->Pause(isPaused);
}

}  // namespace

Advertisement::Advertisement(Advertisements& ads, const config::AdvertisementRow& row)
    : Row(row), ads(ads), timer(ads.account.Timers.GetOrCreateTimer(row.ID + "_timer")) {
  timer.SetMaxDuration(std::chrono::seconds(row.Cooldown));
}

bool Advertisement::IsAvailable() const {
  return !timer.IsRunning() && ViewsLeft() > 0 && ads.videos.IsVideoAdLoaded();
}

engine::TimeSpan Advertisement::LeftTime() const {
  return timer.IsRunning() ? timer.LeftTime() : engine::TimeSpan();
}

int Advertisement::ViewsLeft() const {
  if (Row.ViewsPerDay < 1) return std::numeric_limits<int>::max();
  model::Hero& hero = ads.account.SelectedHero();
  const model::save::DailyAdData* views = hero.Record().AdsData.Find(Row.ID);
  const bool isCounted = views && views->LastDayAdWatchedTag == hero.Context().Today();
  return Row.ViewsPerDay - (isCounted ? views->ViewsCount : 0);
}

void Advertisement::Show(std::function<void()> onWatched) {
  if (ads.running) return;
  if (!IsAvailable()) return ads.OnUnavailable.Raise(*this);
  ads.account.SelectedHero().Context().analytics.ReportEvent("screen_opened",
                                                             {{"screen_id", "WatchVideoAd " + Row.ID}});
  Report("started");
  ads.running.emplace(*this, std::move(onWatched), ads.videos.Show(Row.Placement), timeout);
  ads.OnStarted.RaiseSafely();
}

void Advertisement::Report(std::string_view event, bool isRewarded) const {
  ads.account.SelectedHero().Context().analytics.ReportEvent(
      "video_ad", {{"video_ad_id", Row.ID}, {"video_ad_event", event}, {"video_ad_rewarded", isRewarded}});
}

void Advertisement::EndCooldown() {
  constexpr engine::TimeSpan noTime{};
  timer.Start(noTime);  // ends immediately
}

void Advertisement::HandleWatched() {
  model::Hero& hero = ads.account.SelectedHero();
  if (Row.Cooldown > 0) timer.Start(std::chrono::seconds(Row.Cooldown));
  if (Row.ViewsPerDay > 0) {
    const int today = hero.Context().Today();
    model::save::DailyAdData& views = hero.Record().AdsData.GetOrCreate(Row.ID);
    if (views.LastDayAdWatchedTag != today) views = {.LastDayAdWatchedTag = today};
    ++views.ViewsCount;
    hero.Context().MarkChanged();
  }
  if (Row.Currency == config::VideoReward::Crystals) ads.account.ChangeCrystals(Row.Reward, "ad_reward");
  if (Row.Currency == config::VideoReward::Gold) hero.ChangeGold(Row.Reward, "ad_reward");
  hero.ReportDeed(model::Deed::WatchVideo);
}

Advertisements::Advertisements(model::Account& account, const config::Tables& tables, services::Videos& videos)
    : account(account),
      videos(videos),
      Refresh(*this, tables.Advertisements.At("shop_refresh_ad")),
      ReturnSkillPoints(*this, tables.Advertisements.At("return_skill_points_ad")),
      Resurrection(*this, tables.Advertisements.At("resurection_battle_ad")),
      Blitz(*this, tables.Advertisements.At("blitz_ad")),
      DoubleOfflineReward(*this, tables.Advertisements.At("double_offline_reward_ad")),
      FightEscapedBoss(*this, tables.Advertisements.At("fight_escaped_boss_ad")),
      RouletteSpin(*this, tables.Advertisements.At("roulette_spin_ad")),
      ArenaFightToken(*this, tables.Advertisements.At("fight_arena_token_ad")),
      ArenaRefreshToken(*this, tables.Advertisements.At("refresh_arena_token_ad")),
      InsufficientGold(*this, tables.Advertisements.At("insufficient_gold_ad")) {
  for (const auto& [id, map] : tables.Advertisements) {
    const bool isInShop = map.Currency == config::VideoReward::Crystals || map.Currency == config::VideoReward::Gold;
    if (isInShop) Shop.emplace_back(*this, map);
  }
}

Advertisements::~Advertisements() {
  if (running) PauseSound(false);
}

void Advertisements::Update(float delta) {
  if (!running) return;
  running->timeout -= delta;
  if (running->video.Done() || running->timeout <= 0) return End();
  PauseSound(true);  // every time, because returning from another window resumes it
}

Advertisement* Advertisements::FindPaying(config::VideoReward reward) {
  const auto found = std::ranges::find(Shop, reward, [](const Advertisement& ad) { return ad.Row.Currency; });
  return found == Shop.end() ? nullptr : &*found;
}

Advertisement* Advertisements::FindInPlaceOf(const CurrencyPack& pack) {
  // For crystals, there is only a video that pays a few of them, whatever the pack contains.
  if (pack.Currency == config::PackCurrency::Crystal) return FindPaying(config::VideoReward::Crystals);

  // For gold, the video pays as much as the pack contains. So there is none in place of expensive packs.
  constexpr int highestPrice = 5;  // in crystals
  return pack.Price <= highestPrice ? &InsufficientGold : nullptr;
}

void Advertisements::End() {
  const Running ended = std::move(*running);
  running.reset();
  PauseSound(false);
  OnEnded.RaiseSafely();

  // The operation only succeeds if there is an answer: whether the player has watched the video to the end.
  const bool hasAnswer = ended.video.Succeeded();
  const bool wasWatched = hasAnswer && ended.video.Value();
  ended.ad.Report("ended", wasWatched);
  if (wasWatched) {
    ended.ad.HandleWatched();
    if (ended.onWatched) ended.onWatched();
  }
  if (!hasAnswer) {
    const bool hasTimedOut = !ended.video.Done();
    LOG_RELEASE_INFO("The video for {} failed: {}", ended.ad.Row.ID, hasTimedOut ? "timeout" : ended.video.Error());
    OnUnavailable.Raise(ended.ad);
  }
}

}  // namespace shop
