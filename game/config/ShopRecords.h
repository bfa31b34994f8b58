#pragma once
#include <string>

#include "engine/core/Record.h"
#include "game/config/Currency.h"
#include "game/config/PlayerClass.h"
#include "game/config/Rarity.h"

namespace config {

// Gold, sold for crystals.
struct ShopItemRow {
  PackCurrency Type{};
  std::string Name;
  int Amount = 0;            // grows with the hero's level, see ShopCurrenciesMultiplierRow
  int CrossedOutAmount = 0;  // shown beside it, to say how little it would be without the bonus; 0 if there is none
  int Price = 0;
  int CrossedOutPrice = 0;  // not used by the game
  CurrencyEnum Currency{};  // not used by the game
  MEMBERS(Type, Name, Amount, CrossedOutAmount, Price, CrossedOutPrice, Currency)
};

// Crystals, sold for real money.
struct ShopCurrencyRow {
  PackCurrency Type{};
  int Quantity = 0, CrossedOutQuantity = 0;  // as in ShopItemRow
  std::string Price;                         // not used by the game: players see the price that the store charges
  double CrossedOutPriceFactor = 0;          // not used by the game
  std::string Key;                           // of the product in the store
  float PriceUsd = 0;
  MEMBERS(Type, Quantity, CrossedOutQuantity, Price, CrossedOutPriceFactor, Key, PriceUsd)
};

// The factor for gold sold in the shop and won at the wheel, by the hero's level.
struct ShopCurrenciesMultiplierRow {
  int Level = 0;
  float Multiplier = 0;
  MEMBERS(Level, Multiplier)
};

// An item that the market may offer, either for gold (Soft) or for crystals (Hard).
struct ShopProductRow {
  std::string ProductID;
  config::ProductFamily ProductFamily{};
  std::string ProductType;
  RarityEnum Rarity{};
  int Quantity = 0;
  int SoftChance = 0, HardChance = 0;  // weights: an item with 6 is offered twice as often as one with 3
  int SoftPrice = 0, HardPrice = 0;
  int LevelModifyier = 0;  // for gems, their level; for gear, how far its level is above that of the hero
  int MinPlayerLevel = 0;
  MEMBERS(ProductID, ProductFamily, ProductType, Rarity, Quantity, SoftChance, HardChance, SoftPrice, HardPrice,
          LevelModifyier, MinPlayerLevel)
};

// A discount that an offer of the market may have.
struct ShopDiscountChanceRow {
  float Discount = 0;    // .25 means 25% off
  float BaseChance = 0;  // rises when the player refreshes the market, until midnight
  MEMBERS(Discount, BaseChance)
};

struct ShopRefreshPriceRow {
  int PlayerLevel = 0, ShopRefreshPrice = 0;
  MEMBERS(PlayerLevel, ShopRefreshPrice)
};

// A gear set or a companion, sold for real money. The store has it twice: at the normal price, and at the price during
// a special offer.
struct SpecialProductsRow {
  std::string ID;
  config::PlayerClass PlayerClass{};
  // Offered to heroes from LevelRequired to just below LevelRequiredMax. 0 means no limit.
  int LevelRequired = 0, LevelRequiredMax = 0;
  ProductClassEnum ProductClass{};
  std::string Parameter;                      // id of the gear set or companion
  std::string Key, SpecialOffersDiscountKey;  // of both products in the store
  std::string ProductRequired;                // must be bought first; empty for none
  float PriceUsd = 0, DiscountPriceUsd = 0;
  MEMBERS(ID, PlayerClass, LevelRequired, LevelRequiredMax, ProductClass, Parameter, Key, SpecialOffersDiscountKey,
          ProductRequired, PriceUsd, DiscountPriceUsd)
};

struct SpecialEquipmentSetsRow {
  std::string ID;
  int Level = 0;
  RarityEnum Rarity{};
  std::string Helmet, BodyArmor, Armguard, Pants, Weapon, Offhand, Amulet, Ring;
  MEMBERS(ID, Level, Rarity, Helmet, BodyArmor, Armguard, Pants, Weapon, Offhand, Amulet, Ring)
};

// A special offer: a special product is cheaper for a limited time. All times are in seconds.
struct SpecialOffersRow {
  std::string ID, SpecialShopProductID;
  float Discount = 0;
  int Duration = 0;
  int Cooldown = 0;            // from the end of the offer until it returns
  int CooldownTotalCount = 0;  // how often it returns
  // An offer that has ended while the game was closed runs again for this time when the player returns. If there are
  // several, only the last one does. 0 for never.
  int RestoreTime = 0;
  MEMBERS(ID, SpecialShopProductID, Discount, Duration, Cooldown, CooldownTotalCount, RestoreTime)
};

// A rewarded video ad.
struct AdvertisementRow {
  std::string ID, Placement;
  VideoReward Currency{};
  int Reward = 0, Cooldown = 0, ViewsPerDay = 0;  // Cooldown is in seconds
  std::string LocaleID;
  MEMBERS(ID, Placement, Currency, Reward, Cooldown, ViewsPerDay, LocaleID)
};

struct WheelAwardRow {
  config::AwardType AwardType{};
  int Quantity = 0;
  MEMBERS(AwardType, Quantity)
};

}  // namespace config
