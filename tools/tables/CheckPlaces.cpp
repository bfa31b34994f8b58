/*
 * Checks the places where heroes fight, which are the dungeons, the tower, the maze and the
 * portals, together with their rewards and the tokens. Most rules are minimums that the screens
 * need, or values in a row that must be present. The order of rows matters for the dungeons alone:
 * they must not get easier, and the last one follows a rule of its own. Whether the chests and
 * bosses named here exist is left to the check of references.
 */
#include <algorithm>

#include "tools/tables/Check.h"

namespace tables {

using namespace config;

namespace {

void CheckDungeons(const std::vector<DungeonsRow>& dungeons, Faults& faults) {
  faults.Require(dungeons.size() >= 2, "Dungeons: there must be at least two");
  // The level of the dungeon before. Equal levels pass: of 1, 3, 3, 2 only the last is reported.
  int level = 0;
  for (const DungeonsRow& dungeon : dungeons) {
    faults.Require(dungeon.ScrollsAmount > 0, "{}: ScrollsAmount must be above 0", dungeon.Id);
    faults.Require(dungeon.Level >= level, "{}: easier than the one before", dungeon.Id);
    faults.Require(dungeon.BossChestName.has_value(), "{}: BossChestName is absent; leave it empty instead",
                   dungeon.Id);
    // Set even after a fault, so each dungeon is compared with its neighbour and not with the
    // highest so far: of 1, 5, 3, 4 only the 3 is reported.
    level = dungeon.Level;
  }
  // An absent name doesn't equal an empty one, so the last dungeon needs a name that is present
  // and empty. The list must be tested first, as an empty one has no last element.
  const bool isRepeatable = !dungeons.empty() && dungeons.back().BossChestName == "";
  faults.Require(isRepeatable, "Dungeons: the last one can be won again and again, so it must not have a chest");
}

// An empty text would be read as a single chest without a name.
void CheckChestName(std::string_view place, const std::optional<std::string>& chests, Faults& faults) {
  faults.Require(chests && !chests->empty(), "{}: ChestName is empty", place);
}

void CheckTower(const TablesDocument& tables, Faults& faults) {
  faults.Require(tables.TowerDungeons->size() >= 4, "TowerDungeons: the screen needs 4 floors");
  for (const TowerDungeonsRow& floor : *tables.TowerDungeons)
    faults.Require(floor.HpMultiplier > 0 && floor.DpsMultiplier > 0, "{}: a multiplier is 0", floor.Id);
  for (const TowerRewardsRow& reward : *tables.TowerRewards) CheckChestName(reward.Id, reward.ChestName, faults);
}

void CheckMaze(const std::vector<MazeBossInfoRow>& bosses, Faults& faults) {
  faults.Require(!bosses.empty(), "MazeBosses: the screen needs at least one");
  for (const MazeBossInfoRow& boss : bosses) {
    // The level belongs to the name because it is the key of this table; the same boss may have
    // several rows.
    const std::string place = fmt::format("MazeBosses {} {}", boss.ID, boss.Level);
    CheckChestName(place, boss.ChestName, faults);
    faults.Require(boss.LevelClass == Theme::Mineshaft, "{}: maze fights need the Mineshaft", place);
  }
}

void CheckPortals(const TablesDocument& tables, Faults& faults) {
  faults.Require(tables.InvasionPortalsBosses->size() >= 3, "InvasionPortalsBosses: there must be at least three");
  faults.Require(!tables.InvasionPortalsBossLevels->empty(), "InvasionPortalsBossLevels needs at least one row");
  for (const InvasionPortalsBossLevelsRow& step : *tables.InvasionPortalsBossLevels) {
    faults.Require(step.Weight > 0, "InvasionPortalsBossLevels {}: Weight must be above 0", step.LevelDelta);
    // The text is the name of a resource, but it must also be a member of RarityEnum.
    faults.Require(engine::TryParse<RarityEnum>(step.BossCardFrameIconResourceId).has_value(),
                   "InvasionPortalsBossLevels {}: BossCardFrameIconResourceId must name a rarity", step.LevelDelta);
  }
  for (const InvasionPortalsRewardsRow& reward : *tables.InvasionPortalsRewards)
    CheckChestName("InvasionPortalsRewards " + reward.ID, reward.ChestName, faults);
  // Exactly one row for each, so a second row with the same ID is a fault as well.
  for (const char* id : {"First", "Second", "Third"}) {
    const auto count = std::ranges::count(*tables.InvasionPortalsRewards, id, &InvasionPortalsRewardsRow::ID);
    faults.Require(count == 1, "InvasionPortalsRewards: {} is missing", id);
  }
}

}  // namespace

void CheckPlaces(const TablesDocument& tables, Faults& faults) {
  // Walks the enum and not the table, so a new type of token without a row is noticed.
  for (const auto& [name, type] : engine::Members<TokenTypesEnum>()) {
    const auto count = std::ranges::count(*tables.TokensParameters, type, &TokensParametersRow::TokenType);
    faults.Require(count > 0, "TokensParameters: {} is missing", name);
  }
  CheckDungeons(*tables.Dungeons, faults);
  CheckTower(tables, faults);
  CheckMaze(*tables.MazeBosses, faults);
  CheckPortals(tables, faults);
}

}  // namespace tables
