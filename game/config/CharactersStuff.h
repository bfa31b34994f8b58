#pragma once
#include <string>
#include <vector>

#include "game/config/StuffTables.h"

namespace config {

// What the configuration knows of heroes: who can be played, which level their experience has reached, and which
// dungeons are behind them.
class CharactersStuff {
 public:
  explicit CharactersStuff(const StuffTables& stuff) : stuff(stuff) {}

  static std::string GetPlayerID(PlayerClass playerClass, PlayerSex sex);  // "dwarf_male"
  static std::vector<PlayerClass> GetPlayerClasses();
  static std::vector<PlayerSex> GetPlayerGenders();
  static std::vector<std::string> GetAllPlayersIDs();  // of every class and sex, whether there is such a hero or not
  PlayerClass GetPlayerClass(const std::string& playerID) const;
  PlayerSex GetPlayerGender(const std::string& playerID) const;
  PlayerSex GetDefaultPlayerGender(PlayerClass playerClass) const;
  PlayerAvailability GetPlayerClassAvailability(PlayerClass playerClass) const;
  bool IsPlayerClassAvailable(PlayerClass playerClass) const;

  int GetPlayerLevel(float experience) const;
  bool IsMaxExperience(float experience) const { return GetPlayerLevel(experience) == stuff.Levels.highest; }
  bool IsMaxLevel(int level) const { return level >= stuff.Levels.highest; }
  float GetPlayerLevelProgress(float experience) const;  // 0 to 1 on the way to the next level

  const std::string& GetCurrentLocationID(int dungeon) const;
  std::vector<std::string> GetCompletedLocationsIDs(int dungeon) const;
  std::vector<std::string> GetAvailableLocationsIDs(int dungeon) const;  // one, or none after the last

  const ShopProductMap& GetShopProduct(const std::string& productID) const;
  int GetShopProductQuantity(const std::string& productID) const { return GetShopProduct(productID).Quantity; }

 private:
  const StuffTables& stuff;
};

}  // namespace config
