#pragma once
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "game/config/PromotionsList.h"

namespace model {
class Player;
struct Context;
}  // namespace model

namespace shop {

// Promotions double the contents of certain crystal packs. Each pack can be bought once per run of a promotion.
//
// Most promotions are configured. They run on certain days, from midnight to midnight. A run is identified by the time
// at which it ends. The save records this time with each purchase, so that the pack is on promotion again in the next
// run.
//
// One more promotion is for beginners. It has all packs, and runs only once, on the day on which the player gets to
// know the shop.
class PromotionsModel {
 public:
  PromotionsModel(model::Player& account, model::Context& context);

  // Those that are running now and have packs left.
  std::vector<const config::Promotion*> ActivePromotions() const;
  const config::Promotion* FindForProduct(const std::string& productId) const;  // null if it isn't on promotion
  engine::TimeSpan LeftTime(const config::Promotion& promotion) const;
  void Bought(const std::string& productId, const std::string& promotionId);

  void StartPromotionOnShopUnlock();  // does nothing if it has already been started

 private:
  engine::DateTime EndOfRun(const config::Promotion& promotion) const;             // zero if it isn't running now
  std::vector<std::string> BoughtInRun(const config::Promotion& promotion) const;  // products
  bool HasPacksLeft(const config::Promotion& promotion) const;

  model::Player& account;
  model::Context& context;
};

}  // namespace shop
