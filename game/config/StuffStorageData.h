/*
 * Describes the JSON document of all tables as plain lists of rows, before anything is indexed.
 * FromJson fills a StuffStorageData, and MakeTables passes it to the table readers, which move or
 * copy the rows into StuffTables. A table that is nullopt makes most readers throw, while an empty
 * list is accepted unless the reader needs a first row. A new table therefore needs a member, an
 * entry in MEMBERS and a reader.
 */
#pragma once
#include <optional>
#include <vector>

#include "engine/data/Json.h"
#include "game/config/ArenaConfig.h"
#include "game/config/HeroRecords.h"
#include "game/config/ItemRecords.h"
#include "game/config/LocationRecords.h"
#include "game/config/MonsterRecords.h"
#include "game/config/PromotionsList.h"
#include "game/config/SettingsRecords.h"
#include "game/config/ShopRecords.h"
#include "game/config/SkillRecords.h"
#include "game/config/TaskRecords.h"

namespace config {

template <class T>
using Table = std::optional<std::vector<T>>;  // nullopt if the document lacks the table

// The document with all tables, as sent by the game server. Members have the names that the document uses. The game
// itself works with `StuffTables`, which is built from this.
struct StuffStorageData {
  Table<DestructiblesLootMap> DestructiblesLoot;
  Table<PlayerSkillEffectGroupsMap> CreatureSkillEffectGroups;
  Table<MonsterAttacksMap> MonsterAttacks;
  Table<PlayerSkillEffectsMap> MonsterSkillEffects;
  Table<MonsterSkillGroupsMap> MonsterSkillGroups;
  Table<MonsterSkillsMap> MonsterSkills;
  Table<PlayerAttackAnimationsMap> PlayerAttackAnimations;
  Table<PlayerAttackResourcesMap> PlayerAttackResources;
  Table<PlayerAttacksMap> PlayerAttacks;
  Table<PlayerSkillEffectsMap> PlayerSkillEffects;
  Table<PlayerSkillGroupsMap> PlayerSkillGroups;
  Table<PlayerSkillInfoMap> PlayerSkillInfo;
  Table<PlayerSkillLevelingMap> PlayerSkillLeveling;
  Table<PlayerSkillsMap> PlayerSkills;
  Table<CompanionBuffsMap> CompanionBuffs;
  Table<CompanionsMap> Companions;
  Table<AchievementMap> Achievements;
  Table<AchievementsLevelsMap> AchievementsLevels;
  Table<DailyQuestMap> DailyQuests;
  Table<ShopItemMap> ShopItem;
  Table<ImprovedRewardChestMap> ImprovedRewardChest;
  Table<InvasionPortalsBossesMap> InvasionPortalsBosses;
  Table<InvasionPortalsBossLevelsMap> InvasionPortalsBossLevels;
  Table<InvasionPortalsRewardsMap> InvasionPortalsRewards;
  Table<CountOfAttributesMap> CountOfAttributes;
  Table<EquipmentPricesMap> EquipmentPrices;
  Table<ValuePerRarityMap> ImplicitParameterPenalty;
  // The name of each float column must parse as a key of the stored values, because AddValues
  // files the number under it.
  Table<ParameterMaxMap> ParameterMax;
  Table<ParameterPercentMaxMap> ParameterPercentMax;
  Table<ResourceTierUpgradeMap> ResourceTierUpgrade;
  Table<EnchantmentPricesMap> EnchantmentPrices;
  Table<EnchantmentsMap> Enchantments;
  // The spelling of this name, like that of SoccetChance or MobPackGenegation, is part of the
  // document's format. Correcting it here alone would leave the table unread and make loading
  // fail.
  Table<EnchantmentAdditiveMap> EnchentmentAdditive;
  Table<EnchenrmentAttributeMap> EnchenrmentAttribute;
  // Additive, composite and numeric rows of one level end up in the same set of values, keyed by
  // column name.
  Table<EnchantmentCompositeMap> EnchentmentComposite;
  Table<EnchantmentNumericMap> EnchentmentNumeric;
  Table<EquipmentModsMap> EquipmentMods;
  Table<EquipmentTiersMap> EquipmentTiers;
  // Carries two weights per rarity, Chance and BossChance, which are split into two maps.
  Table<ItemRarityMap> ItemRarity;
  Table<LinkedModsMap> LinkedMods;
  Table<ParameterInfosMap> ParameterTypes;
  Table<SharpeningMap> Sharpening;
  Table<ShopCurrencyMap> ShopCurrency;
  Table<ShopDiscountChanceMap> ShopDiscountChances;
  Table<ShopProductMap> ShopProducts;
  Table<WheelAwardMap> WheelAwards;
  // Only the first row is used, and an empty list is an error.
  Table<FortuneWheelMap> FortuneWheelParameters;
  Table<ShopRefreshPriceMap> ShopRefreshPrices;
  // Must have at least one row, as must Gems, because the highest level is taken from the rows.
  Table<DoubleGemsMap> DoubleGems;
  Table<GemsMap> Gems;
  Table<ValuePerRarityMap> SoccetChance;
  Table<SocketingPriceMap> SocketingPrice;
  Table<KillingSpreeMap> KillingSpree;
  Table<DailyTokensMap> DailyTokens;
  Table<DungeonsMap> Dungeons;
  Table<MobPackGenerationMap> MobPackGenegation;
  // A single record in the form of a list, like FortuneWheelParameters: rows after the first are
  // ignored.
  Table<OfflineModeParametersMap> OfflineModeParameters;
  Table<TowerMap> Tower;
  Table<MazeBossInfoMap> MazeBosses;
  Table<EliteMonstersMultipliersMap> EliteMonstersMultipliers;
  // The lowest and highest Level here become the range for ClampMonsterLevel.
  Table<MonsterBaseParametersMap> MonsterBaseParameters;
  // Can hold several rows per monster Id. Their order in the document is the order of the
  // monster's Steps.
  Table<MonsterParametersMap> MonsterParameters;
  Table<AttributesBaseMap> AttributesBase;
  // The lowest and highest Level here set the range to which ClampLevel, and so GetGearBase,
  // limits a level.
  Table<LevelingMap> Leveling;
  Table<PlayerParametersMap> PlayerParameters;
  Table<PlayerPowerMap> PlayerPower;
  Table<PrivacyPolicyMap> PrivacyPolicy;
  Table<RewardChestMap> RewardChest;
  Table<AdvertisementMap> Advertisments;
  Table<SpecialOffersMap> SpecialOffers;
  Table<SocketUnlockLevelMap> SocketUnlockLevel;
  Table<SpecialEquipmentSetsMap> SpecialEquipmentSets;
  Table<SpecialProductsMap> SpecialShopProducts;
  Table<TokensParametersMap> TokensParameters;
  Table<TowerDungeonsMap> TowerDungeons;
  Table<TowerRewardsMap> TowerRewards;
  Table<ShopCurrenciesMultiplierMap> ShopCurrenciesMultiplier;
  Table<ItemRaritiesPriceMultiplierMap> ItemRaritiesPriceMultiplier;
  // Starts as an empty list instead of nullopt, so that a document without this table passes the
  // check in ReadTable.
  Table<DailyNotificationMap> DailyNotifications{std::in_place};  // may be missing
  // These may be missing, empty or contain null. The game then uses the defaults of the record.
  Table<std::optional<UniqueConstantsMap>> UniqueConstants;
  // The type is qualified because the member of the same name would otherwise hide it inside the
  // struct.
  Table<std::optional<config::ArenaConfig>> ArenaConfig;
  Table<std::optional<config::PromotionsList>> PromotionsList;
  // NameOf searches this list for a table's address, so a table left out of it would appear in
  // errors without its name.
  MEMBERS(DestructiblesLoot, CreatureSkillEffectGroups, MonsterAttacks, MonsterSkillEffects, MonsterSkillGroups,
          MonsterSkills, PlayerAttackAnimations, PlayerAttackResources, PlayerAttacks, PlayerSkillEffects,
          PlayerSkillGroups, PlayerSkillInfo, PlayerSkillLeveling, PlayerSkills, CompanionBuffs, Companions,
          Achievements, AchievementsLevels, DailyQuests, ShopItem, ImprovedRewardChest, InvasionPortalsBosses,
          InvasionPortalsBossLevels, InvasionPortalsRewards, CountOfAttributes, EquipmentPrices,
          ImplicitParameterPenalty, ParameterMax, ParameterPercentMax, ResourceTierUpgrade, EnchantmentPrices,
          Enchantments, EnchentmentAdditive, EnchenrmentAttribute, EnchentmentComposite, EnchentmentNumeric,
          EquipmentMods, EquipmentTiers, ItemRarity, LinkedMods, ParameterTypes, Sharpening, ShopCurrency,
          ShopDiscountChances, ShopProducts, WheelAwards, FortuneWheelParameters, ShopRefreshPrices, DoubleGems, Gems,
          SoccetChance, SocketingPrice, KillingSpree, DailyTokens, Dungeons, MobPackGenegation, OfflineModeParameters,
          Tower, MazeBosses, EliteMonstersMultipliers, MonsterBaseParameters, MonsterParameters, AttributesBase,
          Leveling, PlayerParameters, PlayerPower, PrivacyPolicy, RewardChest, Advertisments, SpecialOffers,
          SocketUnlockLevel, SpecialEquipmentSets, SpecialShopProducts, TokensParameters, TowerDungeons, TowerRewards,
          ShopCurrenciesMultiplier, ItemRaritiesPriceMultiplier, DailyNotifications, UniqueConstants, ArenaConfig,
          PromotionsList)
};

}  // namespace config

// Instantiated once in the source file, because (de)serialising so many tables is slow to compile.
extern template config::StuffStorageData engine::FromJson(std::string_view, engine::JsonNames);
extern template std::string engine::ToJson(const config::StuffStorageData&, int, engine::JsonNames);
