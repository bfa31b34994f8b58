#pragma once

namespace config {

// What daily quests and achievements count. Saves contain these numbers.
enum class TaskIDs {
  // Daily quests
  SignIn = 0,
  KillNBossesInTheDungeon = 1,
  UseNAccelerationTokens = 2,
  ClearTheFloorOfTheTowerNTimes = 3,
  KillNBossesInTheMaze = 4,
  SharpenOutfitNTimes = 5,
  CreateNItems = 6,
  RecycleNItems = 7,
  MakeAnAttemptToImproveTheStoneNTimes = 8,
  WatchNAd = 9,
  PurchaseNItems = 18,
  RefreshMarketNTimes = 19,
  CompleteNDailies = 20,
  ArenaFightNTimes = 21,
  // Achievements
  DailyEntryNConsecutiveDays = 10,
  StartingBonus = 11,
  PurchaseOfCurrency = 12,
  LevelUp = 13,
  KillingNewBossInDungeon = 14,
  SharpenAllEquipmentForNLevels = 15,
  UsingNewContentFirstTowerFloor = 16,
  UsingNewContentFirstMazeBoss = 17
};

enum class TaskRewardType {
  Gold,
  Crystals,
  CraftResources,
  ShardsOfSouls,
  Tokens,
  InlaidStones,
  PetFood,
  EnchantingResources
};

// The sender of a notification: the hero last played, the other one, or the game itself.
enum class DailyNotificationDisplayType { Active, Inactive, Any };

}  // namespace config
