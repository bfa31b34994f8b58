#pragma once
#include <string>

#include "engine/core/Record.h"
#include "game/config/Currency.h"
#include "game/config/PlayerClass.h"
#include "game/config/Rarity.h"

namespace config {

// Gold or crystals, sold for in-game currency. If the offer has a bonus, the card also shows what it would be without
// it: the "crossed out" amount and price.
struct ShopItemMap {
  ShopItemMapType Type{};
  std::string Name;
  int Amount = 0, CrossedOutAmount = 0, Price = 0, CrossedOutPrice = 0;
  CurrencyEnum Currency{};
  MEMBERS(Type, Name, Amount, CrossedOutAmount, Price, CrossedOutPrice, Currency)
};

// Gold or crystals, sold for real money. The price that players see comes from the store, which knows the product by
// its Key.
struct ShopCurrencyMap {
  ShopItemMapType Type{};
  int Quantity = 0, CrossedOutQuantity = 0;
  std::string Price;
  double CrossedOutPriceFactor = 0;
  std::string Key;
  float PriceUsd = 0;
  MEMBERS(Type, Quantity, CrossedOutQuantity, Price, CrossedOutPriceFactor, Key, PriceUsd)
};

// The factor for gold sold in the shop and won at the wheel, by the hero's level.
struct ShopCurrenciesMultiplierMap {
  int Level = 0;
  float Multiplier = 0;
  MEMBERS(Level, Multiplier)
};

// An item that the market may offer, either for gold (Soft) or for crystals (Hard). The higher its chance is compared
// to those of other items, the more often it's offered.
struct ShopProductMap {
  std::string ProductID;
  config::ProductFamily ProductFamily{};
  std::string ProductType;
  RarityEnum Rarity{};
  int Quantity = 0, SoftChance = 0, HardChance = 0, SoftPrice = 0, HardPrice = 0;
  int LevelModifyier = 0;  // for gems, their level; for gear, how far its level is above that of the hero
  int MinPlayerLevel = 0;
  MEMBERS(ProductID, ProductFamily, ProductType, Rarity, Quantity, SoftChance, HardChance, SoftPrice, HardPrice,
          LevelModifyier, MinPlayerLevel)
};

struct ShopDiscountChanceMap {
  float Discount = 0, BaseChance = 0;
  MEMBERS(Discount, BaseChance)
};

struct ShopRefreshPriceMap {
  int PlayerLevel = 0, ShopRefreshPrice = 0;
  MEMBERS(PlayerLevel, ShopRefreshPrice)
};

// A gear set or a companion, sold for real money.
struct SpecialProductsMap {
  std::string ID;
  config::PlayerClass PlayerClass{};
  // Offered to heroes from LevelRequired to just below LevelRequiredMax. 0 means no limit.
  int LevelRequired = 0, LevelRequiredMax = 0;
  ProductClassEnum ProductClass{};
  // Parameter is the id of the gear set or companion. ProductRequired must be bought first; empty for none.
  std::string Parameter, Key, SpecialOffersDiscountKey, ProductRequired;
  float PriceUsd = 0, DiscountPriceUsd = 0;
  MEMBERS(ID, PlayerClass, LevelRequired, LevelRequiredMax, ProductClass, Parameter, Key, SpecialOffersDiscountKey,
          ProductRequired, PriceUsd, DiscountPriceUsd)
};

struct SpecialEquipmentSetsMap {
  std::string ID;
  int Level = 0;
  RarityEnum Rarity{};
  std::string Helmet, BodyArmor, Armguard, Pants, Weapon, Offhand, Amulet, Ring;
  MEMBERS(ID, Level, Rarity, Helmet, BodyArmor, Armguard, Pants, Weapon, Offhand, Amulet, Ring)
};

// A limited-time discount on a special product. All times are in seconds.
struct SpecialOffersMap {
  std::string ID, SpecialShopProductID;
  float Discount = 0;
  int Duration = 0;
  int Cooldown = 0, CooldownTotalCount = 0;  // after how long an expired offer returns, and how often
  // Players may miss the end of an offer because the game is closed. The last such offer runs again for this time.
  int RestoreTime = 0;  // 0 if it doesn't
  MEMBERS(ID, SpecialShopProductID, Discount, Duration, Cooldown, CooldownTotalCount, RestoreTime)
};

// A rewarded video ad.
struct AdvertisementMap {
  std::string ID, Placement;
  AdvertismentCurrency Currency{};
  int Reward = 0, Cooldown = 0, ViewsPerDay = 0;  // Cooldown is in seconds
  std::string LocaleID;
  MEMBERS(ID, Placement, Currency, Reward, Cooldown, ViewsPerDay, LocaleID)
};

struct FortuneWheelMap {
  int UnlockLevel = 0, SpinHardPrice = 0, FreeSpinsMaxCount = 0, AdSpinsMaxCount = 0;
  MEMBERS(UnlockLevel, SpinHardPrice, FreeSpinsMaxCount, AdSpinsMaxCount)
};

struct WheelAwardMap {
  config::AwardType AwardType{};
  int Quantity = 0;
  MEMBERS(AwardType, Quantity)
};

}  // namespace config
