#pragma once
#include <optional>
#include <string>

#include "engine/core/Record.h"
#include "game/config/Currency.h"
#include "game/config/Rarity.h"
#include "game/config/Theme.h"

namespace config {

// A main dungeon. Heroes play them in the order of the rows.
struct DungeonsRow {
  std::string Id;
  int Level = 0;
  config::Theme LevelClass{};
  int ScrollsAmount = 0;                        // how many to collect before the boss portal opens
  std::string Monsters0, Monsters1, Monsters2;  // MonsterClass names; the first "None" ends the list
  std::string BossID;
  int BossSouls = 0;
  // Of chests, bonus entrances, bowls and obelisks. RoomChance isn't used.
  float ChestChance = 0, PitChance = 0, AltarChance = 0, StellaChance = 0, RoomChance = 0;
  std::string LocaleID, UIID;
  std::optional<std::string> BossChestName;  // comma-separated RewardChest keys; empty for no chests
  MEMBERS(Id, Level, LevelClass, ScrollsAmount, Monsters0, Monsters1, Monsters2, BossID, BossSouls, ChestChance,
          PitChance, AltarChance, StellaChance, RoomChance, LocaleID, UIID, BossChestName)
};

// A floor of the tower. The first row is the lowest floor.
struct TowerDungeonsRow {
  std::string Id;
  int Level = 0;
  config::Theme LevelClass{};
  std::string MonstersMelee, MonstersRange, MonstersHeavy, MonstersZerg;
  int MeleeAmount = 0, RangeAmount = 0, HeavyAmount = 0, ZergAmount = 0;
  float HpMultiplier = 0, DpsMultiplier = 0;
  std::string LocaleID, UIID;
  MEMBERS(Id, Level, LevelClass, MonstersMelee, MonstersRange, MonstersHeavy, MonstersZerg, MeleeAmount, RangeAmount,
          HeavyAmount, ZergAmount, HpMultiplier, DpsMultiplier, LocaleID, UIID)
};

// The old tower table. Still in the document, but not used by the game.
struct TowerRow {
  int Level = 0, MobLevel = 0, MeeleCount = 0, RangeCount = 0, TankCount = 0, ZergCount = 0, RewardGold = 0,
      FirstRewardScraps = 0, RewardScraps = 0, RewardMagicCrambs = 0, RewardMagicEssence = 0, RewardMagicCrystalls = 0;
  MEMBERS(Level, MobLevel, MeeleCount, RangeCount, TankCount, ZergCount, RewardGold, FirstRewardScraps, RewardScraps,
          RewardMagicCrambs, RewardMagicEssence, RewardMagicCrystalls)
};

// Rewards for clearing a floor of the tower. The game only uses the gold and the chests.
struct TowerRewardsRow {
  std::string Id;
  int Gold = 0, FirstTimeScrolls = 0, Scrolls = 0, EnchantmentResources = 0;
  std::optional<std::string> ChestName;  // comma-separated RewardChest keys
  MEMBERS(Id, Gold, FirstTimeScrolls, Scrolls, EnchantmentResources, ChestName)
};

// A maze boss. Rows are in the order in which the bosses unlock.
struct MazeBossInfoRow {
  std::string ID;
  int Level = 0;
  config::Theme LevelClass{};
  int RecommendedPower = 0, Gold = 0, BossSouls = 0;
  float LootItemsWorth = 0, PetItemsWorth = 0;  // not used
  std::optional<std::string> ChestName;         // comma-separated RewardChest keys
  MEMBERS(ID, Level, LevelClass, RecommendedPower, Gold, BossSouls, LootItemsWorth, PetItemsWorth, ChestName)
};

// A boss that may appear behind the invasion portals. Each day's portals offer three of them.
struct InvasionPortalsBossesRow {
  std::string Id;
  int PassedDungeonLevelRequired = 0;
  MEMBERS(Id, PassedDungeonLevelRequired)
};

// How many levels a portal boss may be above the hero (picked by weight), and the rarity whose colour its card glows
// in.
struct InvasionPortalsBossLevelsRow {
  int LevelDelta = 0;
  float Weight = 0;
  std::string BossCardFrameIconResourceId;
  MEMBERS(LevelDelta, Weight, BossCardFrameIconResourceId)
};

struct InvasionPortalsRewardsRow {
  std::string ID;
  std::optional<std::string> ChestName;  // comma-separated ImprovedRewardChest ids
  int Gold = 0, Crystals = 0;
  MEMBERS(ID, ChestName, Gold, Crystals)
};

// One random item: gear or resources of a rarity, or gems of a level.
struct RewardChestRow {
  enum class TypeEnum { Equipment, Resources, Gem };

  std::string Key;
  TypeEnum Type{};
  RarityEnum Rarity{};
  int Amount = 0, Level = 0;
  MEMBERS(Key, Type, Rarity, Amount, Level)
};

// A chest from the invasion portals. LevelDependent chests are empty for heroes below LevelRequired.
struct ImprovedRewardChestRow {
  enum class TypeEnum { Normal, LevelDependent };
  enum class ItemTypeEnum { Equipment, Resources, Gem };
  enum class ItemLevelingTypeEnum { Normal, Delta };

  std::string ID;
  TypeEnum Type{};
  int LevelRequired = 0;
  ItemTypeEnum ItemType{};
  RarityEnum ItemRarity{};
  ItemLevelingTypeEnum ItemLevelingType{};
  int ItemLevelingParameter = 0;  // item level; with Delta, the offset from the hero's level
  int Amount = 0;
  MEMBERS(ID, Type, LevelRequired, ItemType, ItemRarity, ItemLevelingType, ItemLevelingParameter, Amount)
};

// Gold from destructible objects, by level. The last row also applies to all higher levels.
struct DestructiblesLootRow {
  int Level = 0;
  float Chance = 0;
  int AmountMin = 0, AmountMax = 0;  // AmountMax is exclusive
  MEMBERS(Level, Chance, AmountMin, AmountMax)
};

// Entry tokens: heroes get some every day, up to the cap.
struct TokensParametersRow {
  TokenTypesEnum TokenType{};
  int StartAmount = 0, SoftCap = 0, DailyGain = 0;
  MEMBERS(TokenType, StartAmount, SoftCap, DailyGain)
};

// Not used by the game.
struct DailyTokensRow {
  std::string Name;
  int Count = 0;
  MEMBERS(Name, Count)
};

// The killing spree banner shows the last row whose Kills have been reached. Rows are in ascending order.
struct KillingSpreeRow {
  int Kills = 0;
  std::string LocaleKey;
  MEMBERS(Kills, LocaleKey)
};

}  // namespace config
