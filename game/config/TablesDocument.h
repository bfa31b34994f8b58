/*
 * Mirrors the JSON document of tables: each field holds the rows of one table, and the name of the
 * field is the key under which that table is read and written. `engine::FromJson` fills the struct
 * and `engine::ToJson` turns it back into text, and both go by the `MEMBERS` list at its end.
 * Renaming a field therefore changes the format of the document, while the row types can be
 * renamed freely. A field tells a table that is absent from one that is there but has no rows.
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

// Nothing to read can mean two things here: nullopt, or a vector without rows. Test the optional
// before going over the rows, because dereferencing a nullopt is undefined behaviour.
template <class T>
using Table = std::optional<std::vector<T>>;  // nullopt if the document lacks the table

// The document with all tables, as sent by the game server. Members have the names that the document uses. The game
// itself works with `Tables`, which is built from this.
struct TablesDocument {
  Table<DestructiblesLootRow> DestructiblesLoot;
  // This table borrows the row type of the player's, so a change to `PlayerSkillEffectGroupsRow`
  // also changes what is read here.
  Table<PlayerSkillEffectGroupsRow> CreatureSkillEffectGroups;
  Table<MonsterAttacksRow> MonsterAttacks;
  // Has the same row type as `PlayerSkillEffects`. A field added to the row for one of them
  // becomes part of both tables.
  Table<PlayerSkillEffectsRow> MonsterSkillEffects;
  Table<MonsterSkillGroupsRow> MonsterSkillGroups;
  Table<MonsterSkillsRow> MonsterSkills;
  Table<PlayerAttackAnimationsRow> PlayerAttackAnimations;
  Table<PlayerAttackResourcesRow> PlayerAttackResources;
  Table<PlayerAttacksRow> PlayerAttacks;
  Table<PlayerSkillEffectsRow> PlayerSkillEffects;
  Table<PlayerSkillGroupsRow> PlayerSkillGroups;
  Table<PlayerSkillInfoRow> PlayerSkillInfo;
  Table<PlayerSkillLevelingRow> PlayerSkillLeveling;
  Table<PlayerSkillsRow> PlayerSkills;
  Table<CompanionBuffsRow> CompanionBuffs;
  Table<CompanionsRow> Companions;
  Table<AchievementRow> Achievements;
  Table<AchievementsLevelsRow> AchievementsLevels;
  Table<DailyQuestRow> DailyQuests;
  Table<ShopItemRow> ShopItem;
  Table<ImprovedRewardChestRow> ImprovedRewardChest;
  Table<InvasionPortalsBossesRow> InvasionPortalsBosses;
  Table<InvasionPortalsBossLevelsRow> InvasionPortalsBossLevels;
  Table<InvasionPortalsRewardsRow> InvasionPortalsRewards;
  Table<CountOfAttributesRow> CountOfAttributes;
  Table<EquipmentPricesRow> EquipmentPrices;
  // Shares its row type with `SoccetChance`, so the two tables can't differ in their columns.
  Table<ValuePerRarityRow> ImplicitParameterPenalty;
  Table<ParameterMaxRow> ParameterMax;
  Table<ParameterPercentMaxRow> ParameterPercentMax;
  Table<ResourceTierUpgradeRow> ResourceTierUpgrade;
  Table<EnchantmentPricesRow> EnchantmentPrices;
  Table<EnchantmentsRow> Enchantments;
  // The spelling of this field and the next three has to stay, as does that of `SoccetChance`,
  // `MobPackGenegation` and `Advertisments`, because it is the key in the document. If this one
  // became `EnchantmentAdditive`, it would no longer match its key, and the table would count as
  // missing.
  Table<EnchantmentAdditiveRow> EnchentmentAdditive;
  Table<EnchantmentAttributeRow> EnchenrmentAttribute;
  Table<EnchantmentCompositeRow> EnchentmentComposite;
  Table<EnchantmentNumericRow> EnchentmentNumeric;
  Table<EquipmentModsRow> EquipmentMods;
  Table<EquipmentTiersRow> EquipmentTiers;
  Table<ItemRarityRow> ItemRarity;
  Table<LinkedModsRow> LinkedMods;
  Table<ParameterInfosRow> ParameterTypes;
  Table<SharpeningRow> Sharpening;
  Table<ShopCurrencyRow> ShopCurrency;
  Table<ShopDiscountChanceRow> ShopDiscountChances;
  Table<ShopProductRow> ShopProducts;
  Table<WheelAwardRow> WheelAwards;
  Table<FortuneWheelRow> FortuneWheelParameters;
  Table<ShopRefreshPriceRow> ShopRefreshPrices;
  Table<DoubleGemsRow> DoubleGems;
  Table<GemsRow> Gems;
  Table<ValuePerRarityRow> SoccetChance;
  Table<SocketingPriceRow> SocketingPrice;
  Table<KillingSpreeRow> KillingSpree;
  Table<DailyTokensRow> DailyTokens;
  Table<DungeonsRow> Dungeons;
  Table<MobPackGenerationRow> MobPackGenegation;
  Table<OfflineModeParametersRow> OfflineModeParameters;
  Table<TowerRow> Tower;
  Table<MazeBossInfoRow> MazeBosses;
  Table<EliteMonstersMultipliersRow> EliteMonstersMultipliers;
  Table<MonsterBaseParametersRow> MonsterBaseParameters;
  Table<MonsterParametersRow> MonsterParameters;
  Table<AttributesBaseRow> AttributesBase;
  Table<LevelingRow> Leveling;
  Table<PlayerParametersRow> PlayerParameters;
  Table<PlayerPowerRow> PlayerPower;
  Table<PrivacyPolicyRow> PrivacyPolicy;
  Table<RewardChestRow> RewardChest;
  Table<AdvertisementRow> Advertisments;
  Table<SpecialOffersRow> SpecialOffers;
  Table<SocketUnlockLevelRow> SocketUnlockLevel;
  Table<SpecialEquipmentSetsRow> SpecialEquipmentSets;
  Table<SpecialProductsRow> SpecialShopProducts;
  Table<TokensParametersRow> TokensParameters;
  Table<TowerDungeonsRow> TowerDungeons;
  Table<TowerRewardsRow> TowerRewards;
  Table<ShopCurrenciesMultiplierRow> ShopCurrenciesMultiplier;
  Table<ItemRaritiesPriceMultiplierRow> ItemRaritiesPriceMultiplier;
  // `std::in_place` makes this field start as a table without rows, whereas the others start as
  // nullopt. A document without the key can thus leave an empty list.
  Table<DailyNotificationRow> DailyNotifications{std::in_place};  // may be missing
  // These may be missing, empty or contain null. The game then uses the defaults of the record.
  Table<std::optional<UniqueConstantsRow>> UniqueConstants;
  // The type needs its `config::` here and in the next line, because the field has the same name.
  // Without it, `ArenaConfig` would mean two things within the struct, which C++ doesn't allow. A
  // reader has three things to check before using the values: that the table exists, that it has a
  // row, and that the row isn't null.
  Table<std::optional<config::ArenaConfig>> ArenaConfig;
  Table<std::optional<config::PromotionsList>> PromotionsList;
  // Declaring a field isn't enough: a new table must also be named here, or the conversion from
  // and to JSON doesn't know it. The names are in the order of the declarations, which makes it
  // easier to spot one that is left out.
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
extern template config::TablesDocument engine::FromJson(std::string_view, engine::JsonNames);
// Has to agree with the instantiation in the source file, parameter by parameter. If only one of
// the two changes, callers refer to a function that isn't instantiated there, and linking can
// fail.
extern template std::string engine::ToJson(const config::TablesDocument&, int, engine::JsonNames);
