#include "game/config/LocationRows.h"

#include <fmt/format.h>

#include <stdexcept>

#include "engine/core/Text.h"
#include "game/config/Locations.h"
#include "game/config/RewardChestItem.h"
#include "game/config/Tables.h"

namespace config {

namespace {

std::string WithoutBlanks(const std::optional<std::string>& names) {
  if (!names) throw std::runtime_error("the chest names are missing");
  return engine::Replaced(*names, " ", "");
}

template <class Chest>
std::vector<const Chest*> ReadChests(By<std::string, Chest>& chests, const std::optional<std::string>& names) {
  std::vector<const Chest*> found;
  const std::string joined = WithoutBlanks(names);
  for (const std::string_view name : engine::Split(joined, ',')) {
    found.push_back(&chests.GetOrCreate(std::string(name)));
  }
  return found;
}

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
  const int index = static_cast<int>(tables.Dungeons.Count());
  Location& dungeon = tables.Dungeons.GetOrCreate(index);
  dungeon.Index = index;
  dungeon.Id = row.Id;
  dungeon.Level = row.Level;
  dungeon.Theme = row.LevelClass;
  dungeon.ScrollsAmount = row.ScrollsAmount;
  dungeon.MonsterSignatures = GetMonsters({row.Monsters0, row.Monsters1, row.Monsters2}, row.Level);
  dungeon.Boss = row.BossID;
  dungeon.BossSouls = row.BossSouls;
  dungeon.Interactives = {
      {Chest, row.ChestChance}, {Obelisk, row.StellaChance}, {BonusEntrance, row.PitChance}, {Bowl, row.AltarChance}};
  dungeon.LocaleID = row.LocaleID;
  dungeon.UIID = row.UIID;
  if (!WithoutBlanks(row.BossChestName).empty()) dungeon.BossChests = ReadChests(tables.RewardChest, row.BossChestName);
}

void ReadTowerFloor(Tables& tables, const TowerDungeonsRow& row) {
  using enum MonsterType;
  const int index = static_cast<int>(tables.TowerFloors.Count());
  TowerLocation& floor = tables.TowerFloors.GetOrCreate(index);
  floor.Index = index;
  floor.TowerFloor = index + 1;
  floor.Id = row.Id;
  floor.Level = row.Level;
  floor.Theme = row.LevelClass;
  floor.MonsterSignatures =
      GetMonsters({row.MonstersMelee, row.MonstersRange, row.MonstersHeavy, row.MonstersZerg}, row.Level);
  floor.MonsterAmounts = {
      {Melee, row.MeleeAmount}, {Range, row.RangeAmount}, {Heavy, row.HeavyAmount}, {Zerg, row.ZergAmount}};
  floor.UIID = row.UIID;
  floor.DpsMultiplier = row.DpsMultiplier;
  floor.HpMultiplier = row.HpMultiplier;
}

void ReadTowerRewards(Tables& tables, const TowerRewardsRow& row) {
  tables.TowerRewards.Add(row.Id, {.Gold = row.Gold,
                                   .FirstTimeScrolls = row.FirstTimeScrolls,
                                   .Scrolls = row.Scrolls,
                                   .EnchantmentResources = row.EnchantmentResources,
                                   .RewardChests = ReadChests(tables.RewardChest, row.ChestName)});
}

void ReadMazeBoss(Tables& tables, const MazeBossInfoRow& row) {
  tables.MazeBosses.push_back({.ID = row.ID,
                               .Level = row.Level,
                               .Theme = row.LevelClass,
                               .RecommendedPower = row.RecommendedPower,
                               .Gold = row.Gold,
                               .BossSouls = row.BossSouls,
                               .LootItemsWorth = row.LootItemsWorth,
                               .PetItemsWorth = row.PetItemsWorth,
                               .RewardChests = ReadChests(tables.RewardChest, row.ChestName)});
}

void ReadPortalRewards(Tables& tables, const InvasionPortalsRewardsRow& row) {
  tables.InvasionPortalsRewards.Add(row.ID, {.ID = row.ID,
                                             .Chests = ReadChests(tables.ImprovedRewardChests, row.ChestName),
                                             .Gold = row.Gold,
                                             .Crystals = row.Crystals});
}

}  // namespace config
