#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "game/config/Currency.h"

namespace config {
struct Tables;
}

namespace shop {

constexpr const char* insufficientOffer = "insufficient_offer";  // `reason` of offers to players who lack money

// Gold sold for crystals, or crystals sold for real money.
struct CurrencyPack {
  std::string id;  // also the product id in the store
  config::PackCurrency currency{};
  int quantity = 0;
  int crossedOutQuantity = 0;                  // what it would contain without a bonus; 0 if there is no bonus
  int price = 0;                               // in crystals; 0 if sold for real money
  std::string promotion = {};                  // id of the promotion that doubles it, if any
  std::string_view reason = "store_purchase";  // for analytics
};

std::vector<CurrencyPack> GetGoldPacks(const config::Tables& tables, int heroLevel);  // larger at higher levels
std::vector<CurrencyPack> GetCrystalPacks(const config::Tables& tables);

// Gold per crystal, as in the largest pack that contains less than the missing amount.
float GetCrystalsToGoldGoodRate(const std::vector<CurrencyPack>& packs, int missing);
// A pack with exactly the missing amount, at that rate.
CurrencyPack OfferGold(const std::vector<CurrencyPack>& packs, int missing);

}  // namespace shop
