/*
 * Builds the hero for a game that starts right in a dungeon. The level comes from the options,
 * else from the dungeon, and decides both the experience and how far the skills are upgraded. The
 * hero is selected last, when everything is set.
 */
#include "game/app/StartHero.h"

#include <algorithm>
#include <vector>

#include "engine/data/Localisation.h"
#include "game/config/StuffStorage.h"
#include "game/model/Player.h"

namespace app {

namespace {

constexpr size_t buttons = 3;

std::vector<std::string> FirstSkills(const config::StuffStorage& stuff, config::PlayerClass hero) {
  std::vector<const config::PlayerSkillGroup*> skills;
  for (const config::DamageType element : config::PlayerAttacksStuff::skillTypes) {
    for (const auto* skill : stuff.PlayerAttacks.GetSkill(hero, element)) skills.push_back(skill);
  }
  // The sort is stable, so skills with equal unlock levels stay in the order of their elements.
  // Unlock levels 5, 1, 3, 1 give the two skills of level 1, then the one of level 3.
  std::ranges::stable_sort(skills, {}, &config::PlayerSkillGroup::UnlockLevel);
  std::vector<std::string> ids;
  for (size_t i = 0; i < std::min(buttons, skills.size()); ++i) ids.push_back(skills[i]->GroupID);
  return ids;
}

// As far as the hero's level lets him.
void Upgrade(model::Skill& skill, const config::PlayerAttacksStuff& skills, int heroLevel) {
  int level = skill.Level();
  // If the upgrades from levels 1, 2 and 3 need hero levels 4, 8 and 12, a hero of level 10 gets
  // the skill to level 3. The maximum is checked first, so no requirement is looked up beyond it.
  while (level < skills.GetSkillMaxLevel(skill.Id) && skills.GetSkillUpgradeLevel(skill.Id, level) <= heroLevel)
    ++level;
  skill.LevelModel.SetValue(level);
}

}  // namespace

void MakeStartHero(model::Player& player, const config::StuffStorage& stuff, const StartOptions& start) {
  // The option counts from 1 and the storage from 0. Without an option this is the first dungeon;
  // if none is found, the hero's level falls back to 1.
  const config::DungeonLocation* dungeon = stuff.Dungeons.Find(start.dungeon.value_or(1) - 1);
  const int level = stuff.Levels.Clamp(start.level.value_or(dungeon ? dungeon->Level : 1));
  const std::string id =
      config::CharactersStuff::GetPlayerID(start.hero, stuff.Characters.GetDefaultPlayerGender(start.hero));

  model::Character& hero =
      player.AddCharacter(id, engine::Translate("character_" + id), FirstSkills(stuff, start.hero));
  hero.SetExperienceSilent(static_cast<int>(stuff.LevelingExperience.At(level)));
  for (auto& skill : hero.Skills) Upgrade(*skill, stuff.PlayerAttacks, level);
  player.SelectCharacter(id);
}

}  // namespace app
