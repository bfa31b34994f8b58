/*
 * Turns the JSON document into the tables and indexes that the game reads. MakeTables parses the
 * text, runs each entry of tableReaders on the same source and result, and then calls
 * BuildIndexes, whose indexes point into the filled tables. The templates build the entries from
 * member pointers, so that an entry names its source table and its target. Readers may move rows
 * out of the source, so it can be read just once. Errors collect the row number and table name on
 * their way out.
 */
#include "game/config/StuffTables.h"

#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/data/LZ4.h"
#include "game/config/AttackRows.h"
#include "game/config/Bases.h"
#include "game/config/LocationRows.h"
#include "game/config/Locations.h"
#include "game/config/RewardChestItem.h"
#include "game/config/SkillDefinitions.h"
#include "game/config/StuffStorageData.h"

namespace config {

namespace {

using Data = StuffStorageData;
using Stuff = StuffTables;
using TableReader = std::function<void(Data&, Stuff&)>;

// Identifies a table by its address, since a member pointer carries no name. Returns an empty view
// if no listed member lies at that address.
std::string_view NameOf(const Data& data, const void* table) {
  std::string_view found;
  Data::Members(data, [&](std::string_view name, const auto& member) {
    if (&member == table) found = name;
  });
  return found;
}

// Calls `work` and adds `path` to the path of any error.
template <class Work>
void WithErrorPath(std::string_view path, Work work) {
  try {
    work();
  } catch (engine::JsonError& error) {
    // The path grows from the inside out: a failure in row 3 first gets "[3]" from ReadRows and
    // then the table's name in front from ReadTable.
    error.PrependPath(path);
    throw;
  } catch (const std::exception& error) {
    // Converts other errors, so that the calls further out can prepend to them as well.
    engine::JsonError located(error.what());
    located.PrependPath(path);
    throw located;
  }
}

// Readers for common kinds of tables

// Passes all rows to `read`.
template <class Row, class Read>
TableReader ReadTable(Table<Row> Data::* table, Read read) {
  // Captures by value, because the returned reader stays in tableReaders long after the arguments
  // are gone.
  return [=](Data& data, Stuff& stuff) {
    WithErrorPath(NameOf(data, &(data.*table)), [&] {
      // An empty table passes here; readers that need a row check for that themselves.
      if (!(data.*table)) throw std::runtime_error("the table is missing");
      read(stuff, *(data.*table));
    });
  };
}

// Passes the rows to `read` one at a time.
template <class Row, class Read>
TableReader ReadRows(Table<Row> Data::* table, Read read) {
  return ReadTable(table, [=](Stuff& stuff, std::vector<Row>& rows) {
    for (size_t i = 0; i < rows.size(); ++i) {
      WithErrorPath(fmt::format("[{}]", i), [&] { read(stuff, rows[i]); });
    }
  });
}

template <class Row>
TableReader StoreRows(Table<Row> Data::* table, std::vector<Row> Stuff::* list) {
  return ReadTable(table, [=](Stuff& stuff, std::vector<Row>& rows) { stuff.*list = std::move(rows); });
}

template <class Row, class Key>
TableReader IndexBy(Table<Row> Data::* table, By<Key, Row> Stuff::* map, Key Row::* key) {
  return ReadRows(table, [=](Stuff& stuff, Row& row) {
    // Copies the key first: the row is moved in the same call, which could empty a string key
    // before it is used.
    const Key value = row.*key;
    (stuff.*map).Add(value, std::move(row));
  });
}

// Stores only the column `value`, by the column `key`.
template <class Row, class Key, class Value>
TableReader IndexColumn(Table<Row> Data::* table, By<Key, Value> Stuff::* map, Key Row::* key, Value Row::* value) {
  return ReadRows(table, [=](Stuff& stuff, Row& row) { (stuff.*map).Add(row.*key, row.*value); });
}

template <class Row>
TableReader StoreFirstRow(Table<Row> Data::* table, Row Stuff::* record) {
  return ReadTable(table, [=](Stuff& stuff, std::vector<Row>& rows) {
    if (rows.empty()) throw std::runtime_error("the table is empty");
    stuff.*record = std::move(rows.front());
  });
}

// Keeps the defaults if there is no record.
template <class Row>
TableReader StoreFirstRowIfAny(Table<std::optional<Row>> Data::* table, Row Stuff::* record) {
  return [=](Data& data, Stuff& stuff) {
    auto& rows = data.*table;
    // Checks in the order that keeps each step valid: no table, no rows, null as the first row. If
    // the first row is null, a second one isn't consulted.
    if (rows && !rows->empty() && rows->front()) stuff.*record = std::move(*rows->front());
  };
}

template <class Row>
TableReader IndexGems(Table<Row> Data::* table, By<int, Row> Stuff::* map, int Stuff::* maxLevel) {
  // Uses ReadTable instead of ReadRows because it has to see an empty table, which would otherwise
  // leave the highest level unset without an error.
  return ReadTable(table, [=](Stuff& stuff, std::vector<Row>& rows) {
    if (rows.empty()) throw std::runtime_error("the table is empty");
    for (size_t i = 0; i < rows.size(); ++i) {
      WithErrorPath(fmt::format("[{}]", i), [&] { (stuff.*map).Add(rows[i].Level, rows[i]); });
      // Rows needn't be sorted: levels 1, 3, 2 raise the maximum to 3 with the second row, and the
      // third doesn't lower it.
      stuff.*maxLevel = std::max(stuff.*maxLevel, rows[i].Level);
    }
  });
}

// Readers for monsters, heroes and items

void ReadMonsterBase(Stuff& stuff, const MonsterBaseParametersMap& row) {
  stuff.MonstersBases.GetOrCreate(row.Level).Add(row.Type, {row.Type, row.DamagePerSecond, row.Life, row.Experience});
}

// Adds all float members of a row by their names, which must be those of parameters or attributes.
template <class Key, class Row>
void AddValues(By<Key, float>& values, const Row& row, std::initializer_list<std::string_view> skipped = {}) {
  // The visitor's parameter is a reference to const, so the test has to name const float& and not
  // float. Other columns, such as Level, are dropped at compile time, and Parse isn't instantiated
  // for them.
  Row::Members(row, [&](std::string_view name, const auto& member) {
    if constexpr (std::is_same_v<decltype(member), const float&>) {
      // Tests the skipped names before parsing, so they needn't be valid keys.
      if (std::ranges::find(skipped, name) == skipped.end()) values.Add(engine::Parse<Key>(name), member);
    }
  });
}

void ReadParameterMax(Stuff& stuff, const ParameterMaxMap& row) {
  // Relies on Add returning the stored entry, which is then filled in place. One row holds all
  // maxima of a level.
  AddValues(stuff.ParameterMaxValues.Add(row.Level, {}), row);
}

// Runs for the additive, composite and numeric tables. All three add to one entry per level, hence
// GetOrCreate: whichever row comes first creates it and the others extend it.
void ReadEnchantmentValues(Stuff& stuff, const auto& row) {
  // The game doesn't use these two columns of the additive table.
  AddValues(stuff.EnchantmentsValues.GetOrCreate(row.Level), row, {"EffectResistance", "ArmorPenetration"});
}

void ReadAttributesBase(Stuff& stuff, const AttributesBaseMap& row) {
  AddValues(stuff.AttributesBaseValues.GetOrCreate(row.Class).GetOrCreate(row.Level), row);
}

void ReadGearBase(Stuff& stuff, const EquipmentModsMap& row) {
  // These are the entries that StuffManager::GetGearBase searches, by level first and then by gear
  // type.
  stuff.GearBases.GetOrCreate(row.Level).Add(row.Gear, {row.Gear, row.Type, row.Parameter, row.Attribute});
}

void ReadEnchantment(Stuff& stuff, const EnchantmentsMap& row) {
  // An item type can have many enchantments, so they are appended in document order.
  stuff.Enchantments.GetOrCreate(row.ItemType).push_back({row.ItemType, row.DamageType, row.Attribute, row.Parameter});
}

// Takes the whole table because QualitiesStuff is constructed from the complete map. An error here
// therefore names the table but no row.
void ReadQualities(Stuff& stuff, const std::vector<SharpeningMap>& rows) {
  By<int, Quality> qualities;
  for (const SharpeningMap& row : rows) {
    // Assigns instead of adding, so a later row replaces an earlier one of the same level.
    qualities.GetOrCreate(row.Level) = {row.Level, row.Result, row.Gold, row.Souls, row.RequiredLevel};
  }
  stuff.Qualities = QualitiesStuff(std::move(qualities));
}

// The order only decides which error is reported first: rows that refer to each other are created on first reference.
const TableReader tableReaders[] = {
    IndexBy(&Data::DestructiblesLoot, &Stuff::DestructiblesLoot, &DestructiblesLootMap::Level),
    ReadRows(&Data::CreatureSkillEffectGroups, ReadEffectGroups),
    ReadRows(&Data::MonsterAttacks, ReadMonsterAttack),
    ReadRows(&Data::MonsterSkillEffects, ReadMonsterEffect),
    ReadRows(&Data::MonsterSkillGroups, ReadMonsterSkillGroup),
    ReadRows(&Data::MonsterSkills, ReadMonsterSkill),
    ReadRows(&Data::PlayerAttackAnimations, ReadAnimation),
    ReadRows(&Data::PlayerAttackResources, ReadResource),
    ReadRows(&Data::PlayerAttacks, ReadPlayerAttack),
    ReadRows(&Data::PlayerSkillEffects, ReadPlayerEffect),
    ReadRows(&Data::PlayerSkillGroups, ReadPlayerSkillGroup),
    ReadRows(&Data::PlayerSkillInfo, ReadSkillInfo),
    ReadRows(&Data::PlayerSkillLeveling, ReadSkillLeveling),
    ReadRows(&Data::PlayerSkills, ReadPlayerSkill),
    ReadRows(&Data::CompanionBuffs,
             [](Stuff& stuff, auto& row) { stuff.CompanionBuffs.GetOrCreate(row.CompanionID).push_back(row); }),
    IndexBy(&Data::Companions, &Stuff::Companions, &CompanionsMap::ID),
    StoreRows(&Data::Achievements, &Stuff::AchievementsMaps),
    StoreRows(&Data::AchievementsLevels, &Stuff::AchievementsLevelsMap),
    IndexBy(&Data::DailyQuests, &Stuff::DailyQuestMaps, &DailyQuestMap::TaskId),
    StoreRows(&Data::ShopItem, &Stuff::CurrencyForIngameProducts),
    ReadRows(&Data::ImprovedRewardChest,
             [](Stuff& stuff, auto& row) { stuff.ImprovedRewardChests.GetOrCreate(row.ID) = row; }),
    StoreRows(&Data::InvasionPortalsBosses, &Stuff::InvasionPortalsBosses),
    StoreRows(&Data::InvasionPortalsBossLevels, &Stuff::InvasionPortalsBossLevels),
    ReadRows(&Data::InvasionPortalsRewards, ReadPortalRewards),
    IndexColumn(&Data::CountOfAttributes, &Stuff::CountOfAttributes, &CountOfAttributesMap::Rarity,
                &CountOfAttributesMap::Count),
    StoreRows(&Data::EquipmentPrices, &Stuff::EquipmentPrices),
    IndexColumn(&Data::ImplicitParameterPenalty, &Stuff::ImplicitParameterPenalty, &ValuePerRarityMap::Rarity,
                &ValuePerRarityMap::Value),
    ReadRows(&Data::ParameterMax, ReadParameterMax),
    IndexColumn(&Data::ParameterPercentMax, &Stuff::ParametersMaxPercentValues, &ParameterPercentMaxMap::Parameter,
                &ParameterPercentMaxMap::Value),
    IndexBy(&Data::ResourceTierUpgrade, &Stuff::ResourceTierUpgrade, &ResourceTierUpgradeMap::Rarity),
    StoreRows(&Data::EnchantmentPrices, &Stuff::EnchantmentPrices),
    ReadRows(&Data::Enchantments, ReadEnchantment),
    ReadRows(&Data::EnchentmentAdditive, ReadEnchantmentValues<EnchantmentAdditiveMap>),
    IndexColumn(&Data::EnchenrmentAttribute, &Stuff::EnchantmentsAttributes, &EnchenrmentAttributeMap::Level,
                &EnchenrmentAttributeMap::Attribute),
    ReadRows(&Data::EnchentmentComposite, ReadEnchantmentValues<EnchantmentCompositeMap>),
    ReadRows(&Data::EnchentmentNumeric, ReadEnchantmentValues<EnchantmentNumericMap>),
    ReadRows(&Data::EquipmentMods, ReadGearBase),
    IndexBy(&Data::EquipmentTiers, &Stuff::Equipments, &EquipmentTiersMap::Id),
    ReadRows(&Data::ItemRarity,
             [](Stuff& stuff, auto& row) {
               stuff.ItemRarityWeights.Add(row.Rarity, row.Chance);
               stuff.ItemBossRarityWeights.Add(row.Rarity, row.BossChance);
             }),
    StoreRows(&Data::LinkedMods, &Stuff::LinkedMods),
    IndexColumn(&Data::ParameterTypes, &Stuff::ParameterTypes, &ParameterInfosMap::Parameter, &ParameterInfosMap::Type),
    ReadTable(&Data::Sharpening, ReadQualities),
    StoreRows(&Data::ShopCurrency, &Stuff::CurrencyForRealProducts),
    StoreRows(&Data::ShopDiscountChances, &Stuff::ShopDiscountChances),
    IndexBy(&Data::ShopProducts, &Stuff::ShopProducts, &ShopProductMap::ProductID),
    StoreRows(&Data::WheelAwards, &Stuff::WheelAwards),
    StoreFirstRow(&Data::FortuneWheelParameters, &Stuff::FortuneWheelParameters),
    IndexColumn(&Data::ShopRefreshPrices, &Stuff::ShopRefreshPrices, &ShopRefreshPriceMap::PlayerLevel,
                &ShopRefreshPriceMap::ShopRefreshPrice),
    IndexGems(&Data::DoubleGems, &Stuff::DoubleGems, &Stuff::DoubleGemsMaxLevel),
    IndexGems(&Data::Gems, &Stuff::Gems, &Stuff::GemsMaxLevel),
    IndexColumn(&Data::SoccetChance, &Stuff::FirstSocketChance, &ValuePerRarityMap::Rarity, &ValuePerRarityMap::Value),
    IndexColumn(&Data::SocketingPrice, &Stuff::SocketingPrice, &SocketingPriceMap::SocketNumber,
                &SocketingPriceMap::UnlockSoftPrice),
    StoreRows(&Data::KillingSpree, &Stuff::KillingSpree),
    StoreRows(&Data::DailyTokens, &Stuff::DailyTokens),
    ReadRows(&Data::Dungeons, ReadDungeon),
    StoreRows(&Data::MobPackGenegation, &Stuff::MobPackGeneration),
    StoreFirstRow(&Data::OfflineModeParameters, &Stuff::OfflineModeParameters),
    ReadTable(&Data::Tower, [](Stuff&, auto&) {}),  // not used, but the document must contain it
    ReadRows(&Data::MazeBosses, ReadMazeBoss),
    StoreRows(&Data::EliteMonstersMultipliers, &Stuff::EliteMonstersMultipliers),
    ReadRows(&Data::MonsterBaseParameters, ReadMonsterBase),
    StoreRows(&Data::MonsterParameters, &Stuff::MonstersParameters),
    ReadRows(&Data::AttributesBase, ReadAttributesBase),
    ReadRows(&Data::Leveling,
             [](Stuff& stuff, auto& row) {
               stuff.LevelingExperience.Add(row.Level, row.Total);
               stuff.LevelingMaxExpPerMin.Add(row.Level, row.MaxExpPerMin);
             }),
    StoreRows(&Data::PlayerParameters, &Stuff::PlayerParameters),
    IndexBy(&Data::PlayerPower, &Stuff::PlayerPower, &PlayerPowerMap::Parameter),
    IndexBy(&Data::PrivacyPolicy, &Stuff::PrivacyPolicyVersions, &PrivacyPolicyMap::Version),
    ReadRows(&Data::RewardChest, [](Stuff& stuff, auto& row) { stuff.RewardChest.GetOrCreate(row.Key).Map = row; }),
    IndexBy(&Data::Advertisments, &Stuff::Advertisements, &AdvertisementMap::ID),
    IndexBy(&Data::SpecialOffers, &Stuff::SpecialOffers, &SpecialOffersMap::ID),
    ReadRows(&Data::SocketUnlockLevel,
             [](Stuff& stuff, auto& row) {
               // The position is the slot number minus one: Slot1 lands at 0 and Slot4 at 3.
               stuff.SocketUnlockLevel.Add(row.GearType, {row.Slot1, row.Slot2, row.Slot3, row.Slot4});
             }),
    IndexBy(&Data::SpecialEquipmentSets, &Stuff::SpecialEquipmentSets, &SpecialEquipmentSetsMap::ID),
    IndexBy(&Data::SpecialShopProducts, &Stuff::SpecialShopProducts, &SpecialProductsMap::ID),
    IndexBy(&Data::TokensParameters, &Stuff::TokensParameters, &TokensParametersMap::TokenType),
    ReadRows(&Data::TowerDungeons, ReadTowerFloor),
    ReadRows(&Data::TowerRewards, ReadTowerRewards),
    IndexBy(&Data::ShopCurrenciesMultiplier, &Stuff::ShopCurrenciesMultiplier, &ShopCurrenciesMultiplierMap::Level),
    IndexColumn(&Data::ItemRaritiesPriceMultiplier, &Stuff::ItemRaritiesPriceMultiplier,
                &ItemRaritiesPriceMultiplierMap::Rarity, &ItemRaritiesPriceMultiplierMap::Multiplier),
    StoreFirstRowIfAny(&Data::UniqueConstants, &Stuff::UniqueConstants),
    StoreFirstRowIfAny(&Data::ArenaConfig, &Stuff::ArenaConfig),
    StoreFirstRowIfAny(&Data::PromotionsList, &Stuff::PromotionsList),
    StoreRows(&Data::DailyNotifications, &Stuff::DailyNotifications),
};

// Indexes for fights

LevelRange LevelsOf(const auto& table) {
  // An empty table has no first element to start from and yields a default range.
  if (table.Empty()) return {};
  // Starts from a real level, because a start at zero would stay the lowest. Rows needn't be
  // sorted: levels 5, 2, 9 give 5 to 5, 2 to 5 and then 2 to 9.
  LevelRange levels{table[0].first, table[0].first};
  for (const auto& [level, row] : table) {
    // Gaps aren't recorded: levels 1 and 10 give the range 1 to 10, so a clamped level of 5 can
    // still have no row.
    levels = {std::min(levels.lowest, level), std::max(levels.highest, level)};
  }
  return levels;
}

// Must run after all readers. The indexes hold pointers to rows, so adding to the indexed lists
// afterwards could leave these pointers dangling.
void BuildIndexes(Stuff& stuff) {
  stuff.Levels = LevelsOf(stuff.LevelingExperience);
  stuff.MonsterLevels = LevelsOf(stuff.MonstersBases);
  for (const auto& row : stuff.MonstersParameters) stuff.Monsters.GetOrCreate(row.Id).Steps.push_back(&row);
  for (const auto& [id, attack] : stuff.MonsterAttacks.AutoAttacks) {
    // Creates the monster if MonstersParameters has no row for it, which leaves its Steps empty.
    stuff.Monsters.GetOrCreate(attack.MonsterId).Attacks.push_back(&attack);
  }
  for (const auto& [id, group] : stuff.MonsterAttacks.SkillGroups) {
    stuff.Monsters.GetOrCreate(group.MonsterId).Skills.push_back(&group);
  }
  for (const auto& row : stuff.EliteMonstersMultipliers) {
    // Keeps the first row of a level; the others remain in EliteMonstersMultipliers.
    if (!stuff.EliteMultipliers.Contains(row.Level)) stuff.EliteMultipliers.Add(row.Level, &row);
  }
  // Unlike with the multipliers above, the last row wins if item type and level repeat.
  for (const auto& row : stuff.EquipmentPrices) stuff.PricesOfSlot.GetOrCreate(row.ItemType)[row.ItemLevel] = &row;
}

}  // namespace

StuffTables::StuffTables() = default;
// Moving a vector hands over its memory, so index pointers into the row lists stay valid. A
// memberwise copy would have indexes that point into the original.
StuffTables::StuffTables(StuffTables&&) = default;
StuffTables& StuffTables::operator=(StuffTables&&) = default;
StuffTables::~StuffTables() = default;

const PrivacyPolicyMap& StuffTables::GetLatestPrivacyPolicy() const {
  // Version -1 loses to any policy of version 0 or higher, so this is the answer when the table is
  // empty. It is static because a reference to it is returned.
  static const PrivacyPolicyMap shipped{-1, "terms.html", "privacy.html"};
  const PrivacyPolicyMap* latest = &shipped;
  for (const auto& [version, policy] : PrivacyPolicyVersions) {
    if (version > latest->Version) latest = &policy;
  }
  // Unless it is the shipped policy, this refers to a row of these tables and must not outlive
  // them.
  return *latest;
}

// Takes the document by value because the readers move rows out of it. If a reader throws, the
// partly filled result is discarded.
StuffTables MakeTables(StuffStorageData data) {
  StuffTables stuff;
  for (const TableReader& read : tableReaders) read(data, stuff);
  BuildIndexes(stuff);
  return stuff;
}

static StuffStorageData Deserialize(std::string_view document) {
  try {
    return engine::FromJson<StuffStorageData>(document);
  } catch (const engine::JsonError& error) {
    // Adds context for documents that can't be parsed. Errors from the table readers arise later
    // and keep their own path.
    throw std::runtime_error(fmt::format("Can't read the tables: {}", error.what()));
  }
}

StuffTables MakeTables(std::string_view document) {
  return MakeTables(Deserialize(document));
}

const StuffTables& ShippedTables() {
  // Loaded on the first call and then shared until the program exits. Initialisation of a local
  // static is thread-safe, and if it throws, the next call tries again.
  static const StuffTables tables =
      MakeTables(engine::LZ4::Decompress(engine::ReadContent(engine::BuiltContentFolder() / "Config")));
  return tables;
}

}  // namespace config
