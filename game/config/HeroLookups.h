#pragma once
#include <string>
#include <vector>

#include "game/config/Tables.h"

namespace config {

// Questions about heroes that the tables answer: which ones are playable, which level they reach with their experience,
// and which dungeons they have completed.
//
// In the tables, heroes are called players. Each has an id made of class and sex, such as "dwarf_male". Not every
// combination exists: in general, there is one hero for each class.
class HeroLookups {
 public:
  explicit HeroLookups(const Tables& tables) : tables(tables) {}

  static std::string GetPlayerID(PlayerClass playerClass, PlayerSex sex);
  static std::vector<PlayerClass> GetPlayerClasses();
  static std::vector<PlayerSex> GetPlayerGenders();
  static std::vector<std::string> GetAllPlayersIDs();  // of all combinations, even those without a hero
  PlayerClass GetPlayerClass(const std::string& playerID) const;
  PlayerSex GetPlayerGender(const std::string& playerID) const;
  PlayerSex GetDefaultPlayerGender(PlayerClass playerClass) const;  // of the first hero with this class
  PlayerAvailability GetPlayerClassAvailability(PlayerClass playerClass) const;
  bool IsPlayerClassAvailable(PlayerClass playerClass) const;

  int GetPlayerLevel(float experience) const;
  bool IsMaxExperience(float experience) const { return GetPlayerLevel(experience) == tables.levels.highest; }
  bool IsMaxLevel(int level) const { return level >= tables.levels.highest; }
  float GetPlayerLevelProgress(float experience) const;  // towards the next level, 0 to 1; 1 at the highest level

  // The ids of dungeons, for a hero who has got to the one with this index. There is at most one available dungeon, and
  // none after the last one.
  const std::string& GetCurrentDungeonID(int dungeon) const;
  std::vector<std::string> GetCompletedDungeonsIDs(int dungeon) const;  // those before it
  std::vector<std::string> GetAvailableDungeonsIDs(int dungeon) const;

  const ShopProductRow& GetShopProduct(const std::string& productID) const;
  int GetShopProductQuantity(const std::string& productID) const;

 private:
  const Tables& tables;
};

}  // namespace config
