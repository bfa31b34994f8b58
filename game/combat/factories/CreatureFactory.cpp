/*
 * Builds heroes and monsters from the game's tables. A hero comes from CreateHero, and GetPlayer
 * adds the companion and skills of a character. A monster comes from CreateMonster, which combines
 * the monster's own row with the base values for its level; tower and elite monsters start as the
 * result of GetMonster, which they multiply and recalculate. The rules for parameters are the same
 * for all creatures. The factory and its heroes keep references to the tables, which therefore
 * must outlive them.
 */
#include "game/combat/factories/CreatureFactory.h"

#include <algorithm>
#include <stdexcept>

#include "game/combat/Monster.h"
#include "game/combat/PlayerModel.h"
#include "game/combat/factories/AttackFactory.h"
#include "game/config/Bases.h"
#include "game/config/HeroRecords.h"
#include "game/config/Locations.h"
#include "game/config/MonsterRecords.h"
#include "game/config/StuffManager.h"
#include "game/model/account/Character.h"

namespace combat {

// The table has a row for each level, with a column for each parameter. Creatures need a list of levels for each
// parameter instead.
CreatureFactory::CreatureFactory(const config::StuffTables& stuff) : stuff(stuff) {
  // Swaps the two keys: if the rows for levels 1 and 2 have 10 and 20 for Life, then Life gets the
  // list {1: 10, 2: 20}.
  std::map<config::ParameterEnum, std::map<int, float>> values;
  for (const auto& [level, row] : stuff.ParameterMaxValues) {
    for (const auto& [type, value] : row) values[type][level] = value;
  }
  for (auto& [type, levels] : values) {
    // The lists are const because all creatures of this factory are given the same ones.
    fullValues[type] = std::make_shared<const std::map<int, float>>(std::move(levels));
  }
}

// CreateMonster calls this just before UpdateValues, so that the rules are in place for the first
// calculation.
void CreatureFactory::SetParameterRules(Creature& creature) const {
  for (const auto& [type, kind] : stuff.ParameterTypes) creature.SetKind(type, kind);
  for (const auto& [type, percent] : stuff.ParametersMaxPercentValues) creature.SetCap(type, percent);
  for (const auto& [type, levels] : fullValues) creature.SetFullValues(type, levels);
}

// Heroes

std::shared_ptr<PlayerModel> CreatureFactory::GetPlayer(const model::Character& hero) const {
  auto model = CreateHero(hero.Id, hero.Level());
  // Assigned directly, because SetCompanion would recalculate the values. Neither this method nor
  // CreateHero calls UpdateValues, so whoever needs the hero's values has to do it after the
  // setup.
  model->CompanionID = hero.CompanionID();
  model->Skills = GetPlayerSkills(hero);
  return model;
}

// The hero has basic attacks but no skills or companion yet. An ID that isn't in the table throws
// std::invalid_argument.
std::shared_ptr<PlayerModel> CreatureFactory::CreateHero(const std::string& heroId, int level) const {
  const auto row = std::ranges::find(stuff.PlayerParameters, heroId, &config::PlayerParametersMap::Id);
  if (row == stuff.PlayerParameters.end()) throw std::invalid_argument("There is no hero " + heroId);

  auto model = std::make_shared<PlayerModel>(HeroTables{stuff.CompanionBuffs, stuff.PlayerPower});
  model->Id = heroId;
  model->Class = row->Class;
  model->Sex = row->Sex;
  model->VisionRange = row->VisionRange;
  model->Radius = row->Radius;
  model->BaseMovementSpeed = row->MoveSpeed;
  model->ResourceId = row->ResourcesPath;
  // Set directly, because SetLevel would calculate the values before the parameters and attributes
  // below are filled in.
  model->Level = level;
  SetParameterRules(*model);
  model->AddCriticalMultiplierParameter(row->CriticalStrikeMultiplier);
  for (const config::LinkedModsMap& link : stuff.LinkedMods) {
    model->AddModLink(link.Parameter, link.Attribute, link.Multiplier);
  }
  // Stores the base values for all levels in the table, not just the current one, so that SetLevel
  // can later work without the tables. The class must already be set here.
  for (const auto& [baseLevel, attributes] : stuff.AttributesBaseValues.At(model->Class)) {
    for (const auto& [attribute, value] : attributes) model->AddAttributeBaseValue(attribute, baseLevel, value);
  }
  model->Attacks = AttackFactory(stuff).GetPlayerAutoAttacks(model->Class);
  return model;
}

std::vector<std::shared_ptr<const Skill>> CreatureFactory::GetPlayerSkills(const model::Character& hero) const {
  std::vector<std::shared_ptr<const Skill>> skills;
  // Each skill is built at its own level, which is independent of the hero's.
  for (const auto& skill : hero.Skills) skills.push_back(AttackFactory(stuff).GetGameSkill(skill->Id, skill->Level()));
  return skills;
}

// Monsters

std::shared_ptr<Monster> CreatureFactory::CreateMonster(const std::string& monsterId, int dungeonLevel,
                                                        bool isBoss) const {
  const config::MonsterParametersMap& row = GetMonsterParameter(monsterId, dungeonLevel);
  // The level becomes that of the base row, which can be lower than the dungeon's: with base rows
  // for levels 1, 5 and 10, a monster in a dungeon of level 7 gets level 5. A boss takes the base
  // values for bosses, but keeps the multipliers of its own row.
  const auto [level, base] = GetMonsterBase(dungeonLevel, isBoss ? config::MonsterType::Boss : row.Type);

  auto monster = std::make_shared<Monster>();
  monster->Id = row.Id;
  monster->Level = level;
  monster->VisionRange = row.VisionRange;
  monster->Radius = row.Radius;
  monster->BaseMovementSpeed = row.MoveSpeed;
  monster->ResourceId = row.ResourcesPath;
  monster->FireDamageResistance = row.FireDamageResistance;
  monster->WaterDamageResistance = row.WaterDamageResistance;
  monster->EarthDamageResistance = row.EarthDamageResistance;
  monster->AirDamageResistance = row.AirDamageResistance;
  monster->MinScale = row.MinScale;
  monster->MaxScale = row.MaxScale;
  monster->CanBePushed = row.CanBePushed;
  monster->Attacks = AttackFactory(stuff).GetMonsterAutoAttacks(monsterId);
  // Uses the level of the base row, like the monster itself, and not the dungeon's.
  monster->Skills = AttackFactory(stuff).GetMonsterActiveSkills(monsterId, level);

  using enum config::ParameterEnum;
  // Experience, life and damage are base values times the monster's own multipliers: a base life
  // of 200 and a multiplier of 1.5 give 300. The other parameters come straight from its row.
  monster->Experience = base.Experience * row.ExperienceMultiplier;
  monster->AddParameterValue(Life, base.Life * row.LifeMultiplier);
  monster->AddParameterValue(DamagePerSecond, base.DamagePerSecond * row.DamageMultiplier);
  monster->AddParameterValue(LifeRegeneration, row.LifeRegenerationPerSecond);
  monster->AddParameterValue(PhysicalResistance, row.PhysicalDamageResistance);
  monster->AddParameterValue(CriticalStrikeChance, row.CriticalStrikeChance);
  monster->AddParameterValue(CriticalStrikeMultiplier, row.CriticalStrikeMultiplier);
  monster->AddParameterValue(AttackSpeed, row.AttackSpeed);
  SetParameterRules(*monster);
  monster->UpdateValues();
  return monster;
}

// Clamps the level first, because CreateMonster doesn't, and throws if it is below 1.
std::shared_ptr<Monster> CreatureFactory::GetMonster(const std::string& monsterId, int dungeonLevel) const {
  constexpr bool isBoss = false;
  return CreateMonster(monsterId, config::StuffManager(stuff).ClampMonsterLevel(dungeonLevel), isBoss);
}

std::shared_ptr<Monster> CreatureFactory::GetTowerMonster(const std::string& monsterId, int dungeonLevel,
                                                          const config::TowerLocation& floor) const {
  auto monster = GetMonster(monsterId, dungeonLevel);
  monster->MultiplyParameter(config::ParameterEnum::DamagePerSecond, floor.DpsMultiplier);
  monster->MultiplyParameter(config::ParameterEnum::Life, floor.HpMultiplier);
  // GetMonster has already calculated the values once, without these factors, so they have to be
  // calculated again.
  monster->UpdateValues();
  return monster;
}

// All values in the table of elite monsters are factors, whatever their names say.
std::shared_ptr<Monster> CreatureFactory::GetEliteMonster(const std::string& monsterId, int dungeonLevel) const {
  auto monster = GetMonster(monsterId, dungeonLevel);
  // Looked up by the monster's level, which is that of its base row, and not by the dungeon's. The
  // keys of this table therefore have to match the levels in MonstersBases.
  const config::EliteMonstersMultipliersMap& factors = *stuff.EliteMultipliers.At(monster->Level);

  using enum config::ParameterEnum;
  monster->MultiplyParameter(DamagePerSecond, factors.DamageMultiplier);
  monster->MultiplyParameter(Life, factors.LifeMultiplier);
  monster->MultiplyParameter(LifeRegeneration, factors.LifeRegenerationPerSecond);
  monster->MultiplyParameter(PhysicalResistance, factors.PhysicalDamageResistance);
  monster->MultiplyParameter(CriticalStrikeChance, factors.CriticalStrikeChance);
  monster->MultiplyParameter(CriticalStrikeMultiplier, factors.CriticalStrikeMultiplier);
  monster->MultiplyParameter(AttackSpeed, factors.AttackSpeedMultiplier);

  // The values from here on are plain members, not parameters, so they are multiplied directly. A
  // resistance of 0 stays 0, whatever the factor.
  monster->FireDamageResistance = monster->FireDamageResistance * factors.FireDamageResistance;
  monster->WaterDamageResistance = monster->WaterDamageResistance * factors.WaterDamageResistance;
  monster->EarthDamageResistance = monster->EarthDamageResistance * factors.EarthDamageResistance;
  monster->AirDamageResistance = monster->AirDamageResistance * factors.AirDamageResistance;
  monster->BaseMovementSpeed = monster->BaseMovementSpeed * factors.MoveSpeedMultiplier;
  monster->Experience *= factors.ExperienceMultiplier;
  // Both limits get the same factor, which keeps their proportion: 0.9 to 1.1 becomes 1.8 to 2.2
  // with a factor of 2.
  monster->MinScale *= factors.ScaleMultiplier;
  monster->MaxScale *= factors.ScaleMultiplier;
  monster->UpdateValues();
  return monster;
}

// Tables

const config::MonsterParametersMap& CreatureFactory::GetMonsterParameter(const std::string& monsterID,
                                                                         int dungeonLevel) const {
  if (monsterID.empty()) {
    throw std::invalid_argument("Cannot get monster parameters. MonsterID is null or empty");
  }
  // Levels start at 1, so a lower one is reported as a mistake of the caller, not as a missing
  // row.
  if (dungeonLevel < 1) {
    throw std::invalid_argument(fmt::format("Cannot get monster parameters. Invalid level ({})", dungeonLevel));
  }
  const config::MonsterStuff* monster = stuff.Monsters.Find(monsterID);
  if (!monster || monster->Steps.empty()) {
    throw std::invalid_argument(fmt::format("Cannot get monster parameters. There is no monster {}", monsterID));
  }
  // Finds the last row that isn't above the dungeon's level: of rows for levels 1, 10 and 20,
  // level 15 gets the one for 10. This relies on the order of the rows, since a later match
  // replaces an earlier one. If even the first row is above the level, nothing is found and the
  // method throws.
  const config::MonsterParametersMap* found = nullptr;
  for (const config::MonsterParametersMap* row : monster->Steps) {  // sorted by level
    if (row->Level <= dungeonLevel) found = row;
  }
  if (found) return *found;
  throw std::invalid_argument(
      fmt::format("Cannot get monster parameters. There is no monster {} of level {}", monsterID, dungeonLevel));
}

// Chooses the row in the same way as GetMonsterParameter, but from the base values that all
// monsters of a type share. It also returns the level of that row, which CreateMonster gives to
// the monster.
CreatureFactory::BaseValues CreatureFactory::GetMonsterBase(int dungeonLevel, config::MonsterType type) const {
  if (dungeonLevel < 1) {
    throw std::invalid_argument(fmt::format("Cannot get monster base. Invalid level ({})", dungeonLevel));
  }
  // Points to the whole entry, not just its value, because the level is its key.
  const std::pair<const int, config::By<config::MonsterType, config::MonsterBase>>* found = nullptr;
  for (const auto& row : stuff.MonstersBases) {  // sorted by level
    if (row.first <= dungeonLevel) found = &row;
  }
  if (found) return {.Level = found->first, .Row = found->second.At(type)};
  throw std::runtime_error(
      fmt::format("Cannot get monster base. There is none for {} of level {}", engine::NameOf(type), dungeonLevel));
}

// The sounds of sending and receiving hits come from the monster's first row, so they are the same
// at all dungeon levels.
config::DamageSfxEnum CreatureFactory::GetMonsterSfxSend(const std::string& monsterID) const {
  return stuff.Monsters.At(monsterID).Steps.at(0)->SendSfx;
}
config::DamageSfxEnum CreatureFactory::GetMonsterSfxReceive(const std::string& monsterID) const {
  return stuff.Monsters.At(monsterID).Steps.at(0)->ReceiveSfx;
}
const std::string& CreatureFactory::GetMonsterSoundHandlerID(const std::string& monsterID) const {
  // Unlike the two sounds above, this ID comes from the last row, the one for the highest level.
  const auto& rows = stuff.Monsters.At(monsterID).Steps;
  return rows.at(rows.size() - 1)->SfxID;
}

}  // namespace combat
