/*
 * Answers questions about heroes, their levels, dungeons and shop products by reading the
 * configuration tables, which it doesn't change. Ids are composed from class and sex, while other
 * facts about a hero come from the first row that matches an id or a class. A lookup of a single
 * row throws std::runtime_error if there is none, whereas the dungeon lists may be empty.
 */
#include "game/config/HeroLookups.h"

#include "engine/core/Maths.h"
#include "engine/core/Text.h"
#include "game/config/HeroRecords.h"
#include "game/config/Locations.h"
#include "game/config/ShopRecords.h"
#include "game/foundation/Log.h"

namespace config {

std::string HeroLookups::GetPlayerID(PlayerClass playerClass, PlayerSex sex) {
  return engine::Lowered(engine::NameOf(playerClass)) + "_" + engine::Lowered(engine::NameOf(sex));
}

// The list is written out by hand, so a new class has to be added here too. GetAllPlayersIDs
// combines it with the three sexes into nine ids.
std::vector<PlayerClass> HeroLookups::GetPlayerClasses() {
  return {PlayerClass::Dwarf, PlayerClass::Drow, PlayerClass::Technomage};
}

std::vector<PlayerSex> HeroLookups::GetPlayerGenders() {
  return {PlayerSex::Male, PlayerSex::Female, PlayerSex::Unisex};
}

std::vector<std::string> HeroLookups::GetAllPlayersIDs() {
  std::vector<std::string> ids;
  for (const PlayerClass playerClass : GetPlayerClasses()) {
    for (const PlayerSex sex : GetPlayerGenders()) ids.push_back(GetPlayerID(playerClass, sex));
  }
  return ids;
}

// The member pointer chooses the column to compare, so one search serves both ids and classes. The
// name is used only in the error message. If several rows match, the first wins, which makes its
// sex the default for a class.
template <class Value>
static const PlayerParametersRow& FindPlayer(const Tables& tables, Value PlayerParametersRow::* member,
                                             const Value& value, std::string_view name) {
  const auto row = std::ranges::find(tables.playerParameters, value, member);
  if (row != tables.playerParameters.end()) return *row;
  throw std::runtime_error(fmt::format("Player with id \"{}\" not found in storage", name));
}

PlayerClass HeroLookups::GetPlayerClass(const std::string& playerID) const {
  return FindPlayer(tables, &PlayerParametersRow::Id, playerID, playerID).Class;
}
PlayerSex HeroLookups::GetPlayerGender(const std::string& playerID) const {
  return FindPlayer(tables, &PlayerParametersRow::Id, playerID, playerID).Sex;
}
PlayerSex HeroLookups::GetDefaultPlayerGender(PlayerClass playerClass) const {
  return FindPlayer(tables, &PlayerParametersRow::Class, playerClass, engine::NameOf(playerClass)).Sex;
}

PlayerAvailability HeroLookups::GetPlayerClassAvailability(PlayerClass playerClass) const {
  // Zero rows and duplicates both throw, so the search below is sure to find its row.
  if (std::ranges::count(tables.playerParameters, playerClass, &PlayerParametersRow::Class) != 1) {
    throw std::runtime_error(fmt::format("PlayerParameters needs exactly one row for {}", engine::NameOf(playerClass)));
  }
  return std::ranges::find(tables.playerParameters, playerClass, &PlayerParametersRow::Class)->Availability;
}

bool HeroLookups::IsPlayerClassAvailable(PlayerClass playerClass) const {
  return GetPlayerClassAvailability(playerClass) == PlayerAvailability::Available;
}

int HeroLookups::GetPlayerLevel(float experience) const {
  if (experience < 0) LOG_ERROR("Negative experience {}", experience);
  std::optional<int> reached;
  for (const auto& [level, total] : tables.levelingExperience) {
    // Relies on totals that rise with the level. With totals of 0, 100 and 250 for levels 1 to 3,
    // 120 experience reaches level 2, and exactly 250 reaches level 3. Negative experience is
    // logged and then counts as 0.
    if (total > std::max(experience, 0.0f)) break;
    reached = level;
  }
  if (!reached) throw std::runtime_error(fmt::format("Leveling has no level for {} experience", experience));
  return *reached;
}

float HeroLookups::GetPlayerLevelProgress(float experience) const {
  const int level = GetPlayerLevel(experience);
  // The highest level has no next total to measure against, so it must return before the lookup of
  // level + 1.
  if (IsMaxLevel(level)) return 1;
  const float begin = tables.levelingExperience.At(level), end = tables.levelingExperience.At(level + 1);
  // With totals of 100 and 250, 175 experience gives 75 / 150 = 0.5. The clamp turns negative
  // experience into 0.
  return engine::Clamp01((experience - begin) / (end - begin));
}

const std::string& HeroLookups::GetCurrentDungeonID(int dungeon) const {
  if (const Location* location = tables.dungeons.Find(dungeon)) return location->id;
  throw std::runtime_error(fmt::format("Dungeon with index \"{}\" not found in storage", dungeon));
}

std::vector<std::string> HeroLookups::GetCompletedDungeonsIDs(int dungeon) const {
  std::vector<std::string> ids;
  for (const auto& [index, location] : tables.dungeons) {
    // The given dungeon itself doesn't count as completed: for 3, only those with lower indexes
    // are listed.
    if (index < dungeon) ids.push_back(location.id);
  }
  return ids;
}

std::vector<std::string> HeroLookups::GetAvailableDungeonsIDs(int dungeon) const {
  for (const auto& [index, location] : tables.dungeons) {
    // Takes the first index that isn't below the given one, so gaps are skipped: with dungeons 1,
    // 2 and 4, asking for 3 gives 4.
    if (index >= dungeon) return {location.id};
  }
  return {};
}

const ShopProductRow& HeroLookups::GetShopProduct(const std::string& productID) const {
  if (const ShopProductRow* product = tables.shopProducts.Find(productID)) return *product;
  throw std::runtime_error(fmt::format("Product with id \"{}\" not found in storage", productID));
}

int HeroLookups::GetShopProductQuantity(const std::string& productID) const {
  return GetShopProduct(productID).Quantity;
}

}  // namespace config
