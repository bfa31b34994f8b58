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
#include "game/config/Currency.h"
#include "game/config/GearType.h"
#include "game/config/MonsterType.h"
#include "game/config/Parameters.h"
#include "game/config/PlayerClass.h"
#include "game/config/PromotionsList.h"
#include "game/config/Qualities.h"
#include "game/config/Rarity.h"
#include "game/config/SettingsRecords.h"
#include "game/config/TaskIDs.h"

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
  // By level, ascending. The last one the monster has reached applies.
  std::vector<const struct MonsterParametersMap*> Steps;
  std::vector<const struct MonsterAttack*> Attacks;
  std::vector<const struct MonsterSkillGroup*> Skills;
};

// The whole configuration, ready for use. Lookups by key take constant time and don't allocate. It can't be copied
// because there are pointers between its rows, but it can be moved.
//
// The types of most rows are only declared here, with `struct`. Include the header that defines a row to use its
// columns. That way, a new column recompiles the code that uses its table, but not the code that uses other tables.
struct StuffTables {
  StuffTables();
  StuffTables(StuffTables&&);
  StuffTables& operator=(StuffTables&&);
  ~StuffTables();

  // Heroes
  std::vector<struct PlayerParametersMap> PlayerParameters;
  By<PlayerClass, By<int, By<AttributeEnum, float>>> AttributesBaseValues;  // by class, level, attribute
  By<int, float> LevelingExperience, LevelingMaxExpPerMin;                  // by level
  By<ParameterEnum, struct PlayerPowerMap> PlayerPower;
  std::vector<struct LinkedModsMap> LinkedMods;
  By<ParameterEnum, ParameterTypeEnum> ParameterTypes;
  By<ParameterEnum, float> ParametersMaxPercentValues;
  By<int, By<ParameterEnum, float>> ParameterMaxValues;  // by level of the hero or, for monsters, of the location
  By<std::string, struct CompanionsMap> Companions;
  By<std::string, std::vector<struct CompanionBuffsMap>> CompanionBuffs;  // by companion
  PlayerAttacksStuff PlayerAttacks;

  // Monsters
  std::vector<struct MonsterParametersMap> MonstersParameters;
  By<int, By<MonsterType, struct MonsterBase>> MonstersBases;  // by level
  std::vector<struct EliteMonstersMultipliersMap> EliteMonstersMultipliers;
  std::vector<struct MobPackGenerationMap> MobPackGeneration;
  MonsterAttacksStuff MonsterAttacks;

  // Locations and rewards
  By<int, struct Location> Dungeons;          // by index in the document, from 0
  By<int, struct TowerLocation> TowerFloors;  // likewise
  By<std::string, struct TowerRewards> TowerRewards;
  std::vector<struct MazeBossInfo> MazeBosses;
  std::vector<struct InvasionPortalsBossesMap> InvasionPortalsBosses;
  std::vector<struct InvasionPortalsBossLevelsMap> InvasionPortalsBossLevels;
  By<std::string, struct InvasionPortalsRewards> InvasionPortalsRewards;
  By<std::string, struct RewardChestItem> RewardChest;
  By<std::string, struct ImprovedRewardChestMap> ImprovedRewardChests;
  By<int, struct DestructiblesLootMap> DestructiblesLoot;  // by level
  By<TokenTypesEnum, struct TokensParametersMap> TokensParameters;
  std::vector<struct DailyTokensMap> DailyTokens;
  OfflineModeParametersMap OfflineModeParameters;
  std::vector<struct KillingSpreeMap> KillingSpree;

  // Items
  By<std::string, struct EquipmentTiersMap> Equipments;
  By<int, By<GearTypeEnum, struct GearBase>> GearBases;  // by item level
  std::vector<struct EquipmentPricesMap> EquipmentPrices;
  By<RarityEnum, float> ItemRarityWeights, ItemBossRarityWeights;
  By<RarityEnum, int> CountOfAttributes;
  By<RarityEnum, float> ImplicitParameterPenalty, ItemRaritiesPriceMultiplier, FirstSocketChance;
  By<GearTypeEnum, std::vector<struct EnchantmentBase>> Enchantments;
  By<int, By<ParameterEnum, float>> EnchantmentsValues;  // by item level
  By<int, float> EnchantmentsAttributes;
  std::vector<struct EnchantmentPricesMap> EnchantmentPrices;
  QualitiesStuff Qualities;
  By<RarityEnum, struct ResourceTierUpgradeMap> ResourceTierUpgrade;  // by the rarity it leads to
  By<int, struct GemsMap> Gems;                                       // by level
  By<int, struct DoubleGemsMap> DoubleGems;
  int GemsMaxLevel = 0, DoubleGemsMaxLevel = 0;
  By<GearTypeEnum, std::array<int, 4>> SocketUnlockLevel;
  By<int, int> SocketingPrice;

  // Shop
  std::vector<struct ShopItemMap> CurrencyForIngameProducts;
  std::vector<struct ShopCurrencyMap> CurrencyForRealProducts;
  By<int, struct ShopCurrenciesMultiplierMap> ShopCurrenciesMultiplier;  // by the hero's level
  By<std::string, struct ShopProductMap> ShopProducts;
  std::vector<struct ShopDiscountChanceMap> ShopDiscountChances;
  By<int, int> ShopRefreshPrices;  // by the hero's level
  By<std::string, struct SpecialProductsMap> SpecialShopProducts;
  By<std::string, struct SpecialEquipmentSetsMap> SpecialEquipmentSets;
  By<std::string, struct SpecialOffersMap> SpecialOffers;
  By<std::string, struct AdvertisementMap> Advertisements;
  FortuneWheelMap FortuneWheelParameters;
  std::vector<struct WheelAwardMap> WheelAwards;
  config::PromotionsList PromotionsList;

  // Tasks and settings
  std::vector<struct AchievementMap> AchievementsMaps;
  std::vector<struct AchievementsLevelsMap> AchievementsLevelsMap;
  By<TaskIDs, struct DailyQuestMap> DailyQuestMaps;
  std::vector<struct DailyNotificationMap> DailyNotifications;
  By<int, struct PrivacyPolicyMap> PrivacyPolicyVersions;
  const PrivacyPolicyMap& GetLatestPrivacyPolicy() const;  // the built-in pages if the tables have none
  UniqueConstantsMap UniqueConstants;
  config::ArenaConfig ArenaConfig;

  // Indexes into the tables above, so that fights don't have to search them
  LevelRange Levels, MonsterLevels;  // Levels is for heroes and items
  By<std::string, MonsterStuff> Monsters;
  By<int, const struct EliteMonstersMultipliersMap*> EliteMultipliers;             // by level
  By<GearTypeEnum, std::map<int, const struct EquipmentPricesMap*>> PricesOfSlot;  // by item level
};

struct StuffStorageData;

// Builds the tables from the document's text or from its records. Errors name the table and the row:
// "Gems[3]: An entry with the same key exists already: 5".
StuffTables MakeTables(std::string_view document);
StuffTables MakeTables(StuffStorageData data);

const StuffTables& ShippedTables();  // installed with the game; loaded on first use

}  // namespace config
