#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Record.h"

namespace model {

// One pack that a player bought at the doubled amount: each can be had once in a period.
struct PromotionProductSave {
  std::string profileId, productId, promotionId;
  int64_t promoEndTimestamp = 0;  // Unix seconds
  MEMBERS(profileId, productId, promotionId, promoEndTimestamp)
};

struct PromotionsPurchaseSaveData {
  std::vector<PromotionProductSave> purchasedProducts;
  MEMBERS(purchasedProducts)
};

}  // namespace model
