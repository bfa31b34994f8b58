/*
 * Turns table rows into the linked records that the game works with: dungeons, tower floors, tower
 * and portal rewards, and maze bosses. Each reader takes one row and adds one entry to the tables.
 * Dungeons and floors are numbered by the entries already there, so their rows must be read in
 * playing order. Chest names become pointers into the chest tables, which therefore have to keep
 * their entries in place.
 */
#include "game/config/LocationRows.h"

#include <fmt/format.h>

#include <stdexcept>

#include "engine/core/Text.h"
#include "game/config/Locations.h"
#include "game/config/RewardChestItem.h"
#include "game/config/Tables.h"

namespace config {

namespace {

// A missing value is an error, while an empty one passes. Spaces are removed so that "A, B" splits
// into the keys A and B.
std::string WithoutBlanks(const std::optional<std::string>& names) {
  if (!names) throw std::runtime_error("the chest names are missing");
  return engine::Replaced(*names, " ", "");
}

// Looks names up with GetOrCreate, so a chest can be pointed to before its own row has been read.
// The result keeps the order of the names.
template <class Chest>
std::vector<const Chest*> ReadChests(By<std::string, Chest>& chests, const std::optional<std::string>& names) {
  std::vector<const Chest*> found;
  const std::string joined = WithoutBlanks(names);
  for (const std::string_view name : engine::Split(joined, ',')) {
    found.push_back(&chests.GetOrCreate(std::string(name)));
  }
  return found;
}

// Pairs each class with every monster type at the given level: two classes and four types would
// make eight signatures. "None" ends the list even if names follow it, and an unknown name throws.
std::vector<MonsterSignature> GetMonsters(std::initializer_list<std::string> classes, int level) {
  std::vector<MonsterSignature> signatures;
  for (const std::string& text : classes) {
    if (text == "None") break;
    const auto monsterClass = engine::TryParse<MonsterClass>(text);
    if (!monsterClass) throw std::runtime_error(fmt::format("Cannot convert {} monster from Dungeons", text));
    for (const auto& type : engine::Members<MonsterType>()) {
      signatures.push_back({*monsterClass, type.value, level});
    }
  }
  return signatures;
}

}  // namespace

void ReadDungeon(Tables& tables, const DungeonsRow& row) {
  using enum InteractiveType;
  // The count is read before the entry is added, so the first row gets index 0.
  const int index = static_cast<int>(tables.dungeons.Count());
  Location& dungeon = tables.dungeons.GetOrCreate(index);
  dungeon.index = index;
  dungeon.id = row.Id;
  dungeon.level = row.Level;
  dungeon.theme = row.LevelClass;
  dungeon.scrollsAmount = row.ScrollsAmount;
  dungeon.monsterSignatures = GetMonsters({row.Monsters0, row.Monsters1, row.Monsters2}, row.Level);
  dungeon.boss = row.BossID;
  dungeon.bossSouls = row.BossSouls;
  // The columns go by other names here: Stella is the obelisk, Pit the bonus entrance and Altar
  // the bowl.
  dungeon.interactives = {
      {Chest, row.ChestChance}, {Obelisk, row.StellaChance}, {BonusEntrance, row.PitChance}, {Bowl, row.AltarChance}};
  dungeon.localeID = row.LocaleID;
  // Without names bossChests stays as it is, but a missing value still throws.
  if (!WithoutBlanks(row.BossChestName).empty()) dungeon.bossChests = ReadChests(tables.rewardChest, row.BossChestName);
}

void ReadTowerFloor(Tables& tables, const TowerDungeonsRow& row) {
  using enum MonsterType;
  const int index = static_cast<int>(tables.towerFloors.Count());
  TowerLocation& floor = tables.towerFloors.GetOrCreate(index);
  floor.index = index;
  floor.towerFloor = index + 1;
  floor.id = row.Id;
  floor.level = row.Level;
  floor.theme = row.LevelClass;
  floor.monsterSignatures =
      GetMonsters({row.MonstersMelee, row.MonstersRange, row.MonstersHeavy, row.MonstersZerg}, row.Level);
  // Amounts are kept by type, not by class, whereas GetMonsters has paired every class with all
  // types.
  floor.monsterAmounts = {
      {Melee, row.MeleeAmount}, {Range, row.RangeAmount}, {Heavy, row.HeavyAmount}, {Zerg, row.ZergAmount}};
  floor.dpsMultiplier = row.DpsMultiplier;
  floor.hpMultiplier = row.HpMultiplier;
}

void ReadTowerRewards(Tables& tables, const TowerRewardsRow& row) {
  tables.towerRewards.Add(row.Id, {.gold = row.Gold,
                                   .firstTimeScrolls = row.FirstTimeScrolls,
                                   .scrolls = row.Scrolls,
                                   .enchantmentResources = row.EnchantmentResources,
                                   .rewardChests = ReadChests(tables.rewardChest, row.ChestName)});
}

void ReadMazeBoss(Tables& tables, const MazeBossInfoRow& row) {
  tables.mazeBosses.push_back({.id = row.ID,
                               .level = row.Level,
                               .theme = row.LevelClass,
                               .recommendedPower = row.RecommendedPower,
                               .gold = row.Gold,
                               .bossSouls = row.BossSouls,
                               .lootItemsWorth = row.LootItemsWorth,
                               .petItemsWorth = row.PetItemsWorth,
                               .rewardChests = ReadChests(tables.rewardChest, row.ChestName)});
}

void ReadPortalRewards(Tables& tables, const InvasionPortalsRewardsRow& row) {
  tables.invasionPortalsRewards.Add(row.ID, {.id = row.ID,
                                             .chests = ReadChests(tables.improvedRewardChests, row.ChestName),
                                             .gold = row.Gold,
                                             .crystals = row.Crystals});
}

}  // namespace config
