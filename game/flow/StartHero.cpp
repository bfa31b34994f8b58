#include "game/flow/StartHero.h"

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/config/CharactersStuff.h"
#include "game/config/LocationRecords.h"
#include "game/config/Locations.h"
#include "game/model/account/Player.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/modes/ArenaLocation.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/presentation/texts/LocalizationModel.h"
#include "game/server/Names.h"
#include "game/server/Opponents.h"

namespace flow {

using online::CharacterType;

static std::string IdOf(config::PlayerClass hero, const config::StuffTables& stuff) {
  return config::CharactersStuff::GetPlayerID(hero, config::CharactersStuff(stuff).GetDefaultPlayerGender(hero));
}

static std::string ChooseId(const model::Player& player, const config::StuffTables& stuff,
                            std::optional<config::PlayerClass> preferredClass) {
  if (preferredClass) return IdOf(*preferredClass, stuff);
  const std::string lastPlayed = player.PrevSessionSelectedCharacterID();
  return lastPlayed.empty() ? IdOf(config::PlayerClass::Dwarf, stuff) : lastPlayed;
}

static void SelectHero(model::Player& player, const config::StuffTables& stuff,
                       std::optional<config::PlayerClass> preferredClass) {
  const std::string id = ChooseId(player, stuff, preferredClass);
  if (!player.HasCharacter(id)) {
    const std::string skill = stuff.PlayerAttacks.GetStartingSkillID(config::CharactersStuff(stuff).GetPlayerClass(id));
    player.AddCharacter(id, engine::Translate("character_" + id), {skill});
  }
  player.SelectCharacter(id);
}

void ChooseHero(model::Player& player, const config::StuffTables& stuff,
                std::optional<config::PlayerClass> preferredClass) {
  if (!player.IsCharacterSelected()) SelectHero(player, stuff, preferredClass);
  model::Character& hero = player.GetSelectedCharacter();
  hero.SetCurrentDungeon(hero.AvailableDungeon());
}

static void CheckOption(std::string_view name, int number, int highest) {
  if (number > highest) throw std::runtime_error(fmt::format("{} needs a number from 1 to {}", name, highest));
}

// Converts the number in an option, which counts from 1, to an index.
static int IndexOf(std::string_view option, int number, size_t count) {
  CheckOption(option, number, static_cast<int>(count));
  return number - 1;
}

// Opponents with odd numbers are dwarves. All are as tough as those of a hero who has already won some stars.
static std::shared_ptr<const config::Location> ArenaFight(const config::StuffTables& stuff,
                                                          const app::StartOptions& start) {
  constexpr int stars = 20, opponents = 1'000'000;
  CheckOption("--arena", *start.arena, opponents);
  const int level = start.level.value_or(stuff.ArenaConfig.UnlockLevel);
  const auto heroType = start.hero == config::PlayerClass::Drow ? CharacterType::Drow : CharacterType::Dwarf;
  const bool isOdd = *start.arena % 2 == 1;
  const auto opponentType = isOdd ? CharacterType::Dwarf : CharacterType::Drow;
  const server::Matchup matchup{.Hero = heroType, .Opponent = opponentType, .Level = level, .Stars = stars};
  const auto opponent = std::make_shared<online::ArenaBotDto>(server::MakeOpponent(stuff, matchup, *start.arena));
  opponent->Name = server::InventedName(opponentType, *start.arena,
                                        app::App::Service<presentation::LocalizationModel>().CurrentLanguage());
  return std::make_shared<model::ArenaLocation>(opponent, level);
}

std::shared_ptr<const config::Location> RequestedFight(const config::StuffTables& stuff,
                                                       const app::StartOptions& start) {
  if (start.tower)
    return std::make_shared<config::TowerLocation>(
        stuff.TowerFloors.At(IndexOf("--tower", *start.tower, stuff.TowerFloors.Count())));
  if (start.maze) {
    const int index = IndexOf("--maze", *start.maze, stuff.MazeBosses.size());
    return std::make_shared<config::MazeLocation>(stuff.MazeBosses[static_cast<size_t>(index)], index);
  }
  if (start.arena) return ArenaFight(stuff, start);
  if (!start.portal) return nullptr;
  const int index = IndexOf("--portal", *start.portal, stuff.InvasionPortalsBosses.size());
  return std::make_shared<config::InvasionPortalsLocation>(stuff.InvasionPortalsBosses[static_cast<size_t>(index)].Id,
                                                           start.level.value_or(model::InvasionPortals::FirstLevel()),
                                                           index, engine::DateTime());
}

void MakeStartHero(model::Player& player, const config::StuffTables& stuff, const app::StartOptions& start) {
  if (start.level) CheckOption("--level", *start.level, stuff.Levels.highest);

  // Every hero has a dungeon, even if the game starts with a fight elsewhere.
  const config::Location& dungeon =
      stuff.Dungeons.At(IndexOf("--dungeon", start.dungeon.value_or(1), stuff.Dungeons.Count()));
  const auto fight = RequestedFight(stuff, start);
  const int monsterLevel = fight ? fight->Level : dungeon.Level;
  const int level = stuff.Levels.Clamp(start.level.value_or(monsterLevel));
  const std::string id = IdOf(start.hero.value_or(config::PlayerClass::Dwarf), stuff);

  model::Character& hero = player.AddCharacter(id, engine::Translate("character_" + id), {});
  MakeTypicalHero(hero, level, stuff);
  hero.UpdateLastSeenLevel();
  hero.SetCompanionID("cave_drake");
  player.SelectCharacter(id);
  hero.SetCurrentDungeon(dungeon.Index);
}

}  // namespace flow
