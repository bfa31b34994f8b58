/*
 * Turns rows of the config tables into the stats objects of heroes and monsters. A hero is found
 * by id and gets the attribute values and auto attacks of their class; GetHero then adds the
 * companion and skills. For a monster, CreateMonster multiplies the base values of a type by the
 * multipliers of the monster's own row, and the tower and elite variants multiply that result once
 * more. The factory keeps a reference to the tables and hands out references into them, so they
 * must outlive it. Each change to a monster's parameters is followed by UpdateValues before the
 * monster is returned.
 */
#include "game/combat/factories/StatsFactory.h"

#include <algorithm>
#include <array>
#include <stdexcept>

#include "game/combat/HeroStats.h"
#include "game/combat/MonsterStats.h"
#include "game/combat/factories/AttackFactory.h"
#include "game/config/Bases.h"
#include "game/config/HeroRecords.h"
#include "game/config/Locations.h"
#include "game/config/MonsterRecords.h"
#include "game/config/TableLookups.h"
#include "game/model/account/Hero.h"

namespace combat {

// The table has a row for each level, with a column for each parameter. Creatures need a list of levels for each
// parameter instead.
StatsFactory::StatsFactory(const config::Tables& tables) : tables(tables) {
  // Rows {1: Life 100} and {2: Life 150} become Life: {1: 100, 2: 150}. A level whose row lacks a
  // parameter is missing from that parameter's list.
  std::map<config::ParameterEnum, std::map<int, float>> values;
  for (const auto& [level, row] : tables.parameterMaxValues) {
    for (const auto& [type, value] : row) values[type][level] = value;
  }
  // The lists are moved into shared constant maps, so that creatures can point to one copy. They
  // are built only here, so later changes to parameterMaxValues don't reach this factory.
  for (auto& [type, levels] : values) {
    fullValues[type] = std::make_shared<const std::map<int, float>>(std::move(levels));
  }
}

void StatsFactory::SetParameterRules(CreatureStats& creature) const {
  for (const auto& [type, kind] : tables.parameterTypes) creature.SetKind(type, kind);
  for (const auto& [type, percent] : tables.parametersMaxPercentValues) creature.SetCap(type, percent);
  for (const auto& [type, levels] : fullValues) creature.SetFullValues(type, levels);
}

// Heroes

std::shared_ptr<HeroStats> StatsFactory::GetHero(const model::Hero& hero) const {
  // The level passed on is the hero's own. An unknown id throws in CreateHero, before the
  // companion or skills are read.
  auto stats = CreateHero(hero.id, hero.Level());
  stats->companionID = hero.CompanionID();
  stats->skills = GetHeroSkills(hero);
  return stats;
}

std::shared_ptr<HeroStats> StatsFactory::CreateHero(const std::string& heroId, int level) const {
  // The row supplies the class, and the class selects the attributes and attacks further down. So
  // playerClass has to be set before those lookups.
  const auto row = std::ranges::find(tables.playerParameters, heroId, &config::PlayerParametersRow::Id);
  if (row == tables.playerParameters.end()) throw std::invalid_argument("There is no hero " + heroId);

  auto stats = std::make_shared<HeroStats>(HeroTables{tables.companionBuffs, tables.playerPower});
  stats->id = heroId;
  stats->playerClass = row->Class;
  stats->sex = row->Sex;
  stats->visionRange = row->VisionRange;
  stats->radius = row->Radius;
  stats->baseMovementSpeed = row->MoveSpeed;
  stats->resourceId = row->ResourcesPath;
  stats->level = level;
  SetParameterRules(*stats);
  stats->AddCriticalMultiplierParameter(row->CriticalStrikeMultiplier);
  for (const config::LinkedModsRow& link : tables.linkedMods) {
    stats->AddModLink(link.Parameter, link.Attribute, link.Multiplier);
  }
  // Adds the values of every base level for this class, not just those up to the hero's level. The
  // stats receive each value together with its base level.
  for (const auto& [baseLevel, attributes] : tables.attributesBaseValues.At(stats->playerClass)) {
    for (const auto& [attribute, value] : attributes) stats->AddAttributeBaseValue(attribute, baseLevel, value);
  }
  stats->attacks = AttackFactory(tables).GetHeroAutoAttacks(stats->playerClass);
  return stats;
}

std::vector<std::shared_ptr<const Skill>> StatsFactory::GetHeroSkills(const model::Hero& hero) const {
  std::vector<std::shared_ptr<const Skill>> skills;
  for (const auto& skill : hero.skills) skills.push_back(AttackFactory(tables).GetGameSkill(skill->id, skill->Level()));
  return skills;
}

// Monsters

std::shared_ptr<MonsterStats> StatsFactory::CreateMonster(const std::string& monsterId, int dungeonLevel,
                                                          bool isBoss) const {
  // This lookup comes first because the row supplies the type for the next one. It also rejects an
  // empty or unknown id and a level below 1.
  const config::MonsterParametersRow& row = GetMonsterParameter(monsterId, dungeonLevel);
  // For a boss, only the type of the base values changes: the multipliers and everything else
  // still come from the monster's own row.
  const auto [level, base] = GetMonsterBase(dungeonLevel, isBoss ? config::MonsterType::Boss : row.Type);

  auto monster = std::make_shared<MonsterStats>();
  monster->id = row.Id;
  monster->level = level;
  monster->visionRange = row.VisionRange;
  monster->radius = row.Radius;
  monster->baseMovementSpeed = row.MoveSpeed;
  monster->resourceId = row.ResourcesPath;
  monster->fireDamageResistance = row.FireDamageResistance;
  monster->waterDamageResistance = row.WaterDamageResistance;
  monster->earthDamageResistance = row.EarthDamageResistance;
  monster->airDamageResistance = row.AirDamageResistance;
  monster->minScale = row.MinScale;
  monster->maxScale = row.MaxScale;
  monster->canBePushed = row.CanBePushed;
  // Auto attacks depend on the monster alone, but skills also on the level of the base row, which
  // can be lower than dungeonLevel.
  monster->attacks = AttackFactory(tables).GetMonsterAutoAttacks(monsterId);
  monster->skills = AttackFactory(tables).GetMonsterActiveSkills(monsterId, level);

  using enum config::ParameterEnum;
  // With base life 100 and a LifeMultiplier of 2, the monster has 200 life. Only experience, life
  // and damage are scaled like this; the other parameters are taken from the row as they are.
  monster->experience = base.experience * row.ExperienceMultiplier;
  monster->AddParameterValue(Life, base.life * row.LifeMultiplier);
  monster->AddParameterValue(DamagePerSecond, base.damagePerSecond * row.DamageMultiplier);
  monster->AddParameterValue(LifeRegeneration, row.LifeRegenerationPerSecond);
  monster->AddParameterValue(PhysicalResistance, row.PhysicalDamageResistance);
  monster->AddParameterValue(CriticalStrikeChance, row.CriticalStrikeChance);
  monster->AddParameterValue(CriticalStrikeMultiplier, row.CriticalStrikeMultiplier);
  monster->AddParameterValue(AttackSpeed, row.AttackSpeed);
  // The rules and values must both be in place before UpdateValues, which therefore comes last.
  SetParameterRules(*monster);
  monster->UpdateValues();
  return monster;
}

std::shared_ptr<MonsterStats> StatsFactory::GetMonster(const std::string& monsterId, int dungeonLevel) const {
  constexpr bool isBoss = false;
  // CreateMonster doesn't clamp, so a level that is too low would throw there. Clamping first
  // avoids this for the tower and elite monsters too, since both start here.
  return CreateMonster(monsterId, config::TableLookups(tables).ClampMonsterLevel(dungeonLevel), isBoss);
}

std::shared_ptr<MonsterStats> StatsFactory::GetTowerMonster(const std::string& monsterId, int dungeonLevel,
                                                            const config::TowerLocation& floor) const {
  auto monster = GetMonster(monsterId, dungeonLevel);
  // The floor's factors come on top of the monster's own: base life 100, a LifeMultiplier of 2 and
  // an hpMultiplier of 1.5 give 300. Experience stays the same.
  monster->MultiplyParameter(config::ParameterEnum::DamagePerSecond, floor.dpsMultiplier);
  monster->MultiplyParameter(config::ParameterEnum::Life, floor.hpMultiplier);
  monster->UpdateValues();
  return monster;
}

// All values in the table of elite monsters are factors, whatever their names say.
std::shared_ptr<MonsterStats> StatsFactory::GetEliteMonster(const std::string& monsterId, int dungeonLevel) const {
  auto monster = GetMonster(monsterId, dungeonLevel);
  // The key is the level of the base row that GetMonster found, not dungeonLevel. So this table
  // needs an entry for each level that the base values have.
  const config::EliteMonstersMultipliersRow& factors = *tables.eliteMultipliers.At(monster->level);

  using enum config::ParameterEnum;
  monster->MultiplyParameter(DamagePerSecond, factors.DamageMultiplier);
  monster->MultiplyParameter(Life, factors.LifeMultiplier);
  monster->MultiplyParameter(LifeRegeneration, factors.LifeRegenerationPerSecond);
  monster->MultiplyParameter(PhysicalResistance, factors.PhysicalDamageResistance);
  monster->MultiplyParameter(CriticalStrikeChance, factors.CriticalStrikeChance);
  monster->MultiplyParameter(CriticalStrikeMultiplier, factors.CriticalStrikeMultiplier);
  monster->MultiplyParameter(AttackSpeed, factors.AttackSpeedMultiplier);

  // These are plain fields rather than parameters, so they are multiplied directly. A resistance
  // of 0 stays 0 whatever the factor is.
  monster->fireDamageResistance = monster->fireDamageResistance * factors.FireDamageResistance;
  monster->waterDamageResistance = monster->waterDamageResistance * factors.WaterDamageResistance;
  monster->earthDamageResistance = monster->earthDamageResistance * factors.EarthDamageResistance;
  monster->airDamageResistance = monster->airDamageResistance * factors.AirDamageResistance;
  monster->baseMovementSpeed = monster->baseMovementSpeed * factors.MoveSpeedMultiplier;
  monster->experience *= factors.ExperienceMultiplier;
  // Both ends of the range get the same factor, which keeps their ratio.
  monster->minScale *= factors.ScaleMultiplier;
  monster->maxScale *= factors.ScaleMultiplier;
  monster->UpdateValues();
  return monster;
}

// Tables

const config::MonsterParametersRow& StatsFactory::GetMonsterParameter(const std::string& monsterID,
                                                                      int dungeonLevel) const {
  if (monsterID.empty()) {
    throw std::invalid_argument("Cannot get monster parameters. MonsterID is null or empty");
  }
  if (dungeonLevel < 1) {
    throw std::invalid_argument(fmt::format("Cannot get monster parameters. Invalid level ({})", dungeonLevel));
  }
  const config::MonsterRows* monster = tables.monsters.Find(monsterID);
  if (!monster || monster->steps.empty()) {
    throw std::invalid_argument(fmt::format("Cannot get monster parameters. There is no monster {}", monsterID));
  }
  const config::MonsterParametersRow* found = nullptr;
  // Later rows replace earlier ones, so the last that fits wins. With rows for levels 1, 10 and
  // 20, level 15 gets the row for 10. If the first row is for level 5, level 3 finds nothing and
  // throws.
  for (const config::MonsterParametersRow* row : monster->steps) {  // sorted by level
    if (row->Level <= dungeonLevel) found = row;
  }
  if (found) return *found;
  throw std::invalid_argument(
      fmt::format("Cannot get monster parameters. There is no monster {} of level {}", monsterID, dungeonLevel));
}

// Each monster fears one element at most, and resists another. So what it takes from the others is in the middle.
float StatsFactory::GetSkillWeakness(int dungeonLevel) const {
  const auto isOrdinary = [](const auto& row) { return row.Class != config::MonsterClass::Special; };
  // The first monster that isn't Special stands in for all ordinary ones. Only its id is used; the
  // row for dungeonLevel is looked up separately.
  const auto ordinary = std::ranges::find_if(tables.monstersParameters, isOrdinary);
  const config::MonsterParametersRow& monster = GetMonsterParameter(ordinary->Id, dungeonLevel);
  std::array resistances{monster.FireDamageResistance, monster.WaterDamageResistance, monster.EarthDamageResistance,
                         monster.AirDamageResistance};
  // Sorting puts a feared element first and a resisted one last, so index 1 is one of the middle
  // values. Resistances of 0.6, -0.5, 0.1 and 0.1 give 0.1, and thus a factor of 0.9. Without a
  // feared element, 0, 0, 0 and 0.5 give 0, and a factor of 1.
  std::ranges::sort(resistances);
  return 1 - resistances[1];
}

StatsFactory::BaseValues StatsFactory::GetMonsterBase(int dungeonLevel, config::MonsterType type) const {
  if (dungeonLevel < 1) {
    throw std::invalid_argument(fmt::format("Cannot get monster base. Invalid level ({})", dungeonLevel));
  }
  // Points to the whole entry because both its level and its values are returned. The type is
  // looked up only in the chosen row.
  const std::pair<const int, config::By<config::MonsterType, config::MonsterBase>>* found = nullptr;
  for (const auto& row : tables.monstersBases) {  // sorted by level
    if (row.first <= dungeonLevel) found = &row;
  }
  if (found) return {.level = found->first, .row = found->second.At(type)};
  throw std::runtime_error(
      fmt::format("Cannot get monster base. There is none for {} of level {}", engine::NameOf(type), dungeonLevel));
}

config::DamageSfxEnum StatsFactory::GetMonsterSfxSend(const std::string& monsterID) const {
  // As the rows are sorted by level, this is the one for the lowest level.
  return tables.monsters.At(monsterID).steps.at(0)->SendSfx;
}
config::DamageSfxEnum StatsFactory::GetMonsterSfxReceive(const std::string& monsterID) const {
  return tables.monsters.At(monsterID).steps.at(0)->ReceiveSfx;
}
const std::string& StatsFactory::GetMonsterSoundHandlerID(const std::string& monsterID) const {
  const auto& rows = tables.monsters.At(monsterID).steps;
  return rows.at(rows.size() - 1)->SfxID;
}

}  // namespace combat
