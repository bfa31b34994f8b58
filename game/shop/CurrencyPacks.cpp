#include "game/shop/CurrencyPacks.h"

#include <cmath>

#include "game/config/ShopRecords.h"
#include "game/config/StuffTables.h"
#include "game/foundation/Log.h"

namespace shop {

std::vector<CurrencyPack> GetGoldPacks(const config::StuffTables& stuff, int heroLevel) {
  const auto* levelRow = stuff.ShopCurrenciesMultiplier.Find(heroLevel);
  if (!levelRow)
    LOG_ERROR("ShopCurrenciesMultiplier has no level {}: selling gold packs without a multiplier", heroLevel);
  const float multiplier = levelRow ? levelRow->Multiplier : 1;
  const auto multiplied = [multiplier](int amount) {
    return static_cast<int>(multiplier * static_cast<float>(amount));
  };
  std::vector<CurrencyPack> packs;
  for (const config::ShopItemMap& row : stuff.CurrencyForIngameProducts) {
    packs.push_back({.Id = row.Name,
                     .TypeItem = row.Type,
                     .Quantity = multiplied(row.Amount),
                     .CrossedOutQuantity = multiplied(row.CrossedOutAmount),
                     .Price = row.Price});
  }
  return packs;
}

std::vector<CurrencyPack> GetCrystalPacks(const config::StuffTables& stuff) {
  std::vector<CurrencyPack> packs;
  for (const config::ShopCurrencyMap& row : stuff.CurrencyForRealProducts) {
    packs.push_back(
        {.Id = row.Key, .TypeItem = row.Type, .Quantity = row.Quantity, .CrossedOutQuantity = row.CrossedOutQuantity});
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
          .TypeItem = config::ShopItemMapType::Gold,
          .Quantity = missing,
          .Price = static_cast<int>(std::ceil(static_cast<float>(missing) / perCrystal)),
          .Reason = insufficientOffer};
}

}  // namespace shop
