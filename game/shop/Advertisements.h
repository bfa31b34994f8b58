#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Operation.h"
#include "game/config/ShopRecords.h"

namespace config {
struct StuffTables;
}
namespace model {
class Player;
class PTimer;
}  // namespace model
namespace services {
class Videos;
}

namespace shop {

class Advertisements;
struct CurrencyPack;

// A place where the player may watch a video for a reward. It rests after each, or shows only so many a day.
class Advertisement {
 public:
  Advertisement(Advertisements& all, const config::AdvertisementMap& map);

  const config::AdvertisementMap& Map;
  bool IsAvailable() const;
  engine::TimeSpan LeftTime() const;  // until it has rested
  int ViewsLeft() const;              // today
  // What follows happens only if the video was watched to its end. If there is none, the player is told why.
  void Show(std::function<void()> onWatched = [] {});
  void ResetTimer();

 private:
  friend Advertisements;
  void Watched();
  void Report(std::string_view event, bool isRewarded) const;

  Advertisements& all;
  model::PTimer& timer;
};

// All of them. One video runs at a time, and the game is silent meanwhile.
class Advertisements {
  model::Player& account;
  services::Videos& videos;

 public:
  Advertisements(model::Player& account, const config::StuffTables& stuff, services::Videos& videos);
  ~Advertisements();
  void Update(float delta);  // each frame

  Advertisement Refresh, ReturnSkillPoints, Resurrection, Blitz, DoubleOfflineReward, FightEscapedBoss, RouletteSpin,
      ArenaFightToken, ArenaRefreshToken, InsufficientGold;
  std::vector<Advertisement> Shop;                                 // these pay crystals or gold
  Advertisement* FindPaying(config::AdvertismentCurrency reward);  // in the shop
  Advertisement* FindInPlaceOf(const CurrencyPack& pack);          // what is missing; none pays so much

  engine::Event<const Advertisement&> OnUnavailable;

 private:
  friend Advertisement;
  struct Running {
    Advertisement& place;
    std::function<void()> onWatched;
    engine::Operation<> video;
    float patience;
  };
  void End();

  std::optional<Running> running;
};

}  // namespace shop
