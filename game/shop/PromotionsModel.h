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

// On some days packs of crystals give twice as much, each of them once a day to a player.
class PromotionsModel {
 public:
  PromotionsModel(model::Player& account, model::Context& context);

  std::vector<const config::Promotion*> ActivePromotions() const;
  const config::Promotion* FindForProduct(const std::string& productId) const;  // none: it gives what it always does
  engine::TimeSpan LeftTime(const config::Promotion& promotion) const;
  void Bought(const std::string& productId, const std::string& promotionId);

  void StartPromotionOnShopUnlock();  // of all packs, until midnight; once

 private:
  engine::DateTime EndOf(const config::Promotion& promotion) const;             // never: it doesn't run now
  std::vector<std::string> BoughtIn(const config::Promotion& promotion) const;  // this time

  model::Player& account;
  model::Context& context;
};

}  // namespace shop
