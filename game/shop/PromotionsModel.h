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

// On certain days, crystal packs contain twice as much. Each player can use this once per pack and day.
class PromotionsModel {
 public:
  PromotionsModel(model::Player& account, model::Context& context);

  std::vector<const config::Promotion*> ActivePromotions() const;
  const config::Promotion* FindForProduct(const std::string& productId) const;  // null if it isn't on promotion
  engine::TimeSpan LeftTime(const config::Promotion& promotion) const;
  void Bought(const std::string& productId, const std::string& promotionId);

  void StartPromotionOnShopUnlock();  // for all packs, until midnight; only once

 private:
  engine::DateTime EndOf(const config::Promotion& promotion) const;             // zero if not active now
  std::vector<std::string> BoughtIn(const config::Promotion& promotion) const;  // in its current run

  model::Player& account;
  model::Context& context;
};

}  // namespace shop
