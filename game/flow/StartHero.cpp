#include "game/flow/StartHero.h"

#include "engine/data/Localisation.h"
#include "game/config/StuffStorage.h"
#include "game/model/account/Player.h"
#include "game/model/account/TypicalHero.h"

namespace flow {

static std::string IdOf(config::PlayerClass hero, const config::StuffStorage& stuff) {
  return config::CharactersStuff::GetPlayerID(hero, stuff.Characters.GetDefaultPlayerGender(hero));
}

void ChooseHero(model::Player& player, const config::StuffStorage& stuff, std::optional<config::PlayerClass> wanted) {
  std::string id = player.PrevSessionSelectedCharacterID();
  if (wanted || id.empty()) id = IdOf(wanted.value_or(config::PlayerClass::Dwarf), stuff);
  if (!player.HasCharacter(id)) {
    const std::string skill = stuff.PlayerAttacks.GetStartingSkillID(stuff.Characters.GetPlayerClass(id));
    player.AddCharacter(id, engine::Translate("character_" + id), {skill});
  }
  player.SelectCharacter(id);
  model::Character& hero = player.GetSelectedCharacter();
  hero.SetCurrentLocation(hero.AvailableLocation());
}

void MakeStartHero(model::Player& player, const config::StuffStorage& stuff, const app::StartOptions& start) {
  const config::DungeonLocation* dungeon = stuff.Dungeons.Find(start.dungeon.value_or(1) - 1);
  const int level = stuff.Levels.Clamp(start.level.value_or(dungeon ? dungeon->Level : 1));
  const std::string id = IdOf(start.hero.value_or(config::PlayerClass::Dwarf), stuff);

  model::Character& hero = player.AddCharacter(id, engine::Translate("character_" + id), {});
  MakeTypicalHero(hero, level, stuff);
  hero.UpdateLastSeenLevel();
  hero.SetCompanionID("cave_drake");
  player.SelectCharacter(id);
  if (!dungeon)
    throw std::runtime_error(
        fmt::format("There is no dungeon {}; the last is {}", start.dungeon.value_or(1), stuff.Dungeons.Count()));
  hero.SetCurrentLocation(dungeon->Index);
}

}  // namespace flow
