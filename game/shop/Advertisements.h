#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Operation.h"
#include "game/config/Currency.h"

namespace config {
struct AdvertisementRow;
struct Tables;
}  // namespace config
namespace model {
class Account;
class SavedTimer;
}  // namespace model
namespace services {
class Videos;
}

namespace shop {

class Advertisements;
struct CurrencyPack;

// A place in the game where the player can watch a video for a reward. Limited by a cooldown or by the number of views
// per day.
class Advertisement {
 public:
  Advertisement(Advertisements& ads, const config::AdvertisementRow& row);

  const config::AdvertisementRow& row;
  bool IsAvailable() const;
  engine::TimeSpan LeftTime() const;  // of the cooldown
  int ViewsLeft() const;              // today
  // Calls `onWatched` only if the video was watched to the end. Raises `onUnavailable` if there is no video.
  void Show(std::function<void()> onWatched = {});
  void EndCooldown();

 private:
  friend Advertisements;
  void HandleWatched();
  void Report(std::string_view event, bool isRewarded = false) const;

  Advertisements& ads;
  model::SavedTimer& timer;
};

// All places for video ads. Only one video runs at a time. Until it has ended, the game is muted, and the player can't
// do anything else.
class Advertisements {
  // Declared first, because the advertisements below use them when they are created.
  model::Account& account;
  services::Videos& videos;

 public:
  Advertisements(model::Account& account, const config::Tables& tables, services::Videos& videos);
  ~Advertisements();
  void Update(float delta);  // call every frame, in real time: the run is paused in the meantime

  Advertisement refresh, returnSkillPoints, resurrection, blitz, doubleOfflineReward, fightEscapedBoss, rouletteSpin,
      arenaFightToken, arenaRefreshToken, insufficientGold;
  std::vector<Advertisement> shop;                        // the ones that pay crystals or gold
  Advertisement* FindPaying(config::VideoReward reward);  // in the shop; null if there is none
  // A video that the player can watch instead of buying this pack. Null for large packs of gold.
  Advertisement* FindInPlaceOf(const CurrencyPack& pack);

  bool IsRunning() const { return running.has_value(); }
  engine::Event<> onStarted, onEnded;
  engine::Event<const Advertisement&> onUnavailable;

 private:
  friend Advertisement;
  struct Running {
    Advertisement& ad;
    std::function<void()> onWatched;
    engine::Operation<bool> video;
    float timeout;
  };
  void End();

  std::optional<Running> running;
};

}  // namespace shop
