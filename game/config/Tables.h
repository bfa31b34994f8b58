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
  std::vector<const struct MonsterParametersRow*> Steps;
  std::vector<const struct MonsterAttack*> Attacks;
  std::vector<const struct MonsterSkillGroup*> Skills;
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
  std::vector<struct PlayerParametersRow> PlayerParameters;
  By<PlayerClass, By<int, By<AttributeEnum, float>>> AttributesBaseValues;  // by class, level, attribute
  By<int, float> LevelingExperience, LevelingMaxExpPerMin;                  // by level
  By<ParameterEnum, struct PlayerPowerRow> PlayerPower;
  std::vector<struct LinkedModsRow> LinkedMods;
  By<ParameterEnum, ParameterTypeEnum> ParameterTypes;
  By<ParameterEnum, float> ParametersMaxPercentValues;
  By<int, By<ParameterEnum, float>> ParameterMaxValues;  // by level of the hero or, for monsters, of the location
  By<std::string, struct CompanionsRow> Companions;
  By<std::string, std::vector<struct CompanionBuffsRow>> CompanionBuffs;  // by companion
  PlayerAttackTables PlayerAttacks;

  // Monsters
  std::vector<struct MonsterParametersRow> MonstersParameters;
  By<int, By<MonsterType, struct MonsterBase>> MonstersBases;  // by level
  std::vector<struct EliteMonstersMultipliersRow> EliteMonstersMultipliers;
  std::vector<struct MobPackGenerationRow> MobPackGeneration;
  MonsterAttackTables MonsterAttacks;

  // Locations and rewards
  By<int, struct Location> Dungeons;          // by index in the document, from 0
  By<int, struct TowerLocation> TowerFloors;  // likewise
  By<std::string, struct TowerRewards> TowerRewards;
  std::vector<struct MazeBossInfo> MazeBosses;
  std::vector<struct InvasionPortalsBossesRow> InvasionPortalsBosses;
  std::vector<struct InvasionPortalsBossLevelsRow> InvasionPortalsBossLevels;
  By<std::string, struct InvasionPortalsRewards> InvasionPortalsRewards;
  By<std::string, struct RewardChestItem> RewardChest;
  By<std::string, struct ImprovedRewardChestRow> ImprovedRewardChests;
  By<int, struct DestructiblesLootRow> DestructiblesLoot;  // by level
  By<TokenTypesEnum, struct TokensParametersRow> TokensParameters;
  std::vector<struct DailyTokensRow> DailyTokens;
  OfflineModeParametersRow OfflineModeParameters;
  std::vector<struct KillingSpreeRow> KillingSpree;

  // Items
  By<std::string, struct EquipmentTiersRow> Equipments;
  By<int, By<GearTypeEnum, struct GearBase>> GearBases;  // by item level
  std::vector<struct EquipmentPricesRow> EquipmentPrices;
  By<RarityEnum, float> ItemRarityWeights, ItemBossRarityWeights;
  By<RarityEnum, int> CountOfAttributes;
  By<RarityEnum, float> ImplicitParameterPenalty, ItemRaritiesPriceMultiplier, FirstSocketChance;
  By<GearTypeEnum, std::vector<struct EnchantmentBase>> Enchantments;
  By<int, By<ParameterEnum, float>> EnchantmentsValues;  // by item level
  By<int, float> EnchantmentsAttributes;
  std::vector<struct EnchantmentPricesRow> EnchantmentPrices;
  SharpnessSteps Sharpening;
  By<RarityEnum, struct ResourceTierUpgradeRow> ResourceTierUpgrade;  // by the rarity it leads to
  By<int, struct GemsRow> Gems;                                       // by level
  By<int, struct DoubleGemsRow> DoubleGems;
  int GemsMaxLevel = 0, DoubleGemsMaxLevel = 0;
  By<GearTypeEnum, std::array<int, 4>> SocketUnlockLevel;
  By<int, int> SocketingPrice;

  // Shop
  std::vector<struct ShopItemRow> GoldPacks;
  std::vector<struct ShopCurrencyRow> CrystalPacks;
  By<int, struct ShopCurrenciesMultiplierRow> ShopCurrenciesMultiplier;  // by the hero's level
  By<std::string, struct ShopProductRow> ShopProducts;
  std::vector<struct ShopDiscountChanceRow> ShopDiscountChances;
  By<int, int> ShopRefreshPrices;  // by the hero's level
  By<std::string, struct SpecialProductsRow> SpecialShopProducts;
  By<std::string, struct SpecialEquipmentSetsRow> SpecialEquipmentSets;
  By<std::string, struct SpecialOffersRow> SpecialOffers;
  By<std::string, struct AdvertisementRow> Advertisements;
  FortuneWheelRow FortuneWheelParameters;
  std::vector<struct WheelAwardRow> WheelAwards;
  config::PromotionsList PromotionsList;

  // Tasks and settings
  std::vector<struct AchievementRow> Achievements;
  std::vector<struct AchievementsLevelsRow> AchievementsLevels;
  By<TaskIDs, struct DailyQuestRow> DailyQuests;
  std::vector<struct DailyNotificationRow> DailyNotifications;
  By<int, struct PrivacyPolicyRow> PrivacyPolicyVersions;
  const PrivacyPolicyRow& GetLatestPrivacyPolicy() const;  // the built-in pages if the tables have none
  UniqueConstantsRow UniqueConstants;
  config::ArenaConfig ArenaConfig;

  // Indexes into the tables above, so that fights don't have to search them
  LevelRange Levels, MonsterLevels;  // Levels is for heroes and items
  By<std::string, MonsterRows> Monsters;
  By<int, const struct EliteMonstersMultipliersRow*> EliteMultipliers;             // by level
  By<GearTypeEnum, std::map<int, const struct EquipmentPricesRow*>> PricesOfSlot;  // by item level
};

struct TablesDocument;

// Builds the tables from the document's text or from its records. Errors name the table and the row:
// "Gems[3]: An entry with the same key exists already: 5".
Tables MakeTables(std::string_view document);
Tables MakeTables(TablesDocument data);

const Tables& ShippedTables();  // installed with the game; loaded on first use

}  // namespace config
