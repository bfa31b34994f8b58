/*
 * Checks the tables of equipment, sockets, gems, chests and sharpening for gaps and for values
 * that don't fit together. One entry point calls the parts in turn; they share only the collection
 * of faults, so their order just decides the order of the messages. The tables are dereferenced
 * without a test, so none of those used here may be absent. The parts for double gems and souls
 * stop at their first fault, while the others report every one.
 */
#include <algorithm>
#include <map>

#include "tools/tables/Check.h"
#include "tools/tables/Curves.h"

namespace tables {

using namespace config;

namespace {

// A saved item only contains its model's id, so the model must determine the item's level.
void CheckModels(const std::vector<EquipmentTiersRow>& models, Faults& faults) {
  for (PlayerClass hero : heroClasses) {
    std::map<std::pair<GearTypeEnum, int>, int> counts;
    for (const EquipmentTiersRow& model : models) {
      // Special models don't count. A model for several classes counts for each hero that it
      // includes, so one shared model can fill the same place for all of them.
      if (!model.IsSpecial && Includes(model.PlayerClass, hero)) ++counts[{model.Type, model.ItemLvl}];
    }
    for (const auto& [slotName, slot] : engine::Members<GearTypeEnum>()) {
      for (int level = 1; level <= heroLevels; ++level) {
        // A missing pair is created with 0 here, so a gap is reported just like a duplicate.
        const int count = counts[{slot, level}];
        faults.Require(count == 1, "EquipmentTiers: {} models of {} at level {} for {}, not 1", count, slotName, level,
                       engine::NameOf(hero));
      }
    }
  }
}

template <class Row>
void CheckRarities(std::string_view name, const std::vector<Row>& rows, Faults& faults) {
  // Exactly one row is required, so a second one for the same rarity is a fault too.
  for (RarityEnum rarity : Rarity::GetRarities())
    faults.Require(std::ranges::count(rows, rarity, &Row::Rarity) == 1, "{}: {} is missing", name,
                   engine::NameOf(rarity));
}

void CheckSockets(const std::vector<SocketUnlockLevelRow>& rows, Faults& faults) {
  faults.Require(rows.size() == 8, "SocketUnlockLevel: {} slots, not 8", rows.size());
  for (const SocketUnlockLevelRow& row : rows) {
    // Equal levels are accepted, so two sockets may unlock together. As the levels are in order,
    // comparing the last one with heroLevels covers all four.
    const bool ascends = row.Slot1 <= row.Slot2 && row.Slot2 <= row.Slot3 && row.Slot3 <= row.Slot4;
    faults.Require(ascends && row.Slot4 <= heroLevels, "SocketUnlockLevel {}: its levels must rise, up to {}",
                   engine::NameOf(row.GearType), heroLevels);
    faults.Require(row.GearType != GearTypeEnum::Weapon || row.Slot1 == 25,
                   "SocketUnlockLevel Weapon: the tutorial needs its first socket to unlock at level 25");
  }
}

void CheckChests(const TablesDocument& tables, Faults& faults) {
  // The chest may contain a single or a double gem, so both must exist at this level.
  const auto isGem = [&](int level) {
    return std::ranges::count(*tables.Gems, level, &GemsRow::Level) > 0 &&
           std::ranges::count(*tables.DoubleGems, level, &DoubleGemsRow::Level) > 0;
  };
  for (const RewardChestRow& chest : *tables.RewardChest) {
    const bool isGear = chest.Type == RewardChestRow::TypeEnum::Equipment;
    // Equipment is judged by its level, everything else by its amount.
    faults.Require(isGear ? chest.Level > 0 : chest.Amount > 0, "RewardChest {}: it is empty", chest.Key);
    faults.Require(chest.Type != RewardChestRow::TypeEnum::Gem || isGem(chest.Level),
                   "RewardChest {}: there are no gems of level {}", chest.Key, chest.Level);
  }
  for (const ImprovedRewardChestRow& chest : *tables.ImprovedRewardChest) {
    const bool isGear = chest.ItemType == ImprovedRewardChestRow::ItemTypeEnum::Equipment;
    faults.Require(isGear || chest.Amount > 0, "ImprovedRewardChest {}: it is empty", chest.ID);
    // What follows only concerns gems: their leveling parameter is looked up as the level of the
    // gem, which requires Normal leveling.
    if (chest.ItemType != ImprovedRewardChestRow::ItemTypeEnum::Gem) continue;
    faults.Require(chest.ItemLevelingType == ImprovedRewardChestRow::ItemLevelingTypeEnum::Normal,
                   "ImprovedRewardChest {}: a gem's level can't depend on the hero's", chest.ID);
    faults.Require(isGem(chest.ItemLevelingParameter), "ImprovedRewardChest {}: there are no gems of level {}",
                   chest.ID, chest.ItemLevelingParameter);
  }
}

// Two gems are merged into one of the next level, which must be worth it.
void CheckDoubleGems(const std::vector<DoubleGemsRow>& rows, Faults& faults) {
  // Compares neighbours, so the rows must be sorted by level. Exactly twice the attribute isn't
  // enough: after 10, 20 is a fault and 21 passes. Starting at 1 lets the lowest gem and an empty
  // table pass.
  for (size_t i = 1; i < rows.size(); ++i) {
    const bool isBetter =
        rows[i].Attribute0 > 2 * rows[i - 1].Attribute0 && rows[i].Attribute1 > 2 * rows[i - 1].Attribute1;
    if (isBetter) continue;
    return faults.Add(
        "DoubleGems {}: it must be better than the two gems that it is made of; raise DoubleGemGrowth in Numbers.txt",
        rows[i].Level);
  }
}

// Souls are only won by victories, and each dungeon can be won once. Players who sharpen all eight slots at every step
// must have the souls for it before the next step unlocks.
void CheckSouls(const TablesDocument& tables, Faults& faults) {
  int cost = 0;
  for (const SharpeningRow& step : *tables.Sharpening) {
    // Costs add up over the steps, so these must be in the order in which they unlock. Steps of 2
    // and 3 souls cost 16 for all eight slots, then 40 in total.
    cost += 8 * step.Souls;
    int won = 0;
    for (const DungeonsRow& dungeon : *tables.Dungeons) {
      // Counts the dungeons below the level that lies levelsPerSharpening above the one this step
      // requires.
      if (dungeon.Level < step.RequiredLevel + levelsPerSharpening) won += dungeon.BossSouls;
    }
    // Breaking even isn't enough: with a total cost of 40, the dungeons must give at least 41.
    if (cost < won) continue;
    return faults.Add(
        "Sharpening {}: it costs {} souls in total, but the dungeons so far only give {}; lower "
        "SharpeningSouls or SharpeningSteps in Numbers.txt",
        step.Level, cost, won);
  }
}

}  // namespace

void CheckItems(const TablesDocument& tables, Faults& faults) {
  CheckModels(*tables.EquipmentTiers, faults);
  for (const EquipmentModsRow& row : *tables.EquipmentMods)
    faults.Require(row.Attribute >= 2,
                   "EquipmentMods {} {}: it needs 2 points, because they are shared by several attributes", row.Level,
                   engine::NameOf(row.Gear));

  CheckRarities("CountOfAttributes", *tables.CountOfAttributes, faults);
  CheckRarities("ImplicitParameterPenalty", *tables.ImplicitParameterPenalty, faults);
  CheckRarities("ItemRarity", *tables.ItemRarity, faults);
  CheckRarities("ItemRaritiesPriceMultiplier", *tables.ItemRaritiesPriceMultiplier, faults);

  CheckSockets(*tables.SocketUnlockLevel, faults);
  CheckDoubleGems(*tables.DoubleGems, faults);
  CheckChests(tables, faults);
  CheckSouls(tables, faults);
}

}  // namespace tables
