#include "game/shop/Advertisements.h"

#include <algorithm>
#include <limits>

#include "engine/audio/Audio.h"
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

constexpr float patience = 60;  // seconds; after that, a video that hasn't reported back counts as not watched

void HoldSound(bool isHeld) {
  if (auto* audio = engine::Audio::Current()) audio->Pause(isHeld);
}

}  // namespace

Advertisement::Advertisement(Advertisements& all, const config::AdvertisementMap& map)
    : Map(map), all(all), timer(all.account.Timers.GetOrCreateTimer(map.ID + "_timer")) {
  timer.Limit(std::chrono::seconds(map.Cooldown));
}

bool Advertisement::IsAvailable() const {
  return !timer.IsRunning() && ViewsLeft() > 0 && all.videos.IsVideoAdLoaded();
}

engine::TimeSpan Advertisement::LeftTime() const {
  return timer.IsRunning() ? timer.LeftTime() : engine::TimeSpan();
}

int Advertisement::ViewsLeft() const {
  if (Map.ViewsPerDay < 1) return std::numeric_limits<int>::max();
  model::Character& hero = all.account.GetSelectedCharacter();
  const model::save::DailyAdData* views = hero.Record().AdsData.Find(Map.ID);
  const bool isCounted = views && views->LastDayAdWatchedTag == hero.Context().Today();
  return Map.ViewsPerDay - (isCounted ? views->ViewsCount : 0);
}

void Advertisement::Show(std::function<void()> onWatched) {
  if (all.running) return;
  if (!IsAvailable()) return all.OnUnavailable.Raise(*this);
  HoldSound(true);
  all.account.GetSelectedCharacter().Context().analytics.Did("screen_opened",
                                                             {{"screen_id", "WatchVideoAd " + Map.ID}});
  Report("started", false);
  all.running.emplace(*this, std::move(onWatched), all.videos.Show(Map.Placement), patience);
}

void Advertisement::Report(std::string_view event, bool isRewarded) const {
  all.account.GetSelectedCharacter().Context().analytics.Did(
      "video_ad", {{"video_ad_id", Map.ID}, {"video_ad_event", event}, {"video_ad_rewarded", isRewarded}});
}

void Advertisement::ResetTimer() {
  timer.Start({});
}

void Advertisement::Watched() {
  model::Character& hero = all.account.GetSelectedCharacter();
  if (Map.Cooldown > 0) timer.Start(std::chrono::seconds(Map.Cooldown));
  if (Map.ViewsPerDay > 0) {
    const int today = hero.Context().Today();
    model::save::DailyAdData& views = hero.Record().AdsData.GetOrCreate(Map.ID);
    if (views.LastDayAdWatchedTag != today) views = {.LastDayAdWatchedTag = today};
    ++views.ViewsCount;
    hero.Context().Changed();
  }
  if (Map.Currency == config::AdvertismentCurrency::Crystals) all.account.ChangeHard(Map.Reward, "ad_reward");
  if (Map.Currency == config::AdvertismentCurrency::Gold) hero.ChangeSoft(Map.Reward, "ad_reward");
  hero.Did(model::Deed::WatchVideo);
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
    const bool pays =
        map.Currency == config::AdvertismentCurrency::Crystals || map.Currency == config::AdvertismentCurrency::Gold;
    if (pays) Shop.emplace_back(*this, map);
  }
}

Advertisements::~Advertisements() {
  if (running) HoldSound(false);
}

void Advertisements::Update(float delta) {
  if (!running) return;
  running->patience -= delta;
  if (running->video.Done() || running->patience <= 0) End();
}

Advertisement* Advertisements::FindPaying(config::AdvertismentCurrency reward) {
  const auto found = std::ranges::find(Shop, reward, [](const Advertisement& place) { return place.Map.Currency; });
  return found == Shop.end() ? nullptr : &*found;
}

Advertisement* Advertisements::FindInPlaceOf(const CurrencyPack& pack) {
  constexpr int tooDear = 6;  // crystals
  if (pack.TypeItem == config::ShopItemMapType::Gold) return pack.Price < tooDear ? &InsufficientGold : nullptr;
  return FindPaying(config::AdvertismentCurrency::Crystals);
}

void Advertisements::End() {
  const Running ended = std::move(*running);
  running.reset();
  HoldSound(false);
  ended.place.Report("ended", ended.video.Succeeded() && ended.video.Value());
  if (!ended.video.Succeeded()) {
    LOG_RELEASE_INFO("The video for {} failed: {}", ended.place.Map.ID,
                     ended.video.Done() ? ended.video.Error() : "no answer");
    return OnUnavailable.Raise(ended.place);
  }
  if (!ended.video.Value()) return;
  ended.place.Watched();
  ended.onWatched();
}

}  // namespace shop
