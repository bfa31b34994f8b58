/*
 * Turns the configuration document into the tables that the game looks things up in. The text is
 * parsed into records, then a list of small reader functions runs over them, each putting the rows
 * of one table into place. Helper templates build the readers for common shapes and attach the
 * table name and row index to errors. The indexes come last: they hold pointers to rows, so those
 * lists must not grow or be reordered afterwards. The shipped configuration takes the same path on
 * first use.
 */
#include "game/config/Tables.h"

#include <functional>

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
#include "game/config/TablesDocument.h"

namespace config {

namespace {

using Document = TablesDocument;
using TableReader = std::function<void(Document&, Tables&)>;

// Finds a member's name by comparing addresses, so readers need only a member pointer and no
// separate name for errors. `table` must point into `data` itself, not into a copy; otherwise the
// result is empty.
std::string_view NameOf(const Document& data, const void* table) {
  std::string_view found;
  Document::Members(data, [&](std::string_view name, const auto& member) {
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
    // Paths grow from the inside out: the row's wrapper adds "[3]" first, then the table's wrapper
    // puts "Gems" before it, giving "Gems[3]". The plain `throw` passes on the same object,
    // including this change.
    error.PrependPath(path);
    throw;
  } catch (const std::exception& error) {
    // Other exceptions have no path to extend, so the message moves into a JsonError. The wrappers
    // further out then only prepend to it.
    engine::JsonError located(error.what());
    located.PrependPath(path);
    throw located;
  }
}

// Readers for common kinds of tables

// Passes all rows to `read`.
template <class Row, class Read>
TableReader ReadTable(Table<Row> Document::* table, Read read) {
  // The lambda runs after this function has returned, so it captures the member pointer and `read`
  // by value.
  return [=](Document& data, Tables& tables) {
    WithErrorPath(NameOf(data, &(data.*table)), [&] {
      // A missing table is an error, but an empty one isn't: `read` then gets an empty list, and
      // readers that need a row check for it themselves.
      if (!(data.*table)) throw std::runtime_error("the table is missing");
      read(tables, *(data.*table));
    });
  };
}

// Passes the rows to `read` one at a time.
template <class Row, class Read>
TableReader ReadRows(Table<Row> Document::* table, Read read) {
  return ReadTable(table, [=](Tables& tables, std::vector<Row>& rows) {
    for (size_t i = 0; i < rows.size(); ++i) {
      WithErrorPath(fmt::format("[{}]", i), [&] { read(tables, rows[i]); });
    }
  });
}

template <class Row>
TableReader StoreRows(Table<Row> Document::* table, std::vector<Row> Tables::* list) {
  return ReadTable(table, [=](Tables& tables, std::vector<Row>& rows) { tables.*list = std::move(rows); });
}

template <class Row, class Key>
TableReader IndexBy(Table<Row> Document::* table, By<Key, Row> Tables::* map, Key Row::* key) {
  return ReadRows(table, [=](Tables& tables, Row& row) {
    // The key is copied first because moving the row can empty it, for example when it's a string,
    // and the order in which arguments are evaluated isn't fixed.
    const Key value = row.*key;
    (tables.*map).Add(value, std::move(row));
  });
}

// Stores only the column `value`, by the column `key`.
template <class Row, class Key, class Value>
TableReader IndexColumn(Table<Row> Document::* table, By<Key, Value> Tables::* map, Key Row::* key,
                        Value Row::* value) {
  return ReadRows(table, [=](Tables& tables, Row& row) { (tables.*map).Add(row.*key, row.*value); });
}

// For tables that hold one record. Rows after the first are ignored, but a table without rows is
// an error, since there would be nothing to store.
template <class Row>
TableReader StoreFirstRow(Table<Row> Document::* table, Row Tables::* record) {
  return ReadTable(table, [=](Tables& tables, std::vector<Row>& rows) {
    if (rows.empty()) throw std::runtime_error("the table is empty");
    tables.*record = std::move(rows.front());
  });
}

// Keeps the defaults if there is no record.
template <class Row>
TableReader StoreFirstRowIfAny(Table<std::optional<Row>> Document::* table, Row Tables::* record) {
  return [=](Document& data, Tables& tables) {
    auto& rows = data.*table;
    // Three things count as no record: a missing table, an empty one and a first row that is null.
    // Only the first row is looked at, so null followed by a record still keeps the defaults.
    if (rows && !rows->empty() && rows->front()) tables.*record = std::move(*rows->front());
  };
}

template <class Row>
TableReader IndexGems(Table<Row> Document::* table, By<int, Row> Tables::* map, int Tables::* maxLevel) {
  return ReadTable(table, [=](Tables& tables, std::vector<Row>& rows) {
    if (rows.empty()) throw std::runtime_error("the table is empty");
    for (size_t i = 0; i < rows.size(); ++i) {
      WithErrorPath(fmt::format("[{}]", i), [&] { (tables.*map).Add(rows[i].Level, rows[i]); });
      // Takes the maximum and not the last row's level, so the rows may come in any order: levels
      // 1, 3, 2 give 3.
      tables.*maxLevel = std::max(tables.*maxLevel, rows[i].Level);
    }
  });
}

// Readers for monsters, heroes and items

void ReadMonsterBase(Tables& tables, const MonsterBaseParametersRow& row) {
  tables.monstersBases.GetOrCreate(row.Level).Add(row.Type, {row.Type, row.DamagePerSecond, row.Life, row.Experience});
}

// Adds all float members of a row by their names, which must be those of parameters or attributes.
template <class Key, class Row>
void AddValues(By<Key, float>& values, const Row& row, std::initializer_list<std::string_view> skipped = {}) {
  Row::Members(row, [&](std::string_view name, const auto& member) {
    // This test runs at compile time and drops columns of other types, such as an integer level. A
    // new float column is picked up without further code, but its name has to parse as a `Key`.
    if constexpr (std::is_same_v<decltype(member), const float&>) {
      if (std::ranges::find(skipped, name) == skipped.end()) values.Add(engine::Parse<Key>(name), member);
    }
  });
}

void ReadParameterMax(Tables& tables, const ParameterMaxRow& row) {
  // Add and not GetOrCreate: one row holds all the maximums of its level, so a second row for that
  // level is an error.
  AddValues(tables.parameterMaxValues.Add(row.Level, {}), row);
}

// Used for the additive, composite and numeric tables, which all write into the same map.
// GetOrCreate lets them share a level, but each parameter can come from just one of them per
// level, as adding it twice fails.
void ReadEnchantmentValues(Tables& tables, const auto& row) {
  // The game doesn't use these two columns of the additive table.
  AddValues(tables.enchantmentsValues.GetOrCreate(row.Level), row, {"EffectResistance", "ArmorPenetration"});
}

void ReadAttributesBase(Tables& tables, const AttributesBaseRow& row) {
  AddValues(tables.attributesBaseValues.GetOrCreate(row.Class).GetOrCreate(row.Level), row);
}

void ReadGearBase(Tables& tables, const EquipmentModsRow& row) {
  // One row is enough to make a level an exact match for GetGearBase, which then doesn't try other
  // levels. Such a level needs rows for all slots that are looked up.
  tables.gearBases.GetOrCreate(row.Level).Add(row.Gear, {row.Gear, row.Type, row.Parameter, row.Attribute});
}

void ReadEnchantment(Tables& tables, const EnchantmentsRow& row) {
  tables.enchantments.GetOrCreate(row.ItemType).push_back({row.ItemType, row.DamageType, row.Attribute, row.Parameter});
}

void ReadSharpnessSteps(Tables& tables, const std::vector<SharpeningRow>& rows) {
  By<int, SharpnessStep> steps;
  for (const SharpeningRow& row : rows) {
    // Assigning through GetOrCreate means that a later row for the same level replaces an earlier
    // one, unlike in tables filled with Add.
    steps.GetOrCreate(row.Level) = {row.Result, row.Gold, row.Souls, row.RequiredLevel};
  }
  tables.sharpening = SharpnessSteps(std::move(steps));
}

// The order only decides which error is reported first: rows that refer to each other are created on first reference.
const TableReader tableReaders[] = {
    IndexBy(&Document::DestructiblesLoot, &Tables::destructiblesLoot, &DestructiblesLootRow::Level),
    ReadRows(&Document::CreatureSkillEffectGroups, ReadEffectGroups),
    ReadRows(&Document::MonsterAttacks, ReadMonsterAttack),
    ReadRows(&Document::MonsterSkillEffects, ReadMonsterEffect),
    ReadRows(&Document::MonsterSkillGroups, ReadMonsterSkillGroup),
    ReadRows(&Document::MonsterSkills, ReadMonsterSkill),
    ReadRows(&Document::PlayerAttackAnimations, ReadAnimation),
    ReadRows(&Document::PlayerAttackResources, ReadResource),
    ReadRows(&Document::PlayerAttacks, ReadPlayerAttack),
    ReadRows(&Document::PlayerSkillEffects, ReadPlayerEffect),
    ReadRows(&Document::PlayerSkillGroups, ReadPlayerSkillGroup),
    ReadRows(&Document::PlayerSkillInfo, ReadSkillInfo),
    ReadRows(&Document::PlayerSkillLeveling, ReadSkillLeveling),
    ReadRows(&Document::PlayerSkills, ReadPlayerSkill),
    ReadRows(&Document::CompanionBuffs,
             [](Tables& tables, auto& row) { tables.companionBuffs.GetOrCreate(row.CompanionID).push_back(row); }),
    IndexBy(&Document::Companions, &Tables::companions, &CompanionsRow::ID),
    StoreRows(&Document::Achievements, &Tables::achievements),
    StoreRows(&Document::AchievementsLevels, &Tables::achievementsLevels),
    IndexBy(&Document::DailyQuests, &Tables::dailyQuests, &DailyQuestRow::TaskId),
    StoreRows(&Document::ShopItem, &Tables::goldPacks),
    ReadRows(&Document::ImprovedRewardChest,
             [](Tables& tables, auto& row) { tables.improvedRewardChests.GetOrCreate(row.ID) = row; }),
    StoreRows(&Document::InvasionPortalsBosses, &Tables::invasionPortalsBosses),
    StoreRows(&Document::InvasionPortalsBossLevels, &Tables::invasionPortalsBossLevels),
    ReadRows(&Document::InvasionPortalsRewards, ReadPortalRewards),
    IndexColumn(&Document::CountOfAttributes, &Tables::countOfAttributes, &CountOfAttributesRow::Rarity,
                &CountOfAttributesRow::Count),
    StoreRows(&Document::EquipmentPrices, &Tables::equipmentPrices),
    IndexColumn(&Document::ImplicitParameterPenalty, &Tables::implicitParameterPenalty, &ValuePerRarityRow::Rarity,
                &ValuePerRarityRow::Value),
    ReadRows(&Document::ParameterMax, ReadParameterMax),
    IndexColumn(&Document::ParameterPercentMax, &Tables::parametersMaxPercentValues, &ParameterPercentMaxRow::Parameter,
                &ParameterPercentMaxRow::Value),
    IndexBy(&Document::ResourceTierUpgrade, &Tables::resourceTierUpgrade, &ResourceTierUpgradeRow::Rarity),
    StoreRows(&Document::EnchantmentPrices, &Tables::enchantmentPrices),
    ReadRows(&Document::Enchantments, ReadEnchantment),
    ReadRows(&Document::EnchentmentAdditive, ReadEnchantmentValues<EnchantmentAdditiveRow>),
    IndexColumn(&Document::EnchenrmentAttribute, &Tables::enchantmentsAttributes, &EnchantmentAttributeRow::Level,
                &EnchantmentAttributeRow::Attribute),
    ReadRows(&Document::EnchentmentComposite, ReadEnchantmentValues<EnchantmentCompositeRow>),
    ReadRows(&Document::EnchentmentNumeric, ReadEnchantmentValues<EnchantmentNumericRow>),
    ReadRows(&Document::EquipmentMods, ReadGearBase),
    IndexBy(&Document::EquipmentTiers, &Tables::equipments, &EquipmentTiersRow::Id),
    ReadRows(&Document::ItemRarity,
             [](Tables& tables, auto& row) {
               tables.itemRarityWeights.Add(row.Rarity, row.Chance);
               tables.itemBossRarityWeights.Add(row.Rarity, row.BossChance);
             }),
    StoreRows(&Document::LinkedMods, &Tables::linkedMods),
    IndexColumn(&Document::ParameterTypes, &Tables::parameterTypes, &ParameterInfosRow::Parameter,
                &ParameterInfosRow::Type),
    ReadTable(&Document::Sharpening, ReadSharpnessSteps),
    StoreRows(&Document::ShopCurrency, &Tables::crystalPacks),
    StoreRows(&Document::ShopDiscountChances, &Tables::shopDiscountChances),
    IndexBy(&Document::ShopProducts, &Tables::shopProducts, &ShopProductRow::ProductID),
    StoreRows(&Document::WheelAwards, &Tables::wheelAwards),
    StoreFirstRow(&Document::FortuneWheelParameters, &Tables::fortuneWheelParameters),
    IndexColumn(&Document::ShopRefreshPrices, &Tables::shopRefreshPrices, &ShopRefreshPriceRow::PlayerLevel,
                &ShopRefreshPriceRow::ShopRefreshPrice),
    IndexGems(&Document::DoubleGems, &Tables::doubleGems, &Tables::doubleGemsMaxLevel),
    IndexGems(&Document::Gems, &Tables::gems, &Tables::gemsMaxLevel),
    IndexColumn(&Document::SoccetChance, &Tables::firstSocketChance, &ValuePerRarityRow::Rarity,
                &ValuePerRarityRow::Value),
    IndexColumn(&Document::SocketingPrice, &Tables::socketingPrice, &SocketingPriceRow::SocketNumber,
                &SocketingPriceRow::UnlockSoftPrice),
    StoreRows(&Document::KillingSpree, &Tables::killingSpree),
    StoreRows(&Document::DailyTokens, &Tables::dailyTokens),
    ReadRows(&Document::Dungeons, ReadDungeon),
    StoreRows(&Document::MobPackGenegation, &Tables::mobPackGeneration),
    StoreFirstRow(&Document::OfflineModeParameters, &Tables::offlineModeParameters),
    ReadTable(&Document::Tower, [](Tables&, auto&) {}),  // not used, but the document must contain it
    ReadRows(&Document::MazeBosses, ReadMazeBoss),
    StoreRows(&Document::EliteMonstersMultipliers, &Tables::eliteMonstersMultipliers),
    ReadRows(&Document::MonsterBaseParameters, ReadMonsterBase),
    StoreRows(&Document::MonsterParameters, &Tables::monstersParameters),
    ReadRows(&Document::AttributesBase, ReadAttributesBase),
    ReadRows(&Document::Leveling,
             [](Tables& tables, auto& row) {
               // The keys of this map also set the range to which hero and item levels are
               // clamped, so a new highest level here extends that range.
               tables.levelingExperience.Add(row.Level, row.Total);
               tables.levelingMaxExpPerMin.Add(row.Level, row.MaxExpPerMin);
             }),
    StoreRows(&Document::PlayerParameters, &Tables::playerParameters),
    IndexBy(&Document::PlayerPower, &Tables::playerPower, &PlayerPowerRow::Parameter),
    IndexBy(&Document::PrivacyPolicy, &Tables::privacyPolicyVersions, &PrivacyPolicyRow::Version),
    ReadRows(&Document::RewardChest,
             [](Tables& tables, auto& row) { tables.rewardChest.GetOrCreate(row.Key).row = row; }),
    IndexBy(&Document::Advertisments, &Tables::advertisements, &AdvertisementRow::ID),
    IndexBy(&Document::SpecialOffers, &Tables::specialOffers, &SpecialOffersRow::ID),
    ReadRows(&Document::SocketUnlockLevel,
             [](Tables& tables, auto& row) {
               tables.socketUnlockLevel.Add(row.GearType, {row.Slot1, row.Slot2, row.Slot3, row.Slot4});
             }),
    IndexBy(&Document::SpecialEquipmentSets, &Tables::specialEquipmentSets, &SpecialEquipmentSetsRow::ID),
    IndexBy(&Document::SpecialShopProducts, &Tables::specialShopProducts, &SpecialProductsRow::ID),
    IndexBy(&Document::TokensParameters, &Tables::tokensParameters, &TokensParametersRow::TokenType),
    ReadRows(&Document::TowerDungeons, ReadTowerFloor),
    ReadRows(&Document::TowerRewards, ReadTowerRewards),
    IndexBy(&Document::ShopCurrenciesMultiplier, &Tables::shopCurrenciesMultiplier,
            &ShopCurrenciesMultiplierRow::Level),
    IndexColumn(&Document::ItemRaritiesPriceMultiplier, &Tables::itemRaritiesPriceMultiplier,
                &ItemRaritiesPriceMultiplierRow::Rarity, &ItemRaritiesPriceMultiplierRow::Multiplier),
    StoreFirstRowIfAny(&Document::UniqueConstants, &Tables::uniqueConstants),
    StoreFirstRowIfAny(&Document::ArenaConfig, &Tables::arenaConfig),
    StoreFirstRowIfAny(&Document::PromotionsList, &Tables::promotionsList),
    StoreRows(&Document::DailyNotifications, &Tables::dailyNotifications),
};

// Indexes for fights

LevelRange LevelsOf(const auto& table) {
  // An empty table gives the range 0 to 0, which clamps every level to 0.
  if (table.Empty()) return {};
  // Starts from the first entry and not from 0, or the lowest level of a table that begins at 1
  // would come out as 0. Levels 5, 1, 9 give 1 to 9.
  LevelRange levels{table[0].first, table[0].first};
  for (const auto& [level, row] : table) {
    levels = {std::min(levels.lowest, level), std::max(levels.highest, level)};
  }
  return levels;
}

void BuildIndexes(Tables& tables) {
  tables.levels = LevelsOf(tables.levelingExperience);
  tables.monsterLevels = LevelsOf(tables.monstersBases);
  // Steps aren't sorted here. They keep the order of the document, which therefore has to list the
  // rows of one monster by ascending level. Rows of different monsters may alternate.
  for (const auto& row : tables.monstersParameters) tables.monsters.GetOrCreate(row.Id).steps.push_back(&row);
  for (const auto& [id, attack] : tables.monsterAttacks.autoAttacks) {
    // This also makes an entry for a monster that has attacks but no parameter rows. Its `steps`
    // stay empty, so check them before using the last one.
    tables.monsters.GetOrCreate(attack.MonsterId).attacks.push_back(&attack);
  }
  for (const auto& [id, group] : tables.monsterAttacks.skillGroups) {
    tables.monsters.GetOrCreate(group.MonsterId).skills.push_back(&group);
  }
  for (const auto& row : tables.eliteMonstersMultipliers) {
    // The first row of a level wins. The check is needed because Add refuses duplicates.
    if (!tables.eliteMultipliers.Contains(row.Level)) tables.eliteMultipliers.Add(row.Level, &row);
  }
  // Here the last row wins if a slot and level occur twice. The std::map keeps the levels sorted,
  // whatever the document's order.
  for (const auto& row : tables.equipmentPrices) tables.pricesOfSlot.GetOrCreate(row.ItemType)[row.ItemLevel] = &row;
}

}  // namespace

// Defaulted here and not in the header, because these members need complete row types. A moved
// vector hands over its buffer, so index pointers to its rows stay valid.
Tables::Tables() = default;
Tables::Tables(Tables&&) = default;
Tables& Tables::operator=(Tables&&) = default;
Tables::~Tables() = default;

const PrivacyPolicyRow& Tables::GetLatestPrivacyPolicy() const {
  // Version -1 loses to any version from 0 up, so these pages apply only when the table has no
  // such version. Being static, the record outlives the call, as the returned reference requires.
  static const PrivacyPolicyRow shipped{-1, "terms.html", "privacy.html"};
  const PrivacyPolicyRow* latest = &shipped;
  for (const auto& [version, policy] : privacyPolicyVersions) {
    if (version > latest->Version) latest = &policy;
  }
  return *latest;
}

// Takes the records by value because the readers move rows out of them.
Tables MakeTables(TablesDocument data) {
  Tables tables;
  for (const TableReader& read : tableReaders) read(data, tables);
  BuildIndexes(tables);
  return tables;
}

static TablesDocument Deserialize(std::string_view document) {
  try {
    return engine::FromJson<TablesDocument>(document);
  } catch (const engine::JsonError& error) {
    throw std::runtime_error(fmt::format("Can't read the tables: {}", error.what()));
  }
}

Tables MakeTables(std::string_view document) {
  return MakeTables(Deserialize(document));
}

const Tables& ShippedTables() {
  // Initialized once, even if several threads arrive together. If loading throws, the next call
  // tries again. The decompressed text is a temporary that lives until MakeTables has returned.
  static const Tables tables =
      MakeTables(engine::LZ4::Decompress(engine::ReadContent(engine::BuiltContentFolder() / "Config")));
  return tables;
}

}  // namespace config
