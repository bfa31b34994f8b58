#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "game/config/Currency.h"

namespace config {
struct StuffTables;
}

namespace shop {

constexpr const char* insufficientOffer = "insufficient_offer";  // why somebody pays for just what he lacks

// Gold for crystals, or crystals for money.
struct CurrencyPack {
  std::string Id;  // also the store's
  config::ShopItemMapType TypeItem{};
  int Quantity = 0, CrossedOutQuantity = 0;  // with its bonus, and without
  int Price = 0;                             // in crystals
  std::string_view Reason = "store_purchase";
};

std::vector<CurrencyPack> GetGoldPacks(const config::StuffTables& stuff, int heroLevel);  // which grow with him
std::vector<CurrencyPack> GetCrystalPacks(const config::StuffTables& stuff);

// Gold for a crystal, as in the largest pack that isn't too large.
float GetCrystalsToGoldGoodRate(const std::vector<CurrencyPack>& packs, int missing);
// Just what is missing, at that price.
CurrencyPack OfferGold(const std::vector<CurrencyPack>& packs, int missing);

}  // namespace shop
