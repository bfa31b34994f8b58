/*
 * Decides who the player starts as and, if options ask for it, which fight comes first. A normal
 * start goes through `ChooseHero`, which keeps a selected hero or picks one and creates them if
 * necessary. A start in a fight goes through `MakeStartHero`, which asks `RequestedFight` for the
 * location and derives the hero's level from it. The session then calls `RequestedFight` again to
 * get the location that the game goes to.
 */
#include "game/flow/StartHero.h"

#include <algorithm>

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/config/HeroLookups.h"
#include "game/config/LocationRecords.h"
#include "game/config/Locations.h"
#include "game/model/account/Account.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/modes/ArenaLocation.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/presentation/texts/Localisation.h"
#include "game/server/Names.h"
#include "game/server/Opponents.h"

namespace flow {

using online::CharacterType;

// A class alone doesn't identify a hero, so the class's default gender completes the ID.
static std::string IdOf(config::PlayerClass hero, const config::Tables& tables) {
  return config::HeroLookups::GetPlayerID(hero, config::HeroLookups(tables).GetDefaultPlayerGender(hero));
}

static std::string ChooseId(const model::Account& account, const config::Tables& tables,
                            std::optional<config::PlayerClass> preferredClass) {
  if (preferredClass) return IdOf(*preferredClass, tables);
  const std::string lastPlayed = account.LastSessionsHero();
  return lastPlayed.empty() ? IdOf(config::PlayerClass::Dwarf, tables) : lastPlayed;
}

static void SelectHero(model::Account& account, const config::Tables& tables,
                       std::optional<config::PlayerClass> preferredClass) {
  const std::string id = ChooseId(account, tables, preferredClass);
  // A hero that the account already has is selected as they are. Only a new one gets a name and
  // the starting skill of their class.
  if (!account.HasHero(id)) {
    const std::string skill = tables.playerAttacks.GetStartingSkillID(config::HeroLookups(tables).GetPlayerClass(id));
    account.AddHero(id, engine::Translate("character_" + id), {skill});
  }
  account.SelectHero(id);
}

void ChooseHero(model::Account& account, const config::Tables& tables,
                std::optional<config::PlayerClass> preferredClass) {
  // A hero who is already selected wins over `preferredClass`, which is then ignored.
  if (!account.IsHeroSelected()) SelectHero(account, tables, preferredClass);
  model::Hero& hero = account.SelectedHero();
  hero.SetCurrentDungeon(hero.AvailableDungeon());
}

static void CheckOption(std::string_view name, int number, int highest) {
  if (number > highest) throw std::runtime_error(fmt::format("{} needs a number from 1 to {}", name, highest));
}

// Converts the number in an option, which counts from 1, to an index.
static int IndexOf(std::string_view option, int number, size_t count) {
  // With 10 floors, 1 becomes index 0 and 10 becomes index 9, while 11 throws before the table is
  // read.
  CheckOption(option, number, static_cast<int>(count));
  return number - 1;
}

// Opponents with odd numbers are dwarves. All are as tough as those of a hero who has already won some stars.
static std::shared_ptr<const config::Location> ArenaFight(const config::Tables& tables,
                                                          const app::StartOptions& start) {
  constexpr int stars = 20, opponents = 1'000'000;
  CheckOption("--arena", *start.arena, opponents);
  const int level = start.level.value_or(tables.arenaConfig.UnlockLevel);
  // If no hero is given, this is a dwarf, which matches the default in `MakeStartHero`.
  const auto heroType = start.hero == config::PlayerClass::Drow ? CharacterType::Drow : CharacterType::Dwarf;
  const bool isOdd = *start.arena % 2 == 1;
  const auto opponentType = isOdd ? CharacterType::Dwarf : CharacterType::Drow;
  const server::Matchup matchup{.hero = heroType, .opponent = opponentType, .level = level, .stars = stars};
  const auto opponent = std::make_shared<online::ArenaBotDto>(server::MakeOpponent(tables, matchup, *start.arena));
  opponent->Name = server::InventedName(opponentType, *start.arena,
                                        app::App::Service<presentation::Localisation>().CurrentLanguage());
  return std::make_shared<model::ArenaLocation>(opponent, level);
}

// If several fights are requested, the first one in this order counts: tower, maze, arena, portal.
// The level option is used for the arena and portals only. Tower floors and maze bosses come from
// the tables as they are.
std::shared_ptr<const config::Location> RequestedFight(const config::Tables& tables, const app::StartOptions& start) {
  if (start.tower)
    return std::make_shared<config::TowerLocation>(
        tables.towerFloors.At(IndexOf("--tower", *start.tower, tables.towerFloors.Count())));
  if (start.maze) {
    const int index = IndexOf("--maze", *start.maze, tables.mazeBosses.size());
    return std::make_shared<config::MazeLocation>(tables.mazeBosses[static_cast<size_t>(index)], index);
  }
  if (start.arena) return ArenaFight(tables, start);
  if (!start.portal) return nullptr;
  const int index = IndexOf("--portal", *start.portal, tables.invasionPortalsBosses.size());
  return std::make_shared<config::InvasionPortalsLocation>(tables.invasionPortalsBosses[static_cast<size_t>(index)].Id,
                                                           start.level.value_or(model::InvasionPortals::FirstLevel()),
                                                           index, engine::DateTime());
}

void MakeStartHero(model::Account& account, const config::Tables& tables, const app::StartOptions& start) {
  // The options are checked before `AddHero`, so a number that is too high throws while the
  // account is still unchanged.
  if (start.level) CheckOption("--level", *start.level, tables.levels.highest);

  // Every hero has a dungeon, even if the game starts with a fight elsewhere.
  const config::Location& dungeon =
      tables.dungeons.At(IndexOf("--dungeon", start.dungeon.value_or(1), tables.dungeons.Count()));
  const auto fight = RequestedFight(tables, start);
  // Without a level option, the hero gets the level of the fight, or of the dungeon if there is no
  // fight. With `--level 12` they are level 12, even in a dungeon of level 30.
  const int monsterLevel = fight ? fight->level : dungeon.level;
  const int level = start.level.value_or(monsterLevel);
  const std::string id = IdOf(start.hero.value_or(config::PlayerClass::Dwarf), tables);

  model::Hero& hero = account.AddHero(id, engine::Translate("character_" + id), {});
  // This must run before the points are set, because their number depends on how many skills the
  // hero has.
  MakeTypicalHero(hero, level, tables);
  // Each level above the first gives a point, and the skills cost one each, apart from the first.
  hero.OverrideSkillPoints(std::max(0, level - static_cast<int>(hero.skills.size())));
  hero.SetCompanionID("cave_drake");
  account.SelectHero(id);
  hero.SetCurrentDungeon(dungeon.index);
}

}  // namespace flow
