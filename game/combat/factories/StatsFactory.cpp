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
  std::map<config::ParameterEnum, std::map<int, float>> values;
  for (const auto& [level, row] : tables.ParameterMaxValues) {
    for (const auto& [type, value] : row) values[type][level] = value;
  }
  for (auto& [type, levels] : values) {
    fullValues[type] = std::make_shared<const std::map<int, float>>(std::move(levels));
  }
}

void StatsFactory::SetParameterRules(CreatureStats& creature) const {
  for (const auto& [type, kind] : tables.ParameterTypes) creature.SetKind(type, kind);
  for (const auto& [type, percent] : tables.ParametersMaxPercentValues) creature.SetCap(type, percent);
  for (const auto& [type, levels] : fullValues) creature.SetFullValues(type, levels);
}

// Heroes

std::shared_ptr<HeroStats> StatsFactory::GetHero(const model::Hero& hero) const {
  auto stats = CreateHero(hero.Id, hero.Level());
  stats->CompanionID = hero.CompanionID();
  stats->Skills = GetHeroSkills(hero);
  return stats;
}

std::shared_ptr<HeroStats> StatsFactory::CreateHero(const std::string& heroId, int level) const {
  const auto row = std::ranges::find(tables.PlayerParameters, heroId, &config::PlayerParametersRow::Id);
  if (row == tables.PlayerParameters.end()) throw std::invalid_argument("There is no hero " + heroId);

  auto stats = std::make_shared<HeroStats>(HeroTables{tables.CompanionBuffs, tables.PlayerPower});
  stats->Id = heroId;
  stats->Class = row->Class;
  stats->Sex = row->Sex;
  stats->VisionRange = row->VisionRange;
  stats->Radius = row->Radius;
  stats->BaseMovementSpeed = row->MoveSpeed;
  stats->ResourceId = row->ResourcesPath;
  stats->Level = level;
  SetParameterRules(*stats);
  stats->AddCriticalMultiplierParameter(row->CriticalStrikeMultiplier);
  for (const config::LinkedModsRow& link : tables.LinkedMods) {
    stats->AddModLink(link.Parameter, link.Attribute, link.Multiplier);
  }
  for (const auto& [baseLevel, attributes] : tables.AttributesBaseValues.At(stats->Class)) {
    for (const auto& [attribute, value] : attributes) stats->AddAttributeBaseValue(attribute, baseLevel, value);
  }
  stats->Attacks = AttackFactory(tables).GetHeroAutoAttacks(stats->Class);
  return stats;
}

std::vector<std::shared_ptr<const Skill>> StatsFactory::GetHeroSkills(const model::Hero& hero) const {
  std::vector<std::shared_ptr<const Skill>> skills;
  for (const auto& skill : hero.Skills) skills.push_back(AttackFactory(tables).GetGameSkill(skill->Id, skill->Level()));
  return skills;
}

// Monsters

