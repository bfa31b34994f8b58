#include "game/shop/Advertisements.h"

#include <algorithm>
#include <limits>

#include "engine/audio/Audio.h"
#include "game/config/ShopRecords.h"
#include "game/config/StuffTables.h"
#include "game/foundation/Log.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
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

Advertisement::Advertisement(Advertisements& ads, const config::AdvertisementMap& map)
    : Map(map), ads(ads), timer(ads.account.Timers.GetOrCreateTimer(map.ID + "_timer")) {
  timer.SetMaxDuration(std::chrono::seconds(map.Cooldown));
}

bool Advertisement::IsAvailable() const {
  return !timer.IsRunning() && ViewsLeft() > 0 && ads.videos.IsVideoAdLoaded();
}

engine::TimeSpan Advertisement::LeftTime() const {
  return timer.IsRunning() ? timer.LeftTime() : engine::TimeSpan();
}

int Advertisement::ViewsLeft() const {
  if (Map.ViewsPerDay < 1) return std::numeric_limits<int>::max();
  model::Character& hero = ads.account.GetSelectedCharacter();
  const model::save::DailyAdData* views = hero.Record().AdsData.Find(Map.ID);
  const bool isCounted = views && views->LastDayAdWatchedTag == hero.Context().Today();
  return Map.ViewsPerDay - (isCounted ? views->ViewsCount : 0);
}

void Advertisement::Show(std::function<void()> onWatched) {
  if (ads.running) return;
  if (!IsAvailable()) return ads.OnUnavailable.Raise(*this);
  ads.account.GetSelectedCharacter().Context().analytics.ReportEvent("screen_opened",
                                                                     {{"screen_id", "WatchVideoAd " + Map.ID}});
  Report("started");
  ads.running.emplace(*this, std::move(onWatched), ads.videos.Show(Map.Placement), timeout);
  ads.OnStarted.RaiseSafely();
}

void Advertisement::Report(std::string_view event, bool isRewarded) const {
  ads.account.GetSelectedCharacter().Context().analytics.ReportEvent(
      "video_ad", {{"video_ad_id", Map.ID}, {"video_ad_event", event}, {"video_ad_rewarded", isRewarded}});
}

void Advertisement::EndCooldown() {
  constexpr engine::TimeSpan noTime{};
  timer.Start(noTime);  // ends immediately
}

void Advertisement::HandleWatched() {
  model::Character& hero = ads.account.GetSelectedCharacter();
  if (Map.Cooldown > 0) timer.Start(std::chrono::seconds(Map.Cooldown));
  if (Map.ViewsPerDay > 0) {
    const int today = hero.Context().Today();
    model::save::DailyAdData& views = hero.Record().AdsData.GetOrCreate(Map.ID);
    if (views.LastDayAdWatchedTag != today) views = {.LastDayAdWatchedTag = today};
    ++views.ViewsCount;
    hero.Context().MarkChanged();
  }
  if (Map.Currency == config::AdvertismentCurrency::Crystals) ads.account.ChangeHard(Map.Reward, "ad_reward");
  if (Map.Currency == config::AdvertismentCurrency::Gold) hero.ChangeSoft(Map.Reward, "ad_reward");
  hero.ReportDeed(model::Deed::WatchVideo);
}

Advertisements::Advertisements(model::Player& account, const config::StuffTables& stuff, services::Videos& videos)
    : account(account),
      videos(videos),
      Refresh(*this, stuff.Advertisements.At("shop_refresh_ad")),
      ReturnSkillPoints(*this, stuff.Advertisements.At("return_skill_points_ad")),
      Resurrection(*this, stuff.Advertisements.At("resurection_battle_ad")),
      Blitz(*this, stuff.Advertisements.At("blitz_ad")),
      DoubleOfflineReward(*this, stuff.Advertisements.At("double_offline_reward_ad")),
      FightEscapedBoss(*this, stuff.Advertisements.At("fight_escaped_boss_ad")),
      RouletteSpin(*this, stuff.Advertisements.At("roulette_spin_ad")),
      ArenaFightToken(*this, stuff.Advertisements.At("fight_arena_token_ad")),
      ArenaRefreshToken(*this, stuff.Advertisements.At("refresh_arena_token_ad")),
      InsufficientGold(*this, stuff.Advertisements.At("insufficient_gold_ad")) {
  for (const auto& [id, map] : stuff.Advertisements) {
    const bool isInShop =
        map.Currency == config::AdvertismentCurrency::Crystals || map.Currency == config::AdvertismentCurrency::Gold;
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

Advertisement* Advertisements::FindPaying(config::AdvertismentCurrency reward) {
  const auto found = std::ranges::find(Shop, reward, [](const Advertisement& ad) { return ad.Map.Currency; });
  return found == Shop.end() ? nullptr : &*found;
}

Advertisement* Advertisements::FindInPlaceOf(const CurrencyPack& pack) {
  // For crystals, there is only a video that pays a few of them, whatever the pack contains.
  if (pack.TypeItem == config::ShopItemMapType::Crystal) return FindPaying(config::AdvertismentCurrency::Crystals);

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
    ended.onWatched();
  }
  if (!hasAnswer) {
    const bool hasTimedOut = !ended.video.Done();
    LOG_RELEASE_INFO("The video for {} failed: {}", ended.ad.Map.ID, hasTimedOut ? "timeout" : ended.video.Error());
    OnUnavailable.Raise(ended.ad);
  }
}

}  // namespace shop
