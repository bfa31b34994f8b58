/*
 * Answers questions about heroes, levelling, dungeons and shop products from the shared tables in
 * stuff. Hero ids are composed from a class and a sex, and FindPlayer leads from an id or class
 * back to its row. Experience is turned into a level first, and progress is then measured between
 * that level's total and the next. Dungeons are compared by index to separate completed ones from
 * the next one. Most failed lookups throw, but the dungeon lists may be empty.
 */
#include "game/config/CharactersStuff.h"

#include "engine/core/Maths.h"
#include "engine/core/Text.h"
#include "game/config/HeroRecords.h"
#include "game/config/Locations.h"
#include "game/config/ShopRecords.h"
#include "game/foundation/Log.h"

namespace config {

std::string CharactersStuff::GetPlayerID(PlayerClass playerClass, PlayerSex sex) {
  return engine::Lowered(engine::NameOf(playerClass)) + "_" + engine::Lowered(engine::NameOf(sex));
}

std::vector<PlayerClass> CharactersStuff::GetPlayerClasses() {
  return {PlayerClass::Dwarf, PlayerClass::Drow, PlayerClass::Technomage};
}

std::vector<PlayerSex> CharactersStuff::GetPlayerGenders() {
  return {PlayerSex::Male, PlayerSex::Female, PlayerSex::Unisex};
}

// Combines three classes with three sexes into nine ids, grouped by class. The table isn't
// consulted, so an id from this list may have no row, and GetPlayerClass would then throw for it.
std::vector<std::string> CharactersStuff::GetAllPlayersIDs() {
  std::vector<std::string> ids;
  for (const PlayerClass playerClass : GetPlayerClasses()) {
    for (const PlayerSex sex : GetPlayerGenders()) ids.push_back(GetPlayerID(playerClass, sex));
  }
  return ids;
}

template <class Value>
static const PlayerParametersMap& FindPlayer(const StuffTables& stuff, Value PlayerParametersMap::* member,
                                             const Value& value, std::string_view name) {
  // Compares the chosen member of each row and takes the first match. For a class, the order of
  // the rows therefore decides which sex is the default.
  const auto row = std::ranges::find(stuff.PlayerParameters, value, member);
  if (row != stuff.PlayerParameters.end()) return *row;
  throw std::runtime_error(fmt::format("Player with id \"{}\" not found in storage", name));
}

PlayerClass CharactersStuff::GetPlayerClass(const std::string& playerID) const {
  return FindPlayer(stuff, &PlayerParametersMap::Id, playerID, playerID).Class;
}
PlayerSex CharactersStuff::GetPlayerGender(const std::string& playerID) const {
  return FindPlayer(stuff, &PlayerParametersMap::Id, playerID, playerID).Sex;
}
PlayerSex CharactersStuff::GetDefaultPlayerGender(PlayerClass playerClass) const {
  return FindPlayer(stuff, &PlayerParametersMap::Class, playerClass, engine::NameOf(playerClass)).Sex;
}

PlayerAvailability CharactersStuff::GetPlayerClassAvailability(PlayerClass playerClass) const {
  // Availability belongs to a class as a whole, so a second row for the same class is rejected
  // just like a missing one. After this check, the find below can't fail.
  if (std::ranges::count(stuff.PlayerParameters, playerClass, &PlayerParametersMap::Class) != 1) {
    throw std::runtime_error(fmt::format("PlayerParameters needs exactly one row for {}", engine::NameOf(playerClass)));
  }
  return std::ranges::find(stuff.PlayerParameters, playerClass, &PlayerParametersMap::Class)->Availability;
}

bool CharactersStuff::IsPlayerClassAvailable(PlayerClass playerClass) const {
  return GetPlayerClassAvailability(playerClass) == PlayerAvailability::Available;
}

int CharactersStuff::GetPlayerLevel(float experience) const {
  if (experience < 0) LOG_ERROR("Negative experience {}", experience);
  std::optional<int> reached;
  // Expects totals that rise with the level. With 0, 100 and 250 for levels 1 to 3, 120 experience
  // reaches level 2, and exactly 100 does too. Negative experience is logged and counts as 0. If
  // even the first total is too high, nothing is reached and the function throws.
  for (const auto& [level, total] : stuff.LevelingExperience) {
    if (total > std::max(experience, 0.0f)) break;
    reached = level;
  }
  if (!reached) throw std::runtime_error(fmt::format("Leveling has no level for {} experience", experience));
  return *reached;
}

float CharactersStuff::GetPlayerLevelProgress(float experience) const {
  const int level = GetPlayerLevel(experience);
  // The highest level has to leave here, because the next line reads the total of level + 1.
  if (IsMaxLevel(level)) return 1;
  const float begin = stuff.LevelingExperience.At(level), end = stuff.LevelingExperience.At(level + 1);
  // With totals of 100 and 250, 120 experience gives 20 / 150, or about 0.13. The clamp matters
  // for negative experience, which would otherwise give a negative share.
  return engine::Clamp01((experience - begin) / (end - begin));
}

const std::string& CharactersStuff::GetCurrentDungeonID(int dungeon) const {
  if (const Location* location = stuff.Dungeons.Find(dungeon)) return location->Id;
  throw std::runtime_error(fmt::format("Dungeon with index \"{}\" not found in storage", dungeon));
}

std::vector<std::string> CharactersStuff::GetCompletedDungeonsIDs(int dungeon) const {
  std::vector<std::string> ids;
  for (const auto& [index, location] : stuff.Dungeons) {
    if (index < dungeon) ids.push_back(location.Id);
  }
  return ids;
}

std::vector<std::string> CharactersStuff::GetAvailableDungeonsIDs(int dungeon) const {
  // Returns one id at most. With indices 1, 2 and 4, dungeon 3 gives the id of 4, where
  // GetCurrentDungeonID would throw. Past the last index, the list is empty.
  for (const auto& [index, location] : stuff.Dungeons) {
    if (index >= dungeon) return {location.Id};
  }
  return {};
}

const ShopProductMap& CharactersStuff::GetShopProduct(const std::string& productID) const {
  if (const ShopProductMap* product = stuff.ShopProducts.Find(productID)) return *product;
  throw std::runtime_error(fmt::format("Product with id \"{}\" not found in storage", productID));
}

int CharactersStuff::GetShopProductQuantity(const std::string& productID) const {
  return GetShopProduct(productID).Quantity;
}

}  // namespace config