std::shared_ptr<MonsterStats> StatsFactory::CreateMonster(const std::string& monsterId, int dungeonLevel,
                                                          bool isBoss) const {
  const config::MonsterParametersRow& row = GetMonsterParameter(monsterId, dungeonLevel);
  const auto [level, base] = GetMonsterBase(dungeonLevel, isBoss ? config::MonsterType::Boss : row.Type);

  auto monster = std::make_shared<MonsterStats>();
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
  monster->Attacks = AttackFactory(tables).GetMonsterAutoAttacks(monsterId);
  monster->Skills = AttackFactory(tables).GetMonsterActiveSkills(monsterId, level);

  using enum config::ParameterEnum;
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

std::shared_ptr<MonsterStats> StatsFactory::GetMonster(const std::string& monsterId, int dungeonLevel) const {
  constexpr bool isBoss = false;
  return CreateMonster(monsterId, config::TableLookups(tables).ClampMonsterLevel(dungeonLevel), isBoss);
}

std::shared_ptr<MonsterStats> StatsFactory::GetTowerMonster(const std::string& monsterId, int dungeonLevel,
                                                            const config::TowerLocation& floor) const {
  auto monster = GetMonster(monsterId, dungeonLevel);
  monster->MultiplyParameter(config::ParameterEnum::DamagePerSecond, floor.DpsMultiplier);
  monster->MultiplyParameter(config::ParameterEnum::Life, floor.HpMultiplier);
  monster->UpdateValues();
  return monster;
}

// All values in the table of elite monsters are factors, whatever their names say.
std::shared_ptr<MonsterStats> StatsFactory::GetEliteMonster(const std::string& monsterId, int dungeonLevel) const {
  auto monster = GetMonster(monsterId, dungeonLevel);
  const config::EliteMonstersMultipliersRow& factors = *tables.EliteMultipliers.At(monster->Level);

  using enum config::ParameterEnum;
  monster->MultiplyParameter(DamagePerSecond, factors.DamageMultiplier);
  monster->MultiplyParameter(Life, factors.LifeMultiplier);
  monster->MultiplyParameter(LifeRegeneration, factors.LifeRegenerationPerSecond);
  monster->MultiplyParameter(PhysicalResistance, factors.PhysicalDamageResistance);
  monster->MultiplyParameter(CriticalStrikeChance, factors.CriticalStrikeChance);
  monster->MultiplyParameter(CriticalStrikeMultiplier, factors.CriticalStrikeMultiplier);
  monster->MultiplyParameter(AttackSpeed, factors.AttackSpeedMultiplier);

  monster->FireDamageResistance = monster->FireDamageResistance * factors.FireDamageResistance;
  monster->WaterDamageResistance = monster->WaterDamageResistance * factors.WaterDamageResistance;
  monster->EarthDamageResistance = monster->EarthDamageResistance * factors.EarthDamageResistance;
  monster->AirDamageResistance = monster->AirDamageResistance * factors.AirDamageResistance;
  monster->BaseMovementSpeed = monster->BaseMovementSpeed * factors.MoveSpeedMultiplier;
  monster->Experience *= factors.ExperienceMultiplier;
  monster->MinScale *= factors.ScaleMultiplier;
  monster->MaxScale *= factors.ScaleMultiplier;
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
  const config::MonsterRows* monster = tables.Monsters.Find(monsterID);
  if (!monster || monster->Steps.empty()) {
    throw std::invalid_argument(fmt::format("Cannot get monster parameters. There is no monster {}", monsterID));
  }
  const config::MonsterParametersRow* found = nullptr;
  for (const config::MonsterParametersRow* row : monster->Steps) {  // sorted by level
    if (row->Level <= dungeonLevel) found = row;
  }
  if (found) return *found;
  throw std::invalid_argument(
      fmt::format("Cannot get monster parameters. There is no monster {} of level {}", monsterID, dungeonLevel));
}

// Each monster fears one element at most, and resists another. So what it takes from the others is in the middle.
float StatsFactory::GetSkillWeakness(int dungeonLevel) const {
  const auto isOrdinary = [](const auto& row) { return row.Class != config::MonsterClass::Special; };
  const auto ordinary = std::ranges::find_if(tables.MonstersParameters, isOrdinary);
  const config::MonsterParametersRow& monster = GetMonsterParameter(ordinary->Id, dungeonLevel);
  std::array resistances{monster.FireDamageResistance, monster.WaterDamageResistance, monster.EarthDamageResistance,
                         monster.AirDamageResistance};
  std::ranges::sort(resistances);
  return 1 - resistances[1];
}

StatsFactory::BaseValues StatsFactory::GetMonsterBase(int dungeonLevel, config::MonsterType type) const {
  if (dungeonLevel < 1) {
    throw std::invalid_argument(fmt::format("Cannot get monster base. Invalid level ({})", dungeonLevel));
  }
  const std::pair<const int, config::By<config::MonsterType, config::MonsterBase>>* found = nullptr;
  for (const auto& row : tables.MonstersBases) {  // sorted by level
    if (row.first <= dungeonLevel) found = &row;
  }
  if (found) return {.Level = found->first, .Row = found->second.At(type)};
  throw std::runtime_error(
      fmt::format("Cannot get monster base. There is none for {} of level {}", engine::NameOf(type), dungeonLevel));
}

config::DamageSfxEnum StatsFactory::GetMonsterSfxSend(const std::string& monsterID) const {
  return tables.Monsters.At(monsterID).Steps.at(0)->SendSfx;
}
config::DamageSfxEnum StatsFactory::GetMonsterSfxReceive(const std::string& monsterID) const {
  return tables.Monsters.At(monsterID).Steps.at(0)->ReceiveSfx;
}
const std::string& StatsFactory::GetMonsterSoundHandlerID(const std::string& monsterID) const {
  const auto& rows = tables.Monsters.At(monsterID).Steps;
  return rows.at(rows.size() - 1)->SfxID;
}

}  // namespace combat
