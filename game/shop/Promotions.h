#pragma once
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "game/config/PromotionsList.h"

namespace model {
class Account;
struct Context;
}  // namespace model

namespace shop {

// On some days, certain crystal packs have twice the usual content. This is called a promotion. The player can buy each
// of its packs once a day with twice the content. After that, the pack is back to normal until midnight.
//
// The tables list the promotions and their days, which begin and end at midnight (UTC). One more promotion isn't in the
// tables: it is for beginners, on the day on which they get to know the shop.
class Promotions {
 public:
  Promotions(model::Account& account, model::Context& context);

  std::vector<const config::Promotion*> ActivePromotions() const;               // that still have packs for the player
  const config::Promotion* FindForProduct(const std::string& productId) const;  // null if it has its usual content
  engine::TimeSpan LeftTime(const config::Promotion& active) const;

  // Call this when a pack that was bought during a promotion is delivered. It only counts if the promotion is still
  // active then.
  void Bought(const std::string& productId, const std::string& promotionId);

  void StartPromotionOnShopUnlock();  // the one for beginners; does nothing if it has already been started

 private:
  std::vector<std::string> PacksLeft(const config::Promotion& promotion) const;  // not bought today

  model::Account& account;
  model::Context& context;
};

}  // namespace shop
