#include "game/shop/CurrencyPacks.h"

#include <cmath>

#include "game/config/ShopRecords.h"
#include "game/config/Tables.h"
#include "game/foundation/Log.h"

namespace shop {

std::vector<CurrencyPack> GetGoldPacks(const config::Tables& tables, int heroLevel) {
  const auto* levelRow = tables.ShopCurrenciesMultiplier.Find(heroLevel);
  if (!levelRow)
    LOG_ERROR("ShopCurrenciesMultiplier has no level {}: selling gold packs without a multiplier", heroLevel);
  const float multiplier = levelRow ? levelRow->Multiplier : 1;
  const auto multiplied = [multiplier](int amount) {
    return static_cast<int>(multiplier * static_cast<float>(amount));
  };
  std::vector<CurrencyPack> packs;
  for (const config::ShopItemRow& row : tables.GoldPacks) {
    packs.push_back({.Id = row.Name,
                     .Currency = row.Type,
                     .Quantity = multiplied(row.Amount),
                     .CrossedOutQuantity = multiplied(row.CrossedOutAmount),
                     .Price = row.Price});
  }
  return packs;
}

std::vector<CurrencyPack> GetCrystalPacks(const config::Tables& tables) {
  std::vector<CurrencyPack> packs;
  for (const config::ShopCurrencyRow& row : tables.CrystalPacks) {
    packs.push_back(
        {.Id = row.Key, .Currency = row.Type, .Quantity = row.Quantity, .CrossedOutQuantity = row.CrossedOutQuantity});
  }
  return packs;
}

float GetCrystalsToGoldGoodRate(const std::vector<CurrencyPack>& packs, int missing) {
  const CurrencyPack* nearest = &packs.front();
  for (const CurrencyPack& pack : packs) {
    if (pack.Quantity < missing) nearest = &pack;
  }
  return static_cast<float>(nearest->Quantity) / static_cast<float>(nearest->Price);
}

CurrencyPack OfferGold(const std::vector<CurrencyPack>& packs, int missing) {
  const float perCrystal = GetCrystalsToGoldGoodRate(packs, missing);
  return {.Id = insufficientOffer,
          .Currency = config::PackCurrency::Gold,
          .Quantity = missing,
          .Price = static_cast<int>(std::ceil(static_cast<float>(missing) / perCrystal)),
          .Reason = insufficientOffer};
}

}  // namespace shop
