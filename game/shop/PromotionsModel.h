#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "game/config/PromotionsList.h"

namespace model {
class Player;
struct Context;
}  // namespace model

namespace shop {

// On some days, certain crystal packs have twice the usual content. This is called a promotion. The player can buy each
// pack once a day at these conditions.
//
// The tables have a list of promotions, with the days on which they are active, from midnight to midnight (UTC). One
// more is for beginners: it has all packs, and is active on the day on which the player gets to know the shop.
class PromotionsModel {
 public:
  PromotionsModel(model::Player& account, model::Context& context);

  std::vector<const config::Promotion*> ActivePromotions() const;               // that still have packs for the player
  const config::Promotion* FindForProduct(const std::string& productId) const;  // null if it isn't on promotion
  engine::TimeSpan LeftTime(const config::Promotion& promotion) const;
  void Bought(const std::string& productId, const std::string& promotionId);  // ignored if it has ended since

  void StartPromotionOnShopUnlock();  // does nothing if it has already been started

 private:
  std::optional<engine::DateTime> EndOf(const config::Promotion& promotion) const;  // nullopt if it isn't active now
  std::vector<std::string> PacksLeft(const config::Promotion& promotion) const;  // that the player can still buy today

  model::Player& account;
  model::Context& context;
};

}  // namespace shop
