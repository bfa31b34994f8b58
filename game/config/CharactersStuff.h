#pragma once
#include <string>
#include <vector>

#include "game/config/StuffTables.h"

namespace config {

// Configuration queries about heroes: which ones are playable, which level they reach with their experience, and which
// dungeons they have completed.
class CharactersStuff {
 public:
  explicit CharactersStuff(const StuffTables& stuff) : stuff(stuff) {}

  static std::string GetPlayerID(PlayerClass playerClass, PlayerSex sex);  // "dwarf_male"
  static std::vector<PlayerClass> GetPlayerClasses();
  static std::vector<PlayerSex> GetPlayerGenders();
  static std::vector<std::string> GetAllPlayersIDs();  // every combination of class and sex, even those without a hero
  PlayerClass GetPlayerClass(const std::string& playerID) const;
  PlayerSex GetPlayerGender(const std::string& playerID) const;
  PlayerSex GetDefaultPlayerGender(PlayerClass playerClass) const;
  PlayerAvailability GetPlayerClassAvailability(PlayerClass playerClass) const;
  bool IsPlayerClassAvailable(PlayerClass playerClass) const;

  int GetPlayerLevel(float experience) const;
  bool IsMaxExperience(float experience) const { return GetPlayerLevel(experience) == stuff.Levels.highest; }
  bool IsMaxLevel(int level) const { return level >= stuff.Levels.highest; }
  float GetPlayerLevelProgress(float experience) const;  // towards the next level, 0 to 1; 1 at the highest level

  const std::string& GetCurrentLocationID(int dungeon) const;
  std::vector<std::string> GetCompletedLocationsIDs(int dungeon) const;
  std::vector<std::string> GetAvailableLocationsIDs(int dungeon) const;  // at most one; empty after the last dungeon

  const ShopProductMap& GetShopProduct(const std::string& productID) const;
  int GetShopProductQuantity(const std::string& productID) const { return GetShopProduct(productID).Quantity; }

 private:
  const StuffTables& stuff;
};

}  // namespace config
