#pragma once
#include <algorithm>
#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "game/config/ArenaConfig.h"
#include "game/config/AttackStuff.h"
#include "game/config/Bases.h"
#include "game/config/HeroRecords.h"
#include "game/config/ItemRecords.h"
#include "game/config/Locations.h"
#include "game/config/MonsterRecords.h"
#include "game/config/PromotionsList.h"
#include "game/config/Qualities.h"
#include "game/config/ShopRecords.h"
#include "game/config/TaskRecords.h"

namespace config {

// Rows by key. Iteration follows the order of the document, which several game rules depend on.
template <class Key, class Value>
using By = engine::OrderedMap<Key, Value>;

struct LevelRange {
  int lowest = 0, highest = 0;

  int Clamp(int level) const { return std::clamp(level, lowest, highest); }
};

// The table rows of one monster.
struct MonsterStuff {
  std::vector<const MonsterParametersMap*> Steps;  // by level, ascending; the last one the monster has reached applies
  std::vector<const MonsterAttack*> Attacks;
  std::vector<const MonsterSkillGroup*> Skills;
};

// The whole configuration, ready for use. Lookups by key take constant time and don't allocate. It can't be copied
// because there are pointers between its rows, but it can be moved.
struct StuffTables {
  StuffTables() = default;
  StuffTables(StuffTables&&) = default;
  StuffTables& operator=(StuffTables&&) = default;

  // Heroes
  std::vector<PlayerParametersMap> PlayerParameters;
  By<PlayerClass, By<int, By<AttributeEnum, float>>> AttributesBaseValues;  // by class, level, attribute
  By<int, float> LevelingExperience, LevelingMaxExpPerMin;                  // by level
  By<ParameterEnum, PlayerPowerMap> PlayerPower;
  std::vector<LinkedModsMap> LinkedMods;
  By<ParameterEnum, ParameterTypeEnum> ParameterTypes;
  By<ParameterEnum, float> ParametersMaxPercentValues;
  By<int, By<ParameterEnum, float>> ParameterMaxValues;  // by level of the hero or, for monsters, of the location
  By<std::string, CompanionsMap> Companions;
  By<std::string, std::vector<CompanionBuffsMap>> CompanionBuffs;  // by companion
  PlayerAttacksStuff PlayerAttacks;

  // Monsters
  std::vector<MonsterParametersMap> MonstersParameters;
  By<int, By<MonsterType, MonsterBase>> MonstersBases;  // by level
  std::vector<EliteMonstersMultipliersMap> EliteMonstersMultipliers;
  std::vector<MobPackGenerationMap> MobPackGeneration;
  MonsterAttacksStuff MonsterAttacks;

  // Locations and rewards
  By<int, DungeonLocation> Dungeons;     // by index in the document, from 0
  By<int, TowerLocation> TowerDungeons;  // likewise
  By<std::string, config::TowerRewards> TowerRewards;
  std::vector<MazeBossInfo> MazeBosses;
  std::vector<InvasionPortalsBossesMap> InvasionPortalsBosses;
  std::vector<InvasionPortalsBossLevelsMap> InvasionPortalsBossLevels;
  By<std::string, config::InvasionPortalsRewards> InvasionPortalsRewards;
  By<std::string, RewardChestItem> RewardChest;
  By<std::string, ImprovedRewardChestMap> ImprovedRewardChests;
  By<int, DestructiblesLootMap> DestructiblesLoot;  // by level
  By<TokenTypesEnum, TokensParametersMap> TokensParameters;
  std::vector<DailyTokensMap> DailyTokens;
  OfflineModeParametersMap OfflineModeParameters;
  std::vector<KillingSpreeMap> KillingSpree;

  // Items
  By<std::string, EquipmentTiersMap> Equipments;
  By<int, By<GearTypeEnum, GearBase>> GearBases;  // by item level
  std::vector<EquipmentPricesMap> EquipmentPrices;
  By<RarityEnum, float> ItemRarityWeights, ItemBossRarityWeights;
  By<RarityEnum, int> CountOfAttributes;
  By<RarityEnum, float> ImplicitParameterPenalty, ItemRaritiesPriceMultiplier, FirstSocketChance;
  By<GearTypeEnum, std::vector<EnchantmentBase>> Enchantments;
  By<int, By<ParameterEnum, float>> EnchantmentsValues;  // by item level
  By<int, float> EnchantmentsAttributes;
  std::vector<EnchantmentPricesMap> EnchantmentPrices;
  QualitiesStuff Qualities;
  By<RarityEnum, ResourceTierUpgradeMap> ResourceTierUpgrade;  // by the rarity it leads to
  By<int, GemsMap> Gems;                                       // by level
  By<int, DoubleGemsMap> DoubleGems;
  int GemsMaxLevel = 0, DoubleGemsMaxLevel = 0;
  By<GearTypeEnum, std::array<int, 4>> SocketUnlockLevel;
  By<int, int> SocketingPrice;

  // Shop
  std::vector<ShopItemMap> CurrencyForIngameProducts;
  std::vector<ShopCurrencyMap> CurrencyForRealProducts;
  By<int, ShopCurrenciesMultiplierMap> ShopCurrenciesMultiplier;  // by the hero's level
  By<std::string, ShopProductMap> ShopProducts;
  std::vector<ShopDiscountChanceMap> ShopDiscountChances;
  By<int, int> ShopRefreshPrices;  // by the hero's level
  By<std::string, SpecialProductsMap> SpecialShopProducts;
  By<std::string, SpecialEquipmentSetsMap> SpecialEquipmentSets;
  By<std::string, SpecialOffersMap> SpecialOffers;
  By<std::string, AdvertisementMap> Advertisements;
  FortuneWheelMap FortuneWheelParameters;
  std::vector<WheelAwardMap> WheelAwards;
  config::PromotionsList PromotionsList;

  // Tasks and settings
  std::vector<AchievementMap> AchievementsMaps;
  std::vector<config::AchievementsLevelsMap> AchievementsLevelsMap;
  By<TaskIDs, DailyQuestMap> DailyQuestMaps;
  std::vector<DailyNotificationMap> DailyNotifications;
  By<int, PrivacyPolicyMap> PrivacyPolicyVersions;
  const PrivacyPolicyMap& GetLatestPrivacyPolicy() const;  // the built-in pages if the tables have none
  UniqueConstantsMap UniqueConstants;
  config::ArenaConfig ArenaConfig;

  // Indexes into the tables above, so that fights don't have to search them
  LevelRange Levels, MonsterLevels;  // Levels is for heroes and items
  By<std::string, MonsterStuff> Monsters;
  By<int, const EliteMonstersMultipliersMap*> EliteMultipliers;             // by level
  By<GearTypeEnum, std::map<int, const EquipmentPricesMap*>> PricesOfSlot;  // by item level
};

struct StuffStorageData;

// Builds the tables from the document's text or from its records. Errors name the table and the row:
// "Gems[3]: An entry with the same key exists already: 5".
StuffTables MakeTables(std::string_view document);
StuffTables MakeTables(StuffStorageData data);

const StuffTables& ShippedTables();  // installed with the game; loaded on first use

}  // namespace config
