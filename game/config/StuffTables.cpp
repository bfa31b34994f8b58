#include "game/config/StuffTables.h"

#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/data/LZ4.h"
#include "game/config/AttackRows.h"
#include "game/config/LocationRows.h"
#include "game/config/StuffStorageData.h"

namespace config {

namespace {

using Data = StuffStorageData;
using Stuff = StuffTables;
using Pass = std::function<void(Data&, Stuff&)>;

std::string_view NameOf(const Data& data, const void* table) {
  std::string_view found;
  Data::Members(data, [&](std::string_view name, const auto& member) {
    if (&member == table) found = name;
  });
  return found;
}

// Calls `work` and adds `place` to the path of any error.
template <class Work>
void At(std::string_view place, Work work) {
  try {
    work();
  } catch (engine::JsonError& error) {
    error.Within(place);
    throw;
  } catch (const std::exception& error) {
    engine::JsonError placed(error.what());
    placed.Within(place);
    throw placed;
  }
}

// Generic passes

template <class Row, class Read>
Pass Whole(Table<Row> Data::*table, Read read) {
  return [=](Data& data, Stuff& stuff) {
    At(NameOf(data, &(data.*table)), [&] {
      if (!(data.*table)) throw std::runtime_error("the table is missing");
      read(stuff, *(data.*table));
    });
  };
}

template <class Row, class Read>
Pass Each(Table<Row> Data::*table, Read read) {
  return Whole(table, [=](Stuff& stuff, std::vector<Row>& rows) {
    for (size_t i = 0; i < rows.size(); ++i) {
      At(fmt::format("[{}]", i), [&] { read(stuff, rows[i]); });
    }
  });
}

template <class Row>
Pass Keep(Table<Row> Data::*table, std::vector<Row> Stuff::*list) {
  return Whole(table, [=](Stuff& stuff, std::vector<Row>& rows) { stuff.*list = std::move(rows); });
}

template <class Row, class Key>
Pass IndexBy(Table<Row> Data::*table, By<Key, Row> Stuff::*map, Key Row::*key) {
  return Each(table, [=](Stuff& stuff, Row& row) {
    const Key value = row.*key;
    (stuff.*map).Add(value, std::move(row));
  });
}

template <class Row, class Key, class Value>
Pass Pick(Table<Row> Data::*table, By<Key, Value> Stuff::*map, Key Row::*key, Value Row::*value) {
  return Each(table, [=](Stuff& stuff, Row& row) { (stuff.*map).Add(row.*key, row.*value); });
}

template <class Row>
Pass First(Table<Row> Data::*table, Row Stuff::*record) {
  return Whole(table, [=](Stuff& stuff, std::vector<Row>& rows) {
    if (rows.empty()) throw std::runtime_error("the table is empty");
    stuff.*record = std::move(rows.front());
  });
}

// Keeps the defaults if there is no record.
template <class Row>
Pass FirstIfAny(Table<std::optional<Row>> Data::*table, Row Stuff::*record) {
  return [=](Data& data, Stuff& stuff) {
    auto& rows = data.*table;
    if (rows && !rows->empty() && rows->front()) stuff.*record = std::move(*rows->front());
  };
}

template <class Row>
Pass Gems(Table<Row> Data::*table, By<int, Row> Stuff::*map, int Stuff::*maxLevel) {
  return Whole(table, [=](Stuff& stuff, std::vector<Row>& rows) {
    if (rows.empty()) throw std::runtime_error("the table is empty");
    for (size_t i = 0; i < rows.size(); ++i) {
      At(fmt::format("[{}]", i), [&] { (stuff.*map).Add(rows[i].Level, rows[i]); });
      stuff.*maxLevel = std::max(stuff.*maxLevel, rows[i].Level);
    }
  });
}

// Passes for monsters, heroes and items

void ReadMonsterBase(Stuff& stuff, const MonsterBaseParametersMap& row) {
  stuff.MonstersBases.GetOrCreate(row.Level).Add(row.Type, {row.Type, row.DamagePerSecond, row.Life, row.Experience});
}

// Adds all float members of a row by their names, which must be those of parameters or attributes.
template <class Key, class Row>
void AddValues(By<Key, float>& values, const Row& row, std::initializer_list<std::string_view> leftOut = {}) {
  Row::Members(row, [&](std::string_view name, const auto& member) {
    if constexpr (std::is_same_v<decltype(member), const float&>) {
      if (std::ranges::find(leftOut, name) == leftOut.end()) values.Add(engine::Parse<Key>(name), member);
    }
  });
}

void ReadParameterMax(Stuff& stuff, const ParameterMaxMap& row) {
  AddValues(stuff.ParameterMaxValues.Add(row.Level, {}), row);
}

void ReadEnchantmentValues(Stuff& stuff, const auto& row) {
  // The game doesn't use these two columns of the additive table.
  AddValues(stuff.EnchantmentsValues.GetOrCreate(row.Level), row, {"EffectResistance", "ArmorPenetration"});
}

void ReadAttributesBase(Stuff& stuff, const AttributesBaseMap& row) {
  AddValues(stuff.AttributesBaseValues.GetOrCreate(row.Class).GetOrCreate(row.Level), row);
}

void ReadGearBase(Stuff& stuff, const EquipmentModsMap& row) {
  stuff.GearBases.GetOrCreate(row.Level).Add(row.Gear, {row.Gear, row.Type, row.Parameter, row.Attribute});
}

void ReadEnchantment(Stuff& stuff, const EnchantmentsMap& row) {
  stuff.Enchantments.GetOrCreate(row.ItemType).push_back({row.ItemType, row.DamageType, row.Attribute, row.Parameter});
}

void ReadQualities(Stuff& stuff, const std::vector<SharpeningMap>& rows) {
  By<int, Quality> qualities;
  for (const SharpeningMap& row : rows) {
    qualities.GetOrCreate(row.Level) = {row.Level, row.Result, row.Gold, row.Souls, row.RequiredLevel};
  }
  stuff.Qualities = QualitiesStuff(std::move(qualities));
}

// The order only decides which error is reported first: rows that refer to each other are created on first reference.
const Pass passes[] = {
    IndexBy(&Data::DestructiblesLoot, &Stuff::DestructiblesLoot, &DestructiblesLootMap::Level),
    Each(&Data::CreatureSkillEffectGroups, ReadEffectGroups),
    Each(&Data::MonsterAttacks, ReadMonsterAttack),
    Each(&Data::MonsterSkillEffects, ReadMonsterEffect),
    Each(&Data::MonsterSkillGroups, ReadMonsterSkillGroup),
    Each(&Data::MonsterSkills, ReadMonsterSkill),
    Each(&Data::PlayerAttackAnimations, ReadAnimation),
    Each(&Data::PlayerAttackResources, ReadResource),
    Each(&Data::PlayerAttacks, ReadPlayerAttack),
    Each(&Data::PlayerSkillEffects, ReadPlayerEffect),
    Each(&Data::PlayerSkillGroups, ReadPlayerSkillGroup),
    Each(&Data::PlayerSkillInfo, ReadSkillInfo),
    Each(&Data::PlayerSkillLeveling, ReadSkillLeveling),
    Each(&Data::PlayerSkills, ReadPlayerSkill),
    Each(&Data::CompanionBuffs,
         [](Stuff& stuff, auto& row) { stuff.CompanionBuffs.GetOrCreate(row.CompanionID).push_back(row); }),
    IndexBy(&Data::Companions, &Stuff::Companions, &CompanionsMap::ID),
    Keep(&Data::Achievements, &Stuff::AchievementsMaps),
    Keep(&Data::AchievementsLevels, &Stuff::AchievementsLevelsMap),
    IndexBy(&Data::DailyQuests, &Stuff::DailyQuestMaps, &DailyQuestMap::TaskId),
    Keep(&Data::ShopItem, &Stuff::CurrencyForIngameProducts),
    Each(&Data::ImprovedRewardChest,
         [](Stuff& stuff, auto& row) { stuff.ImprovedRewardChests.GetOrCreate(row.ID) = row; }),
    Keep(&Data::InvasionPortalsBosses, &Stuff::InvasionPortalsBosses),
    Keep(&Data::InvasionPortalsBossLevels, &Stuff::InvasionPortalsBossLevels),
    Each(&Data::InvasionPortalsRewards, ReadPortalRewards),
    Pick(&Data::CountOfAttributes, &Stuff::CountOfAttributes, &CountOfAttributesMap::Rarity,
         &CountOfAttributesMap::Count),
    Keep(&Data::EquipmentPrices, &Stuff::EquipmentPrices),
    Pick(&Data::ImplicitParameterPenalty, &Stuff::ImplicitParameterPenalty, &ValuePerRarityMap::Rarity,
         &ValuePerRarityMap::Value),
    Each(&Data::ParameterMax, ReadParameterMax),
    Pick(&Data::ParameterPercentMax, &Stuff::ParametersMaxPercentValues, &ParameterPercentMaxMap::Parameter,
         &ParameterPercentMaxMap::Value),
    IndexBy(&Data::ResourceTierUpgrade, &Stuff::ResourceTierUpgrade, &ResourceTierUpgradeMap::Rarity),
    Keep(&Data::EnchantmentPrices, &Stuff::EnchantmentPrices),
    Each(&Data::Enchantments, ReadEnchantment),
    Each(&Data::EnchentmentAdditive, ReadEnchantmentValues<EnchantmentAdditiveMap>),
    Pick(&Data::EnchenrmentAttribute, &Stuff::EnchantmentsAttributes, &EnchenrmentAttributeMap::Level,
         &EnchenrmentAttributeMap::Attribute),
    Each(&Data::EnchentmentComposite, ReadEnchantmentValues<EnchantmentCompositeMap>),
    Each(&Data::EnchentmentNumeric, ReadEnchantmentValues<EnchantmentNumericMap>),
    Each(&Data::EquipmentMods, ReadGearBase),
    IndexBy(&Data::EquipmentTiers, &Stuff::Equipments, &EquipmentTiersMap::Id),
    Each(&Data::ItemRarity,
         [](Stuff& stuff, auto& row) {
           stuff.ItemRarityWeights.Add(row.Rarity, row.Chance);
           stuff.ItemBossRarityWeights.Add(row.Rarity, row.BossChance);
         }),
    Keep(&Data::LinkedMods, &Stuff::LinkedMods),
    Pick(&Data::ParameterTypes, &Stuff::ParameterTypes, &ParameterInfosMap::Parameter, &ParameterInfosMap::Type),
    Whole(&Data::Sharpening, ReadQualities),
    Keep(&Data::ShopCurrency, &Stuff::CurrencyForRealProducts),
    Keep(&Data::ShopDiscountChances, &Stuff::ShopDiscountChances),
    IndexBy(&Data::ShopProducts, &Stuff::ShopProducts, &ShopProductMap::ProductID),
    Keep(&Data::WheelAwards, &Stuff::WheelAwards),
    First(&Data::FortuneWheelParameters, &Stuff::FortuneWheelParameters),
    Pick(&Data::ShopRefreshPrices, &Stuff::ShopRefreshPrices, &ShopRefreshPriceMap::PlayerLevel,
         &ShopRefreshPriceMap::ShopRefreshPrice),
    Gems(&Data::DoubleGems, &Stuff::DoubleGems, &Stuff::DoubleGemsMaxLevel),
    Gems(&Data::Gems, &Stuff::Gems, &Stuff::GemsMaxLevel),
    Pick(&Data::SoccetChance, &Stuff::FirstSocketChance, &ValuePerRarityMap::Rarity, &ValuePerRarityMap::Value),
    Pick(&Data::SocketingPrice, &Stuff::SocketingPrice, &SocketingPriceMap::SocketNumber,
         &SocketingPriceMap::UnlockSoftPrice),
    Keep(&Data::KillingSpree, &Stuff::KillingSpree),
    Keep(&Data::DailyTokens, &Stuff::DailyTokens),
    Each(&Data::Dungeons, ReadDungeon),
    Keep(&Data::MobPackGenegation, &Stuff::MobPackGeneration),
    First(&Data::OfflineModeParameters, &Stuff::OfflineModeParameters),
    Whole(&Data::Tower, [](Stuff&, auto&) {}),
    Each(&Data::MazeBosses, ReadMazeBoss),
    Keep(&Data::EliteMonstersMultipliers, &Stuff::EliteMonstersMultipliers),
    Each(&Data::MonsterBaseParameters, ReadMonsterBase),
    Keep(&Data::MonsterParameters, &Stuff::MonstersParameters),
    Each(&Data::AttributesBase, ReadAttributesBase),
    Each(&Data::Leveling,
         [](Stuff& stuff, auto& row) {
           stuff.LevelingExperience.Add(row.Level, row.Total);
           stuff.LevelingMaxExpPerMin.Add(row.Level, row.MaxExpPerMin);
         }),
    Keep(&Data::PlayerParameters, &Stuff::PlayerParameters),
    IndexBy(&Data::PlayerPower, &Stuff::PlayerPower, &PlayerPowerMap::Parameter),
    IndexBy(&Data::PrivacyPolicy, &Stuff::PrivacyPolicyVersions, &PrivacyPolicyMap::Version),
    Each(&Data::RewardChest, [](Stuff& stuff, auto& row) { stuff.RewardChest.GetOrCreate(row.Key).Map = row; }),
    IndexBy(&Data::Advertisments, &Stuff::Advertisements, &AdvertisementMap::ID),
    IndexBy(&Data::SpecialOffers, &Stuff::SpecialOffers, &SpecialOffersMap::ID),
    Each(&Data::SocketUnlockLevel,
         [](Stuff& stuff, auto& row) {
           stuff.SocketUnlockLevel.Add(row.GearType, {row.Slot1, row.Slot2, row.Slot3, row.Slot4});
         }),
    IndexBy(&Data::SpecialEquipmentSets, &Stuff::SpecialEquipmentSets, &SpecialEquipmentSetsMap::ID),
    IndexBy(&Data::SpecialShopProducts, &Stuff::SpecialShopProducts, &SpecialProductsMap::ID),
    IndexBy(&Data::TokensParameters, &Stuff::TokensParameters, &TokensParametersMap::TokenType),
    Each(&Data::TowerDungeons, ReadTowerDungeon),
    Each(&Data::TowerRewards, ReadTowerRewards),
    IndexBy(&Data::ShopCurrenciesMultiplier, &Stuff::ShopCurrenciesMultiplier, &ShopCurrenciesMultiplierMap::Level),
    Pick(&Data::ItemRaritiesPriceMultiplier, &Stuff::ItemRaritiesPriceMultiplier,
         &ItemRaritiesPriceMultiplierMap::Rarity, &ItemRaritiesPriceMultiplierMap::Multiplier),
    FirstIfAny(&Data::UniqueConstants, &Stuff::UniqueConstants),
    FirstIfAny(&Data::ArenaConfig, &Stuff::ArenaConfig),
    FirstIfAny(&Data::PromotionsList, &Stuff::PromotionsList),
    Keep(&Data::DailyNotifications, &Stuff::DailyNotifications),
};

// Indexes for fights

LevelRange LevelsOf(const auto& table) {
  if (table.Empty()) return {};
  LevelRange levels{table[0].first, table[0].first};
  for (const auto& [level, row] : table) {
    levels = {std::min(levels.lowest, level), std::max(levels.highest, level)};
  }
  return levels;
}

void DrawIndexes(Stuff& stuff) {
  stuff.Levels = LevelsOf(stuff.LevelingExperience);
  stuff.MonsterLevels = LevelsOf(stuff.MonstersBases);
  for (const auto& row : stuff.MonstersParameters) stuff.Monsters.GetOrCreate(row.Id).Steps.push_back(&row);
  for (const auto& [id, attack] : stuff.MonsterAttacks.AutoAttacks) {
    stuff.Monsters.GetOrCreate(attack.MonsterId).Attacks.push_back(&attack);
  }
  for (const auto& [id, group] : stuff.MonsterAttacks.SkillGroups) {
    stuff.Monsters.GetOrCreate(group.MonsterId).Skills.push_back(&group);
  }
  for (const auto& row : stuff.EliteMonstersMultipliers) {
    if (!stuff.EliteMultipliers.Contains(row.Level)) stuff.EliteMultipliers.Add(row.Level, &row);
  }
  for (const auto& row : stuff.EquipmentPrices) stuff.PricesOfSlot.GetOrCreate(row.ItemType)[row.ItemLevel] = &row;
}

}  // namespace

const PrivacyPolicyMap& StuffTables::GetLatestPrivacyPolicy() const {
  static const PrivacyPolicyMap shipped{-1, "terms.html", "privacy.html"};
  const PrivacyPolicyMap* latest = &shipped;
  for (const auto& [version, policy] : PrivacyPolicyVersions) {
    if (version > latest->Version) latest = &policy;
  }
  return *latest;
}

StuffTables MakeTables(StuffStorageData data) {
  StuffTables stuff;
  for (const Pass& pass : passes) pass(data, stuff);
  DrawIndexes(stuff);
  return stuff;
}

static StuffStorageData Deserialize(std::string_view document) {
  try {
    return engine::FromJson<StuffStorageData>(document);
  } catch (const engine::JsonError& error) {
    throw std::runtime_error(fmt::format("Cannot perform deserialization\r\n{}", error.what()));
  }
}

StuffTables MakeTables(std::string_view document) {
  return MakeTables(Deserialize(document));
}

const StuffTables& ShippedTables() {
  static const StuffTables tables =
      MakeTables(engine::LZ4::Decompress(engine::ReadContent(engine::BuiltContentFolder() / "Config")));
  return tables;
}

}  // namespace config
