#pragma once
#include <algorithm>
#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "game/config/ArenaConfig.h"
#include "game/config/AttackTables.h"
#include "game/config/Currency.h"
#include "game/config/GearType.h"
#include "game/config/MonsterType.h"
#include "game/config/Parameters.h"
#include "game/config/PlayerClass.h"
#include "game/config/PromotionsList.h"
#include "game/config/Rarity.h"
#include "game/config/SettingsRecords.h"
#include "game/config/SharpnessSteps.h"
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
struct MonsterRows {
  // By level, ascending. The last one the monster has reached applies.
  std::vector<const struct MonsterParametersRow*> steps;
  std::vector<const struct MonsterAttack*> attacks;
  std::vector<const struct MonsterSkillGroup*> skills;
};

// The whole configuration, ready for use. Lookups by key take constant time and don't allocate. It can't be copied
// because there are pointers between its rows, but it can be moved.
//
// The types of most rows are only declared here, with `struct`. Include the header that defines a row to use its
// columns. That way, a new column recompiles the code that uses its table, but not the code that uses other tables.
struct Tables {
  Tables();
  Tables(Tables&&);
  Tables& operator=(Tables&&);
  ~Tables();

  // Heroes
  std::vector<struct PlayerParametersRow> playerParameters;
  By<PlayerClass, By<int, By<AttributeEnum, float>>> attributesBaseValues;  // by class, level, attribute
  By<int, float> levelingExperience, levelingMaxExpPerMin;                  // by level
  By<ParameterEnum, struct PlayerPowerRow> playerPower;
  std::vector<struct LinkedModsRow> linkedMods;
  By<ParameterEnum, ParameterTypeEnum> parameterTypes;
  By<ParameterEnum, float> parametersMaxPercentValues;
  By<int, By<ParameterEnum, float>> parameterMaxValues;  // by level of the hero or, for monsters, of the location
  By<std::string, struct CompanionsRow> companions;
  By<std::string, std::vector<struct CompanionBuffsRow>> companionBuffs;  // by companion
  PlayerAttackTables playerAttacks;

  // Monsters
  std::vector<struct MonsterParametersRow> monstersParameters;
  By<int, By<MonsterType, struct MonsterBase>> monstersBases;  // by level
  std::vector<struct EliteMonstersMultipliersRow> eliteMonstersMultipliers;
  std::vector<struct MobPackGenerationRow> mobPackGeneration;
  MonsterAttackTables monsterAttacks;

  // Locations and rewards
  By<int, struct Location> dungeons;          // by index in the document, from 0
  By<int, struct TowerLocation> towerFloors;  // likewise
  By<std::string, struct TowerRewards> towerRewards;
  std::vector<struct MazeBossInfo> mazeBosses;
  std::vector<struct InvasionPortalsBossesRow> invasionPortalsBosses;
  std::vector<struct InvasionPortalsBossLevelsRow> invasionPortalsBossLevels;
  By<std::string, struct InvasionPortalsRewards> invasionPortalsRewards;
  By<std::string, struct RewardChestItem> rewardChest;
  By<std::string, struct ImprovedRewardChestRow> improvedRewardChests;
  By<int, struct DestructiblesLootRow> destructiblesLoot;  // by level
  By<TokenTypesEnum, struct TokensParametersRow> tokensParameters;
  std::vector<struct DailyTokensRow> dailyTokens;
  OfflineModeParametersRow offlineModeParameters;
  std::vector<struct KillingSpreeRow> killingSpree;

  // Items
  By<std::string, struct EquipmentTiersRow> equipments;
  By<int, By<GearTypeEnum, struct GearBase>> gearBases;  // by item level
  std::vector<struct EquipmentPricesRow> equipmentPrices;
  By<RarityEnum, float> itemRarityWeights, itemBossRarityWeights;
  By<RarityEnum, int> countOfAttributes;
  By<RarityEnum, float> implicitParameterPenalty, itemRaritiesPriceMultiplier, firstSocketChance;
  By<GearTypeEnum, std::vector<struct EnchantmentBase>> enchantments;
  By<int, By<ParameterEnum, float>> enchantmentsValues;  // by item level
  By<int, float> enchantmentsAttributes;
  std::vector<struct EnchantmentPricesRow> enchantmentPrices;
  SharpnessSteps sharpening;
  By<RarityEnum, struct ResourceTierUpgradeRow> resourceTierUpgrade;  // by the rarity it leads to
  By<int, struct GemsRow> gems;                                       // by level
  By<int, struct DoubleGemsRow> doubleGems;
  int gemsMaxLevel = 0, doubleGemsMaxLevel = 0;
  By<GearTypeEnum, std::array<int, 4>> socketUnlockLevel;
  By<int, int> socketingPrice;

  // Shop
  std::vector<struct ShopItemRow> goldPacks;
  std::vector<struct ShopCurrencyRow> crystalPacks;
  By<int, struct ShopCurrenciesMultiplierRow> shopCurrenciesMultiplier;  // by the hero's level
  By<std::string, struct ShopProductRow> shopProducts;
  std::vector<struct ShopDiscountChanceRow> shopDiscountChances;
  By<int, int> shopRefreshPrices;  // by the hero's level
  By<std::string, struct SpecialProductsRow> specialShopProducts;
  By<std::string, struct SpecialEquipmentSetsRow> specialEquipmentSets;
  By<std::string, struct SpecialOffersRow> specialOffers;
  By<std::string, struct AdvertisementRow> advertisements;
  FortuneWheelRow fortuneWheelParameters;
  std::vector<struct WheelAwardRow> wheelAwards;
  PromotionsList promotionsList;

  // Tasks and settings
  std::vector<struct AchievementRow> achievements;
  std::vector<struct AchievementsLevelsRow> achievementsLevels;
  By<TaskIDs, struct DailyQuestRow> dailyQuests;
  std::vector<struct DailyNotificationRow> dailyNotifications;
  By<int, struct PrivacyPolicyRow> privacyPolicyVersions;
  const PrivacyPolicyRow& GetLatestPrivacyPolicy() const;  // the built-in pages if the tables have none
  UniqueConstantsRow uniqueConstants;
  ArenaConfig arenaConfig;

  // Indexes into the tables above, so that fights don't have to search them
  LevelRange levels, monsterLevels;  // Levels is for heroes and items
  By<std::string, MonsterRows> monsters;
  By<int, const struct EliteMonstersMultipliersRow*> eliteMultipliers;             // by level
  By<GearTypeEnum, std::map<int, const struct EquipmentPricesRow*>> pricesOfSlot;  // by item level
};

struct TablesDocument;

// Builds the tables from the document's text or from its records. Errors name the table and the row:
// "Gems[3]: An entry with the same key exists already: 5".
Tables MakeTables(std::string_view document);
Tables MakeTables(TablesDocument data);

const Tables& ShippedTables();  // installed with the game; loaded on first use

}  // namespace config
