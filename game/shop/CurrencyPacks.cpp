/*
 * Builds the lists of gold and crystal packs from the config tables, and prices a custom amount of
 * gold. Gold amounts are scaled by a multiplier for the hero's level, while crystal amounts are
 * taken as they are. OfferGold gets its rate from the packs that the caller passes in, so its
 * price follows the multiplier already applied to them.
 */
#include "game/shop/CurrencyPacks.h"

#include <cmath>

#include "game/config/ShopRecords.h"
#include "game/config/Tables.h"
#include "game/foundation/Log.h"

namespace shop {

std::vector<CurrencyPack> GetGoldPacks(const config::Tables& tables, int heroLevel) {
  const auto* levelRow = tables.shopCurrenciesMultiplier.Find(heroLevel);
  if (!levelRow)
    LOG_ERROR("ShopCurrenciesMultiplier has no level {}: selling gold packs without a multiplier", heroLevel);
  const float multiplier = levelRow ? levelRow->Multiplier : 1;
  // Drops the fraction: 25 at a multiplier of 1.5 gives 37.
  const auto multiplied = [multiplier](int amount) {
    return static_cast<int>(multiplier * static_cast<float>(amount));
  };
  std::vector<CurrencyPack> packs;
  for (const config::ShopItemRow& row : tables.goldPacks) {
    packs.push_back({.id = row.Name,
                     .currency = row.Type,
                     .quantity = multiplied(row.Amount),
                     .crossedOutQuantity = multiplied(row.CrossedOutAmount),
                     .price = row.Price});
  }
  return packs;
}

std::vector<CurrencyPack> GetCrystalPacks(const config::Tables& tables) {
  std::vector<CurrencyPack> packs;
  for (const config::ShopCurrencyRow& row : tables.crystalPacks) {
    // The price stays 0, so these packs can't be used for the rate below, which divides by it.
    packs.push_back(
        {.id = row.Key, .currency = row.Type, .quantity = row.Quantity, .crossedOutQuantity = row.CrossedOutQuantity});
  }
  return packs;
}

float GetCrystalsToGoldGoodRate(const std::vector<CurrencyPack>& packs, int missing) {
  const CurrencyPack* nearest = &packs.front();
  // The last match wins, so the packs must be in ascending order of quantity. If none is smaller
  // than the missing amount, the first one sets the rate, so the list must not be empty.
  for (const CurrencyPack& pack : packs) {
    if (pack.quantity < missing) nearest = &pack;
  }
  return static_cast<float>(nearest->quantity) / static_cast<float>(nearest->price);
}

CurrencyPack OfferGold(const std::vector<CurrencyPack>& packs, int missing) {
  const float perCrystal = GetCrystalsToGoldGoodRate(packs, missing);
  // Rounded up to whole crystals: 510 missing at 12.5 gold per crystal makes 40.8, so the price is
  // 41.
  return {.id = insufficientOffer,
          .currency = config::PackCurrency::Gold,
          .quantity = missing,
          .price = static_cast<int>(std::ceil(static_cast<float>(missing) / perCrystal)),
          .reason = insufficientOffer};
}

}  // namespace shop
